import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useFocusTrap } from '@/core/react/useFocusTrap';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { Banner, Button, ChevronRightIcon, SoundAltIcon, SoundIcon } from '@/design/system';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { useShortsChannels } from './channels';
import { ShortsTopBar } from './ShortsTopBar';
import { ShortVideoElement } from './ShortVideoElement';

interface ShortPreviewProps {
  videoUrl: string;
  source: ShortsSource;
  onFinalizeShort: () => void;
  onClose: () => void;
}

/** Plays the picked film before anything is written about it. */
export function ShortPreview({ videoUrl, source, onFinalizeShort, onClose }: ShortPreviewProps) {
  const texts = useTexts();
  const trap = useFocusTrap();
  const [isMuted, setIsMuted] = useState(true);
  const [isLandscape, setIsLandscape] = useState(false);
  useHistoryBackClose(true, onClose);
  // The next screen offers them.
  useShortsChannels(source);
  return (
    <Layer ref={trap} className="shorts-preview" role="dialog" aria-modal="true">
      <ShortVideoElement
        data-testid="shorts-preview-video"
        src={videoUrl}
        muted={isMuted}
        onLoadedMetadata={({ currentTarget: { videoWidth, videoHeight } }) =>
          setIsLandscape(videoHeight < videoWidth)
        }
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
      {isLandscape && (
        <Hint className="shorts-banner" role="status">
          <Banner variant="warning">
            <span>
              {texts.get('shorts-create.banner.landscape')}
              <Banner.CloseButton
                type="button"
                aria-label={texts.get('shorts-create.banner.close')}
                onClick={() => setIsLandscape(false)}
              />
            </span>
          </Banner>
        </Hint>
      )}
      <Foot>
        <Button type="button" icon={<ChevronRightIcon />} iconPosition="trailing" onClick={onFinalizeShort}>
          {texts.get('shorts-preview.finalize-button.text')}
        </Button>
      </Foot>
    </Layer>
  );
}

const Layer = styled.div`
  position: fixed;
  inset: 0;
  display: flex;
  flex-direction: column;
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

const Hint = styled.div`
  position: absolute;
  inset: calc(72px + var(--custom-safe-area-inset-top, 0px)) 12px auto;

  .ds-banner__content > span {
    display: flex;
    gap: 8px;
    align-items: center;
    justify-content: space-between;
  }
`;

const Foot = styled.div`
  display: flex;
  justify-content: flex-end;
  padding: 12px 12px max(21px, var(--custom-safe-area-inset-bottom, 0px));
  background: #000;
`;
