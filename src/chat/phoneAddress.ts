import { openPhotoViewer } from '@/core/ui/state';
import { browserHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';

/** Marks the entries of one chat: on phones, another may open above it, from a colleague's profile. */
export interface ChatMark {
  chat: string;
  /** The chat itself goes back: nobody means to close what lies on top. */
  isStepping?: boolean;
}

/**
 * On phones inside a host no other page has entries in the history. Those of the chat let Back do what it does in the
 * native apps: it closes what lies on top, such as a picture, a sheet or the conversation. Answers how to give the
 * address back.
 */
export function takePhoneAddress(basePath: string, start: string, mark: ChatMark): () => void {
  const before = browserHistory.location;
  browserHistory.replace(basePath + start, { ...mark });
  let shown = browserHistory.location;
  // Before the screens hear of it: what is put back has not changed for them.
  const stop = browserHistory.listen(({ state }, action) => {
    const isOwnStep = mark.isStepping;
    mark.isStepping = false;
    if (action === 'pop' && shown.state?.chat === mark.chat && !isOwnStep) {
      const viewer = openPhotoViewer();
      const top = NavigationMgr.getPage();
      const isChatOnTop = !viewer && top?.innerPaths === basePath;
      const close = viewer ? () => viewer.close() : top?._onClose?.bind(top);
      if (close && !isChatOnTop) {
        browserHistory.push(shown.pathname, shown.state);
        close();
      } else if (state?.chat !== mark.chat && top !== NavigationMgr.page) close?.();
      else if (state?.chat && state.chat !== mark.chat) {
        // An entry of a chat that this one has replaced: Back would seem to do nothing.
        browserHistory.go(-1);
        return;
      }
    }
    shown = browserHistory.location;
  });
  return () => {
    stop();
    // The next chat may have taken it already.
    if (shown.state?.chat === mark.chat)
      browserHistory.replace(before.pathname + before.search, before.state);
  };
}
