/** What begins a line of its own when a text is read as markup. Mentions, hashtags and pictures stand in a line. */
const BLOCKS =
  'p|h[1-6]|ul|ol|li|blockquote|table|tbody|tr|td|th|div|figure|hr|iframe|(?!mention-|hashtag-|image-)[a-z][a-z0-9]*-[a-z0-9-]+';
/** They end on a line of their own, too. */
const CONTAINERS =
  'ul|ol|blockquote|table|tbody|tr|div|(?!mention-|hashtag-|image-)[a-z][a-z0-9]*-[a-z0-9-]+';
const REST = '(?:"[^"]*"|[^">])*>';

const beginning = new RegExp(`<(?:(?:${BLOCKS})(?=[\\s>])|/(?:${CONTAINERS})>)`, 'gi');
const lineBeforeBlock = new RegExp(`\\s*\\n\\s*(?=</?(?:${BLOCKS})[\\s>])`, 'gi');
const lineBehindBlock = new RegExp(`(</?(?:${BLOCKS})(?=[\\s>])${REST})\\s*\\n\\s*`, 'gi');

/** There a line break is one. */
const keepPreformatted = (html: string): string =>
  html.replace(/<pre[\s>].*?<\/pre>/gis, (text) => text.replaceAll('\n', '&#10;'));

/** The stored text is one line. */
export const toLines = (html: string): string =>
  keepPreformatted(html).replace(beginning, '\n$&').trimStart();

export const toOneLine = (text: string): string =>
  keepPreformatted(text)
    .replace(lineBeforeBlock, '')
    .replace(lineBehindBlock, '$1')
    .replace(/\s*\n\s*/g, ' ');
