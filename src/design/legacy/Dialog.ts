/*
 * Shows a modal dialog, either through the device's own interface or as an element in the page,
 * and reports the outcome through one of two answers. The constructor completes the options and
 * shows the dialog at once. In the page, the frame is built first and filled when its content
 * resolves, then the dialog is entered in the shared openDialogs record. That entry is what makes
 * it count as open: hide() and late content both check it. Buttons, list items, hotkeys and
 * presses beside the box end in _positive or _negative, which call the handler and then, with
 * autoHide, hide().
 */
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { FocusMgr } from '@/core/focus';
import { isInterfaceRtl } from '@/core/i18n';
import { register, tryReach } from '@/core/registry';
import { setBtnLoading } from '@/core/ui/buttons';
import { focusQuietly } from '@/core/ui/focusQuietly';
import { blur, defaultOnError } from '@/core/ui/forms';
import { keepPlace } from '@/core/ui/keepPlace';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { ignoreSecondPress } from '@/core/ui/secondPress';
import { DomUtil } from '@/core/util/dom';
import {
  type CompleteDialogOptions,
  completeOptions,
  type DialogAnswer,
  type DialogContent,
  type DialogItem,
  type DialogOptions,
} from './dialogOptions';
import { appendButton, appendItems, appendLogo, askDevice } from './dialogParts';
import { freezePage, pageEvents, releasePage } from './frozenPage';
import { type Hotkey, HotkeyManager } from './hotkeys';
import { Loader } from './Loader';
import {
  getTopMostDialog,
  nextDialogNumber,
  openDialogs,
  trapDialogFocus,
  untrapDialogFocus,
} from './openDialogs';

export type { DialogItem, DialogOptions };

const FADE_TIME = 500;
/** Presses there belong to the scrollbar. */
const SCROLLBAR_ZONE = 35;
const MINIMUM_MARGIN = 100;
const LOGO_SPACE = 220;

/** The older modal dialog: an alert, a confirm or a list to choose from. It shows itself when created. */
export class Dialog {
  readonly options: CompleteDialogOptions;
  readonly events = pageEvents;
  /**
   * Stays -1 for a dialog that the device shows. Such a dialog has no widget either, so hide()
   * does nothing for it.
   */
  id = -1;
  widget: HTMLElement | null = null;
  okButton: HTMLButtonElement | null = null;
  cancelButton: HTMLButtonElement | null = null;
  /**
   * Every hotkey added for this dialog has to be pushed here, as hide() removes just those it
   * finds in this list.
   */
  hotkey: Hotkey[] = [];
  _inner!: HTMLElement;
  _contentEl?: HTMLElement;
  _spinner?: Loader;
  _trapFocus?: ReturnType<typeof FocusMgr.trapFocus> | null;
  _previouslyFocused?: HTMLElement | null;
  #goOnNearby?: () => void;

  constructor(options: DialogOptions = {}, positive?: DialogAnswer | null, negative?: DialogAnswer | null) {
    this.options = completeOptions(options, positive, negative);
    // The dialog is built before the constructor returns, so the field initialisers of a subclass
    // run too late to influence it.
    this.show();
  }

  show(): void {
    // A list, a node or content that is still being loaded is shown in the page even when nativeUI
    // is set.
    const { nativeUI, type, content } = this.options;
    // The device's own dialogs hold nothing but text.
    if (!nativeUI || type === 'select' || typeof content !== 'string') {
      this.#showInPage();
      return;
    }
    void askDevice(this.options).then(
      (agreed) => (agreed ? this._positive() : this._negative()),
      defaultOnError,
    );
  }

  hide(): void {
    // Lets the rest run once per dialog. A second call, perhaps from an answer that hides the
    // dialog itself while autoHide is on, would otherwise release the page twice for one freeze.
    if (!this.widget || openDialogs[this.id] !== this) return;
    this.#fadeOut(this.widget);
    // The element can still be pressed while it fades out. With the handlers gone, such a press
    // answers nothing.
    this.options.positive = undefined;
    this.options.negative = undefined;
    // This has to come before the focus is returned, because getTopMostDialog() must then find the
    // dialog that remains and not this one.
    delete openDialogs[this.id];
    releasePage();
    tryReach('NavigationMgr')?.followLayers();
    for (const hotkey of this.hotkey.splice(0)) HotkeyManager.remove(hotkey);
    this.untrapFocus();
    this.#returnFocus();
    // A button that is gone takes no focus; the fading dialog must not keep it either.
    if (this.widget.contains(document.activeElement)) blur();
    this.#goOnNearby?.();
  }

