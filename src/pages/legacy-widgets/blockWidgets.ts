/*
 * Registers a widget class for each entry of a table as soon as the module is imported. An entry
 * says which block is drawn, which options are written and how they become attributes; one shared
 * class reads it to build the element, to write the widget's code and to hand over the form. What
 * is settled in the constructor depends on the config given there, whereas `getCode` works on the
 * values passed to it. The same entry also goes to the form, so a change to its names affects
 * drawing and editing alike.
 */
import { App } from '@/core/app';
import { zudu } from '@/core/registry';
import { DomUtil, parseInert } from '@/core/util/dom';
import type { BlockName } from '../blocks/definitions';
import { accordionPanels } from '../blocks/markup/accordion';
import { option, type WidgetValues } from './options';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig, WidgetOptions } from './widget';

// Older widgets that draw nothing themselves: each hands its options to the newer block that took its place.

export interface BlockWidgetKind extends Omit<WidgetKind, 'path' | 'loadDialog'> {
  block: BlockName;
  /** The attributes of the block that are named otherwise than the options. */
  renamed?: Record<string, string>;
  /** What the block gets where it is not simply the written options. */
  toAttributes?: (config: WidgetConfig) => Record<string, unknown>;
  /** What is written where nobody has said whether the widget stands on a card. */
  isOnCard?: boolean;
  /** The block has a place of its own for the title, or none at all. */
  ignoreTitle?: true;
  /** Whether it floats over the page, with neither title nor card. */
  isFloating?: (config: WidgetConfig) => boolean;
  /** Its side in the text is a style of what stands around it. */
  canAlign?: true;
  /** A text that was edited names the block itself. */
  isStoredAsBlock?: true;
}

/**
 * Anything but the exact string `'true'` becomes `'false'`, a missing option included, so the
 * attribute is written in either case.
 */
const isTrue = (written: unknown): string => String(written === 'true');

/** As it is stored: the block fills the placeholders itself. */
const stored = ({ attributes }: WidgetConfig, name: string) => attributes?.[`data-widget-${name}`];

const kinds = {
  Accordion: {
    name: 'accordion',
    block: 'accordion-block',
    written: ['expand-first-by-default', 'auto-collapse'],
    hasNestedEditables: true,
  },
  Button: {
    name: 'button',
    block: 'button-block',
    written: ['href', 'open-in-mobile-browser', 'bg-color', 'text-color'],
    renamed: { href: 'link', 'bg-color': 'background-color' },
    canAlign: true,
    toAttributes: (config) => ({
      link: stored(config, 'conf-href'),
      'open-in-mobile-browser': isTrue(config['open-in-mobile-browser']),
      'background-color': config['bg-color'],
      'text-color': config['text-color'],
    }),
  },
  CreatePost: {
    name: 'create-post',
    block: 'create-post-block',
    written: ['newspage-id', 'channel-id', 'type', 'text'],
    // A missing type floats on mobile as well, which agrees with the `fab` that `toAttributes`
    // falls back to. In the editor it stays in its place.
    isFloating: ({ isEditor, type }) => !isEditor && App.isMobile && type !== 'field',
    toAttributes: (config) => ({
      'newspage-id': option.id(config['newspage-id']),
      'channel-id': option.id(config['channel-id']),
      type: config.type || 'fab',
      text: option.text(config.text),
    }),
  },
  FileList: {
    name: 'file-list',
    block: 'file-list-block',
    written: ['show-heading'],
    // An option that was not written stays falsy, and `build` then leaves the attribute off. A
    // written `'false'` is a non-empty string and so does reach the block as `'false'`.
    toAttributes: ({ 'show-heading': written }) => ({ 'show-heading': written && isTrue(written) }),
    isOnCard: true,
  },
  Infobox: {
    name: 'infobox',
    block: 'infobox-block',
    written: ['type'],
    toAttributes: (config) => ({ type: config.type, 'widget-title': stored(config, 'title') }),
    isOnCard: true,
  },
  Navigation: {
    name: 'navigation',
    block: 'navigation-block',
    written: ['root-id', 'show-icons', 'expandable-folders', 'highlight-current-page'],
  },
  Plugin: {
    name: 'plugin',
    block: 'plugin-block',
    written: ['installation-id', 'height', 'height-mobile', 'disable-interaction', 'disable-scrolling'],
    toAttributes(config) {
      // Has to be read before the mobile height, because the result takes the place there that 400
      // has here.
      const height = option.number(400)(config.height);
      return {
        'installation-id': config['installation-id'],
        height,
        'height-mobile': option.number(height)(config['height-mobile']),
        'disable-interaction': isTrue(config['disable-interaction']),
        'disable-scrolling': isTrue(config['disable-scrolling']),
      };
    },
  },
  ServiceNow: {
    name: 'service-now',
    block: 'service-now-block',
    written: [],
    toAttributes: (config) => ({ 'widget-title': stored(config, 'title') }),
    isOnCard: false,
    ignoreTitle: true,
    isStoredAsBlock: true,
  },
  ShortVideos: {
    name: 'short-videos',
    block: 'short-videos-block',
    written: ['shorts-source'],
    isOnCard: false,
    ignoreTitle: true,
  },
  UserAbsence: {
    name: 'user-absence',
    block: 'user-absence-block',
    written: ['render-time-off-balance', 'render-time-off', 'policy-mappings'],
    isOnCard: false,
  },
  UserPayslips: { name: 'user-payslips', block: 'user-payslips-block', written: [], isOnCard: false },
  UserProfile: {
    name: 'user-profile',
    block: 'user-profile-block',
    written: ['user-id'],
    isOnCard: true,
  },
  UserTasks: {
    name: 'user-tasks',
    block: 'user-tasks-block',
    written: ['tasks-data-source'],
    isOnCard: false,
  },
} satisfies Record<string, BlockWidgetKind>;

