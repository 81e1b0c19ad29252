import { cleanString } from '@/core/text/script-text';
import { parseInert } from '@/core/util/dom';
import { markBlocks, unmarkBlocks } from '@/pages/blocks/editing';
import { linkWrittenFiles, showCards, storeCards } from './plugins/attachments/card';

const NON_EDITABLE = 'mceNonEditable';
const EDITABLE = 'mceEditable';

/** Holds the class of a widget that only an editor needs. Older texts have such classes of their own. */
const ADDED_CLASS = 'data-added-class';

const INSERTED = 'data-mce-fragment';

/** From the stored text to the form in which an editor takes it. */
export function toEditingForm(html: string): string {
  const body = parseInert(linkWrittenFiles(html));
  showCards(body);
  markOlderWidgets(body);
  removeTemporaryImages(body);
  markBlocks(body);
  return body.innerHTML;
}

/** Where the links and media of a text lead. */
export const addressesIn = (html: string): Set<string | null> =>
  new Set(
    [...parseInert(html).querySelectorAll('[href], [src]')].flatMap((element) => [
      element.getAttribute('href'),
      element.getAttribute('src'),
    ]),
  );

/** From what an editor holds to the text that is stored. */
export function toStoredForm(html: string): string {
  const body = parseInert(html);
  storeCards(body);
  for (const placeholder of body.querySelectorAll('.placeholder')) placeholder.remove();
  removeTemporaryImages(body);
  unmarkOlderWidgets(body);
  // The editor marks what it inserts, and blocks read their texts before it takes the marks away.
  for (const part of body.querySelectorAll(`[${INSERTED}]`)) part.removeAttribute(INSERTED);
  return cleanString(keepLinesOfAttributes(body.innerHTML));
}

/** Whatever leaves an editor holds blocks as they are stored. */
export function withStoredBlocks(html: string): string {
  if (!html.includes('-')) return html;
  const body = parseInert(html);
  if (!unmarkBlocks(body)) return html;
  removeEditorMarks(body);
  return body.innerHTML;
}

/** The editor takes its own marks away before blocks put back what they hold, which may have some, too. */
function removeEditorMarks(body: Element): void {
  for (const placeholder of body.querySelectorAll('br[data-mce-bogus]')) placeholder.remove();
  for (const name of ['data-mce-href', 'data-mce-src', 'data-mce-style']) {
    for (const element of body.querySelectorAll(`[${name}]`)) element.removeAttribute(name);
  }
}

/** Pictures that lie in somebody's memory, and nowhere else. */
export function removeTemporaryImages(body: Element): void {
  for (const image of body.querySelectorAll('img')) if (/^(?:data|blob):/.test(image.src)) image.remove();
}

/** Most older widgets are one thing for the editor; the texts in some can be written in. */
export function markOlderWidgets(body: Element): void {
  for (const widget of body.querySelectorAll(':is(div, service-now-block)[data-widget-src]')) {
    const { classList } = widget;
    const isMarked = classList.contains(EDITABLE) || classList.contains(NON_EDITABLE);
    if (isMarked && widget.hasAttribute('data-widget-type')) continue;
    const type = widget.getAttribute('data-widget-src')?.split('.').pop() ?? '';
    if (type) widget.setAttribute('data-widget-type', type);
    const isRedesigned = widget.getAttribute('data-widget-conf-design') === '2';
    const isEditable = !isRedesigned && ['ExternalScript', 'QuickLinks'].includes(type);
    const added = isEditable ? EDITABLE : NON_EDITABLE;
    if (!isMarked) widget.setAttribute(ADDED_CLASS, added);
    classList.remove(EDITABLE, NON_EDITABLE);
    classList.add(added);
  }
}

export function unmarkOlderWidgets(body: Element): void {
  for (const widget of body.querySelectorAll(`[${ADDED_CLASS}]`)) {
    widget.classList.remove(widget.getAttribute(ADDED_CLASS) ?? '');
    widget.removeAttribute(ADDED_CLASS);
    if (widget.classList.length === 0) widget.removeAttribute('class');
  }
}

const TAG = /<[^<>"]*(?:"[^"]*"[^<>"]*)+>/g;

/** A stored text is one line. What somebody wrote into the settings of a widget may have several. */
const keepLinesOfAttributes = (html: string): string =>
  html.replace(TAG, (tag) => tag.replace(/[\n\r\t]| (?= )/g, (character) => `&#${character.charCodeAt(0)};`));
