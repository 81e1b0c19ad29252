import { isNotFound } from '@/api/errors';
import { api } from '@/api/legacy/operations';
import { attempt, isUnanswered } from '@/api/sent';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { setBtnLoading } from '@/core/ui/buttons';
import { blur, defaultOnError } from '@/core/ui/forms';
import { Dialog } from '@/design/legacy/Dialog';
import { hideGrowl, hideGrowls, showGrowl } from '@/design/legacy/Growl';
import { showProgress } from '@/design/legacy/showProgress';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { findOwnPost } from '@/news/data/findOwnPost';
import { isOutdatedContent } from '../utilities/outdated';
import { needsApproval } from './approvals';
import { EditorOverlay } from './EditorOverlay';
import { askWhatToSave, askWhetherToRefresh } from './outdatedDialogs';
import type { EditedRecords, Ending, PostSettings } from './records';
import { buildSaveBody, type Outcome, type SaveBody } from './saveBody';
import { type Ask, asWritten, type SavedRecord, SUBJECTS } from './subjects';
import { changedContents, isOnlySent, type Unanswered } from './unanswered';

const REFRESHED_PAGES = ['news', 'post', 'staticPage', 'feed', 'feed-post-page', 'archive', 'page'];
/** The notice of success is read first. */
const CLOSING_DELAY = { phone: 1000, desktop: 350 };

type NotificationKind = 'push' | 'email' | 'both';

/** The one editor of posts and pages, and how it saves. */
export class Editor extends EditorOverlay {
  /** What the platform had when it was last asked. */
  _latest: EditedRecords | null = null;
  _outdatedContentDialog = false;
  /** From the press to the end; after a success until the editor has closed. */
  #isSaving = false;
  /** Looks for a newer version when somebody comes back. */
  #resumeCheck?: Promise<void>;
  #unanswered: Unanswered = [];
  /** The post was deleted, but for an answer. */
  #mayBeDeleted = false;

  override get _isSaving(): boolean {
    return this.#isSaving;
  }

  override dispose(): void {
    // What was given up here may be what everybody else reads.
    if (this.#unanswered.length > 0) void this.#showLatest();
    if (this.#mayBeDeleted) void announceIfGone(this._postID);
    super.dispose();
    this.#isSaving = false;
    this.#resumeCheck = undefined;
    this.#unanswered = [];
    this.#mayBeDeleted = false;
    this._latest = null;
    this._outdatedContentDialog = false;
  }

  /** Until somebody has answered, what was sent may be stored, also when it was taken back here. */
  override hasChanged(): boolean {
    return this.#unanswered.length > 0 || super.hasChanged();
  }

  override async _save(event?: Event | null, unpublishes = false, isConfirmed = false): Promise<Ending> {
    if (App.isIOS && App.isMobile && !App.isNative) event?.stopPropagation?.();
    const { life } = this;
    await this.#resumeCheck;
    if (life.aborted || this.#isSaving || !this.editor || this._outdatedContentDialog) return 'refused';
    let kind: NotificationKind | false = false;
    const ending = await this.#whileHeld(async () => {
      const checks = [
        () => this._confirmOutdatedContentOnSave(),
        // First: what a language lacks leads there, and a file on its way belongs to the one that shows.
        () => this.#isReady(),
        () => this.editor?.checkRequiredFields() && (this.toolbar?.checkRequiredInputs() ?? true),
        () => this.#isApproved(),
      ];
      for (const check of checks) if (!(await check()) || life.aborted) return 'refused';
      kind = !isConfirmed && !unpublishes && this._shouldConfirmNotifications();
      return kind ? 'refused' : this.#send(unpublishes);
    });
    // Only now has the pressed button its focus back, to which the question returns it.
    if (kind) this.#confirmNotifications(kind, event);
    return ending;
  }

  override _unpublishPost(): Promise<Ending> {
    return this._save(null, true);
  }

  override async _deletePost(): Promise<Ending> {
    const { _postID: id = '', life, subject } = this;
    if (this.#isSaving || life.aborted) return 'refused';
    return this.#whileHeld(async () => {
      try {
        await api.deleteArticle(id);
      } catch (error) {
        if (!this.#mayBeDeleted || !isNotFound(error)) {
          if (!life.aborted) this.#mayBeDeleted ||= isUnanswered(error);
          defaultOnError(error);
          return 'failed';
        }
      }
      if (!life.aborted) this._contentDeleted = true;
      this._afterSave('delete', { id, deleted: true }, life, subject);
      return 'done';
    });
  }

