import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { updateAttribute } from './attributes';

/** What every widget has beside its own settings. */
export interface WidgetSettings {
  widgetTitle: string;
  titleLink: string;
  isOnCard: boolean;
  /** "mobile", "desktop" or "none"; empty: everywhere. */
  deviceVisibility: string;
  /** Ids of groups, parted by commas: for members of one of them, or for members of none. */
  groupVisibilityOnlyif: string;
  groupVisibilityUnless: string;
}

/** The settings by attribute. */
export const widgetSettings = new Map<string, keyof WidgetSettings>([
  ['on-card', 'isOnCard'],
  ['title-link', 'titleLink'],
  ['widget-title', 'widgetTitle'],
  ['device-visibility', 'deviceVisibility'],
  ['group-visibility-onlyif', 'groupVisibilityOnlyif'],
  ['group-visibility-unless', 'groupVisibilityUnless'],
]);

export function readWidgetSettings(block: Element, defaultOnCard: boolean): WidgetSettings {
  const read = (name: string) => block.getAttribute(name) ?? '';
  const onCard = read('on-card');
  return {
    widgetTitle: read('widget-title'),
    titleLink: read('title-link'),
    isOnCard: onCard ? onCard === 'true' : defaultOnCard,
    deviceVisibility: normalizeDeviceVisibility(read('device-visibility')),
    groupVisibilityOnlyif: parseIDs(read('group-visibility-onlyif')).join(),
    groupVisibilityUnless: parseIDs(read('group-visibility-unless')).join(),
  };
}

/** What is empty, or goes without saying, is not written. */
export function writeWidgetSettings(
  block: Element,
  settings: Partial<WidgetSettings>,
  defaultOnCard: boolean,
): void {
  const next = { ...readWidgetSettings(block, defaultOnCard), ...settings };
  updateAttribute(block, 'widget-title', next.widgetTitle);
  updateAttribute(block, 'title-link', next.titleLink);
  // A form hands over the text.
  const isOnCard = String(next.isOnCard) === 'true';
  updateAttribute(block, 'on-card', isOnCard === defaultOnCard ? '' : String(isOnCard));
  updateAttribute(block, 'device-visibility', normalizeDeviceVisibility(next.deviceVisibility));
  updateAttribute(block, 'group-visibility-onlyif', parseIDs(next.groupVisibilityOnlyif).join());
  updateAttribute(block, 'group-visibility-unless', parseIDs(next.groupVisibilityUnless).join());
}

/** Whether a widget is meant for this device and this reader. */
export function isVisible(block: Element): boolean {
  const { deviceVisibility, groupVisibilityOnlyif, groupVisibilityUnless } = readWidgetSettings(block, false);
  const isPhone = App.isMobile && !App.tabletDesktopRendering;
  if (deviceVisibility === 'none' || deviceVisibility === (isPhone ? 'desktop' : 'mobile')) return false;
  const memberships = AuthMgr.getUser()?.groupIDs ?? [];
  const isMember = (ids: string) => parseIDs(ids).some((id) => memberships.includes(id));
  return (!groupVisibilityOnlyif || isMember(groupVisibilityOnlyif)) && !isMember(groupVisibilityUnless);
}

/** An invitation to write that floats over the page; only phones have it. */
export const isFloating = (block: Element): boolean => App.isMobile && block.getAttribute('type') === 'fab';

export const parseIDs = (text: string): string[] => [
  ...new Set(
    text
      .split(',')
      .map((id) => id.trim())
      .filter(Boolean),
  ),
];

const normalizeDeviceVisibility = (value: string): string =>
  ['mobile', 'desktop', 'none'].includes(value) ? value : '';
