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
    });
    if (!response.ok) throw new Error(`The server answered ${response.status} ${response.statusText}`.trimEnd());
    return response.json();
  }
}
