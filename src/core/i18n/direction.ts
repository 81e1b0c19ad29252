import { we } from '../device';
import { FlagMgr } from '../flags';
import { getContentLocaleKey, type Localized } from './content';
import { getClientLanguageKey, getLanguage } from './locale';

/** Whether the interface is laid out from right to left: in Persian, for one, it has no texts and speaks English. */
export function isInterfaceRtl(): boolean {
  if (!FlagMgr.has('RIGHT_TO_LEFT') || we.component !== 'client') return false;
  return getLanguage(getClientLanguageKey())?.direction === 'rtl';
}

/** Some companies switch it on for single people, which only the session tells. */
export function applyInterfaceDirection(): void {
  const isRtl = isInterfaceRtl();
  document.body.classList.toggle('interface-direction-rtl', isRtl);
  // What style sheets ask for with ":dir(rtl)".
  document.body.dir = isRtl ? 'rtl' : '';
}

/** Whether the shown language of a piece of content reads from right to left. */
export function isContentRtl(localized: Localized | null | undefined): boolean {
  if (!FlagMgr.has('RIGHT_TO_LEFT')) return false;
  const key = getContentLocaleKey(localized);
  return key !== null && getLanguage(key)?.direction === 'rtl';
}
