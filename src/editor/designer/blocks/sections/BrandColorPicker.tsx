/*
 * Offers the company's colours and "none" in a popover and reports the choice as a reference that
 * a block can store. The picker keeps only whether it is open; the selected colour comes from
 * outside and changes through onColorSelect. colorRefOf makes the reference from a colour, and
 * resolveColor finds the colour for a reference again.
 */
import { useId, useState } from 'react';
import { ChevronDownIcon, ChevronUpIcon, cx, Popover } from '@/design/system';
import { designerText } from '../../texts';
import './sections.css';

/** One of the colours that the company has chosen for itself. */
export interface BrandColor {
  /**
   * References find the colour by this id, so title and hexadecimal value may change without
   * breaking them.
   */
  id: string;
  title: string;
  /** Hexadecimal, such as "#006CFF". */
  color: string;
}

/** How a block stores a chosen colour: it follows the company's colour, as long as there is one. */
export interface BrandColorRef {
  type: 'brand';
  id: string;
  /**
   * The value at the time of choosing, used only when the id is no longer among the company's
   * colours.
   */
  fallbackHexCode: string;
}

interface BrandColorPickerProps {
  colors: BrandColor[];
  /**
   * Undefined stands for no colour, here and in what onColorSelect receives.
   */
  selectedColor: BrandColorRef | undefined;
  onColorSelect: (color: BrandColorRef | undefined) => void;
}

const TEXTS = 'components.color-picker';

/** One brand colour, or none. */
export function BrandColorPicker({ colors, selectedColor, onColorSelect }: BrandColorPickerProps) {
  // The aria-label replaces the content of the button for screen readers, so the name of the
  // current colour is tied to it as a description.
  const nameId = useId();
  const [isOpen, setOpen] = useState(false);
  const current = selectedColor && resolveColor(selectedColor, colors);
  const none = designerText(`${TEXTS}.none-color-name`);
  // Called without a colour it reports undefined, which clears the choice.
  const choose = (color?: BrandColor) => {
    setOpen(false);
    onColorSelect(color && colorRefOf(color));
  };
  return (
    <Popover.Root open={isOpen} onOpenChange={setOpen}>
      <Popover.Trigger>
        <button
          type="button"
          data-testid="color-picker-trigger"
          aria-label={designerText(`${TEXTS}.trigger-title`)}
          aria-describedby={nameId}
          className="designer-color-trigger"
        >
          <ColorSwatch color={current?.color} size="medium" />
          <span id={nameId} className="designer-color-trigger__name">
            {current?.title ?? none}
            {current && <small>{designerText(`${TEXTS}.branding-color`)}</small>}
          </span>
          {isOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
        </button>
      </Popover.Trigger>
      <Popover.Content align="start" data-testid="color-list" className="designer-color-list">
        <ColorEntry title={none} isCurrent={!current} onChoose={() => choose()} />
        {colors.map((color) => (
          <ColorEntry
            key={color.id}
            {...color}
            isCurrent={color.id === current?.id}
            onChoose={() => choose(color)}
          />
        ))}
      </Popover.Content>
    </Popover.Root>
  );
}

/**
 * A colour with id "b1" and value "#006CFF" becomes a reference with id "b1" and fallbackHexCode
 * "#006CFF". The title is left out, so a renamed colour appears under its new name.
 */
export const colorRefOf = ({ id, color }: BrandColor): BrandColorRef => ({
  type: 'brand',
  id,
  fallbackHexCode: color,
});

/** The colour as the company has it today, else as it was when it was chosen. */
export function resolveColor({ id, fallbackHexCode }: BrandColorRef, colors: BrandColor[]): BrandColor {
  // The hexadecimal value stands in as the id of a colour that is gone. The list then marks no
  // entry as current, unless a colour has that very value as its id, and "none" is not marked
  // either.
  const unknown = { id: fallbackHexCode, color: fallbackHexCode };
  return (
    colors.find((color) => color.id === id) ?? { ...unknown, title: designerText(`${TEXTS}.unknown-color`) }
  );
}

/** A square of the colour, or a checkerboard for none. */
export const ColorSwatch = ({ color, size }: { color?: string; size: 'small' | 'medium' }) => (
  <span
    aria-hidden="true"
    className={cx('designer-swatch', `designer-swatch--${size}`, !color && 'designer-swatch--none')}
    style={{ backgroundColor: color }}
  />
);

interface ColorEntryProps {
  title: string;
  /**
   * Missing for the entry "none", which then shows the checkerboard and no value.
   */
  color?: string;
  isCurrent: boolean;
  onChoose: () => void;
}

const ColorEntry = ({ title, color, isCurrent, onChoose }: ColorEntryProps) => (
  <button
    type="button"
    aria-pressed={isCurrent}
    className={cx('designer-color-entry', isCurrent && 'designer-color-entry--current')}
    onClick={onChoose}
  >
    <ColorSwatch color={color} size="small" />
    <span className="designer-color-entry__title">{title}</span>
    {color && <span>{color}</span>}
  </button>
);
