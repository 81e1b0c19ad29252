/*
 * Draws the still picture of a film and, when the caller passes `onPlayVideo`, a play button over
 * it. The component keeps no state: the caller owns `isLoading`, and while it is set the button
 * stays in place and focusable but has no click handler, so a second press does nothing. The outer
 * box sets a custom property from which the circle and its glyph take their size.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { mediaAddress } from '@/core/ui/picture-elements';
import { cx, LoadingSpinner } from '@/design/system';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';

interface VideoThumbnailProps {
  thumbnailUrl?: string;
  small?: boolean;
  /** Shows a play button. */
  onPlayVideo?: () => void;
  /** The button was pressed, and the film is on its way. */
  isLoading?: boolean;
}

/** The picture that stands for a film until it plays. */
export function VideoThumbnail({ thumbnailUrl, small, onPlayVideo, isLoading }: VideoThumbnailProps) {
  const texts = useTexts();
  // Without an address no image is rendered, and the button then stands over an empty box.
  const address = mediaAddress(thumbnailUrl);
  return (
    <Poster className={cx('video-thumbnail', small && 'small')}>
      {address && <img className="no-fullscreen-preview" src={address} alt="" loading="lazy" />}
      {onPlayVideo && (
        <PlayButton
          type="button"
          aria-label={texts.get('video.play')}
          onClick={isLoading ? undefined : onPlayVideo}
        >
          <Circle>
            {isLoading ? (
              <LoadingSpinner sizing="24px" a11yDescription={texts.get('video.loading.a11y')} />
            ) : (
              <IconGlyph name="play" />
            )}
          </Circle>
        </PlayButton>
      )}
    </Poster>
  );
}

/**
 * Fills its nearest positioned ancestor, so whoever renders the thumbnail has to provide one with
 * a size.
 */
const Poster = styled.div`
  --play-button-size: 60px;

  position: absolute;
  inset: 0;

  &.small {
    --play-button-size: 40px;
  }

  & img {
    width: 100%;
    height: 100%;
    object-fit: cover;
  }
`;

/**
 * The glyph scales with the circle: 60px gives a font size of 27px, the small 40px gives 18px. Has
 * to be declared before `PlayButton`, whose styles refer to it as a selector when the module
 * loads.
 */
const Circle = styled.span`
  display: flex;
  align-items: center;
  justify-content: center;
  width: var(--play-button-size);
  height: var(--play-button-size);
  border-radius: 50%;
  background: rgb(0 0 0 / 55%);
  font-size: calc(var(--play-button-size) * 0.45);
  transition: background 0.15s;

  /* Its own colours are made for a light ground. */
  .ds-loading-spinner__ring {
    border-color: currentcolor transparent transparent;

    &::before,
    &::after {
      background: currentcolor;
    }
  }
`;

/** As large as the picture, so that a finger cannot miss it. */
const PlayButton = styled.button`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 100%;
  padding: 0;
  border: 0;
  background: none;
  color: ${colors.textLight};
  cursor: pointer;

  &:hover ${Circle},
  &:focus-visible ${Circle} {
    background: rgb(0 0 0 / 80%);
  }

  &:focus-visible {
    outline: none;

    ${Circle} {
      outline: 3px solid ${colors.textLight};
      outline-offset: 2px;
    }
  }
`;
