import { type ContentFormat, cardOf } from './content';

export interface AccordionPanel {
  /** Markup, as is the content. */
  title?: string;
  content?: string;
}

/** Keeps an empty part open for the editor, which never stores it. */
const EMPTY = '<br data-mce-bogus="1">';
const PARTS = 'div[data-title], div[data-content]';

export const accordionPanels: ContentFormat<AccordionPanel[]> = {
  read: (block) =>
    [...(cardOf(block) ?? block).children].filter((child) => child.matches('div[data-panel]')).map(readPanel),
  write: (panels) =>
    panels
      .map(
        ({ title, content }) =>
          `<div data-panel=""><div data-title="">${title || EMPTY}</div><div data-content="">${content || EMPTY}</div></div>`,
      )
      .join(''),
};

/** Either part may stand first, and each may hold accordions of its own. */
function readPanel(panel: Element): AccordionPanel {
  const first = panel.querySelector(PARTS);
  if (!first) return {};
  const isTitle = first.hasAttribute('data-title');
  const others = panel.querySelectorAll(isTitle ? 'div[data-content]' : 'div[data-title]');
  const second = [...others].find((other) => !first.contains(other));
  const [title, content] = isTitle ? [first, second] : [second, first];
  return { title: title?.innerHTML, content: content?.innerHTML };
}