  /** Answers whether to go on. Meanwhile somebody else may have saved the same. */
  async _confirmOutdatedContentOnSave(): Promise<boolean> {
    if (!FlagMgr.has('OUTDATED_CONTENT_WARNING') || !(await this._shouldConfirmOutdatedContent()))
      return true;
    const { life } = this;
    this._outdatedContentDialog = true;
    const answer = await askWhatToSave();
    if (life.aborted) return false;
    if (answer === 'refresh') await this._refreshEditorContent();
    this._outdatedContentDialog = false;
    return answer === 'save';
  }

  async _shouldConfirmOutdatedContent(): Promise<boolean> {
    if (!this._isEditing()) return false;
    if (isOutdatedContent(this._contentType, this, this._latest)) return true;
    const { life, subject } = this;
    const latest = await this.#loadLatest();
    if (life.aborted) return false;
    const own = this[subject.record];
    const record = latest?.[subject.record];
    if (own && record && this.#unanswered.some((sent) => isOnlySent(sent, own, asWritten(record))))
      Object.assign(this, { [subject.record]: asWritten(record) });
    this._latest = latest;
    return isOutdatedContent(this._contentType, this, latest);
  }

  override async _handleAppResume(): Promise<void> {
    if (this._outdatedContentDialog || this.#resumeCheck || this.#isSaving || !this.editor) return;
    const { life } = this;
    let isOutdated = false;
    this.#resumeCheck = this._shouldConfirmOutdatedContent().then((answer) => {
      isOutdated = answer && !life.aborted;
      if (isOutdated) this._outdatedContentDialog = true;
    });
    await this.#resumeCheck;
    if (life.aborted) return;
    this.#resumeCheck = undefined;
    if (!isOutdated) return;
    const wantsRefresh = await askWhetherToRefresh();
    if (life.aborted) return;
    if (wantsRefresh) await this._refreshEditorContent();
    this._outdatedContentDialog = false;
  }

  /** Shows what the platform has by now. Without an answer everything stays as it is. */
  async _refreshEditorContent(): Promise<void> {
    const { life, subject } = this;
    const record = await this.#showLatest();
    if (!record || life.aborted) return;
    const own = asWritten(record);
    this.editor?.refreshContents(own.contents as Record<string, Record<string, unknown>>);
    Object.assign(this, { [subject.record]: own });
    if (this._mayManage()) this.toolbar?.update({ ...own, channel: this._channelData } as PostSettings);
    this._latest = null;
    this.#unanswered = [];
  }

  /** What follows once something has been saved. Whoever has closed the editor meanwhile still hears of it. */
  _afterSave(
    outcome: Outcome | 'delete',
    record: SavedRecord,
    life: AbortSignal,
    subject: Editor['subject'],
  ): void {
    subject.announce(record);
    const text = outcome === 'delete' ? 'trash.done' : `editor.action.success.${outcome}`;
    const path = outcome === 'publish' && subject.pathTo?.(record);
    const message = i18n.get(text) + (path ? ` ${i18n.get('editor.action.success.link', [path])}` : '');
    const notice = showGrowl(message, { type: 'success', ariaLive: 'polite', role: 'status' });
    if (path) {
      notice.addEventListener('click', (event) => {
        if (!(event.target as Element).closest('a')) return;
        event.preventDefault();
        hideGrowl(notice);
        NavigationMgr.goTo(path, { forceOverlay: App.isMobile });
      });
    }
    if (!life.aborted) {
      this.editor?.applyChanges(record.contents as Record<string, Record<string, unknown>> | undefined);
      this._latest = null;
      const close = () => {
        if (!life.aborted) this._onClose(null, undefined, true);
      };
      setTimeout(close, App.isMobile ? CLOSING_DELAY.phone : CLOSING_DELAY.desktop);
    }
    // Last: a view that cannot draw the change is no reason to save it again.
    NavigationMgr.refreshTopMostPage(REFRESHED_PAGES);
  }

