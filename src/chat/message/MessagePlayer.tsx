import type { MouseEvent } from 'react';
import styled from 'styled-components';
import { SingleAudioPlayer } from '../audio/SingleAudioPlayer';

interface MessagePlayerProps {
  audio: string;
  playerId: string;
  bytes: number;
  ownMessage: boolean;
  playLabel: string;
  pauseLabel: string;
}

/** Larger sounds (bytes) are fetched when they are played. */
const PRELOAD_LIMIT = 153_600;

const stop = (event: MouseEvent) => event.stopPropagation();
/** Clicks on the player are not meant for the balloon. */
const audioPlayerClickGuards = { onPlayPause: stop, onSeek: stop };

/** Plays a voice message or a sound file inside its message. */
export const MessagePlayer = ({ bytes, ownMessage, ...props }: MessagePlayerProps) => (
  <PlayerStyled
    {...props}
    autoload={bytes <= PRELOAD_LIMIT}
    variant={ownMessage ? 'primary' : 'inverted'}
    size="broad"
    {...audioPlayerClickGuards}
  />
);

const PlayerStyled = styled(SingleAudioPlayer)`
  width: 400px;
`;
