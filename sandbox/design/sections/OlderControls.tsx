/*
 * Shows the older shared controls side by side: buttons, search, switches, steppers, selects,
 * avatars and the icon font. Fixed tables at the top supply the choices, and one list of layouts
 * serves both the chooser and a select. OlderControls and Steppers hold the state of the
 * controlled examples; others get just a starting value. The pictures in the chooser are drawn as
 * SVG text, so no image files are needed.
 */
import { useState } from 'react';
import { UserAvatar } from '@/design/shared/avatars';
import { EntitySelect } from '@/design/shared/controls/EntitySelect';
import { ButtonFlavor, FlavorButton } from '@/design/shared/controls/FlavorButton';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { LegacyTabBar } from '@/design/shared/controls/LegacyTabBar';
import { LinkButtonComponent } from '@/design/shared/controls/LinkButtonComponent';
import { NativeSelect } from '@/design/shared/controls/NativeSelect';
import { NumberStepper } from '@/design/shared/controls/NumberStepper';
import { Spinner } from '@/design/shared/controls/Spinner';
import { StyledChooser } from '@/design/shared/controls/StyledChooser';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { StyledSwitch } from '@/design/shared/controls/StyledSwitch';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import { selectComponentOverrides, selectStyles } from '@/design/shared/controls/selectStyles';
import { ValueSelect } from '@/design/shared/controls/ValueSelect';
import { ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Row } from '../Row';

/**
 * Runs while the module loads, before the line that defines sketch. That works because function
 * declarations are hoisted; as a const arrow function it would throw here.
 */
const LAYOUTS = ['Cards', 'List', 'Tiles'].map((title, index) => ({
  value: title,
  title,
  image: sketch(index),
}));
/**
 * The values equal the titles, so “List” is valid as the chooser's first selection and as the
 * default of the select. Renaming that title means changing both.
 */
const OPTIONS = LAYOUTS.map(({ value }) => ({ value, label: value }));
const TABS = ['All', 'News', 'People'].map((name) => ({ renderTabContent: () => name }));

/**
 * Both groups search the same three names. The label goes into the value, so “LocationsOslo” and
 * “TeamsOslo” remain distinct although the name is the same.
 */
const GROUPS = ['Locations', 'Teams'].map((label) => ({
  id: label,
  label,
  // Compares without regard to case and only with the name, not the label that is shown: “ha”
  // finds Hamburg and Harbour, “teams” finds nothing. An empty text matches all three. flatMap
  // filters and converts in one pass, as an empty array adds no entry. The Teams group says that
  // there is more to load, whatever the text.
  loadOptions: async (text: string) => ({
    options: ['Hamburg', 'Oslo', 'Harbour'].flatMap((name) =>
      name.toLowerCase().includes(text.toLowerCase())
        ? [{ value: label + name, label: `${name} ${label}` }]
        : [],
    ),
    moreOptionsAvailable: label === 'Teams',
  }),
}));

function Steppers() {
  // One number for both steppers, so a step in one moves the other. The text “Up to nine” repeats
  // the max of 9 and has to change with it.
  const [value, setValue] = useState(3);
  // Draws the stepper twice, without and with the error. The flag goes to each part separately,
  // and the message appears only in the second.
  return [false, true].map((error) => (
    <NumberStepper.Root
      key={String(error)}
      min={0}
      max={9}
      smallStep={1}
      value={value}
      onValueChange={setValue}
    >
      <NumberStepper.Label label="Guests">
        <NumberStepper.Description description="Up to nine" />
      </NumberStepper.Label>
      <NumberStepper.Group>
        <NumberStepper.Decrement error={error} />
        <NumberStepper.Input error={error} />
        <NumberStepper.Increment error={error} />
      </NumberStepper.Group>
      {error && <NumberStepper.ErrorMessage errorMessage="There are not that many chairs." />}
    </NumberStepper.Root>
  ));
}

/**
 * The argument is a step and not an angle: each adds 90 degrees to 190. The three layouts get 190,
 * 280 and 370, and the last wraps round to 10.
 */
