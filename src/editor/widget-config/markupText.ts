import { decodeHTML, sanitize } from '@/core/util/html';

// Labels and titles are stored as markup, and typed as text that may hold some formatting.

/** The stored markup as a field shows it. In an editor a line break keeps an empty title open. */
export const toFieldText = (markup?: string): string => decodeHTML(markup?.replace(/<br\b[^>]*>/g, ''));

/**
 * The way back. What was not changed stays as it stood: what one author has written as text must not come alive
 * when the next one confirms the form.
 */
export const toMarkup = (text = '', former?: string): string =>
  former !== undefined && text === toFieldText(former) ? former : sanitize(text, 'formatOnly');
