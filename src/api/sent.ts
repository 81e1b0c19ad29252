import { hashKey } from '@tanstack/react-query';
import { Emitter } from '@/core/emitter';
import { AppStorage } from '@/core/storage';
import { type ApiErrorRecord, ApiHttpError, HTTPError } from './errors';
import { readDraft, storeDraft } from './legacy/interruption';
import { answered, isStoredSince, storedRecord } from './storedRecord';

/*
 * On a poor line an answer gets lost although the platform has stored what was sent. So each try is remembered until an
 * answer comes (`attempt`), and before the next one the platform is asked what has arrived (`settle`). That is at most
 * corrected, and only what has not arrived is sent again. Whatever has a draft leaves all of it to `storeOnce`.
 */

/** One try to store something, of which nobody knows whether it has arrived. */
export interface Sent<Content> {
  content: Content;
  /** When, by the clock of the device. */
  at: number;
  /** The id of the newest record that was there before, empty for none. Where it is known, no clock is compared. */
  after?: string;
}

interface Stored {
  id: string;
  created?: string | null;
  createdAt?: string | null;
  published?: string | null;
}

interface Question<Found extends Stored, Content> {
  /** The newest first, back to `after` where that is known. */
  fetchNewest: () => Promise<Found[]>;
  /** Whether the user has written it, and here. */
  isOwn: (record: Found) => boolean;
  /** Whether a record can be what was sent. The platform may have tidied it up. */
  isSame: (record: Found, content: Content) => boolean;
}

interface Arrived<Found, Content> {
  /** As it is to be, or otherwise: then it waits for a correction. */
  state: 'stored' | 'outdated';
  record: Found;
  /** The try that has arrived. */
  sent: Sent<Content>;
}

type Fate<Found, Content> = Arrived<Found, Content> | { state: 'missing' };

/**
 * Whether nobody knows what has become of a request: there was no answer, or one from somebody on the way, or the
 * platform has failed in the middle of it. Any other refusal says that nothing was stored.
 */
export function isUnanswered(error: unknown): boolean {
  // The session has ended: nothing is stored without one.
  if (!error) return false;
  const status =
    error instanceof HTTPError
      ? error.response.status
      : error instanceof ApiHttpError
        ? error.status
        : undefined;
  if (status) return status < 400 || status >= 500;
  const { type = '' } = error as ApiErrorRecord;
  return error instanceof Error || /^(req-abort|unknown-error|InternalServerError)/.test(type);
}

/**
 * What has become of all tries to store one piece, whose content is `now` by now. Asks the platform once, and fails
 * when it does not answer: then the piece is not to be sent either. Each record answers one piece: two equal texts, sent
 * one after the other, are two.
 */
export async function settle<Found extends Stored, Content>(
  sent: ReadonlyArray<Sent<Content>>,
  now: Content,
  { fetchNewest, isOwn, isSame }: Question<Found, Content>,
): Promise<Fate<Found, Content>> {
  if (sent.length === 0) return { state: 'missing' };
  const newest = await fetchNewest().catch((error) => {
    // Who may not read what is there can write all the same.
    if (isUnanswered(error)) throw error;
    return [];
  });
  let outdated: Fate<Found, Content> | undefined;
  for (const [place, record] of newest.entries()) {
    if (answered.has(record.id) || !isOwn(record)) continue;
    const isLater = ({ at, after }: Sent<Content>) => {
      if (after === '') return true;
      const former = newest.findIndex(({ id }) => id === after);
      return former < 0
        ? isStoredSince(record.created ?? record.createdAt ?? record.published, at)
        : place < former;
    };
    const tries = sent.filter((one) => isSame(record, one.content) && isLater(one));
    const last = tries.at(-1);
    // Where several look like it, it may be any of them.
    if (tries.some(({ content }) => hashKey([content]) !== hashKey([now])))
      outdated ??= last && { state: 'outdated', record, sent: last };
    else if (last) {
      answered.add(record.id);
      return { state: 'stored', record, sent: last };
    }
  }
  return outdated ?? { state: 'missing' };
}

/** Stores a piece. The try stays among those that were `sent` until an answer says what has become of them. */
export async function attempt<Found extends { id?: string }, Content>(
  sent: Array<Sent<Content>>,
  content: Content,
  create: () => PromiseLike<Found | null | undefined>,
): Promise<Found> {
  sent.push({ content, at: Date.now() });
  try {
    const record = storedRecord(await create());
    sent.length = 0;
    return record;
  } catch (error) {
    if (!isUnanswered(error)) sent.pop();
    throw error;
  }
}

