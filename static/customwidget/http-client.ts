/** A server that took the request and fell silent: without an end the last counts would pass for the present ones. */
const patience = 120_000;

/** All that a status widget needs of HTTP: JSON there, JSON back, and a failure for everything else. */
export class HttpClient {
  readonly defaultHeaders: Record<string, string> = {
    Accept: 'application/json',
    'Content-Type': 'application/json',
  };

  async post(url: string, body: unknown): Promise<unknown> {
    const response = await fetch(url, {
      method: 'POST',
      headers: this.defaultHeaders,
      body: JSON.stringify(body),
      signal: AbortSignal.timeout(patience),
    });
    if (!response.ok) throw new Error(`The server answered ${response.status} ${response.statusText}`.trimEnd());
    return response.json();
  }
}
