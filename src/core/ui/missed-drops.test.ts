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
