/*
 * Turns a box into a plain title and its paragraphs as markup, and back.
 */
import { sanitize } from '@/core/util/html';
import type { ContentFormat } from './content';

export interface InfoboxContent {
  /** Plain text. */
  title?: string;
  /** Paragraphs. */
  text?: string;
}

export const infoboxContent: ContentFormat<InfoboxContent> = {
  read(box) {
    const title = box.querySelector('h1, [data-infobox-title]');
    const paragraphs = [...box.querySelectorAll('p')].map(({ outerHTML }) => outerHTML);
    return { title: title?.textContent ?? undefined, text: sanitize(paragraphs.join('\n')) || undefined };
  },
  // The line breaks with which read joins paragraphs are removed first, or each would become a
  // space between them.
  write({ title, text = '' }) {
    // Inside a paragraph a line break parts two words.
    const paragraphs = text.replace(/<\/p>\s*<p/g, '</p><p').replace(/\s*[\r\n]+\s*/g, ' ');
    // Set as text, so "a < b" is escaped; without a title no heading is written.
    const heading = document.createElement('h1');
    heading.textContent = title ?? '';
    return (title ? heading.outerHTML : '') + paragraphs;
  },
};
