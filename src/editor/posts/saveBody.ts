import type { ChangedContents } from './form/ContentEditorForm';
import type { ChangedSettings } from './settings/EditorToolbar';

/** What a save sends. */
export type SaveBody = Record<string, unknown> & { contents: ChangedContents };

export type Outcome = 'publish' | 'unpublish' | 'save';

interface Saving {
  isPost: boolean;
  /** What is edited; absent while it is new. */
  record?: { updated?: string } | null;
  contents: ChangedContents;
  settings?: ChangedSettings;
  additionalData?: object;
  /** Only then somebody decides who hears of a new post. */
  mayManage: boolean;
  /** The post is to be taken back. */
  unpublishes: boolean;
}

/** Puts together what a save sends, and tells what it then has done. */
export function buildSaveBody(saving: Saving): { body: SaveBody; outcome: Outcome } {
  const { isPost, record, contents, settings = {}, additionalData, mayManage, unpublishes } = saving;
  const { push, ...changes } = settings;
  const publishes = !unpublishes && !record?.updated;
  const channels = typeof push === 'string' ? push.split(', ') : [];
  const body = {
    contents,
    ...changes,
    ...(unpublishes && { published: false, ...(isPost && { unpublished: null }) }),
    ...(publishes && { published: true }),
    ...(publishes && isPost && mayManage && { notificationChannels: channels }),
    ...(additionalData && { config: { ...additionalData } }),
  };
  return { body, outcome: publishes ? 'publish' : unpublishes ? 'unpublish' : 'save' };
}
