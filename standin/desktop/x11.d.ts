/** The few requests of the X protocol that hide, dress and focus windows. The package has no types of its own. */
declare module 'x11' {
  // The fields that DesktopWindows reads from an event. It passes over each window that sets
  // `overrideRedirect`; a missing value counts as false there.
  export interface WindowEvent {
    name: string;
    wid: number;
    overrideRedirect?: boolean;
  }

  // The error comes first and is null on success, so a caller must test it before it touches the
  // content.
  export type Answer<Content> = (error: Error | null, content: Content) => void;

  export interface XClient {
    /**
     * Looked up by name, so a missing entry is undefined at run time whatever the type says;
     * callers destructure with 0 as the default.
     */
    atoms: Record<string, number>;
    on(name: 'event', listener: (event: WindowEvent) => void): void;
    on(name: 'error', listener: (error: Error) => void): void;
    InternAtom(onlyIfExists: boolean, name: string, answer: Answer<number>): void;
    GetProperty(
      remove: number,
      window: number,
      name: number,
      type: number,
      offset: number,
      length: number,
      answer: Answer<{ data: Buffer }>,
    ): void;
    /**
     * `bits` is the width of one item in `data`: 32 goes with buffers made from a Uint32Array.
     */
    ChangeProperty(mode: number, window: number, name: number, type: number, bits: number, data: Buffer): void;
    ChangeWindowAttributes(window: number, values: { eventMask: number }): void;
    SendEvent(window: number, propagate: boolean, mask: number, event: Buffer): void;
    MapWindow(window: number): void;
    UnmapWindow(window: number): void;
  }

  export interface Display {
    client: XClient;
    screen: Array<{ root: number }>;
  }

  export const eventMask: Record<'SubstructureNotify' | 'SubstructureRedirect', number>;
  export function createClient(options: { display: string }, answer: Answer<Display>): void;

  const x11: { createClient: typeof createClient; eventMask: typeof eventMask };
  export default x11;
}
