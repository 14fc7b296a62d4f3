/** The build of the library that bundlers can read without help; its types stand under the main name. */
declare module 'leaflet/dist/leaflet-src.esm.js' {
  export * from 'leaflet';
}
