/*
 * Builds five coloured tiles for quicklinks, each drawn on a grid of 48 by 48 units. `tile` lays
 * down a rounded square in the 300 tone of its hue and renders a drawing on top of it. The
 * drawings combine filled areas and stroked lines over a pale page. SVG paints in document order,
 * so whatever comes later in the markup covers what came before.
 */
import { type FunctionComponent, useId } from 'react';
import { colorPalette, designTokens } from '../tokens';
import { type Icon, picture } from './icon';

type TileHue = 'blue' | 'pink' | 'purple' | 'teal' | 'yellow';

/** A tile that keeps its own colours wherever it stands. */
/* @__NO_SIDE_EFFECTS__ */
function tile(name: string, hue: TileHue, Drawing: FunctionComponent): Icon {
  return picture(
    `Quicklink${name}`,
    <>
      <Area
        hue={hue}
        step={300}
        d="M8 0h32a8 8 0 0 1 8 8v32a8 8 0 0 1-8 8H8a8 8 0 0 1-8-8V8a8 8 0 0 1 8-8Z"
      />
      <Drawing />
    </>,
    '0 0 48 48',
  );
}

function Area({ hue, step, d }: { hue: TileHue | 'grey'; step: 50 | 300 | 400 | 500; d: string }) {
  // Hue and step are joined into the token's key, so `blue` with 400 reads `blue400`.
  return <path d={d} fill={designTokens.colorTones[`${hue}${step}`]} />;
}

function Lines({ hue, d }: { hue: TileHue; d: string }) {
  const colour = designTokens.colorTones[`${hue}500`];
  return (
    <path d={d} fill="none" stroke={colour} strokeWidth={2} strokeLinecap="round" strokeLinejoin="round" />
  );
}

const Sheet = () => (
  <Area
    hue="grey"
    step={50}
    d="M14 10h20a2 2 0 0 1 2 2v24a2 2 0 0 1-2 2H14a2 2 0 0 1-2-2V12a2 2 0 0 1 2-2Z"
  />
);

/** A page with its top right corner folded over. */
function FoldedPage() {
  // An id in `url(#…)` is looked up in the whole document. With a fixed id, two tiles on one page
  // would share a single gradient, and the second could lose its shade when the first goes.
  const shade = useId();
  return (
    <>
      <Area hue="grey" step={50} d="M15 9h12l8 8v20a2 2 0 0 1-2 2H15a2 2 0 0 1-2-2V11a2 2 0 0 1 2-2Z" />
      <path d="M27 9l8 8h-6a2 2 0 0 1-2-2Z" fill={`url(#${shade})`} />
      <linearGradient id={shade} x1="27" y1="17" x2="33" y2="11" gradientUnits="userSpaceOnUse">
        <stop stopColor={colorPalette.grey[500]} />
        <stop offset="0.324" stopColor="#E0E0E1" />
        <stop offset="1" stopColor={colorPalette.grey[50]} />
      </linearGradient>
      <Lines hue="purple" d="M18 22h12M18 26h12M18 30h12M18 34h6" />
    </>
  );
}

const Article = () => (
  <>
    <Sheet />
    <Area hue="blue" step={400} d="M16 15h16v8H16Z" />
    <Lines hue="blue" d="M17 28h14M17 33h8" />
  </>
);

const Questions = () => (
  <>
    <Sheet />
    <Lines hue="teal" d="M16 18l2 2 3.5-4M25 18h6M16 28l2 2 3.5-4M25 28h6" />
  </>
);

const Cutlery = () => (
  <>
    <Sheet />
    <Lines hue="yellow" d="M19 15v18M16 15v4a3 3 0 0 0 6 0v-4M30 33V15c-3 1-4 5-4 9h4" />
  </>
);

/**
 * The pink band follows the sheet's rounded top down to y 17, so it must come after the sheet. The
 * strokes come last because the two rings run from 7.5 to 12.5, across the band's upper edge at
 * 10.
 */
const TickedDay = () => (
  <>
    <Sheet />
    <Area hue="pink" step={500} d="M12 17v-5a2 2 0 0 1 2-2h20a2 2 0 0 1 2 2v5Z" />
    <Lines hue="pink" d="M18 7.5v5M30 7.5v5M18.5 27.5l4 4 7.5-8" />
  </>
);

export const QuicklinkPagesIcon = tile('Pages', 'purple', FoldedPage);
export const QuicklinkNewsIcon = tile('News', 'blue', Article);
export const QuicklinkFormsIcon = tile('Forms', 'teal', Questions);
export const QuicklinkMenuIcon = tile('Menu', 'yellow', Cutlery);
export const QuicklinkEventRegistrationIcon = tile('EventRegistration', 'pink', TickedDay);
