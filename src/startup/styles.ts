import { colorTokenStyles, semanticTokenStyles } from '@/design/system/rootSheets';
import { designSystemStyles } from '@/design/system/styles';

/** The design system's sheets stand first in the head, so that the app's own rules win over them. */
export function injectDesignSystemStyles(): void {
  const elements = [colorTokenStyles, semanticTokenStyles, designSystemStyles].map((sheet) => {
    const element = document.createElement('style');
    element.textContent = sheet;
    return element;
  });
  document.head.prepend(...elements);
}
