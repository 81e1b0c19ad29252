/*
 * Shows the player for an audio file inside a text and ties it to an audio element that playback
 * hands out. While mounted, it tells playback whether the page in front still contains the player,
 * and on unmounting it gives the element up through leaveAudio.
 */
import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { designTokens } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { AudioPlayerBar } from './AudioPlayerBar';
import { type AudioFile, leaveAudio, openAudio, setAway } from './playback';

const MOVES = ['onNavigate', 'onOverlayOpened', 'onOverlayClosed'] as const;

/** An audio file in a text. It goes on when the text has gone. */
export function AudioAttachmentPlayer(file: AudioFile) {
  // The initializer runs once per mount, so a later change of `file.source` does not open another
  // element.
  const [audio] = useState(() => openAudio(file.source));
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Phones keep a page behind the one that opens above it.
    const look = () => {
      const front = NavigationMgr.getPage()?.widget;
      // Without a front page the audio does not count as away.
      setAway(audio, Boolean(front && !front.contains(place.current)));
    };
    // Sets the state at once, since the first move may come much later or not at all.
    look();
    const stops = MOVES.map((name) => NavigationMgr.on(name, look));
    return () => {
      for (const stop of stops) stop();
      leaveAudio(audio);
    };
  }, [audio]);
  return (
    <Place ref={place}>
      <AudioPlayerBar file={file} audio={audio}>
        <FileLink
          className="audio-player__file-size"
          href={file.source}
          target="_blank"
          rel="noopener noreferrer"
        >
          {file.size}
        </FileLink>
      </AudioPlayerBar>
    </Place>
  );
}

const Place = styled.div`
  margin: 16px 0;
`;

const FileLink = styled.a`
  flex: none;
  box-sizing: border-box;
  width: 60px;
  overflow: hidden;
  padding: 0 4px;
  color: ${designTokens.color.neutralTextMedium};
  font-size: 12px;
  line-height: 50px;
  text-align: center;
  text-overflow: ellipsis;
  white-space: nowrap;
`;
