type Handler = () => void;

const INTERVAL = 15_000;

const handlers = new Set<Handler>();
let timer: number | undefined;

/** One clock for all relative times on the screen. It runs only while somebody looks at one. */
export const RelativeTimeTicker = {
  subscribe(handler: Handler): void {
    handlers.add(handler);
    RelativeTimeTicker.start();
  },

  unsubscribe(handler: Handler): void {
    handlers.delete(handler);
    if (handlers.size === 0) RelativeTimeTicker.stop();
  },

  start(): void {
    timer ??= window.setInterval(RelativeTimeTicker.runAllHandlers, INTERVAL);
  },

  stop(): void {
    clearInterval(timer);
    timer = undefined;
  },

  runAllHandlers(): void {
    for (const handler of [...handlers]) handler();
  },
};
