import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openChatSocket } from './socket';

/** Plays the platform's end of each connection. */
class PlayedSocket {
  /**
   * The socket code compares `readyState` with `WebSocket.OPEN`, which is this field once the
   * class is stubbed in. Without it the 'online' probe would send no ping.
   */
  static readonly OPEN = 1;
  static all: PlayedSocket[] = [];
  readyState = 1;
  sent: object[] = [];
  closed?: [code?: number, reason?: string];
  onopen = () => {};
  onerror = () => {};
  onclose = (_event: { code: number }) => {};
  onmessage = (_event: { data: string }) => {};

  /**
   * Sockets add themselves here, so the length of `all` is the number of connections tried.
   */
  constructor(readonly url: string) {
    PlayedSocket.all.push(this);
  }
  send = (text: string) => this.sent.push(JSON.parse(text));
  /** The browser finds out about a dead line much later. */
  close = (...reason: [number?, string?]) => {
    // `onclose` is not called from here: a test that wants the event plays it itself.
    this.closed = reason;
  };
  say = (type: string, data?: unknown) => this.onmessage({ data: JSON.stringify({ type, data }) });
}

const onFrame = vi.fn();
const onActiveChange = vi.fn();
const current = () => PlayedSocket.all.at(-1) as PlayedSocket;
let close: () => void;

// The timers and the class have to be replaced before the socket is opened, as opening it creates
// a `WebSocket` at once.
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('WebSocket', PlayedSocket);
  PlayedSocket.all = [];
  close = openChatSocket({ getUrl: () => 'wss://x', installationId: 'inst', onFrame, onActiveChange });
  current().onopen();
  // This frame reports the chat as active and also starts the timers for silence.
  current().say('result', 'ok');
});

afterEach(() => {
  // Takes the 'online' listener off the window; otherwise the sockets of earlier tests would
  // answer the event in later ones.
  close();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

test('it subscribes, answers pings and hands over what is pushed', () => {
  current().say('ping');
  current().say('message', { id: 'm' });
  expect(current().sent).toEqual([{ type: 'subscribe', data: 'inst' }, { type: 'pong' }]);
  expect(onFrame).toHaveBeenLastCalledWith('message', { id: 'm' });
  expect(onActiveChange.mock.calls).toEqual([[true]]);
});

test('a broken line is taken up again, each time a little later; a frame begins anew', () => {
  // No 'result' arrives on the new sockets, so the delay goes on doubling.
  for (const delay of [1000, 2000, 4000]) {
    const { length } = PlayedSocket.all;
    current().onclose({ code: 1006 });
    expect(onActiveChange).toHaveBeenLastCalledWith(false);
    vi.advanceTimersByTime(delay - 1);
    expect(PlayedSocket.all).toHaveLength(length);
    vi.advanceTimersByTime(1);
    expect(PlayedSocket.all).toHaveLength(length + 1);
  }
  // A refusal does not make the chat active, but it still sets the delay back to one second. The
  // sockets are then 1 + 3 + 1 = 5.
  current().say('result', 'no');
  expect(onActiveChange).toHaveBeenLastCalledWith(false);
  current().onclose({ code: 1006 });
  vi.advanceTimersByTime(1000);
  expect(PlayedSocket.all).toHaveLength(5);
});

test('a silent line is asked and then given up at once', () => {
  vi.advanceTimersByTime(90_000);
  expect(current().sent.at(-1)).toEqual({ type: 'ping' });
  // 93 seconds of silence in all: the socket is given up without waiting for `onclose`, and the
  // retry follows a second later.
  vi.advanceTimersByTime(3000);
  expect(onActiveChange).toHaveBeenLastCalledWith(false);
  vi.advanceTimersByTime(1000);
  expect(PlayedSocket.all).toHaveLength(2);
});

test('after a dead spot it is asked at once', () => {
  window.dispatchEvent(new Event('online'));
  expect(current().sent.at(-1)).toEqual({ type: 'ping' });
  current().say('pong');
  // The pong called off the close that was due 3 seconds after the ping, so the first socket is
  // still the only one.
  vi.advanceTimersByTime(10_000);
  expect(PlayedSocket.all).toHaveLength(1);
  window.dispatchEvent(new Event('online'));
  // Unanswered this time: 3 seconds until it is given up and 1 until the next connection.
  vi.advanceTimersByTime(4000);
  expect(PlayedSocket.all).toHaveLength(2);
});

test('an end in good order leaves the chat to polling, and the own farewell tells nobody', () => {
  current().onclose({ code: 1000 });
  expect(onActiveChange).toHaveBeenLastCalledWith(false);
  vi.advanceTimersByTime(100_000);
  expect(PlayedSocket.all).toHaveLength(1);

  onActiveChange.mockClear();
  const end = openChatSocket({ getUrl: () => 'wss://x', installationId: '', onFrame, onActiveChange });
  end();
  expect(current().closed?.[0]).toBe(1000);
  // The late event comes from a socket that is no longer the current one and is ignored.
  current().onclose({ code: 1000 });
  expect(onActiveChange).not.toHaveBeenCalled();
});
