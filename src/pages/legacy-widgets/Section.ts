import { nanoid } from 'nanoid';
import { register } from '@/core/registry';
import { DomUtil, parseInert } from '@/core/util/dom';
import type { WidgetValues } from './options';
import './section.css';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.Section';

/** The ways to part a row, with the width of each column in per cent. */
export const SECTION_GRIDS = ['100', '50-50', '66-33', '33-66', '33-33-33', '25-25-25-25'] as const;

const columnsOf = (grid: unknown): string[] =>
  SECTION_GRIDS.some((known) => known === grid) ? String(grid).split('-') : ['100'];

const KIND: WidgetKind = {
  path: NAME,
  name: 'section',
  written: ['grid-type'],
  hasNestedEditables: true,
  loadDialog: async () => (await import('./dialogs')).dialogs.Section,
};

/** Parts a stretch of a text into columns, which hold texts and widgets of their own. */
export class Section extends WidgetBase {
  constructor(config: WidgetConfig = {}) {
    super(config, KIND);
  }

  override getCode(values: WidgetValues, wrapperHTML?: string): string {
    return super.getCode({ ...values, gridType: values.columnGridType }, wrapperHTML);
  }

  protected override getEditorValues(): WidgetValues {
    return { columnGridType: this.config['grid-type'] };
  }

  /** Where there are fewer columns than before, the last one takes what the others held. */
  protected override readContent(shown: Element, { columnGridType }: WidgetValues): string {
    const row = shown.querySelector('.section-widget')?.firstElementChild;
    const contents = [...(row?.children ?? [])].map((column) => column.innerHTML);
    const columns = columnsOf(columnGridType).map((_, index, { length }) =>
      (index === length - 1 ? contents.slice(index) : contents.slice(index, index + 1)).join(''),
    );
    return columns.map((column) => `<div>${column}</div>`).join('\n');
  }

  protected build(): HTMLElement {
    const { isEditor, innerHTML = '' } = this.config;
    const grid = columnsOf(this.config['grid-type']);
    const row = DomUtil.createEl('div', 'ui-commons__section__wrapper', null, {
      'data-columns': grid.length,
    });
    const stored = [...parseInert(innerHTML).children];
    grid.forEach((width, index) => {
      const column = DomUtil.createEl('div', `ui-commons__section__column column-${width}`, null, {
        contenteditable: isEditor ? true : undefined,
        'data-react-column-id': isEditor ? nanoid() : undefined,
      });
      // An editor shows all that is stored, or saving would lose it.
      const isLast = isEditor && index === grid.length - 1;
      for (const content of stored.slice(index, isLast ? undefined : index + 1))
        column.append(...content.childNodes);
      row.append(column);
    });
    const widget = DomUtil.createEl('div', 'section-widget');
    widget.append(row);
    return this.withMenu(widget, 'horizontal');
  }
}

register(NAME, Section);
