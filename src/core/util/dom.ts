import { we } from '../device';

type Handler<Type extends Event = Event> = (this: HTMLElement, event: Type) => unknown;

interface Delegation {
  root: EventTarget;
  type: string;
  listener: EventListener;
}

/** The class that the carousel gives each of its slides. */
const CAROUSEL_SLIDE = 'swiper-slide';

const delegations = new WeakMap<(...values: never[]) => unknown, Delegation[]>();

/**
 * Parses markup without letting it act: no script runs, no handler fires and no picture loads. Addresses
 * resolve against the page as they would inside it.
 */
export function parseInert(html: string): HTMLElement {
  const { body } = new DOMParser().parseFromString('', 'text/html');
  body.innerHTML = html;
  return body;
}

/** The older core's way to build views by hand. */
export const DomUtil = {
  transitionEnd: 'transitionend',
  supportsAjaxUpload: true,
  prefixes: ['webkit', 'Moz', 'ms', 'O'],

  createEl,
  parseInert,

  prepend<Item extends Node | null | undefined>(node: Item, parent?: Node | null): Item {
    if (node) parent?.insertBefore(node, parent.firstChild);
    return node;
  },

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

  text<Parent extends Node>(text: string, parent: Parent): Parent {
    parent?.appendChild(document.createTextNode(text));
    return parent;
  },

  emptyNode<Parent extends Element | null | undefined>(element: Parent, selector?: string): Parent {
    if (!selector) element?.replaceChildren();
    else for (const child of [...(element?.children ?? [])]) if (child.matches(selector)) child.remove();
    return element;
  },

  cloneNode<Item extends Node>(node: Item, deep = true): Item {
    return node.cloneNode(deep) as Item;
  },

  /** A new element of another kind with the content and attributes of the old one, which stays in place. */
  swapNode(element?: Element | null, tag?: string): Element | undefined {
    if (!element || !tag) return element ?? undefined;
    const swapped = createEl(tag, null, element.innerHTML);
    for (const { name, value } of element.attributes) swapped.setAttribute(name, value);
    return swapped;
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

  closest<Match extends Element = HTMLElement>(node: unknown, selector: string): Match | null {
    const start = node as Element | null | undefined;
    return (start?.closest ? start : start?.parentElement)?.closest<Match>(selector) ?? null;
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

  isHTMLEqual(first: string, second: string): boolean {
    return first === second || parseInert(first).isEqualNode(parseInert(second));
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

  /** Calls the handler, with the matching element as receiver, for events inside elements of the selector. */
  on<Type extends Event = Event>(
    root: EventTarget | null | undefined,
    types: string,
    selector: string,
    handler: Handler<Type>,
  ): void {
    if (!root || !types || !selector || !handler) return;
    const listener = (event: Event) => {
      const { target } = event;
      if (event.type === 'click' && DomUtil.isFullscreenPreviewWrapperClickEvent(target, selector)) return;
      const match = DomUtil.closest(target, selector);
      if (match) handler.call(match, event as Type);
    };
    for (const type of types.split(' ').filter(Boolean)) {
      root.addEventListener(type, listener, true);
      delegations.set(handler, [...(delegations.get(handler) ?? []), { root, type, listener }]);
    }
  },

  off(root: EventTarget | null | undefined, handler: Handler<never>): void {
    const known = delegations.get(handler) ?? [];
    for (const { type, listener } of known.filter((entry) => entry.root === root)) {
      root?.removeEventListener(type, listener, true);
    }
    delegations.set(
      handler,
      known.filter((entry) => entry.root !== root),
    );
  },

  /** Galleries and carousels answer clicks on their own surface; only links inside them are for others. */
  isFullscreenPreviewWrapperClickEvent(target: unknown, selector: string): boolean {
    if (!(target instanceof Element) || !selector || selector.toLowerCase() === 'a') return false;
    const surface = target.localName === 'figure' ? 'picture-gallery-figure' : CAROUSEL_SLIDE;
    return target.classList.contains(surface);
  },

  /** The name under which the browser knows a style property, with or without a vendor's prefix. */
  vendor(element: HTMLElement, property: string): string | null {
    const capitalized = property.charAt(0).toUpperCase() + property.slice(1);
    const names = [...DomUtil.prefixes.map((prefix) => prefix + capitalized), property];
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
};

/**
 * Creates an element. Content with markup becomes markup: pass text that others wrote through `sanitize`.
 */
function createEl<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className?: string | null,
  content?: unknown,
  attributes?: Record<string, unknown> | null,
  parent?: Node | null,
): HTMLElementTagNameMap[Tag];
function createEl(
  tag: string,
  className?: string | null,
  content?: unknown,
  attributes?: Record<string, unknown> | null,
  parent?: Node | null,
): HTMLElement;
function createEl(
  tag: string,
  className?: string | null,
  content?: unknown,
  attributes?: Record<string, unknown> | null,
  parent?: Node | null,
): HTMLElement {
  const element = document.createElement(tag);
  if (className) element.className = className;
  const text = String(content ?? '');
  if (text.length > 1 && /[<&]/.test(text)) element.innerHTML = text;
  else if (text) element.append(text);
  for (const [name, value] of Object.entries(attributes ?? {})) {
    if (value !== undefined && value !== null) element.setAttribute(name, String(value));
  }
  parent?.appendChild(element);
  return element;
}

/** The rules of another host's style sheet may not be read. */
function readableRules(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules];
  } catch {
    return [];
  }
}
