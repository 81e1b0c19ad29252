import type { I18nAdapter } from '@/core/adapters';

/** Links write their medium as they like; the texts are in lower case. */
export const sourceTexts = (texts: I18nAdapter, name: string) => {
  const label = texts.get(`UTM.medium.${name.toLowerCase()}`);
  return {
    label,
    helpLabel: texts.get('MultiChannelBarChart.traffic-source.helper-button.aria-label', label),
    help: texts.get(`UTM.medium.${name.toLowerCase()}.description`),
  };
};
