import { FlagMgr } from '@/core/flags';
import { decodeHTML } from '@/core/util/html';
import {
  fromDeviceVisibilityAttribute,
  fromGroupVisibilityAttribute,
  joinIds,
  toDeviceVisibilityAttribute,
} from '@/editor/richtext/visibilityConfigUtils';
import type { CommonConfig } from '@/editor/widget-config/GeneralConfigSection';
import type { WidgetValues } from './options';

/** What every form of a widget begins with: its title, and who sees it where. */
export const readCommon = async (values: WidgetValues): Promise<CommonConfig> => ({
  widgetTitle: decodeHTML(values.widgetTitle),
  ...fromDeviceVisibilityAttribute(values.deviceVisibility),
  ...(await fromGroupVisibilityAttribute(values.groupVisibility)),
});

export const applyCommon = (form: CommonConfig): WidgetValues => ({
  widgetTitle: form.widgetTitle,
  deviceVisibility: toDeviceVisibilityAttribute(form),
  groupVisibility: joinIds(form.groupVisibility),
});

interface Confirmed<Form> {
  form: Form;
  /** What the form began with. */
  former: Form;
  isAdmin: boolean;
}

/**
 * What a confirmed form makes of a widget. One that says what it began with leaves everything as it was written, and
 * who may not choose groups changes nothing about them.
 */
export function changeValues<Form>(
  stored: WidgetValues | null | undefined,
  { form, former, isAdmin }: Confirmed<Form>,
  write: (form: Form) => WidgetValues,
): WidgetValues {
  const next = write(form);
  if (!stored) return next;
  const groups = { groupVisibility: stored.groupVisibility ?? '' };
  if (!isAdmin) Object.assign(next, groups);
  const isSame = JSON.stringify(next) === JSON.stringify({ ...write(former), ...groups });
  return isSame ? stored : next;
}

/** A form makes a widget one of the second design, unless the edited one shows in it anyway. */
export const designOf = (former?: WidgetValues | null): unknown =>
  former && FlagMgr.has('ENABLE_WIDGET_MIGRATION') ? former.design : '2';
