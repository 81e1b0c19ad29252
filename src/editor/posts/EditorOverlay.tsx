/*
 * Runs the openings of the editor one after another, from the ids that are handed in to the form
 * that shows their records. show() reads the ids into fields, builds the widget, gives it to the
 * page navigation on phones or to a dialog elsewhere, and then #fill() loads what is needed and
 * draws the form. What saves, unpublishes or deletes is left to subclasses. An abort signal stands
 * for the opening, and code that waits checks it before it touches the fields again. dispose()
 * ends the opening and empties the fields, so that the same object can be shown once more.
 */
import { abortCall } from '@/api/legacy/call';
import { LinksStore } from '@/api/links';
import { Right } from '@/auth/rights';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { type ErrorRecord, i18n, isInterfaceRtl } from '@/core/i18n';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import type { Dialog } from '@/design/legacy/Dialog';
import { FILLED_IN } from '@/design/shared/DialogLayer';
import { cx } from '@/design/system/classes';
import type { Header } from '@/frame/header/Header';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, OverlayOptions } from '@/navigation/types';
import { ChannelModel } from '@/news/model/ChannelModel';
import { showEditorNotice } from '../richtext/editorNotice';
import type { FormContents } from '../utilities/contents';
import { drawApprovalBanner, needsApproval } from './approvals';
import { createEditorHeader, openEditorDialog, showBlocked } from './editorFrame';
import { ContentEditorForm } from './form/ContentEditorForm';
import { appendPostSettings } from './postSettings';
import type { EditedChannel, EditedPage, EditedPost, EditedRecords, Ending } from './records';
import { EditorToolbar } from './settings/EditorToolbar';
import { type Ask, asWritten, type EditorData, SUBJECTS } from './subjects';
import './editor.css';

const HOME_DELAY = 10;
/**
 * Milliseconds from hiding the dialog until its content is disposed of.
 */
const DIALOG_FADE = 300;
const NOTICE_HEIGHT = 240;

/** Where posts and pages are written: a dialog over the page, or a page of its own on phones. */
export abstract class EditorOverlay implements LoadablePage, EditedRecords {
  readonly id = 'editor';
  readonly isOverlay = true;
  widget?: HTMLElement;
  header?: HTMLElement;
  content?: HTMLElement;
  scroller?: HTMLElement;
  editor?: ContentEditorForm;
  toolbar?: EditorToolbar;
  _contentType: 'post' | 'page' = 'post';
  _postID?: string;
  _postData?: EditedPost | null;
  _postType?: EditedRecords['_postType'];
  _channelID?: string;
  _channelData?: EditedChannel | null;
  _menuItemID?: string;
  _installationID?: string;
  _installationData?: EditedPage | null;
  _headerTitle = '';
  _action: 'save' | 'publish' = 'publish';
  _dialog?: Dialog | null;
  _saveBtn?: HTMLButtonElement | null;
  _headerRef?: Header;
  /** The request of a load that runs. */
  _apiCall: { abort?: () => void } | null = null;
  /**
   * While this is set, _onClose() does not ask about unsaved changes.
   */
  _contentDeleted = false;
  /** What the form tells of a page beside its text. */
  additionalData?: Record<string, unknown>;
  requiresApprovalVariant: 'warning' | 'critical' = 'warning';
  #banner?: HTMLElement;
  #resumeHandler?: string;
  /**
   * The clean-up that waits for the dialog to fade. dispose() cancels it, or it would empty an
   * editor that was opened again within that time.
   */
  #disposal?: ReturnType<typeof setTimeout>;
  /** Ends with the opening: whatever comes later meets another one, or none. */
  #life = new AbortController();

  abstract get _isSaving(): boolean;
  abstract _save(event?: Event | null): Promise<Ending>;
  abstract _unpublishPost(): Promise<Ending>;
  abstract _deletePost(): Promise<Ending>;
  abstract _handleAppResume(): Promise<void>;

  get subject() {
    return SUBJECTS[this._contentType];
  }

  /**
   * Read this before an await and keep the result: dispose() puts a new controller in place, so a
   * later read returns the signal of the next opening, which is not aborted.
   */
  get life(): AbortSignal {
    return this.#life.signal;
  }

