import type { AriaLiveMessages, GroupBase } from 'react-select';
import type { I18nAdapter } from '@/core/adapters';

/** What the select control says and shows; by itself it speaks English. */
export const selectTexts = (texts: I18nAdapter) => ({
  loadingMessage: () => texts.get('selects.loading'),
  noOptionsMessage: () => texts.get('selects.no-options'),
  screenReaderStatus: ({ count }: { count: number }) => texts.get('selects.results', count),
  ariaLiveMessages: {
    guidance: ({ context, isInitialFocus }) => {
      if (context === 'menu') return texts.get('selects.guidance.menu');
      return context === 'input' && isInitialFocus ? texts.get('selects.guidance.input') : '';
    },
    onChange: ({ action, label = '' }) => {
      if (action === 'select-option') return texts.get('selects.chosen', label);
      return /^(deselect|pop|remove)/.test(action) ? texts.get('selects.removed', label) : '';
    },
    // Elsewhere the browser names the option that the arrow keys reach.
    onFocus: ({ label = '', isAppleDevice }) => (isAppleDevice ? label : ''),
    onFilter: ({ resultsMessage }) => resultsMessage,
  } satisfies AriaLiveMessages<unknown, boolean, GroupBase<unknown>>,
});
