import { we } from '../device';
import { FlagMgr } from '../flags';
import { getContentLocaleKey, type Localized } from './content';
import { getLanguage } from './locale';

/** Whether the interface is laid out from right to left. */
export function isInterfaceRtl(): boolean {
  if (!FlagMgr.has('RIGHT_TO_LEFT') || we.component !== 'client') return false;
  return getLanguage(navigator.language)?.direction === 'rtl';
}

/** Whether the shown language of a piece of content reads from right to left. */
export function isContentRtl(localized: Localized | null | undefined): boolean {
  if (!FlagMgr.has('RIGHT_TO_LEFT')) return false;
  const key = getContentLocaleKey(localized);
  return key !== null && getLanguage(key)?.direction === 'rtl';
}
