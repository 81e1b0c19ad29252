import { App } from '@/core/app';

/** On phones a dialog covers everything: what lies behind it is then hidden from assistive technology, too. */
export const DialogBackground = {
  hideDialogBackground(): void {
    for (const element of backgrounds()) element.setAttribute('aria-hidden', 'true');
  },

  unhideDialogBackground(): void {
    for (const element of backgrounds()) element.removeAttribute('aria-hidden');
  },
};

function backgrounds(): Element[] {
  if (!App.isMobile) return [];
  return [document.getElementById('wrapper'), document.querySelector('.editor')].filter(
    (element) => element !== null,
  );
}
