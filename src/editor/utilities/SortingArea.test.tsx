/*
 * Drives a sortable list inside a dialog by keyboard and checks whom Escape reaches: the carried
 * item first, the dialog after that.
 */
import { useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { SortingArea } from './SortingArea';

function Item({ id }: { id: string }) {
  // `attributes` brings `aria-pressed` only while this item is carried, and the test reads the
  // state from there.
  const { attributes, listeners, setNodeRef } = useSortable({ id });
  return (
    <button type="button" ref={setNodeRef} {...attributes} {...listeners}>
      {id}
    </button>
  );
}

test('Escape puts back what is carried, and only then closes the window around it', async () => {
  const [onMove, onClose] = [vi.fn(), vi.fn()];
  const items = [{ id: 'a' }, { id: 'b' }];
  const list = (
    <SortingArea items={items} onMove={onMove} strategy={verticalListSortingStrategy}>
      {items.map((item) => (
        <Item key={item.id} {...item} />
      ))}
    </SortingArea>
  );
  await render(<ModalContainer aria-label="List" onClose={onClose} render={() => list} />);
  const item = page.getByRole('button', { name: 'a' });
  item.element().focus();
  await userEvent.keyboard('[Space]');
  await expect.element(item).toHaveAttribute('aria-pressed', 'true');
  // The keys of what is carried count a moment later.
  await vi.waitFor(async () => {
    // Each attempt presses the key again, as the keyboard sensor starts to listen only after a
    // timeout. Until the item is down, `SortingArea` stops the event at the window.
    await userEvent.keyboard('{Escape}');
    expect(item.element()).not.toHaveAttribute('aria-pressed');
  });
  // Must stand before the next Escape, whose expected call would hide one that came too early.
  expect(onClose).not.toHaveBeenCalled();
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalled();
  expect(onMove).not.toHaveBeenCalled();
});
