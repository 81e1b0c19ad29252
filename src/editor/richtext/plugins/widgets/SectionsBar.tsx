/*
 * Renders one button for each column layout on offer and, where a card is passed and the reskin
 * check is false, a checkbox for it. A layout is a string of shares joined by hyphens; the same
 * string is the key, part of the label, the source of the drawn icon and the value given to
 * onChoose. The bar keeps no chosen layout, while the checkbox holds its own state and reports
 * each change.
 */
import { useId, useState } from 'react';
import { isKivGlobalReskin } from '@/auth/frameChecks';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { HelpButton, Tooltip } from '@/design/system';
import { SECTION_GRIDS } from '@/pages/legacy-widgets/Section';
import './sectionsBar.css';

const TEXTS = 'editor.toolbar.sections';
const BASIC_GRIDS: readonly string[] = ['100', '66-33'];

interface SectionsBarProps {
  onChoose: (grid: string) => void;
  /** Absent where the page cannot stand on a card. */
  card?: { isOn: boolean; onChange: (isOn: boolean) => void };
}

/** The ways to part a text into columns, and whether the page stands on a card. */
export function SectionsBar({ onChoose, card }: SectionsBarProps) {
  const texts = useTexts();
  // Without this flag just the layouts in BASIC_GRIDS are offered, in the order of SECTION_GRIDS.
  const hasAll = FlagMgr.has('INTRANET_CONTENT_WIDGETS');
  return (
    <div className="sections-editor-bar">
      {SECTION_GRIDS.filter((grid) => hasAll || BASIC_GRIDS.includes(grid)).map((grid) => {
        const label = `${texts.get(`${TEXTS}.section`)} ${grid}`;
        return (
          <button key={grid} type="button" aria-label={label} title={label} onClick={() => onChoose(grid)}>
            <SectionIcon grid={grid} />
          </button>
        );
      })}
      {card && !isKivGlobalReskin() && <PageAsCard {...card} />}
    </div>
  );
}

function PageAsCard({ isOn: initial, onChange }: NonNullable<SectionsBarProps['card']>) {
  const texts = useTexts();
  const id = useId();
  // The prop is only the starting value: a later change of it does not move the checkbox while
  // this stays mounted.
  const [isOn, setOn] = useState(initial);
  // The text's first line becomes a paragraph of its own; the rest are joined by blanks into a
  // second, which is empty for a text of one line.
  const [first, ...others] = texts.get(`${TEXTS}.show-as-card.label`).split('\n');
  return (
    <div className="page-as-card">
      <label htmlFor={id}>{texts.get(`${TEXTS}.show-as-card`)}</label>
      <input
        id={id}
        type="checkbox"
        checked={isOn}
        onChange={({ target }) => {
          setOn(target.checked);
          onChange(target.checked);
        }}
      />
      <Tooltip
        content={
          <>
            <p>{first}</p>
            <p>{others.join(' ')}</p>
          </>
        }
      >
        <HelpButton type="button" title={texts.get(`${TEXTS}.show-as-card.aria-label`)} />
      </Tooltip>
    </div>
  );
}

const WIDTH = 32;
const GAP = 2;

/**
 * Shares are divided by their sum, as they need not add up to 100. For 66-33 the room is 32 - 2 =
 * 30 and the sum 99, so the columns are 20 and 10 wide and start at 0 and 22.
 */
function SectionIcon({ grid }: { grid: string }) {
  const shares = grid.split('-').map(Number);
  const room = WIDTH - GAP * (shares.length - 1);
  const total = shares.reduce((sum, share) => sum + share, 0);
  let x = 0;
  const columns = shares.map((share) => {
    const width = (share / total) * room;
    const column = `M${x} 0h${width}v20h-${width}z`;
    x += width + GAP;
    return column;
  });
  return (
    <svg aria-hidden="true" width={WIDTH} height={20} viewBox={`0 0 ${WIDTH} 20`} fill="currentColor">
      <path d={columns.join('')} />
    </svg>
  );
}
