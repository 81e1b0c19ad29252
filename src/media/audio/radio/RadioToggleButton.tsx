/*
 * Draws the button that opens and closes the radio's player. Both of its states come from the
 * parent, and they are independent: `isOpen` lays a tinted ground under the icon and sets
 * `aria-expanded`, while `isPlaying` moves the bars.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { RadioWaveIcon } from './RadioWaveIcon';

interface RadioToggleButtonProps {
  isPlaying: boolean;
  isOpen: boolean;
  onTogglePlayer: () => void;
}

/**
 * In the icon's order, from the lower left to the upper right.
 */
const COLORS = ['#FF9600', '#CD48FD', '#00A4FD'];

export function RadioToggleButton({ isPlaying, isOpen, onTogglePlayer }: RadioToggleButtonProps) {
  const label = useTexts().get('mobile.audio-player.button.label');
  return (
    <Slot>
      <Toggle
        type="button"
        data-testid="mobile-audio-button"
        title={label}
        aria-label={label}
        aria-expanded={isOpen}
        onClick={onTogglePlayer}
      >
        {isOpen && <Highlight data-testid="mobile-audio-button-background" />}
        <RadioWaveIcon animated={isPlaying} gradientColors={COLORS} />
      </Toggle>
    </Slot>
  );
}

const Slot = styled.div`
  flex: none;
  width: 56px;
  height: 100%;
`;

const Toggle = styled.button`
  position: relative;
  display: grid;
  place-items: center;
  width: 100%;
  height: 100%;
  padding: 8px;
  border: 0;
  border-radius: 16px;
  background: transparent;
  cursor: pointer;

  &:active {
    transform: scale(0.95);
  }
`;

/**
 * Runs against the icon, with #00A4FD at the lower left where the icon has #FF9600. The array is
 * copied first because `reverse` works in place and would turn the icon's colours, too.
 */
const Highlight = styled.span`
  position: absolute;
  inset: 0;
  border-radius: 25% / 33%;
  background: linear-gradient(to top right, ${[...COLORS].reverse().join(', ')});
  opacity: 0.3;
`;
