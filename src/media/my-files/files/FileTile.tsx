/*
 * Draws a file as a tile with its picture, type, play time, title, date and menu. The tile is
 * memoised, and its presses and menu handlers come from `useFilePress`. If the caller passes
 * `dragFile`, the tile can also be dragged: pointer or focus first puts a separate drag image into
 * the page, and the start of the drag then hands that element to the browser.
 */
import type { Placement } from '@floating-ui/react';
import { type DragEvent, memo, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Badge, Checkbox, cx, FileIcon, Pill } from '@/design/system';
import { fileExtensionLabel, formatPlayTime } from '../../formats';
import { MimeTypeIcon } from '../../icons/MimeTypeIcon';
import type { MediaEntry } from '../../values';
import { useFileSelectionContext } from '../state/selection';
import { displayName, formatLibraryDate, gridThumbnailUrl, isFreshItem, truncateMiddle } from './display';
import { FileItemMenu } from './FileMenu';
import { type FilePressProps, useFilePress } from './useFilePress';

export type DragFile = (event: DragEvent, medium: MediaEntry) => void;

interface FileGridItemProps extends FilePressProps {
  isSelected: boolean;
  lastOpeningDate: number;
  menuPlacement: Placement;
  /** Where files can be dragged into a document. */
  dragFile?: DragFile;
}

/** A file as a tile. */
export const FileGridItem = memo((props: FileGridItemProps) => {
  const { medium, isSelected, lastOpeningDate, menuPlacement, dragFile } = props;
  const { press, menu } = useFilePress(props);
  const [isNear, setIsNear] = useState(false);
  // Empty until `isNear` has mounted the drag image. A drag that starts without it falls back to
  // the browser's own image.
  const dragImage = useRef<HTMLDivElement>(null);
  // One address serves both the tile and the drag image, and is worked out again only when
  // `medium` changes.
  const picture = useMemo(() => gridThumbnailUrl(medium), [medium]);
  const name = displayName(medium.fileName);
  const extension = fileExtensionLabel(medium.fileName);

  const onDragStart = (event: DragEvent) => {
    dragFile?.(event, medium);
    // The browser takes the drag image only during `dragstart`, and takes it as it is drawn at
    // that moment, so mounting it now would be too late. The offsets 0, 0 put its top left corner
    // at the pointer.
    if (dragImage.current) event.dataTransfer.setDragImage(dragImage.current, 0, 0);
  };
  // Added only together with `dragFile`, so a tile that cannot be dragged mounts no drag image.
  // React lets focus and blur bubble, so focus on the checkbox or the menu button counts as well.
  const near = {
    onPointerEnter: () => setIsNear(true),
    onPointerLeave: () => setIsNear(false),
    onFocus: () => setIsNear(true),
    onBlur: () => setIsNear(false),
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a tile
    // biome-ignore lint/a11y/useFocusableInteractive: the keyboard reaches its box and its menu
    <div
      role="gridcell"
      aria-selected={isSelected}
      className={cx('my-files-tile', isSelected && 'my-files-tile--selected')}
      {...press}
      {...(dragFile && { draggable: true, onDragStart, ...near })}
    >
      <div className="my-files-thumbnail" data-testid="grid-thumbnail">
        <FileThumbnail src={picture} alt={name} type={extension} />
        <span className="my-files-tile-checkbox">
          <Checkbox label={name} name={medium.id} checked={isSelected} onChange={nothing} />
        </span>
        <Pill variant="grey" className="my-files-tile-type" aria-label={extension}>
          {extension}
        </Pill>
        {Boolean(medium.duration) && (
          <span className="my-files-tile-duration">{formatPlayTime(medium.duration as number)}</span>
        )}
      </div>
      <div className="my-files-tile-info">
        <span className="my-files-tile-title">
          {isFreshItem(medium.created, lastOpeningDate) && <UploadCircle />}
          <span dir="auto" className="my-files-title" title={name}>
            {name}
          </span>
        </span>
        <span dir="auto" className="my-files-date">
          {formatLibraryDate(medium.updated ?? medium.created)}
        </span>
        <FileItemMenu menuPlacement={menuPlacement} {...menu} />
      </div>
      {isNear && <DragImage ref={dragImage} name={name} thumbnailUrl={picture} isSelected={isSelected} />}
    </div>
  );
});

/** The press on the tile chooses the file, wherever it lands. */
const nothing = () => {};

/** Marks what came while the library was open. */
export const UploadCircle = () => <span className="my-files-new" data-testid="blue-circle" />;

interface FileThumbnailProps {
  src?: string;
  alt: string;
  /** The extension that stands in for a missing picture. */
  type: string;
}

function FileThumbnail({ src, alt, type }: FileThumbnailProps) {
  // Keeps the address that failed, not a mere flag. When `src` changes, the comparison no longer
  // holds and the new picture gets its own attempt.
  const [failedSrc, setFailedSrc] = useState<string>();
  if (!src || src === failedSrc) return <MimeTypeIcon type={type} width={40} height={40} />;
  return <img src={src} alt={alt} draggable={false} decoding="async" onError={() => setFailedSrc(src)} />;
}

interface DragImageProps {
  ref: React.Ref<HTMLDivElement>;
  name: string;
  thumbnailUrl?: string;
  isSelected: boolean;
}

/** What hangs on the pointer. It has to be drawn before the drag begins, outside of what is seen. */
function DragImage({ ref, name, thumbnailUrl, isSelected }: DragImageProps) {
  // Read here and not in `FileGridItem` itself, so this subscription exists only while a drag
  // image is mounted and not for each tile of the grid.
  const { numberOfSelectedFiles } = useFileSelectionContext();
  // The dragged file counts even if it is not selected: two others selected and this one not give
  // 3, while this one among two selected gives 2. The badge appears from 2 on.
  const count = numberOfSelectedFiles + (isSelected ? 0 : 1);
  // Placed in the body, so that no container around the tile can clip it.
  return createPortal(
    <div ref={ref} aria-hidden="true" className="my-files-drag-image" data-testid="drag-image-wrapper">
      {thumbnailUrl ? <img src={thumbnailUrl} alt="" /> : <FileIcon />}
      {truncateMiddle(name, 20)}
      {count > 1 && <Badge variant="primary" position="topRight" value={count} />}
    </div>,
    document.body,
  );
}
