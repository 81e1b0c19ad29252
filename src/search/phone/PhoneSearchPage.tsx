import type { ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { blur, delayedFocus } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PageBase } from '@/navigation/pages/PageBase';
import { FIELD_ID } from '../interruptedSearch';

/** The page slides in for so long. */
const ARRIVAL = 500;

/** A search that rises from the bottom of a phone, with the focus in its field. */
export abstract class PhoneSearchPage extends PageBase {
  override isOverlay = true;
  override overlayOpenMode = 'slide-bottom';
  /** Two quick taps open one page. */
  readonly url = '/search-mobile';
  readonly title = i18n.get('search.title');
  scroller?: HTMLElement | null;

  constructor() {
    super('search-page-mobile');
  }

  protected abstract renderSearch(): ReactNode;

  render() {
    return <AppProviders>{this.renderSearch()}</AppProviders>;
  }

  override async show(): Promise<void> {
    // The focus stays in the field: whatever else would take it gets an element that cannot.
    this.elementToFocus = document.createElement('div');
    await this.initUI();
    this.scroller = this.widget?.querySelector<HTMLElement>('.scroller');
    this.widget?.addEventListener('touchstart', putKeyboardAway, { passive: true });
    const isShown = NavigationMgr.show(this);
    // At once, or the keyboard that the tap has opened closes again.
    findField()?.focus({ preventScroll: true });
    delayedFocus(findField, ARRIVAL);
    await isShown;
  }
}

/** Whoever touches the results wants to see them. */
function putKeyboardAway({ target }: Event): void {
  if (!DomUtil.closest(target, 'header')) blur();
}

const findField = () => document.getElementById(FIELD_ID);
