import {
  closestCenter,
  DndContext,
  type DndContextProps,
  type DragEndEvent,
  KeyboardSensor,
  PointerSensor,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import { SortableContext, type SortableContextProps, sortableKeyboardCoordinates } from '@dnd-kit/sortable';
import { useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';

const TEXTS = 'editor.field.rich-text.plugin.mediabox.sorting';

interface SortingAreaProps extends Pick<SortableContextProps, 'strategy' | 'disabled' | 'children'> {
  items: Array<{ id: string | number }>;
  onMove: (from: number, to: number) => void;
  /** What takes an item up, where that is no handle of its own. */
  sensors?: DndContextProps['sensors'];
}

/** Around items whose order changes by dragging and by keyboard. Screen readers hear where an item is. */
export function SortingArea({ items, onMove, sensors, ...context }: SortingAreaProps) {
  const texts = useTexts();
  const handleSensors = useSensors(
    useSensor(PointerSensor),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  const [isCarrying, setCarrying] = useState(false);
  useEffect(() => (isCarrying ? keepEscape() : undefined), [isCarrying]);
  const positionOf = (id?: string | number) => items.findIndex((item) => item.id === id);
  const end = ({ active, over }: DragEndEvent) => {
    setCarrying(false);
    if (over && over.id !== active.id) onMove(positionOf(active.id), positionOf(over.id));
  };
  const say = (key: string, id?: string | number) =>
    texts.get(`${TEXTS}.${key}`, positionOf(id) + 1, items.length);
  const announcements = {
    onDragStart: ({ active }: Pick<DragEndEvent, 'active'>) => say('start', active.id),
    onDragOver: ({ over }: Pick<DragEndEvent, 'over'>) => (over ? say('over', over.id) : undefined),
    onDragEnd: ({ over }: Pick<DragEndEvent, 'over'>) => (over ? say('end', over.id) : undefined),
    onDragCancel: ({ active }: Pick<DragEndEvent, 'active'>) => say('cancel', active.id),
  };
  return (
    <DndContext
      sensors={sensors ?? handleSensors}
      collisionDetection={closestCenter}
      onDragStart={() => setCarrying(true)}
      onDragEnd={end}
      onDragCancel={() => setCarrying(false)}
      accessibility={{
        announcements,
        screenReaderInstructions: { draggable: texts.get(`${TEXTS}.help`) },
      }}
    >
      <SortableContext items={items} {...context} />
    </DndContext>
  );
}

/** While an item is carried, Escape puts it back. The windows around it would close with all that is written there. */
function keepEscape(): () => void {
  const putBack = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopImmediatePropagation();
    // The area's sensors go by the code of a key and listen at the document, all others by its name.
    document.dispatchEvent(new KeyboardEvent('keydown', { code: 'Escape' }));
  };
  window.addEventListener('keydown', putBack, true);
  return () => window.removeEventListener('keydown', putBack, true);
}
