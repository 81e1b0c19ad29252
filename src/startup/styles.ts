import { FIRST_SHEET, firstStyles } from '@/design/system/firstStyles';
import { colorTokenStyles, semanticTokenStyles } from '@/design/system/rootSheets';

/** The design system's sheets stand first in the head, so that the app's own rules win over them. */
export function injectDesignSystemStyles(): void {
  const sheet = document.createElement('style');
  sheet.id = FIRST_SHEET;
  sheet.textContent = [colorTokenStyles, semanticTokenStyles, firstStyles].join('\n');
  document.head.prepend(sheet);
}
