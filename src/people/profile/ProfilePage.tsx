import type { ReactNode } from 'react';
import { hasBottomBar } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { rootPageButtons } from '@/frame/header/headerButtons';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { toolbar } from '@/frame/mobile/Toolbar';
import { hideToolbar, showToolbar } from '@/frame/mobile/toolbarVisibility';
import { PageObject } from '@/frame/PageObject';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigationData, OverlayOptions } from '@/navigation/types';
import { cacheMgr } from '@/news/model/cacheMgr';
import { Profile } from './Profile';

const NAVIGATION_DELAY = 10;

/** Who somebody is. One object for the whole client, which shows one person after the other. */
class ProfilePage extends PageObject {
  title = '';
  #hasEntries = false;
  /** While the chat has taken the bar at the bottom of the phone away, this page shows it and hides it again. */
  #managesToolbar = false;

  constructor() {
    super('profile');
    AuthMgr.on('menuChanged', () => this.#followMenu());
  }

  override async show(data?: NavigationData): Promise<void> {
    if (!data) {
      setTimeout(() => NavigationMgr.goTo(App.homeLink), NAVIGATION_DELAY);
      return;
    }
    const previousId = this.widget && this.#userId;
    if (this.widget && App.isMobile && NavigationMgr.getPage() !== this) {
      NavigationMgr.hideAllOverlays(this, { skipTransition: 'allExceptLast' });
    }
    const userID = data.userID ?? AuthMgr.getUserId() ?? '';
    this.#hasEntries = false;
    this.#showName(cacheMgr.getUser(userID));
    await super.show({ ...data, userID });
    if (userID !== previousId && App.isMobile) this.content?.scrollTo(0, 0);
  }

  /** What somebody typed into their own profile is not saved yet. */
  hasChanged(): boolean {
    return this.#hasEntries;
  }

  enableToolbarManaging(): void {
    this.#managesToolbar = true;
  }

  disableToolbarManaging(): void {
    this.#managesToolbar = false;
  }

  render(): ReactNode {
    return (
      <Profile
        key={this.#userId}
        userId={this.#userId}
        onLoad={(user) => this.#follow(user)}
        onEdit={(hasEntries) => {
          this.#hasEntries = hasEntries;
        }}
        openChat={(path) => {
          this.widget?.classList.add('skip-transition');
          // The way back leads here again, unless the chat is where one came from.
          const isAbove = App.isMobile && !NavigationMgr.isPageShown('chat');
          NavigationMgr.goTo(path, isAbove ? { forceOverlay: true } : {});
        }}
      />
    );
  }

  /** Asks whoever leaves, also for another page, which then opens beneath. Nobody is asked after signing out. */
  override _onClose(event?: Event | null, options?: OverlayOptions): void {
    const isForced = options?.isAgreed || options?.skipTransition === true;
    const close = () => {
      super._onClose(event, options);
      if (this.isOverlay && this.#managesToolbar) this.#toggleToolbar(false);
    };
    if (!isForced && this.isOverlay && this.#hasEntries) void NavigationMgr.confirmChangeDiscard(close);
    else close();
  }

  override dispose(): void {
    super.dispose();
    this.#hasEntries = false;
  }

  protected override opensAsOverlay({ asPage, forceOverlay }: NavigationData): boolean {
    if (forceOverlay) return true;
    if (!App.isMobile) return false;
    return NavigationMgr.hasSearchOverlay() || !(asPage || isHomePage());
  }

  protected override headerButtons(): Array<HeaderEntry | null> {
    if (!App.isMobile || this.isOverlay) return super.headerButtons();
    return rootPageButtons();
  }

  get #userId(): string {
    return this.data.userID ?? '';
  }

  #follow(user: User): void {
    cacheMgr.saveUser(user);
    this.#showName(user);
    if (this.#managesToolbar) this.#toggleToolbar(true);
  }

  #showName(user: User | null): void {
    const isOther = user && user.id !== AuthMgr.getUserId();
    const ownName = isOther && decodeHTML(name(user, '', { skipExternalID: true, skipFallback: true }));
    const title = ownName || i18n.get('profile.title');
    if (title === this.title) return;
    this.title = title;
    if (!this.widget) return;
    this.updateHeader();
    NavigationMgr.updateTitle(this);
  }

  #toggleToolbar(isShown: boolean): void {
    if (isShown && !hasBottomBar()) return;
    const hasQuicklinks = FlagMgr.has('MOBILE_QUICKLINKS_V2');
    if (isShown) hasQuicklinks ? showToolbar() : void toolbar.show();
    else hasQuicklinks ? hideToolbar() : toolbar.hide();
  }

  /**
   * A profile in place of the home page gets that page beneath it when the menu changes. Over other pages it stays as
   * it is: the way back leads through them.
   */
  #followMenu(): void {
    const userID = this.#userId;
    const home = App.homeLink;
    const isAlone = App.isAndroid && NavigationMgr.getPage() === this && NavigationMgr.page === this;
    if (!isAlone || this.#hasEntries || isHomePage()) return;
    const stop = NavigationMgr.on('onNavigate', ({ targetURL }) => {
      stop();
      if (targetURL === home) setTimeout(() => this.show({ userID }), NAVIGATION_DELAY);
    });
    NavigationMgr.goTo(home);
  }
}

const isHomePage = (): boolean => App.homeLink.startsWith('/profile/');

export const profilePage = new ProfilePage();
