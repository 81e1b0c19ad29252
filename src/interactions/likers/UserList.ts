/*
 * Loads people page by page and shows them in a dialog or as an overlay page. `show` picks the
 * form, and `getWidget` builds the element and asks for the first page. Each reply is appended and
 * moves `offset` on, after which the next page comes by itself if the box is not filled, or else
 * through scrolling. `#pending` keeps two pages from loading at once. `dispose` cancels what is
 * still to happen and empties the state, so the same instance can be shown again.
 */
import type { ApiErrorRecord } from '@/api/errors';
import { api } from '@/api/legacy/operations';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { getUserPic, name } from '@/core/ui/people';
import { retryFocus } from '@/core/ui/retryFocus';
import { DomUtil } from '@/core/util/dom';
import type { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { Loader } from '@/design/legacy/Loader';
import { Header } from '@/frame/header/Header';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigationData } from '@/navigation/types';
import { cacheMgr } from '@/news/model/cacheMgr';
import { ScrollWatcher } from './ScrollWatcher';
import './userList.css';

interface UserPage {
  /** Nobody stands for a deleted account. */
  data?: Array<{ user?: User | null }>;
  /**
   * A missing total counts as 0, which ends the list after that page.
   */
  total?: number;
}

/**
 * The keys also form part of the text keys and of the dialog's class, so a new kind needs its
 * texts as well.
 */
const OPERATIONS = {
  likes: 'getPostLikes',
  commentLikes: 'getCommentLikes',
  acknowledges: 'getPostAcknowledges',
} as const;

const TEXTS = 'userList';
const PAGE_LENGTH = 20;
/** The dialog fades before its content goes. */
const DIALOG_FADE = 300;
/** After a page (ms) scrolling does not count at once; what does not fill its box goes on later still. */
const REST = 100;
/**
 * Has to stay above `REST`: if it fired while `#pending` was still set, `#loadMore` would do
 * nothing, and a box too short to scroll would never ask again.
 */
const NEXT_PAGE_DELAY = 150;
/** That much (px) below the visible part is nothing. */
const TOLERANCE = 10;

/** Who likes a post or a comment, or has confirmed a post: a dialog on the desktop, a page on phones. */
export class UserList implements LoadablePage {
  readonly id = 'userList';
  postID = '';
  type: keyof typeof OPERATIONS = 'likes';
  isOverlay = false;
  offset = 0;
  widget?: HTMLElement;
  header?: HTMLElement;
  content?: HTMLElement;
  /**
   * The element that the people are appended to. On a page it lies inside `content`, which
   * scrolls; in the dialog it is the widget itself.
   */
  scroller?: HTMLElement;
  #header?: Header;
  #dialog?: Dialog;
  #loader?: Loader;
  #watcher?: ScrollWatcher;
  /**
   * Set from the request until `REST` after its reply. Null and undefined both mean that a page
   * may be asked for.
   */
  #pending?: { abort?: () => void } | null;
  /** Ends what was to happen later. */
  #life = new AbortController();

  get title(): string {
    return i18n.get(`${TEXTS}.${this.type}.title`);
  }

  /** `postID` names the post or the comment. */
  async show({ postID, type, forceOverlay }: Pick<NavigationData, 'postID' | 'type' | 'forceOverlay'>) {
    this.postID = postID ?? '';
    this.type = type as typeof this.type;
    this.isOverlay = App.isMobile || forceOverlay === true;
    if (this.isOverlay) NavigationMgr.showOverlay(this);
    else await this.#openDialog();
  }

  /** Built on first use, which also begins to load. */
  getWidget(): HTMLElement {
    if (this.widget) return this.widget;
    this.widget = App.isMobile ? this.#buildPage() : DomUtil.createEl('div', 'userList');
    // `#buildPage` has already set a scroller inside the page, which must be kept.
    this.scroller ??= this.widget;
    this.scroller.addEventListener('click', openLink);
    this.#loadPage(this.scroller);
    return this.widget;
  }

  dispose(): void {
    this.#life.abort();
    // A fresh controller for the next showing. The steps of this one hold on to the old signal and
    // stay ended.
    this.#life = new AbortController();
    this.#pending = api.abortCall(this.#pending);
    // Must come before the fields are emptied, since it needs the watcher.
    this.#watcher?.off('scrollend', this.#loadMore);
    this.#header?.dispose();
    this.widget?.remove();
    this.#watcher = this.#header = this.#dialog = this.#loader = undefined;
    this.widget = this.header = this.content = this.scroller = undefined;
    this.offset = 0;
  }

  /**
   * The dialog on the desktop closes through its own callback, so there is nothing to do here for
   * it.
   */
  _onClose(event?: Event | null): void {
    if (!App.isMobile) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    NavigationMgr.hideOverlay(this);
  }

