/*
 * Draws an image node and lets people crop it in place. The url and the transformations live in
 * the node, while local state holds just the loaded picture's size and the wish to crop. The size
 * comes from the load event and unlocks the crop button; a confirmed region is written to the
 * node, and the picture is then shown through getTransformedUrl.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { useState } from 'react';
import type { Size } from '@/core/images';
import { onDemand } from '@/core/react/onDemand';
import { CropIcon } from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { ToolbarItemButton } from '../../frames/tools';
import { designerText } from '../../texts';
import { ALT_TEXT_LIMIT } from './AddCaptionDialog';
import { MediumBlock } from './MediumBlock';
import {
  type CropRegion,
  type MediaOptions,
  type Medium,
  useFileKey,
  useIsSelected,
  useMedium,
} from './medium';
import { MediaLoadingPlaceholder, MediaSettings, MediumText } from './parts';

/**
 * The dynamic import keeps the cropper and its library out of this module's static imports.
 */
const ImageCrop = onDemand(async () => (await import('./ImageCrop')).ImageCrop);

/**
 * A new file key remounts the block, so the size and crop wish of one file do not carry over to
 * the next.
 */
export const ImageNodeView = (props: NodeViewProps) => (
  <NodeViewWrapper className="designer-block">
    <ImageBlock key={useFileKey(props)} {...props} />
  </NodeViewWrapper>
);

function ImageBlock(props: NodeViewProps) {
  const { editor, node, getPos, extension } = props;
  const medium = useMedium(props);
  const isSelected = useIsSelected(props);
  const [size, setSize] = useState<Size>();
  const [wantsCrop, setWantsCrop] = useState(false);
  // Setting state during render makes React render again at once, and the condition is then false,
  // so this cannot loop. Clearing the wish means that selecting the picture again does not reopen
  // the cropper.
  if (wantsCrop && !isSelected) setWantsCrop(false);
  const isCropping = wantsCrop && isSelected && size !== undefined;

  const { url, transformations, altText } = node.attrs;
  const { getTransformedUrl }: MediaOptions = extension.options;
  // While cropping, the untransformed picture is shown, because the region is measured against the
  // whole of it. Without a getTransformedUrl option a saved crop has no effect on what is shown.
  const isCropped = !isCropping && url && transformations?.crop && getTransformedUrl;
  const shownUrl = isCropped ? getTransformedUrl(url, transformations) : url;
  const confirmCrop = (crop: CropRegion) => {
    // The spread keeps the other transformations and replaces just the crop.
    setNodeAttributes(editor, getPos(), { transformations: { ...transformations, crop } });
    setWantsCrop(false);
  };
  const picture = <LoadedImage url={shownUrl} altText={altText || medium.fileName} onSize={setSize} />;
  return (
    <MediumBlock
      {...props}
      {...{ medium, isSelected }}
      hasHandles={isCropping}
      renderSettings={() => <ImageSettingsPanel {...props} medium={medium} />}
      tools={
        <ToolbarItemButton
          icon={<CropIcon />}
          title="extensions.image.media-toolbar.crop"
          isActive={isCropping}
          disabled={!size}
          onClick={() => setWantsCrop(!isCropping)}
        />
      }
    >
      {isCropping ? (
        <ImageCrop initialCrop={transformations?.crop} size={size} onConfirm={confirmCrop}>
          {picture}
        </ImageCrop>
      ) : (
        picture
      )}
    </MediumBlock>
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
          // These are the pixels of whichever url is on show, so the size is reported anew when
          // another one loads.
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
