/*
 * Draws the toolbar that an editor sees on a widget, with its actions and with signs for the
 * devices and groups it is limited to. The settings are read from the block element at each
 * render, and the actions work on that element or on the editor around it. A double click on the
 * block opens the same form as the edit button. The code for the form and for the editor is asked
 * for when an action needs it.
 */
import { type ReactNode, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { load } from '@/core/on-demand';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system/classes';
import { editorOf, undoTransact } from './surroundings';
import { parseIDs, readWidgetSettings, type WidgetSettings, writeWidgetSettings } from './widgetRules';

const TEXTS = 'content-blocks.context-menu.actions';
const MOST = 9;

interface BlockMenuProps {
  block: HTMLElement;
  /** Absent: it never stands on one. */
  defaultOnCard?: boolean;
}

/** What an editor offers for a widget, and for whom the widget is. */
export function BlockMenu({ block, defaultOnCard }: BlockMenuProps) {
  const texts = useTexts();
  const settings = readWidgetSettings(block, defaultOnCard ?? false);
  useEffect(() => {
    const open = (event: MouseEvent) => {
      // The nearest element with the attribute decides. A text field within the block says 'true'
      // and keeps the double click; a block that is itself marked 'false' lets the form open.
      const place = (event.target as Element).closest('[contenteditable]');
      // A double press in a text selects a word.
      if (place?.getAttribute('contenteditable') === 'true') return;
      event.preventDefault();
      // Blocks can be nested: without this, an outer block that listens too would open its form as
      // well.
      event.stopPropagation();
      void edit(block);
    };
    block.addEventListener('dblclick', open);
    return () => block.removeEventListener('dblclick', open);
  }, [block]);
  const actions: Array<[name: string, sign: ReactNode, action: () => unknown]> = [
    ['edit', <IconGlyph key="edit" name="settings2" />, () => edit(block)],
  ];
  // A default of false still gets the button; undefined alone leaves it out.
  if (defaultOnCard !== undefined) {
    const { isOnCard } = settings;
    const toggle = () => writeWidgetSettings(block, { isOnCard: !isOnCard }, defaultOnCard);
    const sign = <span key="card" className={cx('card-sign', isOnCard && 'on')} />;
    actions.push(['toggle-card', sign, () => undoTransact(block, toggle)]);
  }
  // Added last, so that delete stands at the end whether or not there is a card button.
  actions.push(['delete', <IconGlyph key="trash" name="trash" />, () => remove(block)]);
  // TinyMCE drops elements marked as bogus when it serializes, so the toolbar does not end up in
  // the stored text.
  return (
    <div role="toolbar" className="content-block-context-menu" data-mce-bogus="all">
      <div>
        {actions.map(([name, sign, action]) => (
          <button
            key={name}
            type="button"
            className={`context-action-${name}`}
            aria-label={texts.get(`${TEXTS}.${name}`)}
            title={texts.get(`${TEXTS}.${name}`)}
            onClick={action}
          >
            {sign}
          </button>
        ))}
      </div>
      <Indicators {...settings} />
    </div>
  );
}

function Indicators({ deviceVisibility, groupVisibilityOnlyif, groupVisibilityUnless }: WidgetSettings) {
  const badge = badgeOf(groupVisibilityOnlyif, groupVisibilityUnless);
  // Each entry holds the name of the sign, its glyph, and the one device setting that calls for it
  // besides 'none'. A widget for 'desktop' thus shows 'nomobile', and 'none' shows both signs.
  const hidden = [
    ['nomobile', 'mobile', 'desktop'],
    ['nodesktop', 'desktop', 'mobile'],
  ] as const;
  const shown = hidden.filter(([, , only]) => deviceVisibility === 'none' || deviceVisibility === only);
  if (shown.length === 0 && !badge) return null;
  return (
    <div className="indicators">
      {shown.map(([name, glyph]) => (
        <span key={name} className={`context-indicator-${name}`} data-testid={`context-indicator-${name}`}>
          <IconGlyph name={glyph} />
        </span>
      ))}
      {badge && (
        <span className="context-indicator-groups" data-testid="context-indicator-groups">
          <IconGlyph name="group" />
          <span className="badge">{badge}</span>
        </span>
      )}
    </div>
  );
}

/** How many groups see the widget, or with a minus how many do not. */
export function badgeOf(onlyIf: string, unless: string): string {
  // Groups in onlyIf win, and unless is then not looked at. With onlyIf empty and three groups in
  // unless the count is -3. With both empty it is -0, which equals 0 and gives no badge.
  const count = parseIDs(onlyIf).length || -parseIDs(unless).length;
  if (count === 0) return '';
  // Bounded on both sides, but with a plus on one: 9 gives '9', 12 gives '9+', and -12 gives '-9'.
  return count > MOST ? `${MOST}+` : String(Math.max(count, -MOST));
}

async function edit(block: HTMLElement): Promise<void> {
  const { openBlockForm } = await load('blockForms');
  openBlockForm(block, editorOf(block));
}

async function remove(block: HTMLElement): Promise<void> {
  const editor = editorOf(block);
  // Without an editor there is no dialog to ask, so the block goes at once.
  if (!editor) {
    block.remove();
    return;
  }
  const { fieldOf } = await load('richTextEditor');
  // Removal is left to the field's dialog; if the editor has no field, nothing happens.
  fieldOf(editor)?.confirmSelectionDeleteDialog(block);
}
