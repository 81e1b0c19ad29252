/*
 * Turns a field's options, the flags and the device into the rows of the toolbar. `toolbarOf`
 * works out the optional buttons, finds the rule for the field and lets it lay out its groups,
 * then drops the empty ones and joins the rest with bars. The order of `rules` carries meaning,
 * since several can apply to one field: hidden toolbars come first, then phones, pages and
 * extended fields, and the other modes after them.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { ContentMode, hasMode } from './ContentMode';
import { isDirectionSwitchEnabled, isInEditorAiEnabled, isMediaDropdownEnabled } from './gates';
import type { RichTextFieldOptions } from './options';

/** A row of the toolbar: groups of buttons, each a list of names. Buttons without a plugin do not show. */
type Row = string[];

const HISTORY = 'undo redo';
const MARKS = 'bold italic underline strikethrough';
const HEADINGS = 'h1 h2 h3';
const ALIGNMENT = 'alignleft aligncenter alignright alignjustify';
/**
 * Brings `removeformat` along; the plain article, which has no colours, names that button itself.
 */
const COLOURS = 'forecolor backcolor removeformat';
const LISTS = 'bullist numlist';
const INDENTATION = 'indent outdent';
const WIDGETS = 'reactwidgets-widgets-button';
const SECTIONS = 'reactwidgets-sections-button';
/** The sections button fills the last row with its bar. */
const SECTIONS_ROW: Row = ['sectionsToolbar'];

/** What the flags and the field's options add, each empty where it is not offered. */
interface Extras {
  options: RichTextFieldOptions;
  media: string;
  anchor: string;
  animation: string;
  ai: string;
  widgets: string;
  direction: string;
}

/**
 * `rows` runs only for the rule that is chosen, and may leave empty strings in its groups, because
 * `toolbarOf` clears them away.
 */
interface Rule {
  when: (options: RichTextFieldOptions) => boolean;
  rows: (extras: Extras) => Row[];
}

/** The first rule that applies decides. */
const rules: Rule[] = [
  { when: (options) => !isToolbarVisible(options), rows: () => [] },
  {
    when: () => App.isMobile,
    rows: () => {
      // A compact phone leaves out history and strikethrough. The blank that the empty history
      // leaves at the front disappears in `toGroups`.
      const [history, marks] = App.isCompact ? ['', 'bold italic underline'] : [HISTORY, MARKS];
      return [[`${history} ${marks} ${LISTS} blockquote hyperlink image video`]];
    },
  },
  {
    when: hasMode(ContentMode.StaticPage, ContentMode.JourneyPost),
    // Pages and journeys take `WIDGETS` itself, not the extra, so they have the button whatever
    // `enableWidgetsToolbarButtons` says.
    rows: ({ anchor, media, direction }) => [
      [
        ...[HISTORY, MARKS, HEADINGS, ALIGNMENT, COLOURS, LISTS, INDENTATION, 'blockquote hr'],
        ...[`hyperlink ${anchor} table`, media, 'visualblocks code', WIDGETS, SECTIONS, direction],
      ],
      SECTIONS_ROW,
    ],
  },
  {
    // Stands before the article rules: an extended article ends here even with
    // `ARTICLE_EDITOR_ENHANCED` on, and gets no sections button. The animation needs
    // `showAnimationButton` besides its flag.
    when: ({ extended }) => extended === true,
    rows: ({ options, anchor, media, animation, ai, widgets, direction }) => [
      [
        ...[HISTORY, MARKS, HEADINGS, ALIGNMENT, COLOURS, LISTS, INDENTATION, 'blockquote hr'],
        ...[`hyperlink ${anchor} table`, media, options.showAnimationButton ? animation : ''],
        ...['visualblocks code', ai, widgets, direction],
      ],
    ],
  },
  {
    when: hasMode(ContentMode.UpdatePost),
    // Does not use `media`, which would bring the gallery button along when the dropdown is off.
    rows: ({ direction }) => [
      [
        ...[HISTORY, MARKS, LISTS, 'blockquote', 'hyperlink'],
        ...[isMediaDropdownEnabled() ? MEDIA_DROPDOWN : 'image video attachment', direction],
      ],
    ],
  },
  {
    // Has to stay above the plain article rule, which applies to the same fields and would
    // otherwise always win.
    when: (options) => hasMode(ContentMode.ArticlePost)(options) && FlagMgr.has('ARTICLE_EDITOR_ENHANCED'),
    rows: ({ anchor, media, animation, ai, widgets, direction }) => [
      [
        ...[HISTORY, MARKS, HEADINGS, ALIGNMENT, COLOURS, LISTS, INDENTATION],
        ...[`blockquote hr hyperlink ${anchor} table`, media, animation, 'visualblocks code', ai],
        ...[widgets, SECTIONS, direction],
      ],
      SECTIONS_ROW,
    ],
  },
  {
    when: hasMode(ContentMode.ArticlePost),
    rows: ({ media, animation, ai, widgets, direction }) => [
      [
        ...[HISTORY, MARKS, HEADINGS, 'removeformat', LISTS, 'blockquote', 'hyperlink table', media],
        ...[animation, 'code', ai, widgets, direction],
      ],
    ],
  },
  {
    when: hasMode(ContentMode.TutorialPage),
    rows: ({ direction }) => [[HISTORY, MARKS, LISTS, 'hyperlink video', direction]],
  },
  {
    when: hasMode(ContentMode.LegalDocument),
    rows: ({ direction }) => [
      [
        ...[HISTORY, MARKS, HEADINGS, ALIGNMENT, COLOURS, LISTS, INDENTATION, 'blockquote hr'],
        ...['hyperlink image attachment table', direction],
      ],
    ],
  },
  {
    when: hasMode(ContentMode.NewsExport),
    // Takes none of the extras, so neither the media dropdown nor the direction buttons appear
    // here.
    rows: () => [
      [
        ...[HISTORY, MARKS, HEADINGS, ALIGNMENT, COLOURS, LISTS, INDENTATION, 'blockquote hr'],
        ...['hyperlink image table', 'code'],
      ],
    ],
  },
  {
    // Catches fields without a mode or with one that no rule names. It has to stay last, because
    // it applies to everything.
    when: () => true,
    rows: ({ media, direction }) => [
      [HISTORY, MARKS, LISTS, 'blockquote', 'hyperlink', 'code', media, direction],
    ],
  },
];

