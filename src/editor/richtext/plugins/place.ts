import type { RichTextField } from '../RichTextField';

/** Puts a medium where somebody writes, into the strip of media, or in the place that was kept for it. */
export function place(field: RichTextField, element: Element, placeholder?: string, keepTarget = true): void {
  if (placeholder && !field._mediaBox) field._replacePlaceholder(element, placeholder);
  else field.insertHTML(element, keepTarget, true, null, placeholder);
}
