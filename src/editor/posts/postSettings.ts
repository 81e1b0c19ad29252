/*
 * Adds to the editor what can be done with a post beside writing it. Managers get a fold-out
 * section with the toolbar's settings and, once the post is published, buttons to unpublish or
 * delete it; others get at most a link to delete. Both ways of deleting lead through the same
 * question, and the editor's own methods do the work after a confirmation.
 */
import { Right } from '@/auth/rights';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { confirmAction } from '@/design/legacy/confirmAction';
import type { DialogOptions } from '@/design/legacy/Dialog';
import { cx } from '@/design/system/classes';
import type { EditedRecords, Ending, PostSettings } from './records';
import type { EditorToolbar } from './settings/EditorToolbar';

interface PostEditor extends EditedRecords {
  toolbar?: EditorToolbar;
  _mayManage(): boolean;
  _unpublishPost(): Promise<Ending>;
  _deletePost(): Promise<Ending>;
}

const POST_OPTIONS = 'editor.toolbar.postoptions';

/** What can be done with a post beside writing it. It depends on what somebody may do in the channel. */
export function appendPostSettings(editor: PostEditor, parent: HTMLElement): void {
  const { _postData: post, _channelData: channel, toolbar } = editor;
  const isPublished = Boolean(post?.published);
  if (!editor._mayManage()) {
    // A channel that is not there counts as one without rights, so nothing is offered then.
    const mayDelete = isPublished && AuthMgr.hasRight(Right.CONTRIBUTE, channel?.rights ?? []);
    if (mayDelete) appendDeletion(editor, parent);
    return;
  }
  const classes = cx('advanced-settings', isInterfaceRtl() && 'interface-direction-rtl');
  const details = DomUtil.createEl('details', classes, null, null, parent);
  const toggle = i18n.get('editor.advanced-settings.toggle');
  DomUtil.createEl('summary', 'toggle-advanced-settings', toggle, null, details);
  const wrapper = DomUtil.createEl('div', 'advanced-settings-wrapper', null, null, details);
  if (toolbar) {
    wrapper.append(toolbar.getWidget());
    // `_channelData` replaces whatever channel the post itself carries. For a new post the spread
    // of an absent `post` adds nothing, and the toolbar starts from the channel alone.
    toolbar.update({ ...post, channel } as PostSettings);
  }
  if (!isPublished) return;
  const actions = DomUtil.createEl('div', 'actions buttons-2', null, null, wrapper);
  const button = (text: string, press: () => void) => {
    // Without the explicit type a button inside a form would submit it when pressed.
    const element = DomUtil.createEl('button', 'negative light', i18n.get(text), { type: 'button' }, actions);
    element.addEventListener('click', press);
  };
  button(`${POST_OPTIONS}.unpublish`, () => askToUnpublish(editor));
  if (we.compact) DomUtil.createEl('div', 'separator', null, null, actions);
  button('trash.delete', () => askToDelete(editor));
}

function appendDeletion(editor: PostEditor, parent: HTMLElement): void {
  const actions = DomUtil.createEl('div', 'actions', null, null, parent);
  // An `a` without `href` is neither focusable nor announced as a control, so role and tab index
  // supply both.
  const attributes = { role: 'button', tabindex: 0 };
  const classes = cx('delete-post', App.isMobile && 'clickable');
  const link = DomUtil.createEl('a', classes, i18n.get('trash.delete'), attributes, actions);
  link.addEventListener('click', () => askToDelete(editor));
}

const askToUnpublish = (editor: PostEditor): void =>
  ask(
    {
      headline: i18n.get(`${POST_OPTIONS}.unpublish`),
      content: i18n.get(`${POST_OPTIONS}.unpublish.warning`),
      okButtonText: i18n.get(`${POST_OPTIONS}.unpublish.short`),
      cancelButtonText: i18n.get(`${POST_OPTIONS}.cancel`),
    },
    () => editor._unpublishPost(),
  );

const askToDelete = (editor: PostEditor): void =>
  ask(
    {
      headline: i18n.get('posts.trash.headline'),
      content: i18n.get('posts.trash.text'),
      okButtonText: i18n.get('posts.trash.ok'),
      cancelButtonText: i18n.get('posts.trash.cancel'),
    },
    () => editor._deletePost(),
  );

/**
 * Shared by both questions. The class and `nativeUI` come after the spread and so win over the
 * same keys in `options`. The callback yields false for `failed` alone: `refused` counts like
 * `done` here, although nothing was sent.
 */
function ask(options: DialogOptions, run: () => Promise<Ending>): void {
  confirmAction(
    { ...options, okButtonClass: 'negative', nativeUI: App.isNative },
    `${options.okButtonText} ...`,
    async () => (await run()) !== 'failed',
  );
}
