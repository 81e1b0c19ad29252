import { type LinkDescription, LinksStore } from '@/api/links';
import { FlagMgr } from '@/core/flags';

/** A post, or a page: what has languages and may be translated. */
export interface TranslatableRecord {
  links?: Record<string, LinkDescription>;
  contents?: Record<string, { translated?: boolean }>;
}

/** Whether the platform offers a translation of a record, or the way back to its original. */
export const canTranslate = (record?: TranslatableRecord): boolean =>
  LinksStore.hasAction(record, 'translate') || LinksStore.hasAction(record, 'original');

/** Where the button for it stands: above a text, or by default below it. */
export const isTranslationOnTop = (): boolean => FlagMgr.has('ON_DEMAND_TRANSLATION_BUTTON_POSITION_TOP');
