/*
 * Offers the button for writing a post in a channel or on a news page. One hook for a channel and
 * one for a news page turn fetched data into a click handler and a flag that hides the button.
 * `useCreatePost` picks between them by type, and the header hook hands the button, or an empty
 * list, to `placeHeaderButtons`. A channel opens the editor at once, whereas a news page first
 * loads a dialog on demand.
 */
import type { SyntheticEvent } from 'react';
import { Right } from '@/auth/rights';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useInstallation } from '@/news/data/installations';
import { useNewsPageRights } from '@/news/data/posts';
import { ChannelModel } from '@/news/model/ChannelModel';
import { openEditor } from './openEditor';
import { type HeaderPlacement, placeHeaderButtons } from './placeHeaderButtons';

/** Starts a post. What does so is hidden while nobody knows whether this person may write there. */
interface CreatePostAction {
  onClick: (event: SyntheticEvent) => void;
  buttonHidden: boolean;
}

export function useChannelCreatePost(channelId: string): CreatePostAction {
  const { data, isError } = useInstallation(channelId, AuthMgr.hasUser());
  // Data that is still there after a failed request does not count: without a channel
  // `allowsContribution` is undefined, which hides the button.
  const channel = data && !isError ? new ChannelModel(data) : undefined;
  return {
    onClick: (event) =>
      void openEditor({ kind: 'news', id: channelId, fullEditorLink: channel?.adminLink, event }),
    buttonHidden: !channel?.allowsContribution,
  };
}

/** A news page gathers channels: the person chooses one of them first. */
export function useNewsPageCreatePost(newsPageId: string): CreatePostAction {
  const { data: rights } = useNewsPageRights(AuthMgr.hasUser() ? newsPageId : '');
  const onClick = async (event: SyntheticEvent) => {
    // Both calls have to come before the first `await`, since afterwards the browser has finished
    // with the event and `preventDefault` would do nothing.
    event.stopPropagation();
    event.preventDefault();
    try {
      const { SelectChannelDialog } = await load('selectChannelDialog');
      if (SelectChannelDialog) new SelectChannelDialog().show(newsPageId);
    } catch (error) {
      defaultOnError(error);
    }
  };
  // Undefined rights, as during loading, hide the button before `hasRight` is asked.
  return { onClick, buttonHidden: !rights || !AuthMgr.hasRight(Right.CONTRIBUTE, rights) };
}

const ACTIONS = { channel: useChannelCreatePost, newspage: useNewsPageCreatePost };

export interface PostPlace {
  id: string;
  /** Never changes while a component is there. */
  type: keyof typeof ACTIONS;
}

export function useCreatePost({ id, type }: PostPlace): CreatePostAction {
  // The two hooks call different hooks inside, so a type that changed between renders would break
  // the order of hooks that React relies on.
  const useAction = ACTIONS[type];
  return useAction(id);
}

/** The button with which people write in the channel or news page that they are reading. */
export function useCreatePostHeaderButtons(place: PostPlace): HeaderPlacement {
  const context = usePageContext();
  const { onClick, buttonHidden } = useCreatePost(place);
  const button = <CreatePostHeaderButton key="create" type={place.type} onClick={onClick} />;
  const buttons = buttonHidden ? [] : [button];
  return placeHeaderButtons(buttons, context);
}

function CreatePostHeaderButton({
  type,
  onClick,
}: Pick<PostPlace, 'type'> & Pick<CreatePostAction, 'onClick'>) {
  const label = useTexts().get('feed.create.long');
  return (
    <FlavorButton
      className={`header-button header-button-create-post header-button-create-post-${type}`}
      data-testid={`header-button-create-post-${type}`}
      char="e"
      label={label}
      text={App.isMobile ? undefined : label}
      onClick={onClick}
    />
  );
}
