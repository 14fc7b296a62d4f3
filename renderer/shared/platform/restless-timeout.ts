const keeper = 'onmessage = ({ data: [number, delay] }) => setTimeout(() => postMessage(number), delay);';
const waiting = new Map<number, () => void>();
let worker: Worker | undefined;
let lastNumber = 0;

function startWorker(): Worker {
  const address = URL.createObjectURL(new Blob([keeper], { type: 'text/javascript' }));
  const started = new Worker(address);
  started.onmessage = ({ data }: MessageEvent<number>) => {
    const action = waiting.get(data);
    waiting.delete(data);
    action?.();
  };
  return started;
}

/**
 * A timeout that a worker keeps: the page's own timers run once a minute while its window is hidden. For what must go
 * on then; all else may rest. Gives the way to cancel it.
 */
export function restlessTimeout(action: () => void, delay: number): () => void {
  if (typeof Worker === 'undefined') {
    const timer = setTimeout(action, delay);
    return () => clearTimeout(timer);
  }
  worker ??= startWorker();
  const number = ++lastNumber;
  waiting.set(number, action);
  worker.postMessage([number, delay]);
  return () => waiting.delete(number);
}
