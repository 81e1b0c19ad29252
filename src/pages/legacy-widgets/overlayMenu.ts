/*
 * Builds the menu element for one widget from its configuration: a group of three buttons,
 * followed by a group of indicators if the widget is hidden from somebody. No listener is attached
 * here; a press can be told apart by the widget id and the operation that each button carries as
 * data attributes. The configuration is read once, so a later change to it does not show in a menu
 * that already exists.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { badgeOf } from '../blocks/BlockMenu';
import type { WidgetConfig } from './widget';

const NAME = 'ui-commons__widget-overlay-menu';
const TEXTS = 'editor.field.rich-text.widget';

/**
 * Lies over a widget in an editor: what can be done with it, and to whom it shows. The editor acts on the presses. It
 * looks as the menu over blocks does.
 */
export function createOverlayMenu(
  widgetId: string,
  config: WidgetConfig,
  orientation: 'vertical' | 'horizontal' = 'vertical',
): HTMLElement | null {
  // Callers must expect null, outside an editor as well as on mobile.
  if (!config.isEditor || App.isMobile) return null;
  const menu = DomUtil.createEl('div', `${NAME} ${orientation} content-block-context-menu`);
  if (config.hasTitle) menu.classList.add('with-title');
  // Stays in the menu even when there are no indicators, whose own group is made only when needed.
  const buttons = DomUtil.createEl('div', `${NAME}__group`, null, null, menu);
  /** By what the editor does. */
  const signs = {
    edit: createGlyph(ICON_GLYPHS.settings2),
    'toggle-card': DomUtil.createEl('span', `card-sign${config.onCard ? ' on' : ''}`),
    delete: createGlyph(ICON_GLYPHS.trash),
  };
  // Each key serves twice: as the end of the text key, as in
  // `editor.field.rich-text.widget.delete`, and as the operation that the button names.
  for (const [operation, sign] of Object.entries(signs)) {
    const isOnCard = operation === 'toggle-card' && config.onCard;
    const name = i18n.get(`${TEXTS}.${operation}`);
    const button = DomUtil.createEl('button', `${NAME}__button${isOnCard ? ' active' : ''}`, null, {
      type: 'button',
      'aria-label': name,
      title: name,
      'data-target-widget-id': widgetId,
      'data-operation-type': operation,
    });
    button.append(sign);
    buttons.append(button);
  }
  const indicators = createIndicators(config);
  if (indicators.length > 0) {
    DomUtil.createEl('div', `${NAME}__group indicators`, null, null, menu).append(...indicators);
  }
  return menu;
}

function createIndicators(config: WidgetConfig): HTMLElement[] {
  // A missing value becomes an empty text, which is in neither list below, so no device indicator
  // appears.
  const device = String(config['device-visibility'] ?? '');
  const groups = badgeOf(config.visibility?.groups?.onlyif ?? '', config.visibility?.groups?.unless ?? '');
  // Gives a list of one or none, so that the results can be spread into one array without gaps.
  const add = (isShown: boolean, glyph: string, key: string, badge?: string) => {
    if (!isShown) return [];
    const title = i18n.get(`${TEXTS}.${key}`);
    const indicator = DomUtil.createEl('div', `${NAME}__indicator`, null, { title });
    indicator.append(createGlyph(glyph));
    if (badge) DomUtil.createEl('span', `${NAME}__badge badge`, badge, null, indicator);
    return [indicator];
  };
  // The indicators name where the widget is hidden, so the values look reversed: "desktop" gives
  // the sign for phones, "mobile" the one for desktops, and "none" gives both.
  return [
    ...add(['none', 'desktop'].includes(device), ICON_GLYPHS.mobile, 'hidden-on-phones'),
    ...add(['none', 'mobile'].includes(device), ICON_GLYPHS.desktop, 'hidden-on-desktops'),
    ...add(groups !== '', ICON_GLYPHS.group, 'for-groups', groups),
  ];
}

const createGlyph = (glyph: string) => DomUtil.createEl('span', 'we-icon', glyph, { 'aria-hidden': true });
