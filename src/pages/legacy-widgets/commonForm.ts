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

/** A form makes a widget one of the second design, unless the edited one shows in it anyway. */
export const designOf = (former?: WidgetValues | null): unknown =>
  former && FlagMgr.has('ENABLE_WIDGET_MIGRATION') ? former.design : '2';
