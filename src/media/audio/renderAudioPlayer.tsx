/*
 * Swaps audio attachments for players and answers with a way back. Each attachment is read once by
 * `playerOf`, which chooses between an audio element in the page and the native shell's player.
 * Other elements are left untouched.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { renderInto, safeUnmount } from '@/core/react/render';
import { AppThemeScope } from '@/design/shared/theme';
import { bridge } from '@/native/bridge';
import { AudioAttachmentPlayer } from './AudioAttachmentPlayer';
import { isAudioAttachment } from './isAudioAttachment';
import { NativePodcastPlayer } from './NativePodcastPlayer';
import { showDock } from './PlayerDock';

/** Puts a player in the place of each audio file. The answer puts the attachments back. */
export function renderAudioPlayer(elements: Element[], imageUrl?: string): () => void {
  const undos = elements.filter(isAudioAttachment).map((element) => {
    const host = document.createElement('div');
    // The attachment leaves the document but is kept by the closure below, so undoing returns the
    // same element rather than a copy.
    element.replaceWith(host);
    void renderInto(host, <AppThemeScope>{playerOf(element, imageUrl)}</AppThemeScope>);
    return () => {
      // Unmounts while the host is still in the document, so the player's effects are cleaned up
      // before its place is taken.
      safeUnmount(host);
      host.replaceWith(element);
    };
  });
  return () => {
    for (const undo of undos) undo();
  };
}

function playerOf(attachment: Element, image?: string) {
  const textOf = (part: string) => attachment.querySelector(`.inner > ${part}`)?.textContent ?? '';
  const title = textOf('.title');
  const source = attachment.getAttribute('href') ?? '';
  // The shell plays only if the app is native and the flag is set. In all other cases the page
  // plays, and needs the dock for what goes on after its player has gone.
  if (!App.isNative || !FlagMgr.has('NATIVE_PODCAST_PLAYER')) {
    showDock();
    return <AudioAttachmentPlayer source={source} title={title} size={textOf('.size')} />;
  }
  const subtitle = textOf('small');
  const toggle = (plays: boolean, length: string) => {
    const command = plays
      ? bridge.playPodcast({ url: source, title, subtitle, image, displayUI: true, length })
      : bridge.pausePodcast();
    // The player shows what the shell reports.
    command.catch(() => {});
  };
  return <NativePodcastPlayer title={title} subtitle={subtitle} source={source} onTogglePlayback={toggle} />;
}
