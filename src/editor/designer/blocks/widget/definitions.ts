import type { RJSFSchema, UiSchema } from '@rjsf/utils';

/** A widget that the owner offers. */
export interface WidgetDefinition {
  name: string;
  version: string;
  label?: string;
  /** Empty for a widget without settings. */
  configurationSchema: RJSFSchema;
  uiSchema?: UiSchema;
}

export type WidgetProperties = Record<string, unknown>;

export const labelOf = ({ label, name }: WidgetDefinition): string => label ?? name;