  /** Escape, a press beside the dialog, every kind of "back" and a change of the page come here. */
  cancel(): void {
    const { type, negativeOnDismiss, positiveOnDismiss, submitByButton } = this.options;
    if (submitByButton) return;
    if (this.options.isFilledIn?.()) {
      void tryReach('NavigationMgr')?.confirmChangeDiscard(() => this._negative());
      return;
    }
    // An alert counts as agreed unless negativeOnDismiss is set, a confirm as refused unless
    // positiveOnDismiss is set. Dismissing a list is always negative.
    const isPositive = type === 'alert' ? !negativeOnDismiss : type === 'confirm' && positiveOnDismiss;
    if (isPositive) this._positive();
    else this._negative();
  }

  focus(): void {
    // The box itself takes the focus when preventFocus is set or nothing inside can be focused.
    // Its tabindex of -1 makes that possible.
    if (this.options.preventFocus || !FocusMgr.focusFirstDescendant(this._inner))
      this._inner.focus({ preventScroll: true });
    if (FocusMgr.isMouseModeActive()) focusQuietly(document.activeElement);
  }

  trapFocus(): void {
    // Keeps an existing trap, so repeated calls do not stack several. untrapFocus() sets the field
    // to null, and the dialog can be trapped again later.
    this._trapFocus ??= FocusMgr.trapFocus(this._inner);
  }

  untrapFocus(): void {
    if (this._trapFocus) FocusMgr.untrapFocus(this._trapFocus);
    this._trapFocus = null;
  }

  /** Centres the box on desktop; callers ask for it when the content has changed its size. */
  recalcPos(): void {
    const height = this.widget?.offsetHeight;
    const innerHeight = this._inner?.offsetHeight;
    if (we.mobile || !height || !innerHeight || this.options.atTop) return;
    // In a widget 800 px high, a box of 300 px gets a margin of 250 px. A box of 720 px fails the
    // test, as 720 + 100 is not below 800, and falls back to the style sheet. With the logo, a box
    // of 500 px would get 150 px, which is raised to 220 px to leave the logo its room.
    const margin = (height - innerHeight) / 2;
    if (this.options.fullCoverWithLogo) this._inner.style.marginTop = `${Math.max(margin, LOGO_SPACE)}px`;
    else this._inner.style.marginTop = innerHeight + MINIMUM_MARGIN < height ? `${margin}px` : '';
  }

  /** The address with the segment of this dialog, or null when it leaves the address alone. */
  getDialogPath(): string | null {
    if (!tryReach('NavigationMgr')?.useHistory || this.options.skipNavigation) return null;
    // Trailing slashes go first, so "/inbox/" gives "/inbox/confirm-dialog" and "/" gives
    // "/alert-dialog".
    return `${location.pathname.replace(/\/+$/, '')}/${this.options.type}-dialog`;
  }

  renderListItems(items: DialogItem[]): void {
    // The list exists only once a select dialog has been filled with at least one item; before
    // that the call does nothing. The listeners sit on the list and not on its items, so they
    // survive the exchange.
    const list = this.widget?.querySelector<HTMLElement>('.ma-list');
    if (list) this._renderListItems(list, items, true);
  }

  disableOkButton(): void {
    this.okButton?.setAttribute('disabled', 'disabled');
  }
  enableOkButton(): void {
    this.okButton?.removeAttribute('disabled');
  }
  okButtonLoading(...state: LoadingState) {
    return setBtnLoading(this.okButton, ...state);
  }
  cancelButtonLoading(...state: LoadingState) {
    return setBtnLoading(this.cancelButton, ...state);
  }

  _positive(...values: unknown[]): void {
    const { positive, autoHide } = this.options;
    // The handler runs while this dialog is still open and may open another one on top;
    // #returnFocus() deals with that case. Without autoHide, the caller has to call hide().
    if (typeof positive === 'function') (positive as (...values: unknown[]) => unknown).apply(this, values);
    if (autoHide) this.hide();
  }

  _negative(): void {
    const { negative, autoHide } = this.options;
    if (typeof negative === 'function') (negative as () => unknown).call(this);
    if (autoHide) this.hide();
  }

