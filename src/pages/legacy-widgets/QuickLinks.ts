/*
 * Turns stored markup of links into a widget, drawn as a list or as tiles. The base class calls
 * build when the element is first asked for and keeps the result until disposal. build parses the
 * markup and prepares every entry before it gives a list its direction, or tiles their colours and
 * layout. Readers get the links element itself, while an editor gets it in a preview with a menu.
 */
import { FlagMgr } from '@/core/flags';
import { PostReferrerSource } from '@/core/referrer';
import { register } from '@/core/registry';
import { sanitizeURL } from '@/core/ui/links';
import { DomUtil, parseInert } from '@/core/util/dom';
import { option, type WidgetValues } from './options';
import './quickLinks.css';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';
import { withOrigin } from './withOrigin';

const NAME = 'corvantel.content.widgets.QuickLinks';
const CLASS = 'quick-links-widget';

const KIND: WidgetKind = {
  path: NAME,
  name: 'quick-links',
  written: [
    'design',
    'type',
    'tile-bg-color',
    'tile-text-color',
    'open-in-mobile-browser',
    'secondary-column-mode',
  ],
  // The import runs when a dialog is first asked for, so readers do not load the form's code.
  loadDialog: async () => (await import('./dialogs')).dialogs.QuickLinks,
};

/** How many tiles stand in a row, by their number; the rest of the numbers have rows of four. */
const TILE_LAYOUT: Record<number, string> = { 1: '1', 2: '2', 3: '3', 5: '5', 6: '3', 7: '7', 9: '3' };

/** Links with a sign and a title, as a list or as tiles. */
export class QuickLinks extends WidgetBase {
  constructor(config: WidgetConfig = {}) {
    super(config, KIND);
  }

  override getCode(values: WidgetValues, wrapperHTML?: string): string {
    const isList = values.type === 'list';
    // A choice already made about the card wins, even false. Without one, a list gets true and
    // tiles get undefined, not false, so that no choice is recorded for them.
    return super.getCode({ ...values, onCard: values.onCard ?? (isList || undefined) }, wrapperHTML);
  }

  protected build(): HTMLElement {
    const { config } = this;
    const type = option.oneOf(['list', 'tiles'], 'tiles')(config.type);
    // The added div gives the parsed markup one root even when nothing is stored, so the cast
    // holds for empty content too.
    const links = parseInert(`<div>${config.innerHTML ?? ''}</div>`).firstElementChild as HTMLElement;
    const list = links.querySelector('ul');
    // Items of nested lists match as well, so they are prepared and counted like the others.
    const entries = [...links.querySelectorAll<HTMLElement>('ul > li')];
    links.className = `${CLASS} type-${type} ${CLASS}--${type}`;
    links.classList.toggle('design-2', config.design === '2');
    list?.classList.add(`${CLASS}__list`);
    for (const entry of entries) this.#prepareEntry(entry);
    if (type === 'list') {
      links.classList.add(
        `direction-${option.oneOf(['horizontal', 'vertical'], 'vertical')(config.direction)}`,
      );
    } else this.#arrangeTiles(links, list, entries);
    if (!config.isEditor) return links;
    // There the links are part of a drawing.
    const widget = DomUtil.createEl('div', 'quick-links-preview');
    widget.append(links);
    return this.withMenu(widget);
  }

  #prepareEntry(entry: HTMLElement): void {
    entry.classList.add(`${CLASS}__item`);
    const picture = entry.querySelector('.custom-icon-image');
    // Appending moves the picture and does not copy it, so it leaves its old place in the entry.
    if (picture) DomUtil.prepend(DomUtil.createEl('span', 'image'), entry).append(picture);
    // In an editor the links keep their addresses as written, without a referrer or a target.
    if (this.config.isEditor) return;
    // Links deeper inside an entry are left alone.
    for (const link of entry.querySelectorAll(':scope > a')) {
      const address = sanitizeURL(link.getAttribute('href') ?? '');
      link.setAttribute('href', withOrigin(address, PostReferrerSource.QUICKLINK_WIDGET));
      link.setAttribute('target', '_blank');
      link.classList.add('clickable');
      if (this.config['open-in-mobile-browser'] === 'true') link.classList.add('default-link-handling');
    }
  }

  #arrangeTiles(links: Element, list: Element | null, tiles: HTMLElement[]): void {
    const { config } = this;
    for (const { style } of tiles) {
      // A tile's own inline colour wins. The option fills a gap only, and a missing option gives
      // an empty string, which leaves the style unset.
      style.backgroundColor ||= String(config['tile-bg-color'] ?? '');
      style.color ||= String(config['tile-text-color'] ?? '');
    }
    // Six tiles give layout 3; eight have no entry and give 4, as does an empty list.
    const layout = TILE_LAYOUT[tiles.length] ?? '4';
    links.classList.add(`tile-layout-${layout}`, `items-${tiles.length}`);
    list?.classList.add(`${CLASS}__list--layout-${layout}`, `${CLASS}__list--items-${tiles.length}`);
    const isColumn = config['secondary-column-mode'] === 'true';
    if (isColumn && !FlagMgr.has('QUICKLINKS_SECONDARY_COLUMN_MODE_FORBIDDEN')) {
      links.classList.add('secondary-column-mode');
    }
  }
}

register(NAME, QuickLinks);
