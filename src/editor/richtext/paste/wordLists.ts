/** Such as "mso-list:l0 level2 lfo1", with the number of the list at both ends. */
const POSITION = /mso-list:\s*(l\d+)\s+level(\d+)(\s+lfo\d+)?/i;
const MARKER = /mso-list:\s*ignore/i;

interface OpenList {
  list: Element;
  level: number;
  /** Tells lists apart that follow each other. */
  id: string;
}

/** Word processors write each item of a list as a paragraph whose marker is text. */
export function buildLists(body: Element): void {
  let open: OpenList[] = [];
  for (const paragraph of [...body.querySelectorAll('[style*="mso-list"]')]) {
    const [, number, depth = 0, format = ''] = POSITION.exec(styleOf(paragraph)) ?? [];
    const level = Number(depth);
    if (!level) continue;
    // Something else stands between this item and the one before.
    if (paragraph.previousElementSibling !== open[0]?.list) open = [];
    const name = takeMarker(paragraph);
    const id = `${name} ${number}${format}`;
    open = open.filter((outer) => outer.level < level || (outer.level === level && outer.id === id));
    if ((open.at(-1)?.level ?? 0) < level)
      open.push({ id, level, list: openList(name, paragraph, open.at(-1)) });
    const item = body.ownerDocument.createElement('li');
    item.append(...paragraph.childNodes);
    open.at(-1)?.list.append(item);
    paragraph.remove();
  }
}

function openList(name: string, paragraph: Element, outer?: OpenList): Element {
  const list = paragraph.ownerDocument.createElement(name);
  const item = outer?.list.lastElementChild;
  if (item) item.append(list);
  else paragraph.before(list);
  return list;
}

/** A number or a letter tells an ordered list. */
function takeMarker(paragraph: Element): 'ol' | 'ul' {
  const parts = [...paragraph.querySelectorAll('[style*="mso-list"]')];
  const marker = parts.find((part) => MARKER.test(styleOf(part)));
  marker?.remove();
  return /^\s*\(?[a-z\d]+[.)]/i.test(marker?.textContent ?? '') ? 'ol' : 'ul';
}

const styleOf = (element: Element): string => element.getAttribute('style') ?? '';