  /** Nobody writes on, presses again or uploads while a save is under way. What fails gives everything back. */
  async #whileHeld(run: () => Promise<Ending>): Promise<Ending> {
    const { life, scroller, _saveBtn: button } = this;
    this.#isSaving = true;
    // Neither the text nor the button can keep the focus, without which Escape would no longer get here.
    const pressed = document.activeElement as HTMLElement | null;
    blur();
    this._dialog?.focus();
    const waiting = document.activeElement;
    if (scroller) scroller.inert = true;
    setBtnLoading(button, true, `${button?.textContent} ...`, true);
    let ending: Ending = 'failed';
    try {
      ending = await run();
    } finally {
      if (!life.aborted) {
        setBtnLoading(button, false);
        if (ending === 'done') button?.setAttribute('disabled', 'disabled');
        else {
          this.#isSaving = false;
          if (scroller) scroller.inert = false;
          this.onBlockStateChange();
          if (this._dialog && document.activeElement === waiting) pressed?.focus({ preventScroll: true });
        }
      }
    }
    return ending;
  }

  async #send(unpublishes: boolean): Promise<Ending> {
    const { life, subject } = this;
    let { body, outcome } = this.#buildBody(unpublishes);
    // What went wrong before is being tried again.
    hideGrowls();
    const progress = App.isMobile && showProgress(this._isEditing() ? 'save.loading' : 'publish.loading');
    let record: SavedRecord | undefined;
    try {
      if (await this.#takeArrived(body)) ({ body } = this.#buildBody(unpublishes));
      if (life.aborted) return 'refused';
      record = await attempt(this.#unanswered, body, () => subject.save(this, body));
    } catch (error) {
      defaultOnError(error);
      return 'failed';
    } finally {
      // Only this one: another may say that the session has ended.
      if (progress) hideGrowl(progress);
    }
    this._afterSave(outcome, record, life, subject);
    return 'done';
  }

  #buildBody(unpublishes: boolean) {
    const sent = this.#unanswered;
    return buildSaveBody({
      isPost: this._contentType === 'post',
      record: this[this.subject.record],
      contents: this.editor ? changedContents(this.editor, sent) : {},
      settings: this.toolbar?.getUpdatedSettings(Object.assign({}, ...sent.map(({ content }) => content))),
      additionalData: this.additionalData,
      mayManage: this._mayManage(),
      unpublishes,
    });
  }

  /** A new post that has arrived without an answer is changed from now on: its readers know of it already. */
  async #takeArrived(body: SaveBody): Promise<boolean> {
    const { life } = this;
    if (this._isEditing()) return false;
    const post = await findOwnPost(this._channelID ?? '', this.#unanswered, body);
    if (!post || life.aborted) return false;
    this._postID = post.id;
    // It is published, whatever the list leaves out.
    this._postData = asWritten({ updated: post.published ?? '', ...post });
    return true;
  }

  #isReady(): boolean {
    if (!this.editor?.isBlocked()) return true;
    if (App.isMobile) showGrowl(i18n.get('editor.pending-operation'));
    return false;
  }

  #isApproved(): boolean {
    if (!needsApproval(this._channelData)) return true;
    this.requiresApprovalVariant = 'critical';
    this._renderRequiresApprovalBanner();
    return false;
  }

  /** Asks before everybody's phone rings. */
  #confirmNotifications(kind: NotificationKind, event?: Event | null): void {
    new Dialog({
      type: 'confirm',
      cssClass: we.minimalUI ? 'bottom-dialog' : '',
      headline: i18n.get('editor.notification.title'),
      content: i18n.get(`editor.notification.confirm.${kind}`),
      cancelButtonText: i18n.get('editor.notification.cancel'),
      okButtonText: i18n.get('editor.notification.confirm.send'),
      positive: () => void this._save(event, false, true),
    });
  }

  _shouldConfirmNotifications(): NotificationKind | false {
    if (this._contentType !== 'post' || this._postData?.id || !this._mayManage()) return false;
    const channels = this.toolbar?.getPushSettings() ?? '';
    if (channels.includes(',')) return 'both';
    return (channels as 'push' | 'email' | '') || false;
  }

  async #showLatest() {
    const { subject } = this;
    const record = this._isEditing() ? (await this.#loadLatest())?.[subject.record] : null;
    if (record) subject.announce(record);
    // A new post may stand there by now.
    if (record || !this._isEditing()) NavigationMgr.refreshTopMostPage(REFRESHED_PAGES);
    return record;
  }

  /** Says nothing: whoever is offline goes on writing. */
  async #loadLatest(): Promise<EditedRecords | null> {
    const ask: Ask = async (call) => {
      const reply = await call;
      if (!reply) throw new Error('There is no record.');
      return reply;
    };
    try {
      return await this.subject.loadLatest(this, ask);
    } catch {
      return null;
    }
  }
}

async function announceIfGone(id = ''): Promise<void> {
  const isGone = await api.getArticle(id).then(() => false, isNotFound);
  if (isGone) SUBJECTS.post.announce({ id, deleted: true });
}

declare module '@/core/registry' {
  interface Registered {
    'corvantel.ui.editor': Editor;
  }
}

export const editor = register('corvantel.ui.editor', new Editor());

export default editor;
