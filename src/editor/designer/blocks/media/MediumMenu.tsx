/*
 * Opens a menu from the button passed as children and owns the dialogs behind it. A menu item only
 * records which dialog is open; the dialogs are rendered beside the menu, not inside it, so they
 * do not depend on its content staying on screen. Saved texts go straight to the node's
 * attributes, and removal goes through deleteBlock.
 */
import type { NodeViewProps } from '@tiptap/react';
import { type ReactNode, useState } from 'react';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  Divider,
  Modal,
} from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { deleteBlock } from '../../frames/tools';
import { designerText } from '../../texts';
import { AddCaptionDialog } from './AddCaptionDialog';
import type { Medium } from './medium';

/**
 * The menu owns this state; a preview only displays it and asks to be closed.
 */
export interface PreviewState {
  isOpen: boolean;
  onClose: () => void;
}

/** Shows the whole file, where that is possible. */
export type RenderPreview = (state: PreviewState) => ReactNode;

interface MediumMenuProps extends Pick<NodeViewProps, 'editor' | 'node' | 'getPos' | 'deleteNode'> {
  medium: Medium;
  /**
   * When given, it is called on each render, also with isOpen false, so it has to respect that
   * flag. When missing, the menu has no preview item.
   */
  renderPreview?: RenderPreview;
  /** The button that opens the menu. */
  children: ReactNode;
}

/** Preview, caption and removal of a file: in compact designers all that can be done with it. */
export function MediumMenu(props: MediumMenuProps) {
  const { editor, node, getPos, medium, renderPreview, children } = props;
  // One value serves both dialogs, so they cannot be open at the same time.
  const [openDialog, setOpenDialog] = useState<'caption' | 'preview'>();
  // Turns true on the first click and never back. The caption dialog is thus created from the
  // attributes as they are at that moment, not as they were when the menu first rendered.
  const [hasCaptionDialog, setHasCaptionDialog] = useState(false);
  const close = () => setOpenDialog(undefined);
  return (
    <>
      <ActionMenu placement="bottom-end">
        <ActionMenuTrigger>{children}</ActionMenuTrigger>
        <ActionMenuContent>
          {renderPreview && (
            <ActionMenuItem onClick={() => setOpenDialog('preview')}>
              {designerText('extensions.media.options-menu.preview')}
            </ActionMenuItem>
          )}
          <ActionMenuItem
            onClick={() => {
              // React batches the two updates, so the dialog is already open on its first render.
              setHasCaptionDialog(true);
              setOpenDialog('caption');
            }}
          >
            {designerText('extensions.media.options-menu.add-caption')}
          </ActionMenuItem>
          <Divider fullWidth padding={4} />
          <ActionMenuItem variant="critical" onClick={() => deleteBlock(props)}>
            {designerText('extensions.media.options-menu.remove')}
          </ActionMenuItem>
        </ActionMenuContent>
      </ActionMenu>
      {/* It keeps what was typed until the block is gone. */}
      {hasCaptionDialog && (
        <AddCaptionDialog
          kind={node.type.name as 'image' | 'video' | 'pdf'}
          altText={node.attrs.altText ?? ''}
          caption={node.attrs.caption ?? ''}
          fileName={medium.fileName}
          thumbnailUrl={medium.thumbnailUrl}
          isOpen={openDialog === 'caption'}
          onClose={close}
          onSave={(texts) => setNodeAttributes(editor, getPos(), texts)}
        />
      )}
      {renderPreview?.({ isOpen: openDialog === 'preview', onClose: close })}
    </>
  );
}

interface MediumPreviewProps extends PreviewState {
  fileName: string;
  'data-testid': string;
  /**
   * Travels with the test id in the rest props to the inner div, not to the modal.
   */
  children: ReactNode;
}

/** A file as large as a dialog allows. */
export const MediumPreview = ({ fileName, isOpen, onClose, ...content }: MediumPreviewProps) => (
  <Modal
    title={fileName}
    isOpen={isOpen}
    onCancel={onClose}
    showHeaderCancelButton
    cancelButtonText={designerText('extensions.media.preview.close')}
    hideFooter
  >
    <div className="designer-preview" {...content} />
  </Modal>
);
