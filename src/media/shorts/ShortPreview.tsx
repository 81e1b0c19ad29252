/*
 * Plays a film from its URL on a full screen, with the sound switch and the way out in a bar on
 * top and the way on at the foot. What the video element reports, its measures or an error, sets
 * one hint, shown as a banner until it is dismissed. Closing and going on are left to the caller's
 * callbacks.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Banner, Button, ChevronRightIcon, SoundAltIcon, SoundIcon } from '@/design/system';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { useShortsChannels } from './channels';
import { FlowScreen } from './FlowScreen';
import { ShortsTopBar } from './ShortsTopBar';
import { ShortVideoElement } from './ShortVideoElement';
import './shorts.css';

interface ShortPreviewProps {
  videoUrl: string;
  source: ShortsSource;
  onFinalizeShort: () => void;
  onClose: () => void;
}

/** Plays the picked film before anything is written about it. */
export function ShortPreview({ videoUrl, source, onFinalizeShort, onClose }: ShortPreviewProps) {
  const texts = useTexts();
  // Browsers commonly refuse to start a film with sound by itself, so autoplay needs the muted
  // start.
  const [isMuted, setIsMuted] = useState(true);
  // The value completes the text key of the banner, so a new one needs its text. A film of 1920 x
  // 1080 gives 'landscape', a square or upright one no hint, and a width of 0 'unplayable'.
  const [hint, setHint] = useState<'landscape' | 'unplayable'>();
  // The next screen offers them.
  useShortsChannels(source);
  return (
    <Screen
      onBack={onClose}
      className="shorts-preview"
      aria-label={texts.get('shorts-widget.short-upload-modal.modal-title')}
    >
      <ShortVideoElement
        data-testid="shorts-preview-video"
        src={videoUrl}
        muted={isMuted}
        onLoadedMetadata={({ currentTarget: { videoWidth, videoHeight } }) => {
          // Of some films a device only knows the sound.
          if (!videoWidth) setHint('unplayable');
          else if (videoHeight < videoWidth) setHint('landscape');
        }}
        onError={() => setHint('unplayable')}
      />
      <ShortsTopBar
        onClose={onClose}
        button={{
          Icon: isMuted ? SoundAltIcon : SoundIcon,
          iconSize: 24,
          title: texts.get(isMuted ? 'shorts-preview.unmute.text' : 'shorts-preview.mute.text'),
          onClick: () => setIsMuted(!isMuted),
        }}
      />
      {hint && (
        <Hint className="shorts-banner" role="status">
          <Banner variant="warning">
            {texts.get(`shorts-create.banner.${hint}`)}
            <Banner.CloseButton
              type="button"
              aria-label={texts.get('shorts-create.banner.close')}
              onClick={() => setHint(undefined)}
            />
          </Banner>
        </Hint>
      )}
      <Foot>
        <Button type="button" icon={<ChevronRightIcon />} iconPosition="trailing" onClick={onFinalizeShort}>
          {texts.get('shorts-preview.finalize-button.text')}
        </Button>
      </Foot>
    </Screen>
  );
}

/**
 * Styling FlowScreen works because it passes className on to its layer.
 */
const Screen = styled(FlowScreen)`
  background: #000;
  color: #fff;
  overscroll-behavior: contain;

  video {
    flex: 1;
    width: 100%;
    min-height: 0;
    object-fit: contain;
  }
`;

/**
 * The 72px are the height of the top bar without the inset: 12px above, a 48px button and 12px
 * below.
 */
const Hint = styled.div`
  position: absolute;
  inset: calc(72px + var(--custom-safe-area-inset-top, 0px)) 12px auto;
`;

/**
 * The larger value counts, not the sum: an inset of 34px gives 34px below the button, none gives
 * 21px.
 */
const Foot = styled.div`
  display: flex;
  justify-content: flex-end;
  padding: 12px 12px max(21px, var(--custom-safe-area-inset-bottom, 0px));
  background: #000;

  svg:dir(rtl) {
    transform: scaleX(-1);
  }
`;
