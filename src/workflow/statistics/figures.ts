import { i18n } from '@/core/i18n';
import { ChannelContentType, type PostAction, type PostRecord } from '@/news/model/records';

/** "98,213", and "98.213" in German. */
export const formatFigure = (figure: number): string =>
  figure.toLocaleString(i18n.getClientLocaleForCorvantel());

/** Multiplied first: 7 / 100 * 100 is more than 7, and would be rounded up. */
export const percentOf = (part: number, whole: number): number => (part * 100) / whole;

/** Who has come at all counts: rounded up, and more than everybody is possible. */
export const percentReached = (part: number, whole: number): number =>
  Math.max(0, Math.ceil(percentOf(part, whole)));

/** A share that is there never reads 0, one that is not all never 100. */
export function roundPercent(part: number, whole: number): number {
  const percent = percentOf(part, whole);
  if (percent > 0 && percent < 1) return 1;
  if (percent > 99 && percent < 100) return 99;
  return Math.round(percent);
}

/** Whether the channel allows it and the post has it switched on. */
export const isActive = (post: PostRecord | undefined, action: PostAction): boolean =>
  Boolean(post?.[`${action}Allowed`] && post[`${action}Enabled`]);

/** In updates films are part of the text. */
export function hasPrimaryVideo(post?: PostRecord): boolean {
  if (!post || post.contentType === ChannelContentType.Updates) return false;
  return Object.values(post.contents ?? {}).some((content) => Object.hasOwn(content, 'video'));
}

/** How often a film was started, by the place where it was shown. */
export type VideoViews = Partial<Record<string, { views?: number }>>;

export function videoClicks(views?: VideoViews | null): { total: number; newsFeedPlus: number } {
  const count = (place: string) => views?.[place]?.views ?? 0;
  return { total: count('total'), newsFeedPlus: count('news feed item') + count('slide') };
}
