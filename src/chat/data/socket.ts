/** Quiet for so long (ms), a connection is asked whether it lives; a little later it is given up. */
const PING_AFTER = 90_000;
const CLOSE_AFTER = 93_000;
const FIRST_RETRY = 1000;
const NORMAL_END = 1000;
const FAREWELL = 'Chat is closed, connection fulfilled its purpose';

interface ChatSocketOptions {
  getUrl: () => string;
  installationId: string;
  onFrame: (type: string, data: unknown) => void;
  /** Whether the platform pushes what is new. */
  onActiveChange: (isActive: boolean) => void;
}

/** Keeps one socket to the platform until the returned function ends it. */
export function openChatSocket({
  getUrl,
  installationId,
  onFrame,
  onActiveChange,
}: ChatSocketOptions): () => void {
  let socket: WebSocket | undefined;
  let retryDelay = FIRST_RETRY;
  let pingTimer: ReturnType<typeof setTimeout>;
  let closeTimer: ReturnType<typeof setTimeout>;
  let retryTimer: ReturnType<typeof setTimeout>;

  const send = (type: string, data?: string) => socket?.send(JSON.stringify({ type, data }));
  const clear = () => {
    clearTimeout(pingTimer);
    clearTimeout(closeTimer);
  };
  const reset = () => {
    clear();
    pingTimer = setTimeout(() => send('ping'), PING_AFTER);
    closeTimer = setTimeout(() => end(), CLOSE_AFTER);
  };

  /** After a dead spot nobody says whether the old connection is still there. */
  const probe = () => {
    if (socket?.readyState !== WebSocket.OPEN) return;
    clear();
    send('ping');
    closeTimer = setTimeout(() => end(), CLOSE_AFTER - PING_AFTER);
  };

  /** Lets go at once: the browser may take a minute to find out that nobody answers. */
  function end(code?: number): void {
    const ended = socket;
    socket = undefined;
    ended?.close();
    clear();
    onActiveChange(false);
    if (code === NORMAL_END) return;
    clearTimeout(retryTimer);
    retryTimer = setTimeout(connect, retryDelay);
    retryDelay *= 2;
  }

  function connect(): void {
    const current = new WebSocket(getUrl());
    socket = current;
    const whileCurrent =
      <Value>(act: (event: Value) => void) =>
      (event: Value) => {
        if (socket === current) act(event);
      };
    current.onopen = whileCurrent(() => send('subscribe', installationId));
    current.onerror = whileCurrent(() => end());
    current.onclose = whileCurrent(({ code }) => end(code));
    current.onmessage = whileCurrent(({ data: text }) => {
      reset();
      const { type, data } = JSON.parse(text);
      if (type === 'ping') send('pong');
      if (type === 'result') {
        retryDelay = FIRST_RETRY;
        if (data === 'ok') onActiveChange(true);
      }
      onFrame(type, data);
    });
  }

  window.addEventListener('online', probe);
  try {
    connect();
  } catch {
    // Without an address there is no socket: the chat polls.
  }
  return () => {
    window.removeEventListener('online', probe);
    clear();
    clearTimeout(retryTimer);
    const ended = socket;
    socket = undefined;
    ended?.close(NORMAL_END, FAREWELL);
  };
}
