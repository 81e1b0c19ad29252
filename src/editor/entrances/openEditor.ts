import type { SyntheticEvent } from 'react';
import { Right } from '@/auth/rights';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { load } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { wait } from '@/core/util/common';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { openWhileHere } from '@/navigation/openWhileHere';
import type { ChannelRecord } from '@/news/model/records';

/** What the editor is told of the page or post to open. */
export type EditorParameters = {
  contentType: 'page' | 'post';
  /** The page. */
  installationID?: string;
  /** Where the post stands, or will stand. */
  channelID?: string;
  channelData?: ChannelRecord;
  /** Absent for a new post. */
  postID?: string;
  /** The same content in the administration. */
  fullEditorLink?: string;
};

interface Target {
  /** What is edited: a page, a post, or the channel of a new post. */
  kind: 'page' | 'post' | 'news';
  /** The page's installation, or the channel. */
  id: string;
  postId?: string;
  channelData?: ChannelRecord;
  fullEditorLink?: string;
  event?: SyntheticEvent;
}

const OPENING_DELAY = 10;

/** Opens the editor: over the page on the desktop, as a page on phones. */
export async function openEditor({ kind, id, event, ...target }: Target): Promise<void> {
  if (event && !takePress(event)) return;
  const { postId, channelData, fullEditorLink } = target;
  const parameters: EditorParameters = {
    ...(kind === 'page'
      ? { contentType: 'page', installationID: id }
      : { contentType: 'post', channelID: id, channelData }),
    postID: postId,
    ...(AuthMgr.hasRight(Right.ACCESS_ADMIN) && { fullEditorLink }),
  };
  const fetchCode = () => {
    trackStart(kind, id, postId);
    return load('postEditor');
  };
  await openWhileHere(event?.currentTarget, fetchCode, async ({ editor }) => {
    if (App.isMobile) {
      NavigationMgr.goTo('/editor', { ...parameters });
      return;
    }
    await wait(OPENING_DELAY);
    editor.show(parameters);
  }).catch(defaultOnError);
}

/** Answers whether an event is a press. The browser then does nothing more with it. */
export function takePress(event: SyntheticEvent): boolean {
  if (!FocusMgr.isTriggerEvent(event)) return false;
  event.preventDefault();
  if (App.isIOS && App.isMobile) event.stopPropagation();
  return true;
}

function trackStart(kind: Target['kind'], id: string, postId?: string): void {
  const start = { action: 'start', type: 'navigation' };
  if (kind === 'page') AnalyticsMgr.trackActivity('EditPageClient', { ...start, page: id });
  if (kind === 'post')
    AnalyticsMgr.trackActivity('EditArticleClient', { ...start, article: postId, channel: id });
  if (kind === 'news') AnalyticsMgr.trackActivity('CreateArticleClient', { ...start, channel: id });
}
