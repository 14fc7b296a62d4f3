export interface FileRequest {
  resourceType: string;
  /** Who issued the request, as the browser names it. */
  initiatorOrigin?: string | undefined;
  frame?: { parent: unknown } | null | undefined;
}

/**
 * With the cross-origin checks off, each frame could read the user's files and reach network shares in the user's name.
 * Only our own pages may: they are files themselves, and show pictures that an administrator put on this computer.
 * Two signs tell them, and either is enough, for a mistake here would keep the client from starting: nobody else can
 * open a page from disk, and nobody else's page stands at the top of a window.
 */
export function mayReadFiles({ resourceType, initiatorOrigin, frame }: FileRequest): boolean {
  if (resourceType === 'mainFrame' || initiatorOrigin?.startsWith('file:')) return true;
  return resourceType !== 'subFrame' && frame?.parent === null;
}
