import styled, { css, type DefaultTheme } from 'styled-components';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';

interface ChooserItem {
  value: string;
  title?: string;
  image?: string;
  disabled?: boolean;
}

interface StyledChooserProps {
  items: ChooserItem[];
  selected?: string;
  onChange: (value: string) => void;
}

/** The caller shows the chosen item's explanation in the element with the id "chooser-input-description". */
export function StyledChooser({ items, selected, onChange }: StyledChooserProps) {
  if (items.length === 0) return null;
  return (
    <ChooserRow data-testid="chooser">
      {items.map((item) => {
        const isChosen = selected === item.value;
        return (
          <StyledChooserItem key={item.value} $isChosen={isChosen} $isDisabled={item.disabled}>
            {item.image && (
              <img src={item.image} alt="" aria-hidden="true" data-testid="chooser-item-image" />
            )}
            {item.title && <ItemLabel data-testid="chooser-item-label">{item.title}</ItemLabel>}
            {isChosen && <Checkmark name="checkmark" />}
            <input
              type="radio"
              name="chooser-group"
              value={item.value}
              checked={isChosen}
              disabled={item.disabled}
              aria-label={item.title}
              aria-describedby="chooser-input-description"
              data-testid="chooser-item-input"
              onChange={(event) => onChange(event.target.value)}
            />
          </StyledChooserItem>
        );
      })}
    </ChooserRow>
  );
}

const accent = ({ theme }: { theme: DefaultTheme }) =>
  theme.bgColorDarkened2 || theme.colors?.clientPrimary || colors.blue;

const ChooserRow = styled.div`
  display: flex;
  flex-wrap: wrap;
  row-gap: 6px;
  justify-content: center;
  max-width: 500px;
  margin: 0 auto;
`;

/** Border and margin always add up to the same, so that no tile moves. */
const chosen = css`
  margin: 0 3px;
  border: 3px solid ${accent};
`;

const open = css`
  margin: 2px 5px;
  border: 1px solid ${colors.backgroundTertiary};

  &:hover,
  &:focus-within,
  &.ally-focus-within {
    margin: 1px 4px;
    border: 2px solid #eee;
  }
`;

const StyledChooserItem = styled.div<{ $isChosen: boolean; $isDisabled?: boolean }>`
  position: relative;
  flex: 1 1 84px;
  padding: 10px;
  border-radius: 3px;
  background: #fbfbfb;
  font-size: 12px;
  font-weight: 600;
  text-align: center;
  opacity: ${({ $isDisabled }) => ($isDisabled ? 0.6 : 1)};
  ${({ $isChosen }) => ($isChosen ? chosen : open)}

  &:has(input:focus-visible) {
    outline: 2px solid ${accent};
    outline-offset: 2px;
  }

  img {
    display: block;
    width: 100%;
    margin-bottom: 10px;
  }

  input {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    margin: 0;
    opacity: 0;
    cursor: pointer;

    &:disabled {
      cursor: not-allowed;
    }
  }
`;

const ItemLabel = styled.span`
  display: block;
`;

const Checkmark = styled(IconGlyph)`
  position: absolute;
  top: 8px;
  left: 8px;
  width: 20px;
  height: 20px;
  border-radius: 2px;
  background: ${accent};
  color: ${colors.backgroundBase};
  font-size: 14px;
  line-height: 20px;
`;
