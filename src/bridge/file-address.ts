/** The address under which a page can show a file that the host names by its path, on each platform. */
export function fileAddress(path: string): string {
  const parts = path.replaceAll('\\', '/').split('/');
  // Of a network share, the first part behind the slashes is the computer
  const prefix = path.startsWith('\\\\') ? 'file:' : path.startsWith('/') ? 'file://' : 'file:///';
  return prefix + parts.map((part) => encodeURIComponent(part).replaceAll('%3A', ':')).join('/');
}