/**
 * May stand below `rules`, since the rows read it only when `toolbarOf` calls them.
 */
const MEDIA_DROPDOWN = 'media-dropdown-button';

/**
 * Also decides in the settings which description the frame gets. Options that are absent count as
 * visible: `{}` gives true.
 */
export function isToolbarVisible({ contentMode, preview, hideToolbar }: RichTextFieldOptions): boolean {
  const isPlain = contentMode === ContentMode.Comment || contentMode === ContentMode.PicturePost;
  return !isPlain && !preview && !hideToolbar;
}

/** The rows of the toolbar as the editor component reads them; none: no toolbar. */
export function toolbarOf(options: RichTextFieldOptions): string[] {
  // An absent option counts as off. When it is on, the widgets button comes and the separate
  // animation button goes; the menu of widgets has an animation entry of its own.
  const hasWidgets = options.enableWidgetsToolbarButtons === true;
  const extras: Extras = {
    options,
    media: isMediaDropdownEnabled() ? MEDIA_DROPDOWN : 'image gallery video attachment',
    anchor: FlagMgr.has('ANCHOR_LINK_PLUGIN') ? 'anchor' : '',
    animation: !hasWidgets && FlagMgr.has('JOYFUL_ANIMATIONS') ? 'animation' : '',
    ai: isInEditorAiEnabled() && options.contentMode === ContentMode.ArticlePost ? 'ai-assistant-button' : '',
    widgets: hasWidgets ? WIDGETS : '',
    direction: isDirectionSwitchEnabled() ? 'rtl ltr' : '',
  };
  const rule = rules.find(({ when }) => when(options));
  // Without an anchor, `hyperlink ${anchor} table` has two blanks in the middle; splitting gives
  // "hyperlink", "" and "table", and the filter leaves "hyperlink table". A group that ends up
  // empty is dropped whole, so no two bars follow each other.
  const toGroups = (row: Row) =>
    row.map((group) => group.split(' ').filter(Boolean).join(' ')).filter(Boolean);
  return rule?.rows(extras).map((row) => toGroups(row).join(' | ')) ?? [];
}
