import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { asInTexts, followLink } from '@/core/ui/followLink';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { cx } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PageBase } from '@/navigation/pages/PageBase';
import type { LoadablePage, NavigationData } from '@/navigation/types';
import { Header } from './header/Header';
import type { HeaderEntry } from './header/headerOptions';

/**
 * The frame of the older pages: a header that is built by hand, and below it the component tree of `render`.
 *
 *   class UserList extends PageObject {
 *     title = i18n.get('settings.title');
 *     constructor() { super('likers', 'link-lists'); }
 *     render() { return <People />; }
 *   }
 */
export abstract class PageObject extends PageBase implements LoadablePage {
  abstract title: string;
  /** Further classes of the page itself. */
  pageClasses = '';
  /** What it was last shown with. */
  data: NavigationData = {};
  header?: HTMLElement;
  content?: HTMLElement;
  scroller?: HTMLElement;
  #headerWidget?: Header;

  constructor(
    id: string,
    /** Further classes of the part that scrolls. */
    readonly scrollerClasses?: string,
  ) {
    super(id);
  }

  override async show(data: NavigationData = {}): Promise<void> {
    // On its way out it would be emptied while it is being filled again.
    if (NavigationMgr.isTransitioning?.page === this) NavigationMgr.settleTransition();
    this.data = data;
    // What is open stays what it is.
    if (!this.widget) this.isOverlay = this.opensAsOverlay(data);
    await super.show(data);
  }

  override initUI(): Promise<void> {
    const scroller = this.scroller ?? this.#build();
    return renderInto(scroller, <AppProviders>{this.render()}</AppProviders>);
  }

  /** Builds the header, also anew when its title or its buttons have changed. */
  updateHeader(): void {
    const previous = this.#headerWidget;
    this.header?.remove();
    this.#headerWidget = new Header({
      title: { text: this.title },
      buttons: this.headerButtons(),
      withLogo: !this.isOverlay,
      asOverlay: this.isOverlay,
      fromQuicklinks: this.data.from === 'quicklinks',
    });
    this.header = this.#headerWidget.getWidget();
    previous?.dispose();
    if (!App.isMobile) NavigationMgr.updatePageHeader(this);
    else if (!uiState.clientEmbedMode) this.widget?.prepend(this.header);
  }

  override dispose(): void {
    safeUnmount(this.scroller);
    super.dispose();
    this.#headerWidget?.dispose();
    this.#headerWidget = undefined;
    for (const part of ['header', 'content', 'scroller'] as const) this[part] = undefined;
  }

  protected opensAsOverlay({ forceOverlay }: NavigationData): boolean {
    return App.isMobile || forceOverlay === true;
  }

  /** The first is the back button; null keeps it away. */
  protected headerButtons(): Array<HeaderEntry | null> {
    return [{ action: (event) => this._onClose(event) }];
  }

  #build(): HTMLElement {
    const classes = cx(
      `page ${this.id}`,
      isInterfaceRtl() && 'interface-direction-rtl',
      this.isOverlay && this.overlayOpenMode,
      this.pageClasses,
    );
    this.widget = DomUtil.createEl('div', classes);
    this.widget.addEventListener('click', followOpenLink);
    this.content = DomUtil.createEl('div', 'page-content scrolling', null, null, this.widget);
    this.scroller = DomUtil.createEl('div', cx('scroller', this.scrollerClasses), null, null, this.content);
    this.updateHeader();
    return this.scroller;
  }
}

/** Links that the page's parts have not dealt with. */
function followOpenLink(event: Event): void {
  if (event.defaultPrevented || !DomUtil.closest(event.target, 'a[href]')) return;
  followLink(event, { outside: { title: '', animation: 'slide-bottom', ...asInTexts() } });
}
