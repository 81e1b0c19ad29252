/*
 * Puts the group list on screen and carries it from opening to closing, through one shared
 * instance. `show` picks the form, lets `getWidget` build the frame, then has `#start` render a
 * list with a new `Memberships` into it. Inside the sign-up `init` starts the list instead, and
 * needs `getWidget` to have run before. Saved changes come back through `onSaved`, which confirms
 * them, reloads the list and refreshes the session. `_onClose` waits for changes still on their
 * way, and `dispose` clears the fields for the next opening.
 */
import { DISCOVERY } from '@/api/app-info';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { SessionInfo, User } from '@/auth/session/types';
import type { GroupChooser } from '@/auth/signin/flow';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { register } from '@/core/registry';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { AppThemeScope } from '@/design/shared/theme';
import { Header } from '@/frame/header/Header';
import { closeButton, firstSidebarButton, sidebarButton } from '@/frame/header/headerButtons';
import type { HeaderEntry } from '@/frame/header/headerOptions';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData, OverlayOptions } from '@/navigation/types';
import { GroupList } from './GroupList';
import { Memberships } from './Memberships';
import { ProgressMark } from './ProgressMark';
import { refreshAfterSubscriptionChange } from './refreshAfterSubscriptionChange';
import './groups.css';

/**
 * In milliseconds. The widget is the dialog's content and `dispose` removes it, so it has to stay
 * until this time is over.
 */
const DIALOG_FADE = 300;
const GROWL_TIME = 2000;

/** Where people choose their groups: a page on phones, a dialog on the desktop, a step after the sign-up. */
class GroupManagerPage implements LoadablePage, GroupChooser {
  readonly id = 'groupManager';
  isOverlay = false;
  widget?: HTMLElement;
  content?: HTMLElement;
  header?: HTMLElement;
  dialog?: Dialog | null;
  #header?: Header;
  #progress?: ProgressMark;
  #memberships?: Memberships;

  get title(): string {
    return i18n.get('groupManager.title');
  }

  async show({ asPage, filter }: NavigationData): Promise<void> {
    // Fixed for as long as the widget lives, because its header and buttons were built for one of
    // the two forms.
    if (!this.widget) this.isOverlay = App.isMobile && !asPage;
    const widget = this.getWidget();
    // Must follow `getWidget`, which creates the `content` to render into and the progress mark to
    // connect.
    this.#start(AuthMgr.getUser(), filter);
    // A dialog that is already open is kept, as `#start` has just put the new list into its
    // content.
    if (App.isMobile) await NavigationMgr.show(this);
    else this.dialog ??= this.#openDialog(widget);
  }

  /** Begins inside the sign-up, for somebody who is not the session's user yet. */
  init({ user }: SessionInfo, { skipDiscoverProcessing = false } = {}): void {
    this.#start(user, undefined, skipDiscoverProcessing);
  }

