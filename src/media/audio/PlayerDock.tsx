/*
 * Keeps a player in the lower corner of the window for what is heard while its own player is out
 * of sight. `showDock` mounts one React root directly in the body, so it outlives the page that
 * called it. `PlayerDock` then follows `heardFile`, which the functions of `playback` change, and
 * draws nothing until `isAway` is set.
 */
import { useEffect } from 'react';
import styled from 'styled-components';
import { useObservableStore, useTexts } from '@/core/adapters';
import { renderInto } from '@/core/react/render';
import { AppThemeScope } from '@/design/shared/theme';
import { CloseIcon, designTokens, IconGhostButton } from '@/design/system';
import { AudioPlayerBar } from './AudioPlayerBar';
import { heardFile, stopListening } from './playback';
import '@/frame/corner.css';
import './playerDock.css';

/**
 * Set by the first `showDock` and kept from then on, so later calls add neither a second root nor
 * a second listener.
 */
let host: HTMLElement | undefined;

/** From now on what is heard can be held wherever people go. */
export function showDock(): void {
  if (host) return;
  host = document.createElement('div');
  document.body.append(host);
  // Media events do not bubble; only a capturing listener on the document hears them from each
  // element.
  document.addEventListener('play', yieldToFilm, true);
  void renderInto(
    host,
    <AppThemeScope>
      <PlayerDock />
    </AppThemeScope>,
  );
}

/** Whoever starts a film with sound wants to hear that one. */
function yieldToFilm({ target }: Event): void {
  // The heard element reports its own start here, too. `play` puts it in `heardFile` before it
  // starts it, so it equals `target` and is not paused by itself.
  const heard = heardFile.get()?.audio;
  if (target !== heard && !(target as HTMLMediaElement).muted) heard?.pause();
}

/** The player of a file whose page is out of sight. */
function PlayerDock() {
  const [heard] = useObservableStore(heardFile);
  const texts = useTexts();
  const audio = heard?.isAway ? heard.audio : undefined;
  // At the end `stopListening` empties the store, which closes the dock. The listener exists only
  // while the file is away, so one that ends on its own page stays in `heardFile`.
  useEffect(() => {
    audio?.addEventListener('ended', stopListening);
    return () => audio?.removeEventListener('ended', stopListening);
  }, [audio]);
  if (!heard || !audio) return null;
  return (
    <Dock className="audio-dock" aria-label={texts.get('audio-player.dock.label')}>
      <AudioPlayerBar key={heard.source} file={heard} audio={audio}>
        <IconGhostButton
          type="button"
          aria-label={texts.get('audio-player.dock.close')}
          icon={<CloseIcon width={20} height={20} />}
          onClick={stopListening}
        />
      </AudioPlayerBar>
    </Dock>
  );
}

const Dock = styled.section`
  position: fixed;
  inset-inline-start: max(16px, env(safe-area-inset-left, 0px));
  bottom: var(--corner);
  /* Above the overlays of phones and below dialogs. */
  z-index: 310;
  width: 400px;
  /* Round buttons stand in the other corner. */
  max-width: calc(100% - 104px);
  border-radius: 6px;
  box-shadow: ${designTokens.shadow.level2};

  .audio-player {
    align-items: stretch;
  }

  .ds-ghost-button {
    flex: none;
    align-self: center;
    margin-inline-end: 4px;
  }
`;
