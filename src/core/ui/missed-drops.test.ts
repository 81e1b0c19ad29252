import { beforeAll, expect, test } from 'vitest';
import { catchMissedDrops } from './missed-drops';

beforeAll(catchMissedDrops);

test.each([
  ['a file', new File(['x'], 'x.png'), true],
  ['a text', 'x', false],
])('%s that misses its place is kept from the browser: %s', (_what, item, isKept) => {
  const dataTransfer = new DataTransfer();
  if (item instanceof File) dataTransfer.items.add(item);
  else dataTransfer.items.add(item, 'text/plain');
  for (const type of ['dragover', 'drop']) {
    const event = new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer });
    document.body.dispatchEvent(event);
    expect(event.defaultPrevented).toBe(isKept);
  }
});

test('a field for files takes them, also in the shadow of a plugin', () => {
  const host = document.body.appendChild(document.createElement('div'));
  const field = host.attachShadow({ mode: 'open' }).appendChild(document.createElement('input'));
  field.type = 'file';
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File(['x'], 'x.png'));
  const event = new DragEvent('drop', { bubbles: true, cancelable: true, composed: true, dataTransfer });
  field.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(false);
  host.remove();
});
