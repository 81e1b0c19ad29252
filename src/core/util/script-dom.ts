import { we } from '../device';
import { DomUtil } from './dom';

const PREFIXES = ['webkit', 'Moz', 'ms', 'O'];

/** The operations of `DomUtil` that nothing calls yet: it has no name on the page by which scripts could reach it. */
export const ScriptDomUtil = Object.assign(DomUtil, {
  transitionEnd: 'transitionend',
  supportsAjaxUpload: true,
  prefixes: PREFIXES,

  append<Item extends Node | null | undefined>(node: Item, parent?: Node | null): Item {
    if (node) parent?.appendChild(node);
    return node;
  },

  insertBefore<Item extends Node | null | undefined>(node: Item, reference?: Node | null): Item {
    if (node) reference?.parentNode?.insertBefore(node, reference);
    return node;
  },

  insertAfter<Item extends Node | null | undefined>(node: Item, reference?: Node | null): Item {
    if (node) reference?.parentNode?.insertBefore(node, reference.nextSibling);
    return node;
  },

  replaceEl<Item extends Node>(node: Item, other?: Node | null): Item {
    if (other) node?.parentNode?.replaceChild(other, node);
    return node;
  },

  removeEl<Item extends Node | null | undefined>(node: Item): Item {
    node?.parentNode?.removeChild(node);
    return node;
  },

  cloneNode<Item extends Node>(node: Item, deep = true): Item {
    return node.cloneNode(deep) as Item;
  },

  wrapContent<Parent extends Element>(element: Parent, wrapper?: Element | null): Parent {
    if (!element || !wrapper || element === wrapper) return element;
    const content = [...element.childNodes].filter((node) => node !== wrapper);
    element.prepend(wrapper);
    wrapper.append(...content);
    return element;
  },

  unwrap<Item extends Element>(element: Item): Item {
    element?.replaceWith(...element.childNodes);
    return element;
  },

  /** Answers for nodes of framed documents, too, which are no elements of this window. */
  is(node: unknown, selector: string): boolean {
    return (node as Element | null | undefined)?.matches?.(selector) ?? false;
  },

  contains(container?: Node | null, node?: Node | null, strict = false): boolean {
    if (!container || !node || (strict && container === node)) return false;
    return container.contains(node);
  },

  indexOf(node: Node): number {
    return node.parentNode ? [...node.parentNode.childNodes].indexOf(node as ChildNode) : -1;
  },

  getElementNode(node: Node): Node {
    return node instanceof Element ? node : (node.parentNode ?? node);
  },

  querySelectorAll<Match extends Element = HTMLElement>(root: Element, selector: string): Match[] {
    const matches = [...root.querySelectorAll<Match>(selector)];
    return root.matches(selector) ? [root as Match, ...matches] : matches;
  },

  dataset(
    element: Element,
    filter?: (attribute: Attr) => { name: string; value: unknown } | null | undefined,
  ): Record<string, unknown> {
    const entries: Record<string, unknown> = {};
    for (const attribute of element.attributes) {
      if (!attribute.name.startsWith('data-')) continue;
      const entry = filter ? filter(attribute) : { name: attribute.name.slice(5), value: attribute.value };
      if (entry) entries[entry.name] = entry.value;
    }
    return entries;
  },

  /** Selects text of a field. Phones would cover it with their own selection handles. */
  select(field: unknown, start = 0, end = 0): void {
    if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return;
    if (we.mobile && !(we.native && we.platform === 'ios')) return;
    try {
      field.focus();
      field.setSelectionRange(start, end || field.value.length);
    } catch {
      // Some kinds of fields, such as numbers, have no selection.
    }
  },

  /** The name under which the browser knows a style property, with or without a vendor's prefix. */
  vendor(element: HTMLElement, property: string): string | null {
    const capitalized = property.charAt(0).toUpperCase() + property.slice(1);
    const names = [...PREFIXES.map((prefix) => prefix + capitalized), property];
    return names.find((name) => name in element.style) ?? null;
  },

  findCssRuleBySelector(text: string): CSSStyleRule | null {
    const rules = [...document.styleSheets].flatMap(readableRules);
    const matches = (rule: CSSRule): rule is CSSStyleRule =>
      rule instanceof CSSStyleRule && rule.selectorText.includes(text);
    return rules.find(matches) ?? null;
  },

  addCssRule(
    selector: string,
    rules: string,
    sheet: CSSStyleSheet | undefined = document.styleSheets[0],
  ): void {
    sheet?.insertRule(`${selector}{${rules}}`, 0);
  },
});

/** The rules of another host's style sheet may not be read. */
function readableRules(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules];
  } catch {
    return [];
  }
}
