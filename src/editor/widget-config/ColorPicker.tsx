import { useRef, useState } from 'react';
import { RgbaColorPicker } from 'react-colorful';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { parseColour, toHex } from '@/core/theme/colour-space';
import { colors } from '@/design/shared/theme';
import { Popover } from '@/design/system';
import { accentSource, focusRing } from './frame';

interface ColorPickerProps {
  id?: string;
  label?: string;
  /** Stands in the place of a colour that was not chosen. */
  placeholder?: string;
  /** Shows while none was chosen, and is never handed over. */
  defaultValue?: string;
  /** A hexadecimal colour, or "rgba(…)". */
  value?: string;
  presetColors?: string[];
  /** An empty one takes the chosen colour back. */
  onChange: (color: string) => void;
  /** On the button that takes it back. */
  unsetText?: string;
}

type Color = { r: number; g: number; b: number; a: number };

/** The chosen colour; a press opens what chooses another one. */
export function ColorPicker(props: ColorPickerProps) {
  const { id, label, defaultValue, value, unsetText, ...picker } = props;
  const texts = useTexts();
  const placeholder = props.placeholder ?? texts.get('widgets.config.color.none');
  const shown = value || defaultValue;
  return (
    <Wrapper>
      <Popover.Root>
        <Popover.Trigger>
          <Swatch
            type="button"
            id={id}
            aria-label={label && `${label}: ${value || placeholder}`}
            title={texts.get('widgets.config.color.choose')}
            data-testid="color-picker-swatch"
          >
            <Disc data-testid="color-picker-color" style={{ background: shown }} />
          </Swatch>
        </Popover.Trigger>
        <Panel
          align="start"
          sideOffset={8}
          collisionPadding={8}
          aria-label={label ?? texts.get('widgets.config.color.choose')}
        >
          <Picker {...picker} value={shown} />
          <UnsetButton type="button" onClick={() => picker.onChange('')}>
            <UnsetSquare style={{ background: defaultValue }} />
            {unsetText ?? texts.get('widgets.config.color.none')}
          </UnsetButton>
        </Panel>
      </Popover.Root>
      <ValueWrapper>
        {label && <span>{label}</span>}
        <Value $isSecond={Boolean(label)}>{value || placeholder}</Value>
      </ValueWrapper>
    </Wrapper>
  );
}

function Picker({
  value,
  presetColors,
  onChange,
}: Pick<ColorPickerProps, 'value' | 'presetColors' | 'onChange'>) {
  const texts = useTexts();
  const [draft, setDraft] = useState<Color>();
  const latest = useRef<Color>(undefined);
  const color = draft ?? readColor(value);

  /** A drag is one change: it counts when the pointer lets go. */
  const finish = () => {
    if (latest.current) onChange(writeColor(latest.current));
    latest.current = undefined;
    setDraft(undefined);
  };
  const followDrag = () => {
    const end = new AbortController();
    for (const type of ['pointerup', 'pointercancel']) {
      const stop = () => {
        end.abort();
        finish();
      };
      window.addEventListener(type, stop, { signal: end.signal });
    }
  };
  const type = (channel: keyof Color, text: string) => {
    // Half is "0,5" in many languages.
    const number = Number(text.replace(',', '.'));
    const most = channel === 'a' ? 1 : 255;
    if (text.trim() && number >= 0 && number <= most) onChange(toRgba({ ...color, [channel]: number }));
  };
  return (
    <>
      <RgbaColorPicker
        color={color}
        onChange={(next) => {
          latest.current = next;
          setDraft(next);
        }}
        onPointerDown={followDrag}
        onKeyUp={finish}
      />
      <Inputs>
        <TypedValue
          label={texts.get('widgets.config.color.hex')}
          value={toHex([color.r, color.g, color.b, 1])}
          onType={(text) => {
            const digits = /^#?((?:[\da-f]{3}){1,2})$/i.exec(text.trim())?.[1];
            const typed = digits && parseColour(`#${digits}`);
            if (typed) onChange(toHex(typed));
          }}
        />
        {(['r', 'g', 'b', 'a'] as const).map((channel) => (
          <TypedValue
            key={channel}
            label={texts.get(`widgets.config.color.${channel}`)}
            value={String(color[channel])}
            onType={(text) => type(channel, text)}
          />
        ))}
      </Inputs>
      {presetColors && (
        <Presets>
          {presetColors.map((preset) => (
            <Preset
              key={preset}
              type="button"
              title={preset}
              aria-pressed={preset === value}
              style={{ background: preset }}
              onClick={() => onChange(writeColor(readColor(preset)))}
            />
          ))}
        </Presets>
      )}
    </>
  );
}

