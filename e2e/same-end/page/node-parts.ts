/** Stands in for Node's own modules where the sample server runs inside a page: no answer of a run depends on them. */
export const randomBytes = (): string => 'key';
export const randomUUID = (): string => 'client';
export const crc32 = (): number => 0;
export const readFileSync = (): string => '{}';
export const createRequire = (): object => ({ resolve: () => '' });

export function createHash(): object {
  let sum = 0;
  const hash = {
    update(text: string): object {
      for (let place = 0; place < text.length; place++) sum = (Math.imul(sum, 31) + text.charCodeAt(place)) | 0;
      return hash;
    },
    digest: () => String(sum),
  };
  return hash;
}

export class WebSocketServer {}
