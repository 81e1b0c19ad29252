/*
 * Defines the divider block, its two views and the ways to insert it. It is registered as a quick
 * action in any case, but in the block library and the toolbar only if the options ask for it. A
 * fullscreen editor draws it in an ObjectBlock frame, other editors as a bare line with a floating
 * toolbar while selected. After an insertion, the registered rule sees to it that running text
 * follows the line and moves the cursor there.
 */
import { HorizontalRule } from '@tiptap/extension-horizontal-rule';
import { type NodeViewProps, NodeViewWrapper, ReactNodeViewRenderer } from '@tiptap/react';
import { useState } from 'react';
import { isFullscreen, isNodeSelected } from '../../editing';
import { FrameToolbar } from '../../frames/FrameToolbar';
import { ToolbarWrapper, WholeBlockTools } from '../../frames/tools';
import { DividerIcon } from '../../icons';
import { isRunningText } from '../../managers/wholeBlock';
import {
  registerBlockLibraryEntry,
  registerInsertionRule,
  registerQuickActionBlock,
  registerToolbarItem,
} from '../../storages';
import { designerText } from '../../texts';
import { useEditorValue } from '../../useEditorValue';
import '../blocks.css';
import { ObjectBlock } from '../ObjectBlock';

interface DividerOptions {
  shouldAppearInBlockLibrary: boolean;
  shouldAppearInToolbar: boolean;
}

const TEXTS = 'extensions.divider';
const DUPLICATE = `${TEXTS}.contextual-toolbar.duplicate`;

/** A line between blocks. */
export const Divider = HorizontalRule.extend<DividerOptions>({
  name: 'divider',

  // Both entries are off unless the extension is configured otherwise. The parent's options are
  // not merged in, so these replace them.
  addOptions: () => ({ shouldAppearInBlockLibrary: false, shouldAppearInToolbar: false }),

  // With no parse rules, an hr element in pasted or loaded HTML does not become a divider through
  // this node.
  parseHTML: () => [],
  renderHTML: () => ['div'],

  addNodeView() {
    return ReactNodeViewRenderer(isFullscreen(this.editor) ? FramedDivider : CompactDivider);
  },

  onCreate() {
    const { editor, name, options } = this;
    const block = { type: name };
    const label = `${TEXTS}.block-library-label`;
    registerQuickActionBlock(editor, { id: name, block, label, preview: <DividerIcon /> });
    if (options.shouldAppearInBlockLibrary) {
      registerBlockLibraryEntry(editor, { type: name, label, icon: <DividerIcon />, order: 5 });
    }
    if (options.shouldAppearInToolbar) {
      registerToolbarItem(
        editor,
        {
          id: name,
          name: `${TEXTS}.toolbar`,
          order: 9,
          icon: <DividerIcon />,
          onClick: () => editor.commands.insert(block),
          isAvailable: () => editor.can().insert(block),
        },
        'layout',
      );
    }
    registerInsertionRule(editor, {
      nodeName: name,
      // The divider is a leaf of size 1, so the place behind it is position + 1. For a divider at
      // 10, a missing paragraph is inserted at 11 and the cursor goes to 12, one step past the
      // paragraph's opening and thus inside it.
      onInsert(position) {
        const behind = position + 1;
        const next = editor.state.doc.resolve(behind).nodeAfter;
        // One writes on after a line.
        if (!next || !isRunningText(next)) {
          editor.commands.insertContentAt(behind, { type: 'paragraph' });
        }
        editor.commands.focus(behind + 1);
      },
    });
  },
});

const FramedDivider = (props: NodeViewProps) => (
  <ObjectBlock
    {...props}
    label={`${TEXTS}.label`}
    duplicateTitle={DUPLICATE}
    toolbarTestId="divider-toolbar"
    className="designer-divider-frame"
  >
    <hr className="designer-divider" />
  </ObjectBlock>
);

/** In a plain field, which has no frames. */
function CompactDivider(props: NodeViewProps) {
  const { editor, node, getPos } = props;
  // Held as state and not as a ref: setting the element causes another drawing, in which the
  // toolbar receives the frame it is placed against.
  const [place, setPlace] = useState<HTMLElement | null>(null);
  // Goes through the editor because a change of selection leaves the node itself as it was.
  const isSelected = useEditorValue(editor, () => isNodeSelected(editor, getPos(), node.nodeSize));
  return (
    <NodeViewWrapper data-testid="divider" className="designer-divider-place">
      <div ref={setPlace}>
        <hr className={`designer-divider${isSelected ? ' designer-divider--selected' : ''}`} />
      </div>
      {isSelected && (
        <FrameToolbar editor={editor} frame={place} placement="top-start" distance={8} padding={8}>
          <ToolbarWrapper aria-label={designerText(`${TEXTS}.label`)}>
            <WholeBlockTools {...props} duplicateTitle={DUPLICATE} />
          </ToolbarWrapper>
        </FrameToolbar>
      )}
    </NodeViewWrapper>
  );
}
