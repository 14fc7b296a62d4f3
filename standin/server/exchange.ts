/*
 * Handles the raw side of an HTTP exchange: it gathers and parses the body, turns query and path
 * into readable values and writes the answer. The cross-origin headers have to be set before
 * send(), which ends the response. A switch given to send() can empty or cut JSON answers, but
 * files go out unchanged.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { emptied, type Switch } from './control';
import { FileAnswer, Refusal } from './rules/call';

/** The JSON body of a request; undefined when it has none. */
export async function readBody(request: IncomingMessage): Promise<unknown> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part as Buffer);
  // Joined before decoding, as a character of several bytes may be split between two chunks.
  const content = Buffer.concat(parts);
  if (content.length === 0) return undefined;
  // uploads arrive as forms; their answers look at the raw text
  if (!/json/.test(request.headers['content-type'] ?? 'json')) return { raw: content.toString('latin1') };
  try {
    return JSON.parse(content.toString('utf8')) as unknown;
  } catch {
    throw new Refusal(400, { message: 'The body is no JSON text' });
  }
}

/** The page may come from a file, a development server or this one; the key is what protects the answers. */
export function allowOrigin(request: IncomingMessage, response: ServerResponse): void {
  // Browsers don't accept `*` together with credentials, so the request's own origin is sent back
  // where there is one.
  response.setHeader('Access-Control-Allow-Origin', request.headers.origin ?? '*');
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST');
  response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*');
  response.setHeader('Cache-Control', 'no-store');
}

export function send(response: ServerResponse, status: number, answer: unknown, setting?: Switch): void {
  response.statusCode = status;
  if (answer instanceof FileAnswer) {
    for (const [name, value] of Object.entries(answer.headers)) response.setHeader(name, value);
    response.setHeader('Content-Type', answer.type);
    response.end(answer.content);
    return;
  }
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  const text = JSON.stringify(setting?.empty ? emptied(answer) : (answer ?? {}));
  // An odd length is rounded up: of the 7 characters in {"a":1} the first 4 go out.
  response.end(setting?.malformed ? text.slice(0, Math.ceil(text.length / 2)) : text);
}

export function queryRecord(query: URLSearchParams): Record<string, string | string[]> {
  return Object.fromEntries(
    [...new Set(query.keys())].map((key) => {
      const values = query.getAll(key);
      // `a=1&a=2` gives a list and `a=1` a text, but `a[]=1` stays a list even with one value.
      return [key, values.length > 1 || key.endsWith('[]') ? values : (values[0] ?? '')];
    }),
  );
}

/**
 * A broken escape such as "%zz" makes the decoding throw; the path then stays as it came.
 */
export function readablePath(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}
