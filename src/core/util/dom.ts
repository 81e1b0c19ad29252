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

/** The older core's way to build views by hand. `script-dom` adds what no page of ours calls. */
export const DomUtil = {
  createEl,
  parseInert,

  prepend<Item extends Node | null | undefined>(node: Item, parent?: Node | null): Item {
    if (node) parent?.insertBefore(node, parent.firstChild);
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

  /** A new element of another kind with the content and attributes of the old one, which stays in place. */
  swapNode(element?: Element | null, tag?: string): Element | undefined {
    if (!element || !tag) return element ?? undefined;
    const swapped = createEl(tag, null, element.innerHTML);
    for (const { name, value } of element.attributes) swapped.setAttribute(name, value);
    return swapped;
  },

  closest<Match extends Element = HTMLElement>(node: unknown, selector: string): Match | null {
    const start = node as Element | null | undefined;
    return (start?.closest ? start : start?.parentElement)?.closest<Match>(selector) ?? null;
  },

  isHTMLEqual(first: string, second: string): boolean {
    return first === second || parseInert(first).isEqualNode(parseInert(second));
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
