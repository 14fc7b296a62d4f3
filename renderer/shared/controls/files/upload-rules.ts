import { HttpErrorResponse } from '@angular/common/http';
import { marker } from '../../translation/marker';

const megabyte = 1024 * 1024;

export interface FileRules {
  /** As on a file input: "image/png,image/jpeg" or ".zip". */
  accept: string;
  /** In megabytes; nothing: no limit. */
  limit: number | null | undefined;
}

function isAccepted({ name, type }: File, accept: string): boolean {
  const kinds = accept
    .toLowerCase()
    .split(',')
    .map((kind) => kind.trim())
    .filter(Boolean);
  if (kinds.length === 0) return true;
  return kinds.some((kind) => {
    if (kind.startsWith('.')) return name.toLowerCase().endsWith(kind);
    return kind.endsWith('/*') ? type.startsWith(kind.slice(0, -1)) : type === kind;
  });
}

/** Why a file isn't sent at all, as an English text with the value for its placeholder. */
export function refusalOfFile(file: File, { accept, limit }: FileRules): { text: string; value: string } | undefined {
  if (!isAccepted(file, accept)) {
    // "gif, jpeg, png"
    const value = accept.replace(/\w+\//g, '').replace(/, */g, ', ');
    return { text: marker('Only files of this type are accepted: {0}'), value };
  }
  if (limit && file.size > limit * megabyte) {
    return { text: marker('The file is too large. At most {0} MB are accepted.'), value: String(limit) };
  }
  return undefined;
}

/** What the server says of an upload; some controllers wrap it. */
export interface UploadAnswer {
  success?: boolean;
  message?: string;
  response?: { success?: boolean; message?: string };
}

export function outcomeOf(answer: UploadAnswer | null): { success: boolean; message: string } {
  const { success, message } = answer?.response ?? answer ?? {};
  return { success: success === true, message: typeof message === 'string' ? message : '' };
}

/** What stands at a failed file, and what the toast says: the server's own words, if there are any. */
export function failureOf(failure: unknown): { text: string; toast: string | undefined } {
  const unknown = marker('Unknown server error');
  const body: unknown = failure instanceof HttpErrorResponse ? failure.error : undefined;
  if (typeof body === 'string' && body.trim() !== '') return { text: body, toast: undefined };
  const error = (body as { error?: unknown } | null | undefined)?.error;
  if (typeof error === 'string' && error !== '') return { text: error, toast: undefined };
  const message = (error as { message?: unknown } | null | undefined)?.message;
  return typeof message === 'string' ? { text: message, toast: message } : { text: unknown, toast: undefined };
}

export const sizeOf = ({ size }: File): string =>
  size < megabyte ? `${Math.max(1, Math.round(size / 1024))} KB` : `${(size / megabyte).toFixed(1)} MB`;
