/*
 * Builds three heading nodes of different rank from one factory, which keeps their parsing, typing
 * rules, keys and registrations alike. A heading starts from a text format, from typed "#" signs
 * or from pasted HTML, and an empty one becomes a paragraph again on Backspace. The alignment
 * chosen in the toolbar is written to an attribute and comes back to the screen as a class name
 * through the shared text block view.
 */
import { type Editor, InputRule, Node } from '@tiptap/core';
import { AlignCenterIcon, AlignLeftIcon, AlignRightIcon, HeadingIcon } from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { ToolbarDivider, ToolbarItemButton, ToolbarWrapper } from '../../frames/tools';
import { registerBlockLibraryEntry, registerInsertionRule, registerTextFormat } from '../../storages';
import { keepWordsFor } from '../../textFormat';
import { designerText } from '../../texts';
import { getToolbarGroups } from '../../toolbar/groups';
import { ToolGroup } from '../../toolbar/ToolGroup';
import { type TextToolbarProps, textBlockView } from './textBlock';

/**
 * What tells one heading from another; the factory derives the rest from it.
 */
interface Level {
  name: string;
  /** The rank in the list of text formats, and how many "#" begin one. */
  rank: number;
  /** Between the parts of its text keys and ids. */
  key: string;
  element: string;
}

/**
 * The factory is called above its definition, which works because function declarations are
 * hoisted; as a const it would fail when the module loads.
 */
export const BigHeading = heading({ name: 'bigHeading', rank: 1, key: 'big-heading', element: 'h2' });
export const MediumHeading = heading({
  name: 'mediumHeading',
  rank: 2,
  key: 'medium-heading',
  element: 'h3',
});
export const SmallHeading = heading({ name: 'smallHeading', rank: 3, key: 'small-heading', element: 'h4' });

function heading({ name, rank, key, element }: Level) {
  const texts = `extensions.${key}`;
  return Node.create({
    name,
    group: 'block',
    content: 'text*',
    marks: 'headingMarks',
    // Pasted into an empty paragraph it stays a heading.
    defining: true,

    // The alignment is kept out of the HTML output and reaches the screen through classNameOf
    // below. Null means that none was chosen.
    addAttributes: () => ({ textAlignment: { default: null, rendered: false } }),

    // The three levels take h2, h3 and h4; other heading tags match none of these rules.
    parseHTML: () => [{ tag: element }],
    renderHTML: () => ['div', 0],

    addNodeView() {
      return textBlockView(this.editor, {
        element,
        label: `${texts}.title`,
        placeholder: `${texts}.text-format`,
        isMovable: true,
        duplicateTitle: 'extensions.toolbar.contextual-heading-toolbar.duplicate',
        // "center" gives "designer-text--center", while null adds no class.
        classNameOf: ({ attrs }) => (attrs.textAlignment ? `designer-text--${attrs.textAlignment}` : ''),
        Toolbar: HeadingToolbar,
      });
    },

    // The rule fires at the blank after the signs. For rank 2 it matches "## " at the start of a
    // block, but neither "# " nor "### ", so the ranks do not get in each other's way.
    addInputRules() {
      return [
        new InputRule({
          find: new RegExp(`^#{${rank}} $`),
          handler: ({ state: { tr, doc }, range }) => {
            // node(-1) is the parent of the block being typed in, and the two indexes enclose just
            // that block. In an infobox, which takes only infoboxContent, the answer is no: null
            // leaves the typing to the editor, and "# " stays as text.
            const place = doc.resolve(range.from);
            // Where no heading may stand, the signs stay what they are.
            if (!place.node(-1).canReplaceWith(place.index(-1), place.indexAfter(-1), this.type)) return null;
            // This has to come before setBlockType, which drops whatever the heading's content
            // rule does not allow, and a heading holds nothing but text.
            keepWordsFor(this.type, tr);
            // Once the signs are gone, range.from is a cursor position in the same block, so it
            // serves as both ends of the range to change.
            tr.delete(range.from, range.to).setBlockType(range.from, range.from, this.type);
          },
        }),
      ];
    },

    addKeyboardShortcuts() {
      return { Backspace: ({ editor }) => leaveEmptyHeading(editor, name) };
    },

    onCreate() {
      const { editor } = this;
      registerTextFormat(editor, { id: key, name: `${texts}.text-format`, order: rank, nodeName: name });
      registerInsertionRule(editor, {
        nodeName: name,
        isSplittable: true,
        onInsert: (position) => editor.commands.focus(position + 1),
      });
      // The library offers one heading only; the smaller ones are reached as text formats or by
      // typing their signs.
      if (name !== 'bigHeading') return;
      registerBlockLibraryEntry(editor, {
        type: name,
        label: `${texts}.block-library-label`,
        icon: <HeadingIcon />,
        order: 1,
      });
    },
  });
}

/** An empty heading turns back into a paragraph. */
function leaveEmptyHeading(editor: Editor, name: string): boolean {
  // All three headings bind Backspace, so the name decides which one answers. False passes the key
  // on to the next handler, which then deletes as usual.
  const { empty, $from } = editor.state.selection;
  if (!empty || $from.parent.type.name !== name || $from.parent.content.size > 0) return false;
  return editor.commands.setNode('paragraph');
}

/**
 * The keys are the stored values of textAlignment, and they end the class names and the text keys
 * too.
 */
const ALIGNMENTS = { left: <AlignLeftIcon />, center: <AlignCenterIcon />, right: <AlignRightIcon /> };
/** The tools for texts that headings take as well. */
const TOOLS = ['emoji', 'superscript', 'subscript'];

function HeadingToolbar({ editor, getPos, children }: TextToolbarProps) {
  // Text formats pass by their type, the other tools by their id. The first group stands in front
  // of the alignment buttons and the others behind them; with no group at all, the alignment and
  // the block's own tools still show.
  const [first, ...others] = getToolbarGroups(editor, (tools) =>
    tools.filter((tool) => tool.type === 'text-format' || TOOLS.includes(tool.id)),
  );
  return (
    <ToolbarWrapper data-testid="heading-toolbar" aria-label={designerText('extensions.toolbar.label')}>
      {first && <ToolGroup editor={editor} {...first} />}
      {Object.entries(ALIGNMENTS).map(([textAlignment, icon]) => (
        <ToolbarItemButton
          key={textAlignment}
          icon={icon}
          title={`extensions.text-alignment.toolbar.text-align-${textAlignment}`}
          onClick={() => setNodeAttributes(editor, getPos(), { textAlignment })}
        />
      ))}
      {others.map((group) => (
        <ToolGroup key={group.name} editor={editor} {...group} />
      ))}
      {first && <ToolbarDivider />}
      {children}
    </ToolbarWrapper>
  );
}