/**
 * Works because `satisfies` checks the entries without widening the keys of the table to `string`.
 */
type BlockWidgetName = keyof typeof kinds;

class BlockWidget extends WidgetBase<BlockWidgetKind & WidgetKind> {
  readonly ignoreOnCard?: boolean;
  readonly ignoreTitle?: boolean;

  constructor(config: WidgetConfig, kind: BlockWidgetKind & WidgetKind) {
    super(config, kind);
    // Set after `super`, so code that runs in the base constructor cannot see these two fields
    // yet. Without `isFloating` the result is `undefined`.
    this.ignoreOnCard = kind.isFloating?.(config);
    // A kind that ignores its title does so wherever it stands; for the others the title goes
    // together with the card when the widget floats.
    this.ignoreTitle = kind.ignoreTitle ?? this.ignoreOnCard;
  }

  override getWrapperAttributes(options: WidgetOptions): Record<string, string> {
    // For a kind that cannot be aligned this is `false`, and spreading `false` or an empty string
    // adds nothing to the wrapper.
    const style = this.kind.canAlign && this.config.attributes?.style;
    return { ...super.getWrapperAttributes(options), ...(style && { style }) };
  }

  override getCode(values: WidgetValues, wrapperHTML = ''): string {
    const { isOnCard, canAlign, isStoredAsBlock, name, block } = this.kind;
    // The alignment is taken from the wrapper as it stands now and replaces the style in the
    // stored attributes. A wrapper without a style gives an empty string, so a former alignment
    // does not come back.
    const style = parseInert(wrapperHTML).querySelector(`.${name}-wrapper`)?.getAttribute('style') ?? '';
    const attributes = canAlign ? { ...values.attributes, style } : values.attributes;
    // What the widget itself says about its card wins, even when it is `false`; the default of the
    // kind fills in for `null` and `undefined`.
    const code = super.getCode({ ...values, onCard: values.onCard ?? isOnCard, attributes }, wrapperHTML);
    // Code from a changed form keeps the outer element that `super` wrote. Otherwise a kind stored
    // as its block has that element swapped for the block, and the code stays as it was if there
    // is nothing to swap.
    if (!isStoredAsBlock || values.isFromDialog) return code;
    return DomUtil.swapNode(parseInert(code).firstElementChild, block)?.outerHTML ?? code;
  }

  protected build(): HTMLElement {
    const { block, name, written, toAttributes } = this.kind;
    const { isEditor, innerHTML = '' } = this.config;
    // The fallback copies the options under their own names and does not look at `renamed`. A kind
    // with renamed attributes therefore needs its own `toAttributes`, as the button has.
    const attributes = toAttributes?.(this.config) ?? pickWritten(this.config, written);
    // Nothing in it may load or draw before it has its place.
    const element = parseInert('').ownerDocument.createElement(block);
    for (const [attribute, value] of Object.entries(attributes)) {
      if (value !== undefined && value !== '') element.setAttribute(attribute, String(value));
    }
    element.innerHTML = innerHTML;
    if (isEditor) {
      const widget = DomUtil.createEl('div', `${name}-widget`);
      widget.append(element);
      return this.withMenu(widget);
    }
    element.className = `${name}-widget`;
    return element;
  }

  /** Only accordions are written in; the outermost is the widget. */
  protected override readContent(shown: Element): string {
    // Reading the panels and writing them again yields their stored form rather than the markup on
    // display. The other kinds give an empty string, because their content is not edited in place.
    const accordion = this.kind.hasNestedEditables && shown.querySelector('accordion-block');
    return accordion ? accordionPanels.write(accordionPanels.read(accordion)) : '';
  }
}

const pickWritten = (config: WidgetConfig, names: readonly string[]) =>
  Object.fromEntries(names.map((name) => [name, config[name]]));

function defineWidget(name: BlockWidgetName): void {
  const path = `corvantel.content.widgets.${name}`;
  const own: BlockWidgetKind = kinds[name];
  const kind = {
    ...own,
    path,
    // The form is imported when it is first asked for, so showing a widget does not load it.
    loadDialog: async () => (await import('./blockDialog')).createBlockDialog(own),
  };
  // Binds the kind, so that whoever takes the class from the registry passes the config alone, or
  // nothing.
  const Widget = class extends BlockWidget {
    constructor(config: WidgetConfig = {}) {
      super(config, kind);
    }
  };
  zudu.setModule(path, Widget);
}

for (const name of Object.keys(kinds)) defineWidget(name as BlockWidgetName);
