import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { useState } from 'react';
import type { Size } from '@/core/images';
import { onDemand } from '@/core/react/onDemand';
import { CropIcon, cx } from '@/design/system';
import { isFullscreen, setNodeAttributes } from '../../editing';
import { BlockFrame } from '../../frames/BlockFrame';
import { OptionsButton } from '../../frames/OptionsButton';
import { deleteBlock, ToolbarItemButton } from '../../frames/tools';
import { designerText } from '../../texts';
import { ALT_TEXT_LIMIT } from './AddCaptionDialog';
import { MediumMenu } from './MediumMenu';
import { type CropRegion, type MediaOptions, type Medium, useIsSelected, useMedium } from './medium';
import { MediaLoadingPlaceholder, MediaSettings, MediaToolbar, MediumText, UploadState } from './parts';

const ImageCrop = onDemand(async () => (await import('./ImageCrop')).ImageCrop);

const TEXTS = 'extensions.image';

export const ImageNodeView = (props: NodeViewProps) => (
  <NodeViewWrapper className="designer-block">
    <ImageBlock key={props.node.attrs.mediumId} {...props} />
  </NodeViewWrapper>
);

function ImageBlock(props: NodeViewProps) {
  const { editor, node, getPos, extension } = props;
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  const [size, setSize] = useState<Size>();
  const [isDeleteHovered, setDeleteHovered] = useState(false);
  const [wantsCrop, setWantsCrop] = useState(false);
  if (wantsCrop && !isSelected) setWantsCrop(false);
  const isCropping = wantsCrop && isSelected && size !== undefined;

  const { url, transformations, caption, altText } = node.attrs;
  const { getTransformedUrl }: MediaOptions = extension.options;
  const isCropped = !isCropping && url && transformations?.crop && getTransformedUrl;
  const shownUrl = isCropped ? getTransformedUrl(url, transformations) : url;
  const confirmCrop = (crop: CropRegion) => {
    setNodeAttributes(editor, getPos(), { transformations: { ...transformations, crop } });
    setWantsCrop(false);
  };
  const picture = <LoadedImage url={shownUrl} altText={altText || medium.fileName} onSize={setSize} />;
  const content = (
    <UploadState
      uploadStatus={medium.uploadStatus}
      a11yDescription={designerText('a11y.image.screen-reader.loading')}
      onDismiss={() => deleteBlock(props)}
    >
      <figure className="designer-medium">
        {isCropping ? (
          <ImageCrop initialCrop={transformations?.crop} size={size} onConfirm={confirmCrop}>
            {picture}
          </ImageCrop>
        ) : (
          picture
        )}
        {caption && <figcaption>{caption}</figcaption>}
        {!isFullscreen(editor) && (
          <MediumMenu {...props} medium={medium}>
            <OptionsButton aria-label={designerText('extensions.media.options-menu.trigger-button-title')} />
          </MediumMenu>
        )}
      </figure>
    </UploadState>
  );

  if (!isFullscreen(editor)) {
    return <div className={cx('designer-compact-medium', isSelected && 'designer-selected')}>{content}</div>;
  }
  return (
    <BlockFrame
      editor={editor}
      getPosition={getPos}
      nodeSize={node.nodeSize}
      data-testid="image-node-view-fullscreen"
      label={designerText(`${TEXTS}.attachment.default-name`)}
      isDraggable
      isBorderCritical={isDeleteHovered}
      isHighlightedWhenSelected={!isCropping}
      // The handles at the lower edge stay free.
      flyoutOffset={isCropping ? 12 : undefined}
      renderToolbar={() => (
        <MediaToolbar
          editButtonTitle={`${TEXTS}.media-toolbar.edit`}
          onDelete={() => deleteBlock(props)}
          onDeleteHover={setDeleteHovered}
          renderSettings={() => <ImageSettingsPanel {...props} medium={medium} />}
        >
          <ToolbarItemButton
            icon={<CropIcon />}
            title={`${TEXTS}.media-toolbar.crop`}
            isActive={isCropping}
            disabled={!size}
            onClick={() => setWantsCrop(!isCropping)}
          />
        </MediaToolbar>
      )}
    >
      {content}
    </BlockFrame>
  );
}

interface LoadedImageProps {
  url: string | null;
  altText: string;
  onSize: (size: Size) => void;
}

/** A picture that shows once it is there. */
function LoadedImage({ url, altText, onSize }: LoadedImageProps) {
  const [isLoaded, setLoaded] = useState(false);
  return (
    <>
      {!isLoaded && (
        <MediaLoadingPlaceholder a11yDescription={designerText('a11y.image.screen-reader.loading')} />
      )}
      <img
        src={url ?? undefined}
        alt={altText}
        hidden={!isLoaded}
        draggable="false"
        data-testid="image"
        onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
          setLoaded(true);
          onSize({ width, height });
        }}
      />
    </>
  );
}

const ImageSettingsPanel = ({ medium, ...props }: NodeViewProps & { medium: Medium }) => (
  <MediaSettings
    data-testid="image-settings"
    fileName={medium.fileName}
    hasBadge
    preview={props.node.attrs.url && <img src={props.node.attrs.url} alt="" draggable="false" />}
  >
    <MediumText {...props} name="caption" />
    <MediumText {...props} name="altText" limit={ALT_TEXT_LIMIT} />
  </MediaSettings>
);
