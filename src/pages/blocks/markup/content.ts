import { PostReferrerMgr } from '@/core/referrer';
import { parseInert } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';

/** What a block keeps between its tags: read from the stored form or from the drawn one, written as stored. */
export interface ContentFormat<Content> {
  read(block: Element): Content;
  write(content: Content): string;
}

/** The card in which a drawn block stands; nothing while it has its stored form. */
export const cardOf = (block: Element): Element | null => block.querySelector(':scope > .widget-card');

const asWritten = (html: string): string => html;

/** A name or a word, which can be read where nothing draws it. */
export const writtenText: ContentFormat<string> = {
  read: (block) => block.textContent ?? '',
  write: asWritten,
};

/** A tenant's widget may hold something, such as words for those whose browser does not get its script. */
export const tenantContent: ContentFormat<string> = {
  read: (block) => (cardOf(block) ? '' : block.innerHTML),
  write: asWritten,
};

/** The text of a static content block. */
export const staticContent: ContentFormat<string> = {
  read(block) {
    const card = cardOf(block);
    const text = card ? card.querySelector('.ui-commons__static-content__content-wrapper') : block;
    return text?.innerHTML ?? '';
  },
  write: asWritten,
};

/** Internal links of a free text tell where they stand. Those of an older widget in it do so themselves. */
export function withLinkOrigins(html: string): string {
  const isWidget = parseInert(html).querySelector('div')?.hasAttribute('data-widget-type');
  return isWidget ? html : PostReferrerMgr.addUTMToInternalURLForHTMLContent(html, { utm_medium: 'link' });
}

export const buttonLabel: ContentFormat<string> = {
  read(block) {
    const card = cardOf(block);
    return card ? (card.querySelector('.button-block-link')?.innerHTML ?? '') : sanitize(block.innerHTML);
  },
  write: asWritten,
};
