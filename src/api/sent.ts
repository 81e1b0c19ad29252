import { hashKey } from '@tanstack/react-query';
import { type ApiErrorRecord, ApiHttpError, HTTPError } from './errors';
import { answered, isStoredSince } from './storedRecord';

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
  /** What the user saw there, the newest first. Whoever then writes something else means another piece. */
  shown?: ReadonlyArray<Stored>;
}

type Fate<Found, Content> =
  /** It has arrived as it is to be. */
  | { state: 'stored'; record: Found }
  /** It has arrived otherwise than it is to be by now, and waits for a correction. */
  | { state: 'outdated'; record: Found; sent: Sent<Content> }
  | { state: 'missing' };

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
  { fetchNewest, isOwn, isSame, shown }: Question<Found, Content>,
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
    if (shown?.some(({ id }) => id === record.id) && !isSame(record, now)) continue;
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
      return { state: 'stored', record };
    }
  }
  return outdated ?? { state: 'missing' };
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
  /** All tries before this one; nothing when the draft is gone. */
  getSent: () => ReadonlyArray<Sent<Content>> | undefined;
  /** Remembers the tries, with what was written. */
  keep: (sent: ReadonlyArray<Sent<Content>>) => void;
  create: () => Promise<Found>;
  /** Nothing where the record cannot be changed: then there are two. */
  correct: (record: Found) => Promise<Found> | undefined;
}

/** What this page has sent last under each name, and what came of it. */
const latest = new Map<string, { key: string; record: Promise<unknown> }>();

/** Stores what is written under a name once, however often, and in however many tabs, it has to be sent. */
export function storeOnce<Found extends Stored, Content>(
  name: string,
  piece: Piece<Found, Content>,
): Promise<Found> {
  const key = hashKey([piece.content]);
  // Whoever comes back to the page before the answer presses again. A new text has a draft without tries.
  const former = piece.getSent()?.length === 0 ? undefined : latest.get(name);
  if (former?.key === key) return former.record as Promise<Found>;
  const record = inTurn(name, () => store(piece, former?.record as Promise<Found> | undefined));
  latest.set(name, { key, record });
  record.catch(() => latest.delete(name));
  return record;
}

async function store<Found extends Stored, Content>(
  piece: Piece<Found, Content>,
  former?: Promise<Found>,
): Promise<Found> {
  const { content, shown, getSent, keep, create, correct } = piece;
  const sent = getSent();
  const known = await former?.catch(() => undefined);
  const fate: Fate<Found, Content> =
    known && !shown?.some(({ id }) => id === known.id)
      ? { state: 'outdated', record: known, sent: { content, at: Date.now() } }
      : // Another tab, which had the draft too, may have sent it while this page was open.
        await settle(sent ?? [{ content, at: performance.timeOrigin }], content, piece);
  if (fate.state === 'stored') return fate.record;
  const isOutdated = fate.state === 'outdated';
  const start = isOutdated ? fate.sent : { at: Date.now(), after: shown && (shown[0]?.id ?? '') };
  const tries = [...(sent ?? []), { ...start, content }];
  // Phones end pages at any moment: nobody could say afterwards that it was sent.
  keep(tries);
  try {
    return await ((isOutdated && correct(fate.record)) || create());
  } catch (error) {
    if (!isUnanswered(error)) keep(sent ?? []);
    // Perhaps only the answer was lost.
    else {
      const now = await settle(tries, content, piece).catch(() => undefined);
      if (now?.state === 'stored') return now.record;
    }
    throw error;
  }
}
