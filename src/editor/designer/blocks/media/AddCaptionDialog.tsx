/*
 * A modal form for a file's caption and, for pictures, its alt text. What is typed lives in local
 * state seeded from the props, and nothing reaches the caller until the footer button hands it to
 * onSave and then closes the dialog. Cancelling only calls onClose, so a dialog that stays mounted
 * still holds the unsaved text when it opens again.
 */
import { useState } from 'react';
import { ImageIcon, Modal, TextArea, TextInput } from '@/design/system';
import { designerText } from '../../texts';
import { splitFileName } from './medium';
import { FileBadge } from './parts';

interface AddCaptionDialogProps {
  kind: 'image' | 'video' | 'pdf';
  altText: string;
  caption: string;
  fileName: string;
  thumbnailUrl: string | undefined;
  isOpen: boolean;
  onClose: () => void;
  onSave: (texts: { caption: string; altText?: string }) => void;
}

export const ALT_TEXT_LIMIT = 200;

/** The texts that go with a file; pictures also have one for those who do not see them. */
export function AddCaptionDialog({
  kind,
  fileName,
  thumbnailUrl,
  isOpen,
  onClose,
  ...props
}: AddCaptionDialogProps) {
  // useState reads its argument on the first render only, so a later change of these props does
  // not reach the fields of a mounted dialog.
  const [altText, setAltText] = useState(props.altText);
  const [caption, setCaption] = useState(props.caption);
  const isImage = kind === 'image';
  return (
    <Modal
      title={designerText('extensions.media.add-caption.title')}
      isOpen={isOpen}
      onCancel={onClose}
      cancelButtonText={designerText('extensions.media.add-caption.cancel')}
      footerButtonText={designerText('extensions.media.add-caption.save')}
      onFooterButtonClick={() => {
        // For a video or PDF the altText key is left out rather than sent empty, so a caller that
        // merges the texts into existing attributes leaves that attribute alone.
        props.onSave(isImage ? { caption, altText } : { caption });
        onClose();
      }}
      scroll
    >
      <div className="designer-caption-dialog">
        <div className="designer-file-preview designer-file-preview__picture" data-testid="media-preview">
          {thumbnailUrl ? <img src={thumbnailUrl} alt={props.altText} draggable="false" /> : <ImageIcon />}
          <FileBadge extension={splitFileName(fileName).extension} />
        </div>
        <div>
          <TextInput
            width="100%"
            label={designerText('extensions.media.add-caption.caption.label')}
            description={designerText(`extensions.${kind}.add-caption.caption.description`)}
            value={caption}
            onChange={({ target }) => setCaption(target.value)}
          />
          {isImage && (
            <TextArea
              className="alt-text-area"
              label={designerText('extensions.media.add-caption.alt-text.label')}
              description={designerText('extensions.image.add-caption.alt-text.description')}
              limit={ALT_TEXT_LIMIT}
              value={altText}
              handleValueChange={({ target }) => setAltText(target.value)}
            />
          )}
        </div>
      </div>
    </Modal>
  );
}
