/*
 * Offers the types of an infobox as a row of coloured icons of which one can be chosen. Each icon
 * sits in a label around a transparent radio input, so the browser supplies the grouping, the
 * arrow keys and the focus, and the label draws the colour, the focus ring and the check mark. The
 * parent holds the value; an undefined or unknown one leaves all unchecked.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { CheckIcon } from '@/design/system';
import { IdeaIcon, InfoIcon, WarningIcon } from '@/pages/blocks/widgetIcons';
import { accent, focusRing } from '../frame';

/**
 * The keys are also the values handed to onChange and the endings of text keys and class names, so
 * a new type needs a text and a background as well.
 */
const TYPES = { info: InfoIcon, warning: WarningIcon, idea: IdeaIcon };

interface InfoboxTypeFieldProps {
  value?: string;
  onChange: (type: string) => void;
}

/** An information, a warning or an idea. */
export function InfoboxTypeField({ value, onChange }: InfoboxTypeFieldProps) {
  const texts = useTexts();
  // The check mark has to stay the last child of its label, because the styles find it by that
  // place.
  return (
    <Types>
      {Object.entries(TYPES).map(([type, Icon]) => {
        const name = texts.get(`widgets.config.infobox.type.${type}`);
        return (
          <label key={type} title={name} className={`ui-commons__infobox-widget__icon-${type}`}>
            <input
              type="radio"
              name="type"
              value={type}
              aria-label={name}
              checked={type === value}
              onChange={() => onChange(type)}
            />
            <Icon width={29} height={29} />
            {type === value && <CheckIcon />}
          </label>
        );
      })}
    </Types>
  );
}

/** In the colours of the boxes. */
const Types = styled.div`
  display: flex;
  gap: 14px;
  align-items: center;
  min-height: 48px;

  label {
    position: relative;
    display: flex;
    padding: 5px;
    border-radius: 6px;
    color: ${colors.textLight};
    cursor: pointer;
  }

  label:has(:focus-visible) {
    ${focusRing}
  }

  .ui-commons__infobox-widget__icon-info {
    background: ${colors.blue};
  }

  .ui-commons__infobox-widget__icon-warning {
    background: ${colors.redDark};
  }

  .ui-commons__infobox-widget__icon-idea {
    background: ${colors.orangeDark};
  }

  input {
    position: absolute;
    opacity: 0;
  }

  input:checked ~ :last-child {
    position: absolute;
    inset-block-start: -7px;
    inset-inline-end: -7px;
    box-sizing: border-box;
    width: 18px;
    height: 18px;
    padding: 2px;
    border-radius: 50%;
    background: ${colors.backgroundBase};
    color: ${accent};
  }
`;