  #buildPage(): HTMLElement {
    const page = DomUtil.createEl('div', `page userList ${App.isIOS ? 'slide-right' : 'slide-bottom'}`);
    this.#header = new Header({
      title: { text: this.title },
      buttons: [{ action: (event) => this._onClose(event) }],
      asOverlay: true,
    });
    this.header = this.#header.getWidget();
    page.append(this.header);
    this.content = DomUtil.createEl('div', 'page-content scrolling', null, null, page);
    this.scroller = DomUtil.createEl('div', 'scroller', null, null, this.content);
    return page;
  }

  async #openDialog(): Promise<void> {
    // First, since the list asks its dialog whether there is room for more.
    const { Dialog } = await load('dialog');
    // `getWidget` runs while the arguments are put together, so loading begins before `#dialog` is
    // set.
    this.#dialog = new Dialog(
      {
        type: 'alert',
        cssClass: `dialog-user-list dialog-user-list-${this.type}`,
        headline: i18n.get(`${TEXTS}.${this.type}.dialog.title`),
        content: this.getWidget(),
        okButtonText: i18n.get(`${TEXTS}.close`),
        okButtonClass: 'light',
        nativeUI: false,
      },
      () => setTimeout(() => this.dispose(), DIALOG_FADE),
    );
  }

  #loadPage(scroller: HTMLElement): void {
    scroller.querySelector('.blank-slate')?.remove();
    this.#loader ??= new Loader({ parent: scroller });
    const { wrapper } = this.#loader;
    // The loader is used again for every page; appending moves it back below the people who have
    // come since.
    if (wrapper) scroller.append(wrapper);
    const page = api[OPERATIONS[this.type]]<UserPage>(this.postID, {
      limit: PAGE_LENGTH,
      offset: this.offset,
    });
    // Stored before the handlers are attached: a call that is already answered may run them at
    // once, and `#showFailure` must be able to clear it.
    this.#pending = page;
    page.always(() => wrapper?.remove());
    page.done((reply) => this.#showPage(scroller, reply));
    page.fail((error) => this.#showFailure(scroller, error));
  }

  #showPage(scroller: HTMLElement, { data, total = 0 }: UserPage): void {
    if (!data) {
      this.#showFailure(scroller, {});
      return;
    }
    // A like that came in meanwhile has moved the last people of a page to the next.
    const isListed = (user?: User | null) => user && scroller.querySelector(`[href="/profile/${user.id}"]`);
    scroller.append(...data.filter(({ user }) => !isListed(user)).map(({ user }) => createItem(user)));
    this.#dialog?.recalcPos();
    // Counts what was received, not what was appended: of 20 entries with one repeated 19 are
    // added, but the next request still has to start 20 further on.
    this.offset += data.length;
    // The total may count people whom the reader never gets.
    if (data.length > 0 && total > this.offset) {
      // By the next frame `#dialog` is set, even if the reply came while the dialog was being
      // made, and the new rows can be measured.
      requestAnimationFrame(this.#whileShown(() => this.#waitForScrolling(scroller)));
    } else {
      scroller.classList.remove('more');
      this.#watcher?.off('scrollend', this.#loadMore);
    }
    this.#later(REST, () => {
      this.#pending = null;
    });
  }

  #waitForScrolling(scroller: HTMLElement): void {
    scroller.classList.add('more');
    const box = this.content ?? this.#dialog?.widget;
    if (!box) return;
    const { scrollHeight, clientHeight, scrollTop } = box;
    // With 400 px of content in a box of 395 px, 5 px are left. That is too little to scroll for,
    // so the next page is fetched without waiting for the reader.
    if (scrollHeight - clientHeight - scrollTop <= TOLERANCE) {
      this.#later(NEXT_PAGE_DELAY, this.#loadMore);
    } else if (!this.#watcher) {
      this.#watcher = new ScrollWatcher(box);
      this.#watcher.on('scrollend', this.#loadMore);
    }
  }

  /**
   * An arrow function in a field keeps `this` and stays the same object, which `off` needs to find
   * what `on` registered.
   */
  #loadMore = (): void => {
    if (!this.#pending && this.scroller) this.#loadPage(this.scroller);
  };

  #showFailure(scroller: HTMLElement, error: ApiErrorRecord | null): void {
    // Cleared at once, without the rest after a good page, so that a press on the retry button is
    // not ignored.
    this.#pending = null;
    // A call that was ended on purpose leaves no message.
    if (error?.type === 'req-abort-by-user') return;
    const slate = DomUtil.createEl('div', 'blank-slate');
    if (this.offset > 0) {
      // Those who have come stay.
      this.#offerRetry(slate);
      scroller.append(slate);
    } else {
      slate.textContent = i18n.get(`${TEXTS}.${this.type}.error`);
      // Nobody has come yet, so the message may take the place of everything in the list.
      scroller.replaceChildren(slate);
    }
    showGrowl(error ?? {});
  }

  #offerRetry(slate: HTMLElement): void {
    DomUtil.createEl('p', null, i18n.get('list.more.failed'), { role: 'alert' }, slate);
    const text = i18n.get('feed.error.reload');
    const retry = DomUtil.createEl('button', 'default', text, { type: 'button' }, slate);
    const goOn = retryFocus(retry);
    retry.addEventListener('click', () => {
      // Runs before `#loadMore`, because `#loadPage` removes the message along with this button.
      goOn?.();
      this.#loadMore();
    });
  }

  #later(delay: number, step: () => void): void {
    setTimeout(this.#whileShown(step), delay);
  }

  #whileShown(step: () => void): () => void {
    // Taken when the step is planned. Read later, `#life` could already be the controller of the
    // next showing, and an old step would run in it.
    const { signal } = this.#life;
    return () => {
      if (!signal.aborted) step();
    };
  }
}

function createItem(user?: User | null): HTMLElement {
  const picture = getUserPic(user, App.isMobile ? 32 : 28);
  const text = DomUtil.createEl('span', 'name', user ? name(user) : i18n.get('user.deleted'));
  const classes = `user-list-item internal-link${App.isTouchDevice ? ' clickable' : ''}`;
  // A deleted account has no profile to go to, so its row is no link.
  const item = user
    ? DomUtil.createEl('a', classes, null, { href: `/profile/${user.id}` })
    : DomUtil.createEl('span', 'user-list-item');
  item.append(picture, text);
  cacheMgr.saveUser(user);
  return item;
}

function openLink(event: MouseEvent): void {
  // One listener serves all rows. `closest` finds the link also when the picture or the name was
  // hit, and rows without a link end here.
  const address = (event.target as Element).closest('a')?.getAttribute('href');
  if (!address) return;
  event.preventDefault();
  NavigationMgr.goTo(address);
}
