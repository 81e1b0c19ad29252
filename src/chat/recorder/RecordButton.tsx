/*
 * Draws the button that records a voice message and the line that shows a running recording.
 * Neither keeps state: whether it records and for how long come in as props, and a press goes out
 * through `onClick`. `useVoiceRecorder` returns values that fit, with the time in milliseconds.
 * One icon serves both parts, outlined or filled in the button and filled and blinking in the
 * line.
 */
import type { SVGAttributes } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import { themeColor } from '../theme';

interface RecordButtonProps {
  isRecording: boolean;
  /**
   * Blocks the press that would stop, too, since one button does both.
   */
  disabled: boolean;
  onClick: () => void;
}

/** Starts a voice message with one press and ends it with the next. */
export function RecordButton({ isRecording, disabled, onClick }: RecordButtonProps) {
  const texts = useTexts();
  // The label names what the next press will do, not the present state. The icon is hidden from
  // screen readers, so the label is all they get from the button.
  return (
    <Frame>
      <RecordButtonStyled
        aria-label={texts.get(isRecording ? 'stop-recording' : 'record-voice-message')}
        disabled={disabled}
        onClick={onClick}
      >
        <MicrophoneIcon isFilled={isRecording} />
      </RecordButtonStyled>
      {isRecording && <Hint role="tooltip">{texts.get('click-to-stop-recording')}</Hint>}
    </Frame>
  );
}

/** Stands in the place of the text field while somebody speaks. */
export function VoiceRecordingStatus({ currentTime }: { currentTime: number }) {
  const texts = useTexts();
  // Rounds down, so a second shows only once it is over: 61,750 ms gives 61 s and reads 01:01.
  // Minutes do not roll over into hours.
  const seconds = Math.floor(currentTime / 1000);
  const [minutes, rest] = [Math.floor(seconds / 60), seconds % 60].map((part) =>
    String(part).padStart(2, '0'),
  );
  return (
    <VoiceMessageRecorderContainer>
      <RecordIcon />
      <span role="timer">
        {minutes}:{rest}
      </span>
      <AudioContainer>{texts.get('recording')}</AudioContainer>
    </VoiceMessageRecorderContainer>
  );
}

/**
 * Its size is 1em and its stroke the text colour, so `font-size` and `color` of whatever surrounds
 * it set both. The other attributes must reach the `svg`: `styled(MicrophoneIcon)` hands over its
 * styles as a `className` among them.
 */
const MicrophoneIcon = ({
  isFilled,
  ...attributes
}: SVGAttributes<SVGSVGElement> & { isFilled?: boolean }) => (
  <svg
    aria-hidden="true"
    viewBox="0 0 24 24"
    width="1em"
    height="1em"
    fill="none"
    stroke="currentColor"
    strokeWidth="2"
    strokeLinecap="round"
    {...attributes}
  >
    <rect x="9" y="3" width="6" height="11" rx="3" fill={isFilled ? 'currentColor' : 'none'} />
    <path d="M5.5 11a6.5 6.5 0 0 0 13 0M12 17.5V21M9 21h6" />
  </svg>
);

/**
 * The hint is placed against this box, hence the relative position.
 */
const Frame = styled.span`
  position: relative;
  flex: none;
`;

/**
 * Without the type, a button inside a form would submit it. The pseudo-element reaches 30px beyond
 * each side, so the 40px button takes presses on about 100px without needing more room in the
 * layout.
 */
const RecordButtonStyled = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  position: relative;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 40px;
  height: 40px;
  color: ${themeColor('clientPrimaryA11y')};
  font-size: 26px;

  /* A thumb that speaks need not aim. */
  &::after {
    position: absolute;
    inset: -30px;
    content: '';
  }

  &:disabled {
    opacity: 0.2;
    cursor: not-allowed;
  }
`;

/**
 * Anchored at the end of the button, it grows towards the start, in right-to-left texts as well.
 * It takes no pointer events, so a press on it reaches what lies beneath.
 */
const Hint = styled.span`
  position: absolute;
  /* Beside the button it would cover the status of the recording. */
  bottom: calc(100% + 12px);
  inset-inline-end: 0;
  padding: 6px 10px;
  border-radius: 4px;
  background: ${themeColor('textPrimary')};
  color: ${themeColor('backgroundPrimary')};
  font-size: 12px;
  white-space: nowrap;
  pointer-events: none;
`;

/**
 * `min-width: 0` lets it become narrower than its content in a tight row.
 */
const VoiceMessageRecorderContainer = styled.div`
  display: flex;
  flex: 1;
  gap: 12px;
  align-items: center;
  min-width: 0;
  padding: 10px 12px;
  border-radius: 8px;
  background: ${themeColor('backgroundSecondary')};
  color: ${themeColor('textSecondary')};
  font-size: 14px;
`;

/**
 * Fades in and out once a second. For those who want less motion the animation is dropped, and the
 * icon then stays fully visible, as only the keyframes make it transparent.
 */
const RecordIcon = styled(MicrophoneIcon).attrs({ isFilled: true })`
  flex: none;
  color: ${themeColor('redDark')};
  font-size: 16px;
  animation: chat-recording 1s ease-in-out infinite;

  @keyframes chat-recording {
    from,
    to {
      opacity: 0;
    }

    50% {
      opacity: 1;
    }
  }

  @media (prefers-reduced-motion: reduce) {
    animation: none;
  }
`;

const AudioContainer = styled.span`
  flex: 1;
`;
