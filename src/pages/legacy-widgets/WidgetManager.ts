import { isKivGlobalReskin } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { register } from '@/core/registry';
import { sanitizeURL } from '@/core/ui/links';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { blocksStand } from '../blocks/drawings';
import {
  applyPersonalization,
  fillPlaceholders,
  fillValue,
  getPersonalizationContext,
  type PersonalizationContext,
} from '../personalization';
import { handleWidgetClick } from './clicks';
import { getEditorWidgetSelector } from './editorTypes';
import { fetchWidgetCode, MissingWidget, type WidgetLoader } from './loader';
import './widgets.css';
import { isWidgetVisible } from './visibility';
import type { LegacyWidget, WidgetConfig, WidgetOptions } from './widget';

const OPTION = 'data-widget-conf-';
const HIDDEN = 'hide-widget';

/** One widget of a text, as it is written there. */
interface Found {
  element: Element;
  /** A scheme that names the loader, and a path for it. */
  source: string;
  options: WidgetOptions;
}

/** Puts the widgets of rendered content in the place of their markup. */
export class WidgetManager {
  readonly #isEditor: boolean;
  /**
   * These stay as they are stored: what an editor cannot show, or the next save would lose it, and what only lacks
   * its code.
   */
  readonly #kept = new Set<Element>();
  /** The paths of widgets whose code did not come over a bad line. */
  readonly #missing = new Set<string>();
  readonly #shown: Array<{ widget: LegacyWidget; wrapper: HTMLElement; root: Element }> = [];
  #isDisposed = false;
  readonly #subscription = AppLifecycleMgr.subscribeToResume(() => this.refreshWidgets());

  /** In an editor widgets stand as they look, with what it needs to store them again. */
  constructor(_id?: string, isEditor = false) {
    this.#isEditor = isEditor;
  }