  _initUI(): HTMLElement {
    const { type, cssClass, submitByButton, fullCoverWithLogo, ariaLabel, content } = this.options;
    const cover = fullCoverWithLogo ? ' fullCoverWithLogo' : '';
    const widget = DomUtil.createEl('div', `dialog ${type}${cssClass}${submitByButton}${cover}`);
    if (fullCoverWithLogo) appendLogo(widget);
    const direction = isInterfaceRtl() ? ' interface-direction-rtl' : '';
    const box = { 'aria-modal': true, role: 'dialog', 'aria-label': ariaLabel, tabindex: -1 };
    this._inner = DomUtil.createEl('div', `dialog-inner${direction}`, null, box, widget);
    this._spinner = new Loader({ parent: widget });
    this.widget = widget;

    // Tells content that is ready during the build from content that comes later. In the first
    // case the dialog is not yet in openDialogs, and the check below would wrongly take it for
    // closed.
    let isBuilding = true;
    Deferred.when(content)
      .done((resolved) => {
        this._spinner?.hide();
        if (!isBuilding && openDialogs[this.id] !== this) return;
        this.options.content = resolved;
        this.#fill(widget, resolved);
        if (!isBuilding && getTopMostDialog() === this) this.#focusFromStart();
      })
      // The caller's own handling tells of the failure; a spinner nobody can leave would keep the page.
      .fail(() => queueMicrotask(() => this.hide()));
    isBuilding = false;
    return widget;
  }

  _renderListItems(list: HTMLElement, items: DialogItem[], clear: boolean): void {
    if (clear) DomUtil.emptyNode(list);
    appendItems(list, items);
  }

  #showInPage(): void {
    this.id = nextDialogNumber();
    const widget = this._initUI();
    freezePage();
    document.body.append(widget);
    // Reading the layout makes the browser take in the state without "show", so that a transition
    // can start from there.
    widget.getBoundingClientRect();
    widget.classList.add('show');

