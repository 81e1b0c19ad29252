import { hashKey } from '@tanstack/react-query';
import { findOwnPost } from '@/news/data/findOwnPost';
import type { ChangedContents } from './form/ContentEditorForm';
import type { EditedPost } from './records';
import { SWITCHES } from './settings/options';

type Values = Record<string, unknown>;

/** A save of which nobody knows whether it has arrived. */
export interface Unanswered {
  body: Values & { contents: ChangedContents };
  since: number;
}

/** The new post that is there all the same, and the texts with which it came. */
export async function findArrived(channelId: string, sent: Unanswered[]) {
  for (const { body, since } of sent) {
    const post = await findOwnPost(channelId, body.contents, since);
    if (post) return { id: post.id, contents: body.contents as EditedPost['contents'] };
  }
  return undefined;
}

/** Whether a newer record holds what was sent and nothing else. Otherwise somebody else has saved, too. */
export function isOnlySent({ body }: Unanswered, before: object, now: object): boolean {
  const { contents, config, sharingURLs, ...switches } = body;
  const expected: Values = { ...before, ...switches };
  const stored = { ...(expected.contents as ChangedContents) };
  for (const [locale, values] of Object.entries(contents)) {
    stored[locale] = values && { ...stored[locale], ...values };
  }
  expected.contents = stored;
  if (config) expected.config = { ...(expected.config as Values), ...config };
  if (typeof sharingURLs === 'string') expected.sharingURLs = JSON.parse(sharingURLs);
  return hashKey(decisionsIn(expected)) === hashKey(decisionsIn(now as Values));
}

/** What editors decide. All the rest, such as the number of comments, changes by itself. */
function decisionsIn(record: Values): unknown[] {
  const contents = Object.entries((record.contents ?? {}) as ChangedContents).map(
    ([locale, values]) => [locale, values && filled(values)] as const,
  );
  const settings = ['config', 'sharingURLs', ...SWITCHES].map((name) => record[name]);
  return [filled(Object.fromEntries(contents)), ...settings];
}

const filled = (values: Values): Values =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value));
