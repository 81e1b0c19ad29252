/*
 * Builds the options with which the editor component starts, from a field's options and the
 * plugins chosen for it. `settingsOf` takes the toolbar from `toolbarOf`, the allowed markup from
 * `VALID_ELEMENTS` and from the blocks, and the line formats from `wordFormats`. `VALID_ELEMENTS`
 * and `lineFormats` are constants that stand below the function, which works because they are read
 * only when it is called, after the module has loaded.
 */
import type { RawEditorOptions } from 'hugerte';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { type WordFormat, wordFormats } from '@/core/text/formats';
import { customElements, validElements } from '@/pages/blocks/editing';
import { contentStyle } from './contentStyle';
import { shortcutsTab } from './help';
import type { RichTextFieldOptions } from './options';
import type { EditorPlugin } from './plugins';
import { isToolbarVisible, toolbarOf } from './toolbar';

/**
 * Names are separated by spaces, because `settingsOf` joins them with the ids of the field's own
 * plugins into one string.
 */
const COMPONENT_PLUGINS = 'autoresize lists table visualblocks help directionality';

/** How the editor component is set up for a field. */
export function settingsOf(options: RichTextFieldOptions, plugins: EditorPlugin[]): RawEditorOptions {
  // No rows, as for a comment or a preview, become `false` below, which switches the toolbar off;
  // an empty list would not say that clearly.
  const toolbar = toolbarOf(options);
  return {
    plugins: [COMPONENT_PLUGINS, ...plugins.map(({ id }) => id)].join(' '),
    toolbar: toolbar.length > 0 && toolbar,
    toolbar_mode: 'wrap',
    menubar: false,
    statusbar: false,
    branding: false,
    placeholder: options.placeholder,
    min_height: options.minHeight,
    max_height: options.maxHeight,
    autoresize_bottom_margin: options.autoresizeBottomMargin ?? 50,

    skin: false,
    content_css: false,
    content_style: contentStyle(),
    body_class: `${document.documentElement.className} content-mode-${options.contentMode}`,
    iframe_aria_text:
      App.isWeb && isToolbarVisible(options) ? i18n.get('editor.rich-text.description') : 'Rich-Text-Area',

    noneditable_class: 'mceNonEditable',
    editable_class: 'mceEditable',
    inline_boundaries: false,
    browser_spellcheck: true,
    contextmenu: false,
    object_resizing: App.isMobile ? false : 'table,img:not(.gallery-image)',
    text_patterns: false,
    formats: lineFormats(),
    format_noneditable_selector: '.allow-align',
    indent: false,
    entities: '160,nbsp',
    paste_remove_styles_if_webkit: false,

    valid_elements: VALID_ELEMENTS,
    extended_valid_elements: validElements(),
    custom_elements: customElements(),
    valid_children: '-a[hashtag-block],hashtag-block[#text]',
    allow_html_data_urls: true,
    sandbox_iframes: false,
    convert_unsafe_embeds: false,
    paste_data_images: App.browser === 'safari',

    help_tabs: [shortcutsTab(), 'keyboardnav'],
    // With the usual class the component draws frames that no reader sees.
    visual_table_class: 'mce-item-plain',
    table_appearance_options: false,
    table_use_colgroups: false,
    table_resize_bars: false,
    table_advtab: false,
    table_cell_advtab: false,
    table_row_advtab: false,
  };
}

/** The component itself would strike words out with an element that texts do not have. */
const lineFormats = (): RawEditorOptions['formats'] =>
  Object.fromEntries(
    Object.entries<WordFormat>(wordFormats).flatMap(([name, { element, line, foreign }]) => {
      // A format without a line adds no entry here, so the component's own definition of that name
      // stays in force.
      if (!line) return [];
      // One entry for each foreign element: a list such as "s, strike" would give two. With
      // `remove: 'all'` the whole element goes, whatever attributes it has, when the format is
      // taken away.
      const others = foreign.split(', ').map((inline) => ({ inline, remove: 'all' as const }));
      // The order counts: the component applies the first entry and uses the others to recognise
      // and remove foreign markup. `exact` keeps elements with different lines from being merged,
      // since underline and strikethrough share the one style `textDecoration` and one value would
      // push out the other.
      return [[name, [{ inline: element, styles: { textDecoration: line }, exact: true }, ...others]]];
    }),
  );

/** Each element may have what the first line says. */
const VALID_ELEMENTS = [
  '@[id|class|title|style|dir|data-*]',
  'a[href|name|target|rel|tabindex]',
  '#p',
  'ol,ul,#li,br',
  'img[src|height|width|alt]',
  'strong,b,i,em,u,small,hr,span,blockquote',
  'table[cellpadding|cellspacing|border]',
  'caption,thead,tbody,tfoot,tr',
  'th[border|colspan]',
  'td[border|colspan|rowspan]',
  'h1,h2,h3',
  'div[href|contenteditable]',
  'figure[height|width|alt|title]',
  'button',
  'video[width|height|controls|crossorigin]',
  'source[src|type]',
  'track[src|srclang|kind|label|default]',
].join();
