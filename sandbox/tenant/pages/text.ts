/** What a page of the menu says. "{media}" stands for the host of pictures, "{page:Title}" for another page. */
export interface PageText {
  /** HTML by language. */
  contents: Record<string, string>;
  /** The same in further languages, for pages that are translated when a reader asks for it. */
  translation?: Record<string, string>;
  /** Made with the content designer. */
  isDesigned?: boolean;
  updated?: string;
  config?: { wideMode?: boolean; showPageBackground?: boolean };
}

/** By the English title of their menu entries. */
export type PageTexts = Record<string, PageText>;

export const both = (english: string, german: string, more?: Partial<PageText>): PageText => ({
  contents: { en_US: english, de_DE: german },
  ...more,
});

export const picture = (file: string, alt: string): string =>
  `<p><img src="{media}/image/upload/v1700002000/${file}" width="1600" height="900" alt="${alt}"></p>`;

/** Structured settings, as the editor stores them. */
export const data = (value: unknown): string =>
  `data:text/plain;base64,${Buffer.from(JSON.stringify(value)).toString('base64')}`;

const escaped = (text: string): string => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/** A block as the editor writes it. */
export function block(name: string, attributes: Record<string, string | number>, content = ''): string {
  const written = Object.entries(attributes).map(
    ([attribute, value]) => ` ${attribute}="${escaped(String(value))}"`,
  );
  return `<${name}${written.join('')}>${content}</${name}>`;
}

/** One file of a list. */
export const file = (name: string, type: string, changed: string, about = ''): string =>
  `<li data-type="${type}" data-update-time="${changed}"><a href="{media}/raw/upload/v1700002000/${name}"${about && ` title="${about}"`}>${name}</a></li>`;

/** One of several texts that open one by one. */
export const panel = (title: string, content: string): string =>
  `<div data-panel=""><div data-title="">${title}</div><div data-content="">${content}</div></div>`;

export const accordion = (...panels: string[]): string =>
  `<accordion-block>${panels.join('')}</accordion-block>`;

export const infobox = (kind: 'info' | 'idea' | 'warning', title: string, text: string): string =>
  `<infobox-block type="${kind}"><h1>${title}</h1><p>${text}</p></infobox-block>`;

export const button = (label: string, link: string): string =>
  `<button-block link="${link}">${label}</button-block>`;