function sketch(hue: number): string {
  // The numbers are the upper edges of three bars. Each is 16 high and they lie 24 apart, which
  // leaves gaps of 8; the last ends at 84, within the height of 96. Across, they run from 12 to
  // 108 of 120.
  const rows = [20, 44, 68].map(
    (y) => `<path fill="hsl(${hue * 90 + 190} 30% 80%)" d="M12 ${y}h96v16H12z"/>`,
  );
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 96">${rows.join('')}</svg>`;
  // The colours contain percent signs, which a URL reads as the start of an escape, so the text
  // must be encoded.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

export function OlderControls() {
  const [isOn, setIsOn] = useState(true);
  // Holds a title from LAYOUTS, whereas the tab below is held as an index into TABS, from 0 to 2.
  const [layout, setLayout] = useState('List');
  const [tab, setTab] = useState(0);
  // Each flavor yields two buttons in one flat array, hence the “-light” ending that keeps their
  // keys apart. The styles and components of the select are cast to object, so the compiler does
  // not compare them with the props in detail.
  return (
    <>
      <Row title="FlavorButton, IconFontButton, LinkButtonComponent">
        {Object.values(ButtonFlavor).flatMap((flavor) => [
          <FlavorButton key={flavor} flavor={flavor} text={flavor} />,
          <FlavorButton key={`${flavor}-light`} flavor={flavor} flavorLight char="e" text="light" />,
        ])}
        <FlavorButton char="search" label="Search" />
        <FlavorButton text="disabled" disabled />
        <IconFontButton char="settings" label="Settings" />
        <LinkButtonComponent text="Show all" onAction={() => {}} />
      </Row>
      <Row title="Legacy buttons">
        {['default', 'positive', 'negative', 'neutral', 'neutral light'].map((name) => (
          <button key={name} type="button" className={name}>
            {name}
          </button>
        ))}
      </Row>
      <Row title="StyledSearch">
        <StyledSearch placeholder="Find colleagues" initialValue="Ada" />
        <StyledSearch desktop placeholder="Find colleagues" />
      </Row>
      <Row title="SwitchToggle">
        <SwitchToggle label="Push messages" status />
        <SwitchToggle label="E-mails" />
        <SwitchToggle label="Locked" status disabled />
      </Row>
      <Row title="StyledSwitch, StyledChooser, LegacyTabBar, Spinner">
        <StyledSwitch status={isOn} aria-label="Comments" onClick={() => setIsOn(!isOn)} />
        <StyledSwitch status={false} disabled aria-label="Locked" />
        <StyledChooser items={LAYOUTS} selected={layout} onChange={setLayout} />
        <LegacyTabBar tabs={TABS} selectedIndex={tab} onTabSelect={setTab} />
        <Spinner />
      </Row>
      <Row title="NumberStepper">
        <Steppers />
      </Row>
      <Row title="Selects">
        <NativeSelect aria-label="Layout">
          <option>Cards</option>
          <option>List</option>
        </NativeSelect>
        <div style={{ width: 220 }}>
          <ValueSelect
            aria-label="Layout"
            options={OPTIONS}
            defaultValue="List"
            styles={selectStyles as object}
            components={selectComponentOverrides as object}
          />
        </div>
        <div style={{ width: 320 }}>
          <EntitySelect
            aria-label="Audience"
            groups={GROUPS}
            highlightInputValue
            defaultOptions
            renderOptionIcon={() => <IconGlyph name="group" />}
          />
        </div>
      </Row>
      <Row title="Avatars">
        {['Ada Lind', 'Bo Akin', 'Cem Oz', 'Dee Fox'].map((name) => {
          // Expects two words with one space between them; a third word would be dropped.
          const [firstName, lastName] = name.split(' ');
          return <UserAvatar key={name} size={40} firstName={firstName} lastName={lastName} />;
        })}
        <UserAvatar size={40} status="deactivated" />
      </Row>
      <Row title="IconGlyph">
        {Object.entries(ICON_GLYPHS).map(([name, char]) => (
          <IconGlyph key={name} char={char} title={name} style={{ fontSize: 24 }} />
        ))}
      </Row>
    </>
  );
}