    // Has to be read before blur() and the new focus, or the way back to the earlier element is
    // lost.
    const focused = document.activeElement;
    this._previouslyFocused = focused instanceof HTMLElement && focused !== document.body ? focused : null;
    this.#goOnNearby = keepPlace();
    ignoreSecondPress();
    blur();
    this.#focusFromStart();
    const first = document.activeElement;
    // What components draw comes a moment later, in front of the buttons. A text may have taken the keyboard back, at the
    // end of the press in its frame.
    setTimeout(() => {
      const { activeElement: now } = document;
      const isInText = now?.localName === 'iframe' && !widget.contains(now);
      // Focus is set again only if it has not moved since, or has gone to a frame outside the
      // dialog. Somebody who has already moved to another field stays there.
      if (getTopMostDialog() === this && (now === first || isInText)) this.#focusFromStart();
    });
    // Must come before this dialog is entered, while the topmost one is still the dialog below.
    // Its trap would otherwise compete with the new one.
    untrapDialogFocus(getTopMostDialog());
    openDialogs[this.id] = this;
    tryReach('NavigationMgr')?.followLayers();
    this.recalcPos();
    this.trapFocus();
  }

  /** The first button may stand below a long text, which is read from its beginning. */
  #focusFromStart(): void {
    this.focus();
    // Focusing a descendant may have scrolled the widget down to it.
    if (this.widget) this.widget.scrollTop = 0;
  }

  #fill(widget: HTMLElement, content: DialogContent): void {
    const { type, headline, preventHide, items } = this.options;
    if (preventHide) widget.classList.add('stay-open');
    if (headline) DomUtil.createEl('h3', null, headline, null, this._inner);
    if (type === 'select') {
      if (items?.length) this.#addList(items);
    } else {
      this._contentEl = DomUtil.createEl('div', 'content', null, null, this._inner);
      // A node is moved in as it is and keeps its listeners, while a string is parsed as markup.
      if (content instanceof Node) this._contentEl.append(content);
      else this._contentEl.innerHTML = content ?? '';
      this.#addButtons(widget);
    }
    // Comes after the buttons, because the Enter hotkey is added only if okButton exists by then.
    if (!this.options.submitByButton) this.#listenForDismissal(widget);
    this.recalcPos();
  }

  #addList(items: DialogItem[]): void {
    const attributes = { role: 'listbox', 'aria-label': this.options.ariaLabel };
    const list = DomUtil.createEl('div', 'ma-list', null, attributes, this._inner);
    this._renderListItems(list, items, false);
    const itemOf = ({ target }: Event) => (target as Element).closest<HTMLElement>('.item');
    // The answer receives the event and the item's select-item-id, which is a string, or null if
    // the attribute is absent.
    const choose = (event: MouseEvent) => {
      const item = itemOf(event);
      if (!item || item.matches('[disabled], .disabled')) return;
      this._positive(event, item.getAttribute('select-item-id'));
    };
    const press = (event: KeyboardEvent) => {
      const item = itemOf(event);
      moveByArrows(event, '.item');
      // The browser presses links itself.
      if (!item || item.matches('[href]') || !FocusMgr.isTriggerEvent(event)) return;
      event.preventDefault();
      // Goes through choose(), so the keyboard obeys the same check for disabled items as the
      // mouse.
      item.click();
    };
    list.addEventListener('click', choose, true);
    list.addEventListener('keydown', press, true);
  }

  #addButtons(widget: HTMLElement): void {
    const { options } = this;
    if (options.type === 'confirm') {
      this.cancelButton = appendButton(this._inner, {
        classes: `cancel-button ${options.cancelButtonClass}`,
        text: options.cancelButtonText,
        href: options.cancelButtonLink,
        target: options.cancelButtonLinkTarget,
        onClick: () => this._negative(),
      });
    }
    if (!options.okButton) {
      widget.classList.add('without-ok-button');
      return;
    }
    this.okButton = appendButton(this._inner, {
      classes: `ok-button ${options.okButtonClass}`,
      text: options.okButtonText,
      href: options.okButtonLink,
      target: options.okButtonLinkTarget,
      onClick: (event) => this._positive(event),
    });
  }

  #listenForDismissal(widget: HTMLElement): void {
    widget.addEventListener(App.isMobile ? 'click' : 'mousedown', (event) => {
      // Presses inside the box have another target and never dismiss the dialog.
      if (event.target !== widget) return;
      // With a window 1280 px wide, presses from x = 1245 on are left to the scrollbar.
      if (!we.mobile && event.clientX >= window.outerWidth - SCROLLBAR_ZONE) return;
      // The press would take the focus out of the dialog, and Escape would no longer reach it.
      if (widget.classList.contains('stay-open')) event.preventDefault();
      else this.cancel();
    });
    // Phones and tablets may have a keyboard, too.
    this.hotkey.push(HotkeyManager.add('esc', () => this.cancel(), { element: widget }));
    if (we.mobile || we.touch) return;
    if (this.options.type === 'select' || !this.okButton || !tryReach('we.authMgr')?.isAdminPanel()) return;
    const submit = (...time: unknown[]) => {
      // Checked at each press, since the button may be disabled and enabled while the dialog is
      // open.
      if (!this.okButton?.disabled) this._positive(...time);
    };
    this.hotkey.push(HotkeyManager.add('enter', submit, { element: widget, ignoreOnTextarea: true }));
  }

  #fadeOut(widget: HTMLElement): void {
    const remove = () => {
      // The element goes first, so onHide finds the page without it. Unless noAnimations is set,
      // that is 500 ms after hide().
      widget.remove();
      if (typeof this.options.onHide === 'function') this.options.onHide();
    };
    widget.classList.remove('show');
    widget.getBoundingClientRect();
    if (this.options.noAnimations) remove();
    else setTimeout(remove, FADE_TIME);
  }

  #returnFocus(): void {
    const remaining = getTopMostDialog();
    // A dialog opened from this one's answer has the focus and would later give it to a button that is gone.
    if (remaining && this.widget?.contains(remaining._previouslyFocused ?? null)) {
      remaining._previouslyFocused = this._previouslyFocused;
    } else (this._previouslyFocused ?? remaining?._inner)?.focus({ preventScroll: true });
    this._previouslyFocused = null;
    trapDialogFocus(remaining);
  }
}

register('we.ui.widget.Dialog', Dialog);

export default Dialog;

/**
 * Everything setBtnLoading takes after the button, so the two loading methods follow its
 * signature.
 */
type LoadingState = Parameters<typeof setBtnLoading> extends [unknown, ...infer Rest] ? Rest : never;
