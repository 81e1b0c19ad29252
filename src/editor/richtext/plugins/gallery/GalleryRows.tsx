/*
 * Shows the gallery's pictures as a table whose rows can be sorted, edited and removed, or a note
 * when there are none. It holds no list of its own: every action hands the caller a function that
 * turns the current list into the next one. Editing and removal go through dialogs that may stay
 * open for a while, so they find their picture again by id when they finish. Sorting moves an
 * entry from one position to another.
 */
import { arrayMove, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { useTexts } from '@/core/adapters';
import { ImageUtils } from '@/core/images';
import { BinIcon, DragHandleIcon, EditIcon, GhostButton, IconGhostButton, Tooltip } from '@/design/system';
import { cx } from '@/design/system/classes';
import { SortingArea } from '@/editor/utilities/SortingArea';
import type { PicturePart } from '@/media/fields/cropDialog';
import { ContentMode, hasMode } from '../../ContentMode';
import type { ListedImage } from './GalleryForm';
import { confirmRemoval, openImageDialog } from './imageDialog';

const TEXTS = 'editor.field.rich-text.plugin.image-gallery';
/**
 * The box, in pixels, within which the small picture is requested.
 */
const PREVIEW = { width: 100, height: 50 };

interface GalleryRowsProps {
  images: ListedImage[];
  contentMode?: ContentMode;
  /** Others may have arrived since this list was drawn. */
  change: (next: (images: ListedImage[]) => ListedImage[]) => void;
}

/** Pictures in these texts have an alternative text. */
const hasAltText = hasMode(ContentMode.ArticlePost, ContentMode.StaticPage);

/** The pictures in their order, which can be changed by dragging and by keyboard. */
export function GalleryRows({ images, contentMode, change }: GalleryRowsProps) {
  const texts = useTexts();
  // Header, table class and rows all follow this one value, so that their columns agree.
  const withAltText = hasAltText({ contentMode });
  // The dialog reports the changed fields, which are laid over the current picture with the same
  // id; fields it does not report keep their values. If that picture has been removed meanwhile,
  // nothing matches and the list keeps its entries.
  const edit = (image: ListedImage, part?: PicturePart) =>
    openImageDialog(image, {
      part,
      withAltText,
      withCrop: contentMode === ContentMode.ArticlePost,
      onChange: (changed) =>
        change((current) => current.map((each) => (each.id === image.id ? { ...each, ...changed } : each))),
    });
  // Goes by id because an address may occur twice: with the same file under ids 3 and 4, removing
  // 3 leaves 4 in place. Nothing changes until the removal is confirmed.
  const remove = ({ id }: ListedImage) =>
    confirmRemoval(() => change((current) => current.filter((each) => each.id !== id)));
  return (
    <div className="table-container">
      {images.length > 0 && (
        <SortingArea
          items={images}
          onMove={(from, to) => change((current) => arrayMove(current, from, to))}
          strategy={verticalListSortingStrategy}
        >
          <div className={cx('ma-table', withAltText && 'with-alt')}>
            <div className="ma-table-header">
              <div className="ma-table-cell drag" />
              <div className="ma-table-cell preview">{texts.get(`${TEXTS}.preview`)}</div>
              <div className="ma-table-cell title">{texts.get(`${TEXTS}.title`)}</div>
              {withAltText && <div className="ma-table-cell alt">{texts.get(`${TEXTS}.alt-text`)}</div>}
              <div className="ma-table-cell actions">{texts.get(`${TEXTS}.actions`)}</div>
            </div>
            {images.map((image) => (
              <Row
                key={image.id}
                image={image}
                withAltText={withAltText}
                edit={(part) => edit(image, part)}
                remove={() => remove(image)}
              />
            ))}
          </div>
        </SortingArea>
      )}
      {images.length === 0 && <p className="blank-slate">{texts.get(`${TEXTS}.blankslate`)}</p>}
    </div>
  );
}

interface RowProps {
  image: ListedImage;
  withAltText: boolean;
  /**
   * Without a part the dialog opens for the picture in general; the button for a missing
   * alternative text asks for that part directly.
   */
  edit: (part?: PicturePart) => void;
  remove: () => void;
}

/**
 * The whole row moves, but only its handle starts a drag: the listeners and the activator
 * reference sit on that button, so the other buttons and the text react as usual.
 */
function Row({ image, withAltText, edit, remove }: RowProps) {
  const texts = useTexts();
  // The id has to be the one the sorting area knows from its items, or the row could not be
  // matched to its place in the order.
  const { attributes, listeners, setNodeRef, setActivatorNodeRef, transform, transition, isDragging } =
    useSortable({ id: image.id });
  const { src, title, alt, label } = image;
  // Takes what follows the last slash: "a/cat.jpg" gives "cat.jpg". Without a slash the search
  // returns -1, so the cut starts at 0 and the whole text stays.
  const fileName = src.slice(src.lastIndexOf('/') + 1);
  // An empty title or label falls through to the next choice, so the tooltip and the spoken name
  // of the handle have a text even for an untitled picture. The small line below leaves the title
  // out, since that stands above it.
  const name = title || label || fileName;
  // Only the vertical part of the movement is applied, so a dragged row cannot slide sideways out
  // of the table. At rest there is no transform at all.
  return (
    <div
      ref={setNodeRef}
      className={cx('ma-table-row', isDragging && 'dragging')}
      data-image-src={src}
      style={{ transform: transform ? `translateY(${transform.y}px)` : undefined, transition }}
    >
      <div className="ma-table-cell drag">
        <button
          type="button"
          ref={setActivatorNodeRef}
          {...attributes}
          {...listeners}
          aria-label={texts.get(`${TEXTS}.move`, name)}
        >
          <DragHandleIcon />
        </button>
      </div>
      <div className="ma-table-cell preview">
        <figure data-testid="gallery-preview-image">
          <img
            alt={alt}
            title={title}
            src={ImageUtils.resizeImage(src, { ...PREVIEW, cMode: 'limit', adjustToRetina: true })}
          />
        </figure>
      </div>
      <div className="ma-table-cell title">
        <Tooltip content={name}>
          <span>{title}</span>
        </Tooltip>
        <small>{label || fileName}</small>
      </div>
      {withAltText && (
        <div className="ma-table-cell alt">
          {alt ? (
            <Tooltip content={alt}>
              <span>{alt}</span>
            </Tooltip>
          ) : (
            <GhostButton
              type="button"
              variant="secondary"
              data-testid="gallery-edit-alt-text"
              onClick={() => edit('altText')}
            >
              {texts.get(`${TEXTS}.create-alt-text`)}
            </GhostButton>
          )}
        </div>
      )}
      <div className="ma-table-cell actions">
        <IconGhostButton
          type="button"
          variant="secondary"
          className="edit-title"
          icon={<EditIcon />}
          title={texts.get(`${TEXTS}.edit-title`)}
          onClick={() => edit()}
        />
        <IconGhostButton
          type="button"
          variant="critical"
          className="remove-image"
          icon={<BinIcon />}
          title={texts.get(`${TEXTS}.remove-image`)}
          onClick={remove}
        />
      </div>
    </div>
  );
}
