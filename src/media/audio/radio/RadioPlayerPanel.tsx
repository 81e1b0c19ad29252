/*
 * Shows the radio's title, times and buttons while the sound itself plays in the native shell. The
 * panel keeps no playback state: its buttons send commands over `bridge`, `usePodcastStatus`
 * brings back what the shell reports, and the panel is drawn from that. `SeekBar` sends its own
 * commands for the position. Whether the radio plays is passed on to the parent, whose button
 * outlives the panel.
 */
import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { CloseIcon, IconButton, Pill } from '@/design/system';
import { bridge } from '@/native/bridge';
import { formatPlaybackTime } from '../../formats';
import { usePodcastStatus } from '../usePodcastStatus';
import { AiSparkleGlyph, RadioSparkleArt } from './art';
import { SeekBar } from './SeekBar';
import './radio.css';

interface RadioPlayerPanelProps {
  /**
   * Compared strictly with the source that the shell reports, so it has to be the very string that
   * was given to `playPodcast`.
   */
  audioUrl: string;
  title?: string;
  channel?: string;
  onClose: () => void;
  onPlaybackStateChanged: (isPlaying: boolean) => void;
}

const EVENTS = ['podcastPlaybackUpdated'] as const;

/** Commands the native shell's player and shows what it reports. */
export function RadioPlayerPanel(props: RadioPlayerPanelProps) {
  const { audioUrl, title = '', channel = '', onClose, onPlaybackStateChanged } = props;
  const texts = useTexts();
  const status = usePodcastStatus(EVENTS);
  // The shell may be playing something else.
  const own = status?.source === audioUrl ? status : undefined;
  // False as well when the shell plays another source. The button then offers to play, and starts
  // the radio in its stead.
  const isPlaying = own?.state === 'playing';
  // Calls the parent's newest callback without making it a dependency, so the effect runs on mount
  // and when `isPlaying` changes, not whenever the parent passes a new function.
  const report = useEffectEvent(onPlaybackStateChanged);
  useEffect(() => report(isPlaying), [isPlaying]);

  // Changes nothing on the screen by itself. The symbol turns when the shell reports its new
  // state, so a failed command leaves it as it was.
  const toggle = () => {
    const command = isPlaying
      ? bridge.pausePodcast()
      : bridge.playPodcast({
          url: audioUrl,
          title,
          subtitle: channel,
          displayUI: false,
          length: '',
          analyticsContentType: 'radio',
          analyticsScope: 'CorvantelRadio',
        });
    command.catch(() => {});
  };
  // Stops the shell only if it plays this run; otherwise closing would silence somebody else's
  // recording. The parent is told directly, since the panel may be gone before a report of the
  // stop could reach the effect.
  const close = () => {
    if (own) bridge.stopPodcast().catch(() => {});
    onPlaybackStateChanged(false);
    onClose();
  };
  // Milliseconds, and 0 until the shell reports this run. The remaining time below is held at 0 or
  // more, in case a position lies beyond the duration.
  const { position = 0, duration = 0 } = own ?? {};
  const toggleLabel = texts.get(`mobile.audio-player.${isPlaying ? 'pause' : 'play'}.label`);
  const closeLabel = texts.get('mobile.audio-player.close.label');
  return (
    <section className="radio-panel" aria-label={title}>
      <div className="radio-panel__ground" />
      <div className="radio-panel__row">
        <span className="radio-panel__art">
          <RadioSparkleArt />
        </span>
        <div className="radio-panel__about">
          <div className="radio-panel__title">
            <h2>{title}</h2>
            <span aria-hidden="true">{title}</span>
          </div>
          <div className="radio-panel__channel">
            <Pill variant="blue">
              <AiSparkleGlyph />
              AI
            </Pill>
            <span dir="auto">{channel}</span>
          </div>
        </div>
        <IconButton
          type="button"
          variant="secondary"
          title={toggleLabel}
          aria-label={toggleLabel}
          icon={<PlayDisc isPlaying={isPlaying} />}
          onClick={toggle}
        />
        <IconButton
          type="button"
          variant="secondary"
          title={closeLabel}
          aria-label={closeLabel}
          icon={<CloseIcon />}
          onClick={close}
        />
      </div>
      <SeekBar position={position} duration={duration} />
      <div className="radio-panel__times">
        <span>{formatPlaybackTime(position)}</span>
        <span>-{formatPlaybackTime(Math.max(0, duration - position))}</span>
      </div>
    </section>
  );
}

/**
 * Two bars for pause, a triangle for play. The triangle reaches from 15.5 to 29.5, which puts its
 * centre of gravity at about 20, the middle of the disc.
 */
const PlayDisc = ({ isPlaying }: { isPlaying: boolean }) => (
  <svg className="radio-panel__disc" aria-hidden="true" viewBox="0 0 40 40">
    <circle cx="20" cy="20" r="20" fill="#fff" />
    <path fill="#090d48" d={isPlaying ? 'M14 12h4v16h-4zM22 12h4v16h-4z' : 'M15.5 11.5v17l14-8.5z'} />
  </svg>
);
