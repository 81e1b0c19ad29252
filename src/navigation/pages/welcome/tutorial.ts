/*
 * Supplies the parts of the tutorial, their headlines and the button label, for page and dialog
 * alike.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';

export interface TutorialContent {
  title?: string;
  content?: string;
  image?: { compact_first?: { url?: string }; wide_first?: { url?: string } };
}

export interface TutorialPart {
  contents?: Record<string, TutorialContent>;
}

export function getTutorialParts(): TutorialPart[] {
  const parts = AuthMgr.getBranchConfig()?.tutorialParts as TutorialPart[] | undefined;
  // Only a missing list leads to the default part below; an empty one is returned as it is.
  if (parts) return parts;
  const locale = i18n.getClientLanguage()?.locale ?? 'en_US';
  const title = i18n.get('welcome.firstPage.title');
  return [{ contents: { [locale]: { title, content: i18n.get('welcome.firstPage.content') } } }];
}

export function getTutorialHeadline(parts: TutorialPart[], index = 0): string {
  // An empty title, or an index without a part, gives the general one.
  return i18n.getContent(parts[index]?.contents)?.title || i18n.get('welcome.title');
}

/**
 * An empty list counts as single too, so no carousel is built for it.
 */
export const isSingle = (parts: TutorialPart[]): boolean => parts.length < 2;

export const nextBtnLabel = (isLast: boolean): string =>
  i18n.get(isLast ? 'welcome.done' : 'welcome.continue');
