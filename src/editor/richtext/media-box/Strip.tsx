/*
 * Draws the items of a MediaBox as a sortable list and hands what the user does back to it.
 * Moving, editing and removing call the box, which sets a new list in its store, and the strip is
 * drawn again from that. The only state held here is whether sorting is switched on. Each item
 * carries its id in data-id, by which MediaBox.place finds the position of an element.
 */
import { KeyboardSensor, PointerSensor, useSensor, useSensors } from '@dnd-kit/core';
import { rectSortingStrategy, sortableKeyboardCoordinates, useSortable } from '@dnd-kit/sortable';
import { type PointerEvent, useLayoutEffect, useRef, useState } from 'react';
import { useObservableStore, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { background } from '@/core/ui/picture-elements';
import { cx } from '@/design/system/classes';
import { BinIcon, EditIcon } from '@/design/system/icons';
import { SortingArea } from '@/editor/utilities/SortingArea';
import { UploadPlaceholder } from '../UploadPlaceholder';
import type { MediaBox } from './MediaBox';
import { isPlaceholder, type MediaItem, type PlaceholderItem } from './mediaItem';

const TEXTS = 'editor.field.rich-text.plugin.mediabox';

/** The media in their order, which can be changed by dragging and by keyboard. */
export function Strip({ box }: { box: MediaBox }) {
  const texts = useTexts();
  const [items] = useObservableStore(box.items);
  // On mobile, sorting starts switched off and the button below turns it on. Elsewhere that button
  // is not drawn, so sorting stays on.
  const [isSorting, setSorting] = useState(!App.isMobile);
  // The class belongs to the element around this React tree, which the JSX here cannot reach. A
  // layout effect sets it before the browser paints.
  useLayoutEffect(() => {
    box.element.classList.toggle('draggable', App.isMobile && isSorting);
  }, [box, isSorting]);
  // A pointer must travel more than five pixels before a drag begins, so that a plain click on an
  // item does not start one.
  const sensors = useSensors(
    useSensor(ItemPointerSensor, { activationConstraint: { distance: 5 } }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  // The sorting area gets the whole list with its placeholders, because box.move counts positions
  // in that same list. A single item cannot be moved, and the button for sorting is left out for
  // it.
  return (
    <SortingArea
      items={items}
      onMove={(from, to) => box.move(from, to)}
      sensors={sensors}
      strategy={rectSortingStrategy}
      disabled={!isSorting}
    >
      {App.isMobile && items.length > 1 && (
        <button type="button" className="toggle-sorting" onClick={() => setSorting(!isSorting)}>
          {texts.get(`${TEXTS}.sorting.${isSorting ? 'off' : 'on'}`)}
        </button>
      )}
      {items.map((item) =>
        isPlaceholder(item) ? (
          <Placeholder key={item.id} {...item} />
        ) : (
          <Item key={item.id} item={item} box={box} canMove={isSorting && items.length > 1} />
        ),
      )}
    </SortingArea>
  );
}

/**
 * It does not call useSortable, so it cannot be taken and dragged itself. Its id is also a class,
 * which lets a class selector find it.
 */
const Placeholder = ({ id, progress }: PlaceholderItem) => (
  <div className={`placeholder ${id} item`} data-id={id}>
    <UploadPlaceholder store={progress} head={document.head} />
  </div>
);

function Item({ item, box, canMove }: { item: MediaItem; box: MediaBox; canMove: boolean }) {
  const texts = useTexts();
  // Kept beside the refs of the drag library because box.edit needs the element itself: after
  // cropping, the box reads the new picture from the img inside it.
  const element = useRef<HTMLDivElement | null>(null);
  const { attributes, listeners, setNodeRef, setActivatorNodeRef, transform, transition, isDragging } =
    useSortable({ id: item.id });
  const { type, preview, src, title, alt, width, height } = item;
  const isImage = type === 'img';
  const kind = texts.get(`${TEXTS}.${type}`);
  // Stands on the img for pictures and on the outer element for the rest. A size of 0 means that
  // none is known, and undefined leaves the attribute out.
  const data = {
    title,
    'data-url': src,
    'data-height': height || undefined,
    'data-width': width || undefined,
    'data-id': item.id,
  };
  // Only the shift is used, not the scaling that the library also offers, so an item keeps its own
  // size when it passes over one of another size.
  const move = transform && `translate(${transform.x}px, ${transform.y}px)`;
  // The helper gives a whole declaration, but a React style wants the value alone, so the property
  // name is cut off the front.
  const image = !isImage && preview ? background(preview).replace(/^background-image: /, '') : undefined;
  // Pictures can be edited except on mobile, videos everywhere, and attachments unless the app is
  // both mobile and compact.
  const canEdit = isImage ? !App.isMobile : type === 'video' || !(App.isMobile && App.isCompact);
  // The order of the attributes matters: role comes after the spread ones and so replaces the
  // button role of the drag library, since the item holds buttons of its own. A title that merely
  // repeats the address is not read out.
  return (
    // biome-ignore lint/a11y/useSemanticElements: no fields belong together here
    <div
      {...(canMove && { ...attributes, ...listeners })}
      {...(!isImage && data)}
      data-id={item.id}
      role="group"
      aria-label={title && title !== src ? `${kind}: ${title}` : kind}
      ref={(node) => {
        element.current = node;
        setNodeRef(node);
        // The keys of its buttons do not take it.
        setActivatorNodeRef(node);
      }}
      className={cx(
        isImage && 'media-box-thumb-figure-container',
        'item',
        `type-${isImage ? 'image' : type}`,
        !isImage && !preview && 'no-bg',
        isDragging && 'dragging',
      )}
      style={{ transform: move ?? undefined, transition, backgroundImage: image }}
    >
      {isImage && (
        <img className="media-box-thumb-figure" {...data} alt={alt ?? ''} src={preview} draggable={false} />
      )}
      {type === 'attachment' && !preview && <span className="name">{title}</span>}
      <span className="label">{kind}</span>
      <div className={`actions with-alt-text-for-update-post-images buttons-${canEdit ? 2 : 1}`}>
        {canEdit && (
          <button
            type="button"
            className="action-edit"
            aria-label={texts.get(`${TEXTS}.edit.label`)}
            onClick={() => element.current && box.edit(item, element.current)}
          >
            <EditIcon className="pointer-events-none" />
          </button>
        )}
        <button
          type="button"
          className="action-remove"
          aria-label={texts.get(`${TEXTS}.remove.label`)}
          onClick={() => box.remove(item)}
        >
          <BinIcon className="pointer-events-none" />
        </button>
      </div>
    </div>
  );
}

/** The buttons of an item are no place to take it by. */
class ItemPointerSensor extends PointerSensor {
  /**
   * The library asks these static activators whether an event may start a drag. The wrapper adds
   * one condition and leaves the rest to the original handler.
   */
  static override activators = PointerSensor.activators.map((activator) => ({
    ...activator,
    // With closest, a press on anything inside a button counts as well, and ".actions" covers the
    // gaps between the buttons. False means that no drag starts.
    handler: (event: PointerEvent, options: Parameters<typeof activator.handler>[1]) =>
      !(event.target as Element).closest('.actions, button') && activator.handler(event, options),
  }));
}
