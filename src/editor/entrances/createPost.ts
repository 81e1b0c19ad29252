/*
 * Gives a press handler that starts a new post. For a channel it opens the editor directly, with
 * an administration link once the channel is loaded; for a news page it first loads a dialog that
 * asks for the channel.
 */
import type { SyntheticEvent } from 'react';
import { load } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';
import { openWhileHere } from '@/navigation/openWhileHere';
import { useInstallation } from '@/news/data/installations';
import { ChannelModel } from '@/news/model/ChannelModel';
import type { PostPlace } from './createPostButtons';
import { openEditor } from './openEditor';

/** Starts a post in a place. */
export function useCreatePost({ id, type }: PostPlace): (event: SyntheticEvent) => void {
  const { data: channel } = useInstallation(id, type === 'channel');
  if (type === 'newspage') return (event) => void chooseChannel(id, event);
  const fullEditorLink = channel && new ChannelModel(channel).adminLink;
  return (event) => void openEditor({ kind: 'news', id, fullEditorLink, event });
}

/** A news page gathers channels: the person chooses one of them first. */
async function chooseChannel(newsPageId: string, event: SyntheticEvent): Promise<void> {
  // The press is stopped before the first await; afterwards the browser would already have acted
  // on it.
  event.stopPropagation();
  event.preventDefault();
  const fetchCode = () => load('selectChannelDialog');
  await openWhileHere(event.currentTarget, fetchCode, ({ askForChannel }) => askForChannel(newsPageId)).catch(
    defaultOnError,
  );
}
