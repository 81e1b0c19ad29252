/*
 * Reads what tracking needs from the page's address and from media entries, and keeps no state
 * between calls.
 */
import type { MediaEntry } from './values';

interface TrackingContext {
  contentId?: string;
  contentType?: string;
}

const POST = /news\/[a-z0-9]{24}\/([a-z0-9]{24})/i;
const CONTENT = /(news|article|page|archive|posts)\/([a-z0-9]{24})/i;

/** The content that the page in view belongs to, as the address names it. */
export function getMediaTrackingContext(): TrackingContext {
  const path = location.pathname;
  // POST goes first, since CONTENT matches such a path too: of /news/A/B it would take A, where B
  // is wanted.
  const post = POST.exec(path);
  if (post) return { contentId: post[1], contentType: 'article' };
  const content = CONTENT.exec(path);
  return content ? { contentId: content[2], contentType: content[1] } : {};
}

export const toTrackedFiles = (entries: readonly MediaEntry[]) =>
  entries.map(({ id, mimeType, original, type }) => ({ mediumId: id, mimeType, size: original.size, type }));
