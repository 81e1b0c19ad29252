/*
 * Lets the editor of a link choose its icon in a popover and writes the choice straight into the
 * surrounding form through the field's controller. The stored value is one string: a single
 * character is a sign of the icon font, anything longer is taken as a picture's address. The
 * popover holds a grid of icons with a button to clear the choice and, behind a feature flag, a
 * second tab for uploading a picture. The picker keeps the uploaded picture apart from the field's
 * value, so that both tabs can offer it while a sign is chosen.
 */
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { useController } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { readingKey } from '@/core/ui/arrowKeys';
import { mediaAddress } from '@/core/ui/picture-elements';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { ChevronDownIcon, Popover, TabGroup } from '@/design/system';
import { accent, accentSource, focusRing } from '../frame';
import { glyphOptions } from './glyphs';
import { COLUMNS, moveFocus } from './moveFocus';
import { OwnIconUpload } from './OwnIconUpload';

const TEXTS = 'custom-icon-picker';

/** A sign, or the address of a picture. */
const isPicture = (icon?: string | null): icon is string => (icon?.length ?? 0) > 1;

/** Chooses the icon of a link: a sign of the icon font, or a picture of one's own. */
export function IconPickerField({ name }: { name: string }) {
  const texts = useTexts();
  const { field } = useController({ name });
  // An empty string or null from the form becomes undefined, so there is a single form of "no
  // icon" to compare with below.
  const icon: string | undefined = field.value || undefined;
  const [isOpen, setOpen] = useState(false);
  // While this is true, requests of the popover to close are ignored, because closing would
  // unmount the upload.
  const [isUploading, setUploading] = useState(false);
  /** A picture of one's own stays on offer when a sign is chosen in its place. */
  const [ownIcon, setOwnIcon] = useState(isPicture(icon) ? icon : undefined);
  // Called without an argument it clears the field. Either way the menu closes.
  const choose = (next?: string) => {
    field.onChange(next);
    setOpen(false);
  };
  const grid = (
    <>
      <IconGrid icon={icon} ownIcon={ownIcon} onChoose={choose} />
      <ClearRow>
        <button
          type="button"
          className="icon-picker__clear-option"
          onClick={() => {
            // Clearing also forgets the picture of one's own; otherwise it would still stand in
            // the grid at the next opening.
            setOwnIcon(undefined);
            choose();
          }}
        >
          {texts.get(`${TEXTS}.no-icon`)}
        </button>
      </ClearRow>
    </>
  );
  const label = texts.get(`${TEXTS}.label`);
  // Only signs have a name here. For a picture, or no icon at all, the label of the button falls
  // back to a general text.
  const chosen = glyphOptions.find(({ value }) => value === icon)?.name;
  return (
    <Popover.Root open={isOpen} onOpenChange={(next) => (next || !isUploading) && setOpen(next)}>
      <Popover.Trigger>
        <Control
          type="button"
          title={label}
          aria-label={`${label}: ${chosen ?? texts.get(`${TEXTS}.${icon ? 'image-alt' : 'no-icon'}`)}`}
          onBlur={field.onBlur}
        >
          <Icon icon={icon} />
          <ChevronDownIcon />
        </Control>
      </Popover.Trigger>
      <Menu
        align="start"
        sideOffset={10}
        collisionPadding={8}
        aria-label={label}
        className="scrollable innerScroll"
      >
        {FlagMgr.has('LINK_WIDGET_CUSTOM_ICONS') ? (
          <TabGroup border>
            <TabGroup.Tab title={texts.get(`${TEXTS}.tabstyle.standard`)}>{grid}</TabGroup.Tab>
            <TabGroup.Tab title={texts.get(`${TEXTS}.tabstyle.custom`)}>
              <OwnIconUpload
                icon={ownIcon}
                onUploadingChange={setUploading}
                onDelete={() => {
                  setOwnIcon(undefined);
                  // Deleting the picture empties the field only if the picture is the current
                  // icon. A sign chosen in its place stays.
                  if (icon === ownIcon) field.onChange(undefined);
                }}
                onUpload={(address) => {
                  // The picture is put on offer and chosen in one go, so the grid shows it as
                  // selected.
                  setOwnIcon(address);
                  field.onChange(address);
                  // The library closes first, and leads the focus back to this menu.
                  setTimeout(() => setOpen(false));
                }}
              />
            </TabGroup.Tab>
          </TabGroup>
        ) : (
          grid
        )}
      </Menu>
    </Popover.Root>
  );
}

const Icon = ({ icon }: { icon?: string }) =>
  isPicture(icon) ? <OwnImage src={mediaAddress(icon)} alt="" /> : <IconGlyph char={icon} />;

interface IconGridProps {
  icon?: string;
  ownIcon?: string;
  onChoose: (icon: string) => void;
}

