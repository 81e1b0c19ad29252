import { nanoid } from 'nanoid';
import { register } from '@/core/registry';
import { loadImages } from '@/core/ui/content-images';
import { DomUtil, parseInert } from '@/core/util/dom';
import { editorAttributes, type WidgetValues, writeWidget } from './options';
import { createOverlayMenu } from './overlayMenu';
import './section.css';
import type { LegacyWidget, WidgetConfig, WidgetOptions } from './widget';

const NAME = 'corvantel.content.widgets.Section';

/** The ways to part a row, with the width of each column in per cent. */
export const SECTION_GRIDS = ['100', '50-50', '66-33', '33-66', '33-33-33', '25-25-25-25'] as const;

const columnsOf = (grid: unknown): string[] =>
  SECTION_GRIDS.some((known) => known === grid) ? String(grid).split('-') : ['100'];

/** Parts a stretch of a text into columns, which hold texts and widgets of their own. */
export class Section implements LegacyWidget {
  readonly wrapperClassName: string;
  readonly #id = nanoid();
  #widget?: HTMLElement;

  constructor(readonly config: WidgetConfig = {}) {
    const forEditor = config.isEditor
      ? ' mceNonEditable widget-overlay-menu-container has-nested-editables'
      : '';
    this.wrapperClassName = `section-wrapper${forEditor}`;
  }

  getWidget(): HTMLElement {
    this.#widget ??= this.#build();
    return this.#widget;
  }

  getWrapperAttributes(options: WidgetOptions): Record<string, string> {
    if (!this.config.isEditor) return {};
    const own = { columnGridType: this.config['grid-type'] };
    return editorAttributes(NAME, this.#id, options, own, ['column-grid-type']);
  }

  afterRender(): void {
    loadImages(this.#widget, true);
  }

  /** Where there are fewer columns than before, the last one takes what the others held. */
  getCode({ columnGridType, ...values }: WidgetValues, wrapperHTML = ''): string {
    const wrapper = parseInert(wrapperHTML).querySelector('.section-widget')?.firstElementChild;
    const contents = [...(wrapper?.children ?? [])].map((column) => column.innerHTML);
    const columns = columnsOf(columnGridType).map((_, index, { length }) =>
      (index === length - 1 ? contents.slice(index) : contents.slice(index, index + 1)).join(''),
    );
    const content = columns.map((column) => `<div>${column}</div>`).join('\n');
    return writeWidget(NAME, { ...values, gridType: columnGridType }, ['grid-type'], content);
  }

  dispose(): void {
    this.#widget?.remove();
    this.#widget = undefined;
  }

  #build(): HTMLElement {
    const { isEditor, innerHTML = '' } = this.config;
    const widget = DomUtil.createEl('div', 'section-widget');
    const grid = columnsOf(this.config['grid-type']);
    const row = DomUtil.createEl(
      'div',
      'ui-commons__section__wrapper',
      null,
      { 'data-columns': grid.length },
      widget,
    );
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
    const menu = createOverlayMenu(this.#id, this.config, { orientation: 'horizontal', hasDialog: false });
    if (menu) widget.append(menu);
    return widget;
  }
}

declare module '@/core/registry' {
  interface Registered {
    'corvantel.content.widgets.Section': typeof Section;
  }
}

export default register(NAME, Section);
