import type { Protocol } from 'devtools-protocol';
import type { DevToolsSession } from './devtools';

type Paused = Protocol.Fetch.requestPausedPayload;

const kinds: Partial<Record<Protocol.Network.ResourceType, string>> = { XHR: 'xhr', Fetch: 'xhr', Image: 'image' };

interface Frame {
  parent: Frame | null;
}

/** Who asks for what: the origins of a window's frames, and which of them sent a frame on its way. */
export class RequestOrigins {
  private readonly frames = new Map<string, string>();
  private readonly senders = new Map<string, string | undefined>();
  private readonly parents = new Map<string, string>();

  constructor(private readonly topFrame: string) {}

  /** Frames of the same site share a session; it is named after the outermost of them. */
  async watch(session: DevToolsSession, outermostFrame: string): Promise<void> {
    session.on('Page.frameNavigated', ({ frame }) =>
      this.frames.set(frame.id, frame.securityOrigin === '://' ? 'null' : frame.securityOrigin),
    );
    session.on('Page.frameAttached', ({ frameId, parentFrameId }) => this.parents.set(frameId, parentFrameId));
    session.on('Page.frameRequestedNavigation', ({ frameId }) =>
      this.senders.set(frameId, this.frames.get(outermostFrame)),
    );
    await session.send('Page.enable');
  }

  /** A frame of the real runtime, as far as its place tells what it is. */
  frame(frameId: string): Frame {
    const parent = this.parents.get(frameId);
    return { parent: frameId === this.topFrame || parent === undefined ? null : this.frame(parent) };
  }

  /** In the words of the real runtime. */
  describe({ frameId, resourceType }: Pick<Paused, 'frameId' | 'resourceType'>) {
    const isDocument = resourceType === 'Document';
    const isTop = frameId === this.topFrame;
    const initiatorOrigin = (isDocument ? this.senders : this.frames).get(frameId);
    return {
      resourceType: isDocument ? (isTop ? 'mainFrame' : 'subFrame') : (kinds[resourceType] ?? 'other'),
      ...(initiatorOrigin === undefined ? {} : { initiatorOrigin }),
      frame: this.frame(frameId),
    };
  }
}