/**
 * Only one tab at a time does something, such as sending what several of them show. The turn of a tab ends when it is
 * closed, too.
 */
export const inTurn = <Result>(name: string, work: () => Promise<Result>): Promise<Result> =>
  // Unsafe connections have no locks.
  (navigator.locks as LockManager | undefined)?.request(name, work) ?? work();

interface Piece<Found extends Stored, Content> extends Question<Found, Content> {
  content: Content;
  /** What the user sees there, the newest first; nothing before it has been loaded. */
  shown?: readonly Found[];
  create: () => Promise<Found>;
  /** Nothing where the record cannot be changed: then there are two. */
  correct: (record: Found) => Promise<Found> | undefined;
}

const triesOf = (draft: string) => `${draft}_sent`;

const ends = new Emitter();

/**
 * A draft was given up, or sent. Whoever has come back before the answer may have written on: what is not `isSent`
 * stays. Answers whether it has ended.
 */
export function endDraft<Draft extends object>(draft: string, isSent?: (last: Draft) => boolean): boolean {
  const last = isSent && readDraft<Draft>(draft);
  if (last && !isSent(last)) return false;
  storeDraft(draft, null);
  storeDraft(triesOf(draft), null);
  ends.emit(draft);
  return true;
}

/**
 * Tells when a draft has ended: here, where phones may have a page open twice, or in another tab. Of that one it says
 * what it was, as something else may be written here.
 */
export function onDraftEnd<Draft>(draft: string, tell: (last?: Draft) => void): () => void {
  const follow = ({ key, oldValue }: StorageEvent) => {
    if (key === AppStorage.getPrefixedKey(draft) && oldValue && !readDraft(draft)) tell(JSON.parse(oldValue));
  };
  window.addEventListener('storage', follow);
  const stopHere = ends.on(draft, () => tell());
  return () => {
    window.removeEventListener('storage', follow);
    stopHere();
  };
}

/** What each draft has become in this page, until the next one is sent from its place. */
const latest = new Map<string, Arrived<Stored, unknown>>();

/**
 * Stores a draft once, however often, and in however many tabs, it has to be sent. The tries lie beside it in the
 * browser's storage until it ends.
 */
export const storeOnce = <Found extends Stored, Content>(
  draft: string,
  piece: Piece<Found, Content>,
): Promise<Found> =>
  inTurn(draft, async () => {
    const arrived = await store(draft, piece);
    latest.set(draft, arrived);
    return arrived.record;
  });

async function store<Found extends Stored, Content>(
  draft: string,
  piece: Piece<Found, Content>,
): Promise<Arrived<Found, Content>> {
  const { content, shown, create, correct } = piece;
  const known = readDraft<Array<Sent<Content>>>(triesOf(draft));
  // Without a draft, another tab or an earlier form of this one may have sent it since the page was opened.
  const before = known ?? (readDraft(draft) ? [] : [{ content, at: performance.timeOrigin }]);
  const isShown = (record: Found) => shown?.some(({ id }) => id === record.id) ?? false;
  const look = (tries: ReadonlyArray<Sent<Content>>) =>
    settle(tries, content, {
      ...piece,
      // Whoever sees what has arrived, and writes something else, means another piece.
      isOwn: (record) => piece.isOwn(record) && (piece.isSame(record, content) || !isShown(record)),
    });

  if (before.length === 0) latest.delete(draft);
  const last = latest.get(draft) as Arrived<Found, Content> | undefined;
  if (last && hashKey([last.sent.content]) === hashKey([content])) return last;
  const fate: Fate<Found, Content> =
    last && !isShown(last.record) ? { ...last, state: 'outdated' } : await look(before);
  if (fate.state === 'stored') return fate;

  const isOutdated = fate.state === 'outdated';
  const start = isOutdated ? fate.sent : { at: Date.now(), after: shown && (shown[0]?.id ?? '') };
  const sent = { ...start, content };
  const tries = [...before, sent];
  // Phones end pages at any moment: nobody could say afterwards that it was sent.
  storeDraft(triesOf(draft), tries);
  try {
    const record = await ((isOutdated && correct(fate.record)) || create());
    return { state: 'stored', record, sent };
  } catch (error) {
    if (!isUnanswered(error)) storeDraft(triesOf(draft), known);
    // Perhaps only the answer was lost.
    else {
      const now = await look(tries).catch(() => undefined);
      if (now?.state === 'stored') return now;
    }
    throw error;
  }
}
