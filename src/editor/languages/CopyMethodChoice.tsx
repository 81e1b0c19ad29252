/*
 * Lets people choose whether new languages start empty, as a copy or as an automatic translation.
 * The parent holds the chosen method, and this component only reports changes to it. The tiles
 * come from one table that joins each method to its text and to the blocks of its small drawing,
 * which a shared SVG component paints.
 */
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { cx, Radio } from '@/design/system';

export const CopyMethod = {
  StartFromScratch: 'startFromScratch',
  CopyContent: 'copyContent',
  CopyAndTranslateAutomatically: 'copyAndTranslateAutomatically',
} as const;
export type CopyMethod = (typeof CopyMethod)[keyof typeof CopyMethod];

interface CopyMethodChoiceProps {
  value: CopyMethod;
  /**
   * Both the tile and the radio in it report here, so one press may call it more than once with
   * the same method.
   */
  onChange: (method: CopyMethod) => void;
}

const TEXTS = 'MultiLanguage.add';

/** What new languages begin with. */
export function CopyMethodChoice({ value, onChange }: CopyMethodChoiceProps) {
  const texts = useTexts();
  // Automatic translation is offered only with its flag; the other two methods always are.
  const tiles = TILES.filter(
    ({ method }) => method !== CopyMethod.CopyAndTranslateAutomatically || FlagMgr.has('CONTENT_TRANSLATION'),
  );
  return (
    <fieldset className="copy-method-choice">
      <legend>{texts.get(`${TEXTS}.selection.text`)}</legend>
      <div className="choice-tiles">
        {tiles.map(({ method, text, blocks }) => (
          // biome-ignore lint/a11y: the radio in it can be reached by the keyboard, and has its name
          <div
            key={method}
            className={cx('choice-tile', method === value && 'chosen')}
            onClick={() => onChange(method)}
          >
            <Illustration blocks={blocks} />
            <Radio
              name="multi-language-chooser-content-selection"
              value={method}
              label={<span className="tile-label">{texts.get(`${TEXTS}.${text}`)}</span>}
              checked={method === value}
              onChange={() => onChange(method)}
            />
          </div>
        ))}
      </div>
    </fieldset>
  );
}

/**
 * Without a fill a block is LIGHT, and without an opacity it is opaque.
 */
type Block = [x: number, y: number, width: number, height: number, fill?: string, opacity?: number];

const LIGHT = '#D0E4FF';
const STRONG = '#85B9FF';
const COPIED: Block[] = [
  [31, 19, 68, 5],
  [31, 30, 17, 14],
  [55, 30, 44, 14],
  [31, 50, 68, 36],
];
/**
 * The later blocks are painted over the copied ones, moved by 3 both ways and half transparent:
 * the one at 31, 19 returns at 34, 22.
 */
const TRANSLATED: Block[] = [
  ...COPIED,
  [31, 53, 68, 5],
  [34, 22, 68, 5, STRONG, 0.5],
  [58, 33, 44, 14, STRONG, 0.5],
  [34, 53, 68, 36, STRONG, 0.5],
];

/**
 * The order here is the order on screen. The table has to stand below the block lists, which it
 * reads as the module loads.
 */
const TILES = [
  { method: CopyMethod.StartFromScratch, text: 'start-from-scratch', blocks: [] },
  { method: CopyMethod.CopyContent, text: 'copy-content', blocks: COPIED },
  {
    method: CopyMethod.CopyAndTranslateAutomatically,
    text: 'copy-and-translate-automatically',
    blocks: TRANSLATED,
  },
];

const BARS = ['#E2E2E4', '#F3F3F4', '#fff', '#F3F3F4', '#E2E2E4', '#F3F3F4', '#E2E2E4', '#F3F3F4', '#E2E2E4'];
/**
 * Nine bars of this height make about 105, which is where the frame of the page ends.
 */
const BAR_HEIGHT = 11.667;

/** A page, with what stands on it from the start. */
function Illustration({ blocks }: { blocks: Block[] }) {
  return (
    <svg width="116" height="106" viewBox="0 0 116 106" aria-hidden="true">
      <rect x="1" y="1" width="114" height="104" fill="#fff" stroke="#E2E2E4" strokeWidth="2" />
      {BARS.map((fill, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they never change
        <rect key={index} x="1" y={index * BAR_HEIGHT} width="21" height={BAR_HEIGHT} fill={fill} />
      ))}
      {[92, 99, 106].map((x) => (
        <rect key={x} x={x} y="6" width="4" height="4" fill="#D9D9D9" />
      ))}
      {blocks.map(([x, y, width, height, fill = LIGHT, opacity]) => (
        <rect key={`${x}-${y}-${fill}`} {...{ x, y, width, height, fill, opacity }} />
      ))}
    </svg>
  );
}