/**
 * Shows the icons as a list box with a single tab stop: one button has tabindex 0, and the arrow
 * keys move the focus among the others. Moving the focus chooses nothing; that takes a click, or a
 * key that the browser turns into one.
 */
function IconGrid({ icon, ownIcon, onChoose }: IconGridProps) {
  const texts = useTexts();
  const grid = useRef<HTMLDivElement>(null);
  const own = ownIcon ? [{ value: ownIcon, name: texts.get(`${TEXTS}.image-alt`) }] : [];
  // The picture comes first, which shifts the signs by one. Indexes in this list match the order
  // of the buttons, on which the key handling relies.
  const options = [...own, ...glyphOptions];
  // This is -1 if nothing is chosen. No option is then marked as selected, but the first one still
  // takes tabindex 0, so the grid stays reachable by keyboard.
  const chosen = options.findIndex(({ value }) => value === icon);
  // Runs once, when the grid appears, and before the browser paints. It focuses the one button
  // with tabindex 0, which is the chosen icon if there is one.
  useLayoutEffect(() => {
    // Who comes by the keys of the tabs stays there.
    if (document.activeElement?.role === 'tab') return;
    grid.current?.querySelector<HTMLElement>('[tabindex="0"]')?.focus({ preventScroll: true });
  }, []);
  const press = (event: KeyboardEvent<HTMLElement>) => {
    const icons = [...(grid.current?.querySelectorAll('button') ?? [])];
    const next = moveFocus(readingKey(event), icons.indexOf(event.target as HTMLButtonElement), icons.length);
    // Keys that do not move the focus pass on untouched, so Enter still presses the button and
    // Escape can reach the popover.
    if (next === undefined) return;
    event.preventDefault();
    // Keeps a key that was used here from also being handled by the elements around the grid.
    event.stopPropagation();
    icons[next]?.focus();
  };
  return (
    <Grid ref={grid} role="listbox" aria-label={texts.get(`${TEXTS}.label`)} onKeyDown={press}>
      {options.map(({ value, name }, index) => (
        <button
          key={value}
          type="button"
          role="option"
          aria-selected={index === chosen}
          aria-label={name}
          title={name}
          tabIndex={index === Math.max(chosen, 0) ? 0 : -1}
          onClick={() => onChoose(value)}
        >
          <Icon icon={value} />
        </button>
      ))}
    </Grid>
  );
}

const Control = styled.button`
  display: flex;
  flex: none;
  gap: 6px;
  align-items: center;
  justify-content: space-between;
  box-sizing: border-box;
  width: 65px;
  height: 48px;
  padding: 0 12px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 3px;
  background: ${colors.backgroundField};
  color: inherit;
  font-size: 16px;
  cursor: pointer;

  &:hover {
    background: ${colors.backgroundTertiary};
  }

  &:focus-visible {
    ${focusRing}
    outline-offset: -2px;
  }

  > :last-child {
    flex: none;
    font-size: 12px;
  }
`;

const OwnImage = styled.img`
  max-width: 16px;
  max-height: 16px;
`;

/**
 * Sets the accent variable on the menu itself, so the colours of the grid do not depend on where
 * the popover is placed in the page. The width follows the number of columns: 44 * 7 + 42 = 350px.
 */
const Menu = styled(Popover.Content)`
  ${accentSource}

  box-sizing: border-box;
  width: ${44 * COLUMNS + 42}px;
  padding: 0;
`;

/**
 * The columns come from the same constant by which the up and down keys step, so a step always
 * matches a visible row.
 */
const Grid = styled.div`
  display: grid;
  grid-template-columns: repeat(${COLUMNS}, 1fr);
  gap: 4px;
  max-height: 200px;
  padding: 8px;
  overflow-y: auto;

  button {
    display: flex;
    align-items: center;
    justify-content: center;
    height: 40px;
    padding: 0;
    border: 1px solid transparent;
    border-radius: 6px;
    background: none;
    color: ${colors.black};
    font-size: 16px;
    cursor: pointer;
  }

  button:hover {
    background: ${colors.backgroundTertiary};
  }

  button[aria-selected='true'] {
    border-color: ${accent};
    color: ${accent};
  }

  button:focus-visible {
    ${focusRing}
    outline-offset: -2px;
  }
`;

const ClearRow = styled.div`
  padding: 8px;
  border-top: 1px solid ${colors.hairline};
  text-align: center;

  button {
    padding: 6px 12px;
    border: 0;
    border-radius: 6px;
    background: none;
    color: inherit;
    font: inherit;
    cursor: pointer;
  }

  button:hover {
    background: ${colors.backgroundTertiary};
  }

  button:focus-visible {
    ${focusRing}
  }
`;
