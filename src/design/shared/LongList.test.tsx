/*
 * Checks in a real browser that a long list draws only the rows near the visible part, yet loses
 * neither typed text nor a stop of the keyboard, and that one broken entry leaves its neighbours
 * alone. Two tests share a thousand entries, enough for rows to be left out; the third takes
 * three, which are drawn at once.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { LongList } from './LongList';

const entries = Array.from({ length: 1000 }, (_, index) => ({ id: `${index}` }));

test('of a thousand rows few are drawn; what is written stays, and the keyboard misses none', async () => {
  const { container } = await render(
    <div data-testid="list" style={{ height: 400, overflow: 'auto' }}>
      <LongList entries={entries} rowHeight={50}>
        {({ id }) => <input aria-label={id} style={{ display: 'block', height: 60, marginBlock: 5 }} />}
      </LongList>
    </div>,
  );
  const list = container.firstElementChild as HTMLElement;
  const field = (id: number) => list.querySelector<HTMLInputElement>(`[aria-label="${id}"]`);
  const drawn = () => list.querySelectorAll('input').length;
  await vi.waitFor(() => expect(field(3)).toBeTruthy());
  expect(drawn()).toBeLessThan(60);

  await userEvent.fill(field(3) as HTMLElement, 'Half a sentence');
  await userEvent.click(field(5) as HTMLElement);
  // At 50px a row this is about row 500. Row 3 stays because it was typed into and row 5 because
  // it has the focus; row 4 has neither and goes.
  list.scrollTop = 25_000;
  await vi.waitFor(() => expect(field(4)).toBeNull());
  expect(drawn()).toBeLessThan(60);
  expect(field(3)?.value).toBe('Half a sentence');

  // Row 6 is an empty placeholder by now: when focused it draws its field and passes the focus on.
  await userEvent.tab();
  expect(document.activeElement).toBe(field(6));
  await userEvent.tab({ shift: true });
  await userEvent.tab({ shift: true });
  expect(document.activeElement).toBe(field(4));
});

test('the keyboard also stops at a row in which there is nothing to press', async () => {
  const { container } = await render(
    <div style={{ height: 400, overflow: 'auto' }}>
      <LongList entries={entries} rowHeight={50}>
        {({ id }) => <p>{id}</p>}
      </LongList>
    </div>,
  );
  await vi.waitFor(() => expect(container.textContent).toContain('3'));
  // With no field to take the focus, the row itself takes it.
  await userEvent.tab();
  expect(document.activeElement?.textContent).toMatch(/^\d+$/);
});

test('an entry that cannot be drawn says so, and takes no other with it', async () => {
  const onError = vi.fn((event: Event) => event.preventDefault());
  window.addEventListener('error', onError);
  const { container } = await render(
    <LongList entries={entries.slice(0, 3)} rowHeight={50}>
      {({ id }) => {
        if (id === '1') throw new Error('Missing field');
        return <p>{id}</p>;
      }}
    </LongList>,
  );
  window.removeEventListener('error', onError);
  // Row 0, the text key in place of row 1, and row 2 run together.
  expect(container.textContent).toBe('0feed.error2');
  expect(onError).toHaveBeenCalled();
});
