import { parseInert } from '@/core/util/dom';
import { cleanPasted } from './cleanPasted';

/** A paragraph for each line, without any formatting. */
export function toPlainParagraphs(html: string): string {
  const body = parseInert(cleanPasted(html));
  for (const lineBreak of body.querySelectorAll('br')) lineBreak.replaceWith('\n');
  for (const cell of body.querySelectorAll('td, th')) cell.append(' ');
  for (const block of body.querySelectorAll('p, h1, h2, h3, li, tr, blockquote')) {
    block.before('\n');
    block.after('\n');
  }
  const lines = (body.textContent ?? '').split('\n').map((line) => line.trim());
  const paragraphs = lines.filter(Boolean).map((line) => {
    const paragraph = body.ownerDocument.createElement('p');
    paragraph.textContent = line;
    return paragraph;
  });
  const [first, ...others] = paragraphs;
  // A single line goes on in the paragraph in which it lands.
  return others.length === 0
    ? (first?.innerHTML ?? '')
    : paragraphs.map(({ outerHTML }) => outerHTML).join('');
}
