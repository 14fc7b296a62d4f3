/** The settings of the build: what a maker changes when the client is built for other servers or under another name. */
export const product = {
  title: 'Vantorix-Desktop',
  version: '5.9.0',
  applicationId: 'com.Vantorix-Desktop',
  /** The folder of the maker's installers: its listing is read by the page, its files are downloaded by the host. */
  updateListingUrl: 'https://downloads.vantorix.example/desktop',
  websiteUrl: 'https://vantorix.example',
  /** The help pages of the wiki lead to these two. */
  beginnersGuideUrl: 'https://docs.vantorix.example/beginners',
  technicalDocumentationUrl: 'https://vantorix.example/documentation',
  /** Where the commands of the monitoring core are explained, a page for each. */
  commandDocumentationUrl: 'https://docs.vantorix.example/external-commands',
} as const;
