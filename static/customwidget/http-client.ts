const shortestPatience = 30_000;
const longestPatience = 120_000;

/**
 * How long to wait for an answer after the last wait, whether or not that brought one. A server that took the request and
 * fell silent must be told of soon: the last counts would pass for the present ones. One that is only slow gets its time.
 */
export const patienceAfter = (lastWait: number): number =>
  Math.min(Math.max(2 * lastWait, shortestPatience), longestPatience);

/** All that a status widget needs of HTTP: JSON there, JSON back, and a failure for everything else. */
export class HttpClient {
  readonly defaultHeaders: Record<string, string> = {
    Accept: 'application/json',
    'Content-Type': 'application/json',
  };
  private patience = shortestPatience;

  async post(url: string, body: unknown): Promise<unknown> {
    const start = performance.now();
    try {
      const response = await fetch(url, {
        method: 'POST',
        headers: this.defaultHeaders,
        body: JSON.stringify(body),
        signal: AbortSignal.timeout(this.patience),
      });
      if (!response.ok) throw new Error(`The server answered ${response.status} ${response.statusText}`.trimEnd());
      return (await response.json()) as unknown;
    } finally {
      this.patience = patienceAfter(performance.now() - start);
    }
  }
}
