/*
 * Puts the widget buttons into the editor's toolbar: one for animations, one for the menu of
 * widgets and one for the bar of section grids. Flags and the mode of the field decide which of
 * them appear. A press either changes the widget that is already selected or inserts a new one,
 * and the island actions carry that out. Forms and the menu are loaded only when they are asked
 * for.
 */
import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { AppThemeScope } from '@/design/shared/theme';
import { awaitForm } from '../../../utilities/awaitForm';
import { scrollToSelection } from '../../../utilities/scroll';
import { ContentMode, hasMode } from '../../ContentMode';
import { fieldOf } from '../../component';
import { chosenNode, nodeAt } from '../../writingPlace';
import { openModal } from '../modal';
import { addToolbarButton } from '../toolbarButton';
import { editWidget, insertWidget, replaceIsland } from './islandActions';
import { readValues, widgetOf } from './islands';
import { SectionsBar } from './SectionsBar';
import { drawings } from './WidgetKindIcon';
import { getWidgetEntries, type WidgetEntry } from './widgetEntries';

const SECTION = 'corvantel.content.widgets.Section';
const hasSections = hasMode(ContentMode.StaticPage, ContentMode.JourneyPost, ContentMode.ArticlePost);
const SECTIONS_ICON =
  '<svg width="24" height="24" viewBox="0 0 24 24"><path d="M4 5h4v14H4zM10 5h4v14h-4zM16 5h4v14h-4z"/></svg>';

const ANIMATION = 'joyful-animation-block';
/**
 * The path is the one from the menu, drawn smaller: 28 units on 24 pixels turn a stroke of 1.8
 * into about 1.5 pixels.
 */
const ANIMATION_ICON = `<svg width="24" height="24" viewBox="0 0 28 28"><path d="${drawings.animation}" style="fill: none; stroke: currentColor; stroke-width: 1.8; stroke-linecap: round"/></svg>`;

export function addWidgetButtons(editor: Editor): void {
  if (App.isMobile) return;
  if (FlagMgr.has('JOYFUL_ANIMATIONS') && !FlagMgr.has('DYNAMIC_PAGE_WIDGETS')) {
    addToolbarButton(editor, {
      name: 'animation',
      icon: ANIMATION_ICON,
      tooltip: 'editor.toolbar.widgets.animation',
      activeIn: ANIMATION,
      press: () => openAnimationForm(editor),
    });
  }
  // Either flag is enough for the two buttons below. The animation button does not depend on them,
  // so it has to be added before this return.
  if (!FlagMgr.hasOne(['CONTENT_WIDGETS_BASIC_SET', 'INTRANET_CONTENT_WIDGETS'])) return;
  addToolbarButton(editor, {
    name: 'reactwidgets-widgets-button',
    icon: 'plus',
    iconName: 'widgets',
    tooltip: 'editor.custom.button.tooltip.add.widget',
    press: () => openWidgetMenu(editor),
  });
  if (hasSections(fieldOf(editor)?.options)) addSectionsButton(editor);
}

async function openAnimationForm(editor: Editor): Promise<void> {
  const { openBlockForm, newBlockForms } = await load('blockForms');
  const node = chosenNode(editor);
  if (node?.localName === ANIMATION) openBlockForm(node as HTMLElement, editor);
  else newBlockForms.animation({ onSubmit: (html) => void insertWidget(editor, html) });
}

async function openWidgetMenu(editor: Editor): Promise<void> {
  scrollToSelection(editor, true);
  const [entries, { WidgetMenu }] = await Promise.all([
    getWidgetEntries(fieldOf(editor)?.options ?? {}),
    import('./WidgetMenu'),
  ]);
  openModal({
    render: (close) => (
      <WidgetMenu
        entries={entries}
        onCancel={close}
        onChoose={(entry) => {
          // The menu closes first, since `addWidget` may open a dialog of its own.
          close();
          addWidget(editor, entry);
        }}
      />
    ),
  });
}