  /** Embedded, it comes without the frame of a page. */
  getWidget(embedded = false): HTMLElement {
    if (this.widget) return this.widget;
    const isPage = App.isMobile && !embedded;
    const classes = 'subscriptionManager groupManager';
    this.widget = DomUtil.createEl('div', isPage ? `${classes} page slide-bottom` : classes);
    this.content = this.widget;
    // Leaves before a progress mark exists, so `onSaved` reports by growl here, even on phones.
    if (embedded) return this.widget;
    this.#progress = new ProgressMark();
    if (!isPage) return this.widget;
    this.#header = new Header({
      title: { text: this.title },
      buttons: this.#headerButtons(this.#progress.element),
      withLogo: !this.isOverlay,
      asOverlay: this.isOverlay,
    });
    this.header = this.#header.getWidget();
    this.widget.append(this.header);
    this.content = DomUtil.createEl('div', 'page-content scrolling', null, null, this.widget);
    return this.widget;
  }

  async _onClose(event?: Event | null, options?: OverlayOptions): Promise<void> {
    // Held in a local variable because `dispose` clears the field, possibly while the wait below
    // is still going on.
    const memberships = this.#memberships;
    if (this.dialog) {
      this.dialog.hide();
      setTimeout(() => this.dispose(), DIALOG_FADE);
    } else if (this.isOverlay) {
      if (App.isIOS && !App.isNative) event?.stopPropagation();
      NavigationMgr.hideOverlay(this, options);
    } else {
      NavigationMgr.goTo(App.homeLink);
    }
    // Who closes the list at once has still changed something.
    await memberships?.saved;
    // Read after the wait, since `hasChanged` turns true only when a request has succeeded.
    if (memberships?.hasChanged) await refreshAfterSubscriptionChange(memberships.user?.id);
  }

  dispose(): void {
    // Gives up the request for groups but not the saving: changes under way still finish and
    // settle `saved`.
    this.#memberships?.end();
    safeUnmount(this.content);
    this.widget?.remove();
    this.#header?.dispose();
    this.#progress?.end();
    this.#progress = undefined;
    // With `widget` undefined `getWidget` builds a new one, and with `dialog` undefined `show`
    // opens a new one. `content` and the header must not be cleared earlier, as the steps above
    // still use them.
    for (const part of ['widget', 'content', 'header', 'dialog'] as const) this[part] = undefined;
    this.#memberships = undefined;
  }

  #start(user?: User | null, filter?: Record<string, string>, skipsProcessing = false): void {
    // A second `show` may come without a `dispose`. The former list must then stop reporting, or
    // its late replies would still call its own `onSaved`.
    this.#memberships?.end();
    const onSaved = () => {
      // Newcomers have no header.
      if (App.isMobile && this.#progress) this.#progress.showDone();
      else showGrowl(i18n.get('groupManager.success'), { type: 'success', duration: GROWL_TIME });
      // `undefined` keeps the current search term, and `true` skips the loading state, so no
      // loader appears while the rows are renewed.
      void memberships.load(undefined, true);
      void refreshSession(skipsProcessing);
    };
    const memberships = new Memberships(user, filter, onSaved);
    this.#memberships = memberships;
    this.#progress?.follow(memberships);
    void renderInto(
      this.content as HTMLElement,
      <AppThemeScope>
        <GroupList memberships={memberships} onResize={() => this.dialog?.recalcPos()} />
      </AppThemeScope>,
    );
    void memberships.load();
  }

  #openDialog(content: HTMLElement): Dialog {
    const dialog = new Dialog(
      {
        type: 'alert',
        headline: this.title,
        content,
        okButtonText: i18n.get('groupManager.close'),
        cssClass: 'wide groupManager',
        nativeUI: false,
        autoHide: false,
        // The first thing to focus, the search, waits for the groups.
        preventFocus: true,
      },
      () => void this._onClose(),
    );
    if (this.#progress) dialog.widget?.querySelector('.dialog-inner > h3')?.append(this.#progress.element);
    return dialog;
  }

  /**
   * The place of the progress mark in the array depends on the platform: last of three in an iOS
   * overlay, first on an iOS page, second otherwise. `isOverlay` must be settled before this runs.
   */
  #headerButtons(progress: HTMLElement): Array<HeaderEntry | null> {
    const close = (event: Event) => void this._onClose(event);
    if (App.isIOS && this.isOverlay) return [null, closeButton(close), progress];
    if (App.isIOS) return [progress, sidebarButton()];
    if (!App.isAndroid || this.isOverlay) return [{ action: close }, progress];
    return [firstSidebarButton(), progress];
  }
}

/** What one sees depends on one's groups. Without `skipsProcessing` the session and the pages follow at once. */
async function refreshSession(skipsProcessing: boolean): Promise<void> {
  if (App.isPublic || AuthMgr.isTemporaryUser()) return;
  try {
    await api.discover({}, { sessionProcessing: !skipsProcessing, headers: { Accept: DISCOVERY } });
  } catch {
    // The session tells of the change when it is next asked for.
    return;
  }
  // The request above was then sent without session processing, and the pages and the menu are
  // left as they are.
  if (skipsProcessing) return;
  NavigationMgr.refreshAllPages();
  await AuthMgr.refreshMenu();
}

export const GroupManager = register('we.ui.groupManager', new GroupManagerPage());
