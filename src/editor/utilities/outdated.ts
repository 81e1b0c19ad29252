import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import type { Dialog, DialogItem } from '@/design/legacy/Dialog';

const TEXTS = 'editor.outdated.confirm';

interface StampedRecord {
  updated?: string | number;
}

/** What the editor of a post or a page was opened with, or what the platform has by now. */
export interface EditedContent {
  _postID?: string;
  _postData?: StampedRecord | null;
  _installationID?: string;
  _installationData?: StampedRecord | null;
}

export const getDataByContentType = (type: string, editor: EditedContent): StampedRecord | null =>
  (type === 'post' ? editor._postData : editor._installationData) ?? null;

/** Whether somebody else has saved meanwhile. */
export function isOutdatedContent(
  type: string,
  editor: EditedContent,
  latest?: EditedContent | null,
): boolean {
  const isStored = type === 'post' ? editor._postID : editor._installationID;
  if (!latest || !isStored) return false;
  const own = getDataByContentType(type, editor)?.updated;
  const other = getDataByContentType(type, latest)?.updated;
  return Boolean(other) && (!own || own < (other as string | number));
}

/** Explains what can be done about it. */
export function outdatedContentDialogContent(withSave = false): HTMLElement {
  const content = DomUtil.createEl('div', withSave ? 'content' : null);
  DomUtil.createEl('p', null, i18n.get(`${TEXTS}.content.header`), null, content);
  const list = DomUtil.createEl('ul', null, null, null, content);
  for (const choice of ['cancel', 'refresh', ...(withSave ? ['save'] : [])]) {
    DomUtil.createEl('li', null, i18n.get(`${TEXTS}.content.item.${choice}`), null, list);
  }
  return content;
}

export const outdatedContentDialogSaveItems = (): DialogItem[] =>
  ['cancel', 'refresh', 'save'].map((id) => {
    const classes = `action-${id}${id === 'save' ? '' : ' neutral light'}`;
    return {
      id,
      el: DomUtil.createEl('button', classes, i18n.get(`${TEXTS}.action.${id}`), { type: 'button' }),
    };
  });

/** Gives the list of choices, once it is open, its explanation. */
export function outdatedContentDialogSavePostRender({ widget }: Dialog): void {
  widget?.querySelector('h3')?.after(outdatedContentDialogContent(true));
  widget?.querySelector('.ma-list')?.classList.replace('ma-list', 'ma-list-buttons');
}
