import type { ReactNode } from 'react';
import { FlagMgr } from '@/core/flags';
import { decodeHTML } from '@/core/util/html';
import {
  fromDeviceVisibilityAttribute,
  fromGroupVisibilityAttribute,
  joinIds,
  toDeviceVisibilityAttribute,
} from '@/editor/audience/visibilityConfigUtils';
import { filledIn } from '@/editor/widget-config/ConfigForm';
import { openConfigDialog } from '@/editor/widget-config/configDialog';
import type { CommonConfig, WidgetConfigProps } from '@/editor/widget-config/WidgetForm';
import { parseIDs } from '../blocks/widgetRules';
import type { WidgetValues } from './options';
import type { OpenDialog } from './WidgetBase';

/** Shows the form of a widget. Whoever changes nothing in it leaves the widget as it was written. */
export function openWidgetForm<Form extends CommonConfig>(
  { values, context, onSubmit, onClosed }: Parameters<OpenDialog>[0],
  apply: (form: Form) => WidgetValues,
  render: (props: WidgetConfigProps<Form>) => ReactNode,
): () => void {
  const isOtherKind = context?.type !== undefined && context.type !== values?.type;
  const groupsOf = (widget?: WidgetValues | null) => parseIDs(String(widget?.groupVisibility ?? '')).join();
  return openConfigDialog({
    spaceId: context?.contentMetadata?.spaceId,
    onClosed,
    form: (choice, close) =>
      render({
        ...choice,
        onCancel: close,
        onSubmit(form, former) {
          close();
          const next = apply(form);
          // Groups that are gone drop out, unless the person may not choose who sees the widget.
          if (!choice.isAdmin) next.groupVisibility = values?.groupVisibility;
          const isChanged = filledIn(form) !== filledIn(former) || groupsOf(next) !== groupsOf(values);
          onSubmit(!values || isOtherKind || isChanged ? next : values);
        },
      }),
  });
}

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
