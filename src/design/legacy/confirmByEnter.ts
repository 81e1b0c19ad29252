import { isComposing } from '@/core/ui/composing';

/** In a form within a dialog Enter means OK, as in all other forms. What can be pressed keeps the key for itself. */
export function confirmByEnter(content: HTMLElement, getButton: () => HTMLButtonElement | null): void {
  content.addEventListener('keydown', (event) => {
    if (event.key !== 'Enter' || isComposing(event)) return;
    if ((event.target as Element).closest('button, a, select, textarea')) return;
    // Neither the administration, which does so for each dialog, nor the text that gets the focus back has it, too.
    event.stopPropagation();
    event.preventDefault();
    getButton()?.click();
  });
}