  async render(root?: Element | null): Promise<void> {
    if (!(root instanceof Element)) return;
    this.#disposeLost();
    this.#kept.clear();
    this.#missing.clear();
    const variables = getPersonalizationContext();
    const find = () => this.#findWidgets(root, variables);
    // Widgets may bring others with them.
    for (let found = find(); found.length > 0; found = find()) {
      await Promise.all(found.map((each) => this.#show(each, root, variables)));
      if (this.#isDisposed) return;
    }
    if (this.#isEditor) return;
    callAll(this.#shown, ({ widget }) => widget.afterRender?.(root));
    root.addEventListener('click', handleWidgetClick as EventListener, true);
  }

  /** Whether the last pass has left something out that a better line would bring. */
  get isIncomplete(): boolean {
    return this.#missing.size > 0;
  }

  /** Before another pass. */
  async fetchMissingCode(): Promise<void> {
    await Promise.all([...this.#missing].map(fetchWidgetCode));
  }

  refreshWidgets(): void {
    callAll(this.#shown, ({ widget }) => widget.refresh?.());
  }

  disposeWidgets(): void {
    callAll(this.#shown.splice(0), ({ widget }) => widget.dispose?.());
  }

  dispose(): void {
    this.#isDisposed = true;
    this.disposeWidgets();
    AppLifecycleMgr.unsubscribe(this.#subscription);
  }

  /** The outermost widgets; those inside others wait for them. */
  #findWidgets(root: Element, variables: PersonalizationContext): Found[] {
    const selector = this.#isEditor ? getEditorWidgetSelector() : '[data-widget-src]';
    return [...root.querySelectorAll(selector)]
      .filter((element) => !this.#kept.has(element) && !element.parentElement?.closest(selector))
      .map((element) => readWidget(element, this.#isEditor ? null : variables));
  }

  /** A widget that cannot be shown leaves without a word; the rest of the text stands by itself. */
  async #show(
    { element, source, options }: Found,
    root: Element,
    variables: PersonalizationContext,
  ): Promise<void> {
    const { config, visibility } = options;
    const deviceVisibility = config['device-visibility'];
    try {
      if (!isWidgetVisible({ opts: visibility, variables, deviceVisibility, isEditor: this.#isEditor }))
        throw new Error('not for this reader');
      if (config['hide-if-empty']) Object.assign(config, hidingCallbacks);
      const { widget, content } = await loadWidget(source, options);
      // The reader has left before it came.
      if (this.#isDisposed) {
        widget.dispose?.();
        return;
      }
      const wrapper = wrap(widget, content, options);
      this.#shown.push({ widget, wrapper, root });
      widget.registerHandler?.({ content: root, scroller: root.firstElementChild });
      wrapper.classList.add(...element.classList);
      element.replaceWith(wrapper);
      // A block may hold widgets of its own, which come with its text.
      await blocksStand(wrapper);
    } catch (error) {
      const isMissing = error instanceof MissingWidget;
      if (isMissing) this.#missing.add(error.path);
      if (!this.#isEditor && !isMissing) {
        element.remove();
        return;
      }
      this.#kept.add(element);
      if (config.attributes?.class) element.className = config.attributes.class;
    }
  }

  /** The text around them has been replaced. */
  #disposeLost(): void {
    const lost = this.#shown.filter(({ root, wrapper }) => !root.contains(wrapper));
    for (const shown of lost) this.#shown.splice(this.#shown.indexOf(shown), 1);
    callAll(lost, ({ widget }) => widget.dispose?.());
  }
}

register('corvantel.content.widgetMgr', WidgetManager);

/** One widget that fails does not keep the others from their turn. */
function callAll<Item>(items: Item[], call: (item: Item) => void): void {
  for (const item of items) {
    try {
      call(item);
    } catch (error) {
      reportError(error);
    }
  }
}

const hidingCallbacks: Pick<WidgetConfig, 'onShow' | 'onHide'> = {
  onShow: (element) => element.closest('.content-widget-wrapper')?.classList.remove(HIDDEN),
  onHide: (element) => element.closest('.content-widget-wrapper')?.classList.add(HIDDEN),
};

/** Without variables, for an editor, placeholders stay: it stores what it gets. */
export function readWidget(element: Element, variables: PersonalizationContext | null): Found {
  const writtenClass = element.getAttribute('class');
  element.classList.remove('mceNonEditable', 'mceEditable');
  if (!element.classList.length) element.removeAttribute('class');
  const fill = (name: string, text: string) => (variables ? fillOption(name, text, variables) : text);
  const fillMarkup = (html: string) =>
    variables && html.includes('{{') ? applyPersonalization(html, variables) : html;
  const read = (name: string) => {
    const written = element.getAttribute(`data-widget-${name}`);
    return written && fill(name, written);
  };
  const attributes = [...element.attributes].filter(({ value }) => value !== '');
  const own = attributes.filter(({ name }) => name.startsWith(OPTION));
  const kept = attributes.filter(
    ({ name }) =>
      name === 'class' || name === 'style' || (name.startsWith('data-widget-') && name !== 'data-widget-src'),
  );
  const writtenTitle = sanitize(element.getAttribute('data-widget-title'), 'flat').trim();
  const title = variables ? fillPlaceholders(writtenTitle, variables) : writtenTitle;
  const onCard = element.getAttribute('data-widget-on-card');
  const visibility = {
    environment: { onlyif: read('visible-onlyif'), unless: read('visible-unless') },
    groups: { onlyif: read('visible-onlyif-groups'), unless: read('visible-unless-groups') },
  };
  const config: WidgetConfig = {
    ...Object.fromEntries(
      own.map(({ name: attribute, value }) => {
        const name = attribute.slice(OPTION.length);
        return [name, fill(name, value)];
      }),
    ),
    innerHTML: fillMarkup(element.innerHTML),
    outerHTML: element.outerHTML,
    isEditor: variables === null,
    hasTitle: Boolean(title),
    onCard: onCard === null ? undefined : onCard === 'true',
    visibility,
    attributes: Object.fromEntries(kept.map(({ name, value }) => [name, value])),
  };
  if (!variables && writtenClass) config.attributes = { ...config.attributes, class: writtenClass };
  return {
    element,
    source: element.getAttribute('data-widget-src') ?? '',
    options: {
      config,
      title,
      titleLink: read('title-link'),
      version: element.getAttribute('data-widget-version'),
      onCard: config.onCard,
      visibility,
    },
  };
}

/** Options are addresses, colours and plain texts, or records of them. */
function fillOption(name: string, text: string, variables: PersonalizationContext): string {
  if (!text.includes('{{')) return text;
  try {
    const fillPart = (_key: string, part: unknown) =>
      typeof part === 'string' ? fillValue(name, part, variables) : part;
    return JSON.stringify(JSON.parse(text, fillPart));
  } catch {
    return fillValue(name, text, variables);
  }
}

function loadWidget(
  source: string,
  options: WidgetOptions,
): Promise<{ widget: LegacyWidget; content: HTMLElement }> {
  const [scheme = '', path = ''] = source.split('://');
  const loaders = (window as unknown as { corvantel: { content: { loader: Record<string, WidgetLoader> } } })
    .corvantel.content.loader;
  const loader = Object.hasOwn(loaders, scheme) ? loaders[scheme] : undefined;
  return new Promise((resolve, reject) => {
    if (!loader?.load) throw new Error(`Unknown loader: ${scheme}`);
    const loading = loader.load(path, options);
    loading.done((content, widget) => resolve({ widget, content })).fail(reject);
  });
}

function wrap(widget: LegacyWidget, content: HTMLElement, options: WidgetOptions): HTMLElement {
  const { config, onCard } = options;
  const attributes = widget.getWrapperAttributes?.(options);
  const wrapper = DomUtil.createEl(
    'div',
    `content-widget-wrapper ${widget.wrapperClassName ?? ''}`,
    null,
    attributes,
  );
  if (onCard && !widget.ignoreOnCard) wrapper.classList.add('widget-on-card');
  colourCard(wrapper, config['background-color']);
  if (options.title && !widget.ignoreTitle) wrapper.append(createTitle(widget, options));
  content.classList.add('content-widget');
  if (config.id) content.setAttribute('data-widget-id', String(config.id));
  wrapper.append(content);
  if (widget.mayBeEmpty && config['hide-if-empty'] && !config.isEditor) wrapper.classList.add(HIDDEN);
  return wrapper;
}

function colourCard(wrapper: HTMLElement, colour: unknown): void {
  if (!colour || !isKivGlobalReskin() || !wrapper.classList.contains('static-content-wrapper')) return;
  wrapper.style.backgroundColor = String(colour);
  wrapper.classList.toggle('no-shadow-border', colour !== '#ffffff');
}

function createTitle({ config }: LegacyWidget, { title, titleLink }: WidgetOptions): HTMLElement {
  // In an editor a press selects the widget.
  const link = config?.isEditor ? '' : sanitizeURL(config?.titleLink || titleLink || '');
  const heading = DomUtil.createEl('h2', 'content-widget-title');
  if (link) DomUtil.createEl('a', App.isTouchDevice ? 'clickable' : null, title, { href: link }, heading);
  else DomUtil.createEl('span', null, title, null, heading);
  return heading;
}