/** Whoever has selected a widget of that kind means this one. */
export function addWidget(editor: Editor, entry: WidgetEntry): void {
  const { path, type, openForm, definition } = entry;
  const contentMetadata = fieldOf(editor)?.options.contentMetadata;
  const chosen = chosenNode(editor) as HTMLElement | null;
  const insert = (html: string) => void insertWidget(editor, html);
  // The order decides: a selected widget with the entry's path is edited, otherwise the entry's
  // own form opens, and failing that the dialog of the registered widget. The check of `path` is
  // needed: with no path and nothing selected, both sides of the comparison would be undefined and
  // count as equal.
  if (path && chosen?.getAttribute('data-react-src') === path) void editWidget(editor, chosen, { type });
  else if (openForm) openForm({ contentMetadata, definition, onSubmit: insert });
  else void awaitForm(widgetOf(path)?.renderDialog?.(insert, () => {}, null, { contentMetadata, type }));
}

/** The button opens a bar in the last row of the toolbar, which is kept for it. */
function addSectionsButton(editor: Editor): void {
  // Whether this is set is the only record of the bar being open. Closing clears it, so that the
  // next press opens a new bar.
  let bar: HTMLElement | undefined;
  const close = () => {
    safeUnmount(bar);
    bar?.remove();
    bar = undefined;
  };
  const open = async (leave: () => void) => {
    const field = fieldOf(editor);
    const row = [...editor.getContainer().querySelectorAll('.tox-toolbar')].at(-1);
    if (!row || !field) return;
    // Focus inside the toolbar is taken to mean that the button was pressed by key. It is read
    // before the drawing is awaited, as the focus may have moved by then.
    const isByKey = row.parentElement?.contains(document.activeElement);
    bar = DomUtil.createEl('div', 'sections-toolbar', null, null, row);
    bar.addEventListener('keydown', (event) => {
      // The toolbar would lead Tab past the bar.
      event.stopPropagation();
      if (event.key === 'Escape') leave();
    });
    // The current state wins over the initial one, even if it is false: current false and initial
    // true give false. If neither is set, the card is off.
    const card = field.options.hidePageAsCardToggle
      ? undefined
      : {
          isOn: field.showPageBackgroundCurrent ?? field.showPageBackgroundInitial ?? false,
          onChange: (isOn: boolean) => field.onShowPageBackgroundChange(isOn),
        };
    const choose = (grid: string) => {
      editor.focus();
      applySection(editor, grid);
    };
    await renderInto(
      bar,
      <AppThemeScope>
        <SectionsBar onChoose={choose} card={card} />
      </AppThemeScope>,
    );
    // The bar may have been closed while it was being drawn, so it can be gone here.
    if (isByKey) bar?.querySelector('button')?.focus();
  };
  editor.ui.registry.addIcon('sections', SECTIONS_ICON);
  editor.ui.registry.addToggleButton('reactwidgets-sections-button', {
    icon: 'sections',
    tooltip: i18n.get('editor.custom.button.tooltip.sections'),
    onAction(button) {
      // Escape in the bar comes here without a press of the button, so the button has to be
      // switched off by hand.
      const leave = () => {
        close();
        button.setActive(false);
        editor.focus();
      };
      if (bar) close();
      else void open(leave);
      // `open` runs up to its first await before it returns, and by then it has set `bar`. The
      // button therefore shows the right state at once, and stays off if there was no field or
      // toolbar row.
      button.setActive(bar !== undefined);
    },
  });
  editor.on('remove', close);
}

/**
 * Changes the grid of the section around the caret if that section is itself selected or all its
 * columns are empty. Otherwise a new section is inserted: with the caret in an empty column next
 * to a filled one, the outer section keeps its grid.
 */
function applySection(editor: Editor, columnGridType: string): void {
  const section = widgetOf(SECTION);
  if (!section) return;
  const present = nodeAt(editor).closest(`[data-react-src="${SECTION}"]`);
  const columns = [...(present?.querySelectorAll('.ui-commons__section__column') ?? [])];
  // Nobody means to part a column in which there is nothing yet.
  const isMeant = present === chosenNode(editor) || columns.every((column) => editor.dom.isEmpty(column));
  if (!present || !isMeant) {
    void insertWidget(editor, section.getCode({ columnGridType }));
    return;
  }
  const values = readValues(present);
  // Choosing the present grid again changes nothing and so leaves no step to undo.
  if (values.columnGridType === columnGridType) return;
  // The present markup is handed over so that the columns keep their content. Going from
  // `33-33-33` to `50-50`, the second column also takes what the third held.
  void replaceIsland(editor, present, section.getCode({ ...values, columnGridType }, present.outerHTML));
}