interface TypedValueProps {
  label: string;
  value: string;
  onType: (text: string) => void;
}

/** Half a number is no change yet: what was typed stands until the field is left. */
function TypedValue({ label, value, onType }: TypedValueProps) {
  const [text, setText] = useState<string>();
  return (
    <label>
      <input
        value={text ?? value}
        onChange={({ target }) => {
          setText(target.value);
          onType(target.value);
        }}
        onBlur={() => setText(undefined)}
        // It would send the form around it.
        onKeyDown={(event) => event.key === 'Enter' && event.preventDefault()}
      />
      {label}
    </label>
  );
}

function readColor(text = ''): Color {
  const [r, g, b, a] = parseColour(text) ?? [255, 255, 255, 1];
  return { r, g, b, a };
}

const writeColor = (color: Color): string =>
  color.a === 1 ? toHex([color.r, color.g, color.b, 1]) : toRgba(color);

const toRgba = ({ r, g, b, a }: Color): string => `rgba(${r}, ${g}, ${b}, ${a})`;

const Wrapper = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  min-height: 40px;
`;

const Swatch = styled.button`
  flex: none;
  box-sizing: border-box;
  width: 32px;
  height: 32px;
  padding: 3px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 50%;
  background: ${colors.backgroundBase};
  cursor: pointer;

  &:focus-visible {
    ${focusRing}
  }
`;

const Disc = styled.span`
  display: block;
  height: 100%;
  border-radius: 50%;
`;

const ValueWrapper = styled.span`
  display: flex;
  flex-direction: column;
  min-width: 0;
  font-size: 12px;
  line-height: 16px;
  overflow-wrap: anywhere;
`;

const Value = styled.span<{ $isSecond: boolean }>`
  color: ${({ $isSecond }) => ($isSecond ? colors.textTertiary : 'inherit')};
`;

const Panel = styled(Popover.Content)`
  ${accentSource}

  box-sizing: border-box;
  width: 220px;
  padding: 10px;

  .react-colorful {
    width: 100%;
    height: 180px;
  }
`;

const Inputs = styled.div`
  display: flex;
  direction: ltr;
  gap: 4px;
  margin-top: 10px;

  label {
    flex: 1;
    min-width: 0;
    color: ${colors.textSecondary};
    font-size: 11px;
    text-align: center;
  }

  label:first-child {
    flex: 2.2;
  }

  input {
    box-sizing: border-box;
    width: 100%;
    padding: 4px 2px;
    border: 1px solid ${colors.borderSolid};
    border-radius: 3px;
    font: inherit;
    text-align: center;
  }
`;

const Presets = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;
  margin-top: 10px;
`;

const Preset = styled.button`
  width: 20px;
  height: 20px;
  padding: 0;
  border: 1px solid ${colors.borderSolid};
  border-radius: 3px;
  cursor: pointer;

  &:focus-visible {
    ${focusRing}
  }
`;

const UnsetButton = styled.button`
  display: flex;
  gap: 8px;
  align-items: center;
  width: 100%;
  margin-top: 10px;
  padding: 4px 0;
  border: 0;
  background: none;
  color: inherit;
  font: inherit;
  text-align: start;
  cursor: pointer;

  &:hover {
    text-decoration: underline;
  }

  &:focus-visible {
    ${focusRing}
  }
`;

const UnsetSquare = styled.span`
  flex: none;
  width: 20px;
  height: 20px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 3px;
`;
