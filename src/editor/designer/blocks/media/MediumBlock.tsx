/*
 * The shared shell around a picture or film. The content, an upload state around a figure with its
 * caption, is built once and then placed in one of two layouts: a BlockFrame with a toolbar, or a
 * plain box with a menu inside the figure. Callers supply the picture, the settings panel and any
 * further tools.
 */
import type { NodeViewProps } from '@tiptap/react';
import type { ReactNode } from 'react';
import { cx } from '@/design/system';
import { isFullscreen } from '../../editing';
import { BlockFrame } from '../../frames/BlockFrame';
import { OptionsButton } from '../../frames/OptionsButton';
import { deleteBlock } from '../../frames/tools';
import { designerText } from '../../texts';
import { MediumMenu, type RenderPreview } from './MediumMenu';
import type { Medium } from './medium';
import { MediaToolbar, UploadState } from './parts';

interface MediumBlockProps extends NodeViewProps {
  medium: Medium;
  isSelected: boolean;
  /**
   * Reaches MediumMenu through the spread of the props, so it matters only in the layout without a
   * frame.
   */
  renderPreview?: RenderPreview;
  renderSettings: () => ReactNode;
  /** The block's own buttons. */
  tools?: ReactNode;
  /** The picture has handles at its edge, which stay free. */
  hasHandles?: boolean;
  /** The picture or film itself. */
  children: ReactNode;
}

/** A picture or film with its caption: in a frame with tools, or with a menu in compact designers. */
export function MediumBlock(props: MediumBlockProps) {
  const { editor, node, getPos, medium, isSelected, hasHandles } = props;
  // The type name becomes part of text keys and the test id, so a new kind of node needs texts
  // under its own name.
  const kind = node.type.name;
  // Decides both the wrapper and the menu, so a block has either the toolbar or the menu, not
  // both.
  const hasFrame = isFullscreen(editor);
  const content = (
    <UploadState
      uploadStatus={medium.uploadStatus}
      a11yDescription={designerText(`a11y.${kind}.screen-reader.loading`)}
      onDismiss={() => deleteBlock(props)}
    >
      <figure className="designer-medium">
        {props.children}
        {node.attrs.caption && <figcaption>{node.attrs.caption}</figcaption>}
        {!hasFrame && (
          <MediumMenu {...props}>
            <OptionsButton aria-label={designerText('extensions.media.options-menu.trigger-button-title')} />
          </MediumMenu>
        )}
      </figure>
    </UploadState>
  );
  if (!hasFrame) {
    return <div className={cx('designer-compact-medium', isSelected && 'designer-selected')}>{content}</div>;
  }
  // While the picture has handles, the frame gives up its highlight on selection and gets a flyout
  // offset of 12.
  return (
    <BlockFrame
      editor={editor}
      node={node}
      getPos={getPos}
      data-testid={`${kind}-node-view-fullscreen`}
      label={designerText(`extensions.${kind}.attachment.default-name`)}
      isDraggable
      isHighlightedWhenSelected={!hasHandles}
      flyoutOffset={hasHandles ? 12 : undefined}
      renderToolbar={() => (
        <MediaToolbar
          editButtonTitle={`extensions.${kind}.media-toolbar.edit`}
          onDelete={() => deleteBlock(props)}
          renderSettings={props.renderSettings}
        >
          {props.tools}
        </MediaToolbar>
      )}
    >
      {content}
    </BlockFrame>
  );
}
