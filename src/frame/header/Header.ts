/*
 * Builds a page's title bar the first time its element is asked for, by one route on phones and
 * another on the desktop, and hands out that same element afterwards. The options are prepared
 * once in the constructor and feed both routes. Whichever route ran leaves behind what dispose has
 * to end: a listener or a bar widget.
 */
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { register } from '@/core/registry';
import { HeaderBarWidget } from './HeaderBarWidget';
import { type HeaderOptions, type PreparedHeader, prepareHeader } from './headerOptions';
import { buildMobileHeader, updateUnreadMarker } from './mobileHeader';

/** The title bar of pages that are built by hand. The page places its element itself. */
export class Header {
  readonly options: PreparedHeader;
  #widget?: HTMLElement;
  #bar?: HeaderBarWidget;
  #stopFollowing?: () => void;

  constructor(options?: HeaderOptions) {
    this.options = prepareHeader(options);
  }

  getWidget(): HTMLElement {
    this.#widget ??= App.isMobile ? this.#buildForPhones() : this.#buildForDesktops();
    return this.#widget;
  }

  dispose(): void {
    this.#stopFollowing?.();
    this.#bar?.dispose();
    this.#bar = undefined;
  }

  #buildForPhones(): HTMLElement {
    const header = buildMobileHeader(this.options);
    // Headers from the quick links get no listener, so dispose then has none to end.
    if (!this.options.fromQuicklinks) {
      this.#stopFollowing = UnreadsMgr.on('hasUnreadsChanged', () => updateUnreadMarker(header));
    }
    return header;
  }

  #buildForDesktops(): HTMLElement {
    this.#bar = new HeaderBarWidget(this.options);
    return this.#bar.getWidget();
  }
}

register('we.ui.widget.Header', Header);