  show(data: EditorData = {}): void {
    if (NavigationMgr.isPageShown(this.id) || this._dialog) return;
    const { menuItemID, installationID, postID, channelID } = data;
    // One id is enough to go on. With none there is nothing to edit, and the user is sent home
    // before any field has changed.
    if (!menuItemID && !installationID && !postID && !channelID) {
      setTimeout(() => NavigationMgr.goTo(App.homeLink), HOME_DELAY);
      return;
    }
    // The former opening may still be fading.
    this.dispose();
    // This has to follow dispose(), which would clear the ids again, and precede getWidget(),
    // which reads the content type, title and action.
    this.#take(data);
    if (FlagMgr.has('OUTDATED_CONTENT_WARNING')) {
      this.#resumeHandler = AppLifecycleMgr.subscribeToResume(() => void this._handleAppResume());
    }
    const widget = this.getWidget();
    NavigationMgr.removeURLSearchParameter('search');
    if (App.isMobile) void NavigationMgr.show(this);
    else {
      const { fullEditorLink } = data;
      this._dialog = openEditorDialog({ ...this.#frame, content: widget, fullEditorLink });
      this._saveBtn = this._dialog.okButton;
    }
    // Not awaited: the frame stands at once, and the records arrive in it later.
    void this.#fill();
  }

  /**
   * Built once for each opening; dispose() clears the field, so the next opening gets a new
   * element.
   */
  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  /** What would be lost. A file on its way counts, too. */
  hasChanged(): boolean {
    const { editor, toolbar } = this;
    // The selector is looked up in the whole document, not just in the widget, but a match counts
    // only once the form exists.
    const isFilledIn = editor && document.querySelector(FILLED_IN);
    return Boolean(isFilledIn || editor?.isAtWork() || editor?.hasChanged() || toolbar?.hasChanged());
  }

  /** Uploads, and a form that is not there yet, keep from saving; so does a save that runs. */
  onBlockStateChange(): void {
    if (!this._saveBtn || this._isSaving) return;
    const reason = this.editor && i18n.get('editor.pending-operation');
    // Without a form the button is blocked and no reason is given. #fill() relies on this when it
    // calls here before loading.
    showBlocked(this._saveBtn, this.editor?.isBlocked() ?? true, reason);
  }

  /**
   * Nothing ends before the user has agreed to lose the changes; the agreement calls this method
   * again with `force`. An agreement in the options or deleted content skips the question as well.
   */
  _onClose(event?: Event | null, options?: OverlayOptions, force = false): void {
    if (App.isIOS && App.isMobile && !App.isNative) event?.stopPropagation();
    if (!force && !options?.isAgreed && !this._contentDeleted && this.hasChanged()) {
      // The signal of this opening is kept, so that an answer that comes after its end does not
      // close the next one.
      const { life } = this;
      const discard = () => {
        if (!life.aborted) this._onClose(event, options, true);
      };
      // What is being saved meanwhile closes by itself.
      void NavigationMgr.confirmChangeDiscard(discard, undefined, life);
      return;
    }
    // Aborted before the fade, so that a reply that arrives meanwhile is not drawn into a closing
    // editor.
    this.#life.abort();
    if (App.isMobile) {
      NavigationMgr.refreshTopMostPage(['feed', 'archive']);
      NavigationMgr.hideOverlay(this, options);
      return;
    }
    this._dialog?.hide();
    // Cleared at once, so that show() accepts a new opening while the old dialog still fades.
    this._dialog = null;
    // What fades away still shows.
    this.#disposal = setTimeout(() => this.dispose(), DIALOG_FADE);
  }

  /**
   * Also runs at the start of each accepted opening, so it has to work when nothing was ever
   * shown; hence the optional calls. The parts are disposed of first, because the references to
   * them are dropped afterwards.
   */
  dispose(): void {
    clearTimeout(this.#disposal);
    this.#life.abort();
    this.#life = new AbortController();
    this._apiCall = abortCall(this._apiCall);
    this.editor?.dispose();
    this.toolbar?.dispose();
    safeUnmount(this.#banner);
    this.widget?.remove();
    this._headerRef?.dispose();
    if (this.#resumeHandler) AppLifecycleMgr.unsubscribe(this.#resumeHandler);
    Object.assign(this, NOTHING);
    // Private fields cannot be assigned by name, so they are cleared one by one. A banner left
    // here would be reused by the next opening, although its scroller is gone.
    this.#banner = undefined;
    this.#resumeHandler = undefined;
  }

  _isEditing(): boolean {
    return this.subject.isStored(this);
  }

  /** What the user may do in the channel; a missing list says nothing, and not that of the session. */
  _mayManage(): boolean {
    return AuthMgr.hasRight(Right.CONTENT, this._channelData?.rights ?? []);
  }

  _renderRequiresApprovalBanner(): void {
    // The element is made once for each opening. Later calls draw into the same one, so a changed
    // variant shows as soon as this is called again.
    this.#banner ??= DomUtil.createEl(
      'div',
      'approval-banner',
      null,
      { 'aria-live': 'polite' },
      this.scroller,
    );
    void drawApprovalBanner(this.#banner, this.requiresApprovalVariant);
  }

  /** Sends a request that ends with the opening. */
  readonly _ask: Ask = async (call) => {
    // Kept so that dispose() can abort the request while it runs.
    this._apiCall = call;
    const reply = await call;
    // An empty reply counts as a failure. _load() catches the empty object and turns it into a
    // message like any other error.
    if (!reply) throw {};
    return reply;
  };

  _initUI(): HTMLElement {
    const isPost = this._contentType === 'post';
    const onPhone = App.isMobile && cx('slide-bottom page', isPost && 'post-editor-overlay');
    const widget = DomUtil.createEl(
      'div',
      cx('editor', onPhone, isInterfaceRtl() && 'interface-direction-rtl'),
    );
    if (App.isMobile) {
      this._headerRef = createEditorHeader(this.#frame);
      this.header = this._headerRef.getWidget();
      this._saveBtn = this.header.querySelector('.right, .header-button-save');
      widget.append(this.header);
    }
    const classes = cx('page-content', App.isMobile && 'scrolling');
    // Reset here because dispose() leaves the variant as it was, and a "critical" one would carry
    // over to the next opening.
    this.requiresApprovalVariant = 'warning';
    this.content = DomUtil.createEl('div', classes, null, null, widget);
    this.scroller = DomUtil.createEl('div', 'scroller', null, null, this.content);
    return widget;
  }

  #take(data: EditorData): void {
    this._contentType = data.contentType ?? 'post';
    // The ids have to be in place before _isEditing(), which examines this object.
    Object.assign(this, this.subject.take(data));
    const isEditing = this._isEditing();
    const type = this._postType ? `post.${this._postType}` : this._contentType;
    const suffix = we.compact ? '.short' : '';
    // For example, a new page without a post type on a compact device gets the key
    // "editor.title.new.page.short".
    this._headerTitle = i18n.get(`editor.title.${isEditing ? 'edit' : 'new'}.${type}${suffix}`);
    this._action = isEditing ? 'save' : 'publish';
  }

  get #frame() {
    return {
      title: this._headerTitle,
      action: this._action,
      onSave: (event?: Event) => this._save(event),
      onClose: (event?: Event) => this._onClose(event),
    };
  }

  async #fill(): Promise<void> {
    const { life } = this;
    this.onBlockStateChange();
    // New content in a channel whose record is already here has nothing to load, so the form is
    // drawn straight away.
    const isNewInChannel = !this._isEditing() && Boolean(this._channelData);
    if (!isNewInChannel && !(await this._load())) return;
    if (!life.aborted) this._renderContent();
  }

  /** What cannot be loaded says so, and can be tried again. */
  async _load(): Promise<boolean> {
    const { life, subject, scroller } = this;
    if (!scroller) return false;
    const notice = showEditorNotice(scroller, NOTICE_HEIGHT);
    // Closing the editor takes the notice away too, whatever state the load is in.
    life.addEventListener('abort', notice.end, { once: true });
    try {
      const records = await subject.load(this, this._ask);
      if (life.aborted) return false;
      const record = records[subject.record];
      // The later source wins: the edited record is replaced by its asWritten() form, while the
      // other records stay as loaded. Without a record the last argument is undefined, which
      // Object.assign ignores.
      Object.assign(this, records, record && { [subject.record]: asWritten(record) });
      notice.end();
      scroller.hidden = false;
      return true;
    } catch (error) {
      const message = i18n.getErrorMessage((error ?? {}) as ErrorRecord);
      // Another try runs the whole of #fill(), which blocks the save button again and shows a new
      // notice.
      if (!life.aborted) notice.fail(() => void this.#fill(), message);
      return false;
    } finally {
      // After an abort the field may already hold the request of the next opening, so it is left
      // alone.
      if (!life.aborted) this._apiCall = null;
    }
  }

  _renderContent(): void {
    const { subject, scroller } = this;
    if (!scroller) return;
    if (this._channelData && !this._isEditing()) {
      const { title } = new ChannelModel(this._channelData);
      const place = DomUtil.createEl('p', 'editor-channel', null, null, scroller);
      place.textContent = i18n.get('editor.channel', [title]);
    }
    this.editor = new ContentEditorForm({
      ...subject.describeForm(this),
      contents: this[subject.record]?.contents as FormContents | undefined,
      parent: scroller,
      onAdditionalDataChanged: (data) => {
        // Merged, not replaced: a report with one key keeps what was told before under the others.
        this.additionalData = { ...this.additionalData, ...data };
      },
      accessor: LinksStore.getAction(this._channelData, 'accessors') ?? undefined,
      onBlockStateChange: () => this.onBlockStateChange(),
    });
    if (this._postData || this._channelData) {
      this.toolbar = new EditorToolbar();
      appendPostSettings(this, scroller);
    }
    if (needsApproval(this._channelData)) this._renderRequiresApprovalBanner();
    // The form exists now, so the button that #fill() blocked takes on the form's own state.
    this.onBlockStateChange();
  }
}

/** What an opening leaves behind. */
const NOTHING = Object.fromEntries(
  [
    ...['widget', 'header', 'content', 'scroller', 'editor', 'toolbar', 'additionalData'],
    ...['_postID', '_postData', '_postType', '_channelID', '_channelData', '_menuItemID'],
    ...['_installationID', '_installationData', '_dialog', '_saveBtn', '_headerRef', '_contentDeleted'],
  ].map((name) => [name, undefined]),
);
