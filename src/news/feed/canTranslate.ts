import { type LinkDescription, LinksStore } from '@/api/links';

/** A post, or a page: what has languages and may be translated. */
export interface TranslatableRecord {
  links?: Record<string, LinkDescription>;
  contents?: Record<string, { translated?: boolean }>;
}

/** Whether the platform offers a translation of a record, or the way back to its original. */
export const canTranslate = (record?: TranslatableRecord): boolean =>
  LinksStore.hasAction(record, 'translate') || LinksStore.hasAction(record, 'original');
