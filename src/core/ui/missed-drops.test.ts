/*
 * Sends made-up drag events through the page and checks which of them the document listeners
 * cancel. Files and links are to be cancelled over plain ground, and left alone over a field that
 * takes them.
 */
import { beforeAll, expect, test } from 'vitest';
import { catchMissedDrops } from './missed-drops';

// Once is enough, as the listeners stay on the document for all the tests below.
beforeAll(catchMissedDrops);

test.each([
  ['a file', new File(['x'], 'x.png'), 'body', true],
  ['a text', 'text/plain', 'body', false],
  ['a link', 'text/uri-list', 'body', true],
  ['a link', 'text/uri-list', 'textarea', false],
])('%s (%s) that is dropped on a %s is kept from the browser: %s', (_what, item, place, isKept) => {
  const field = document.body.appendChild(document.createElement('textarea'));
  const dataTransfer = new DataTransfer();
  if (item instanceof File) dataTransfer.items.add(item);
  else dataTransfer.items.add('https://x.example/', item);
  // The browser asks at both events, so one left uncancelled would still let it act by itself.
  for (const type of ['dragover', 'drop']) {
    const event = new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer });
    document.querySelector(place)?.dispatchEvent(event);
    expect(event.defaultPrevented).toBe(isKept);
  }
  field.remove();
});

test('a field for files takes them, also in the shadow of a plugin', () => {
  const host = document.body.appendChild(document.createElement('div'));
  const field = host.attachShadow({ mode: 'open' }).appendChild(document.createElement('input'));
  field.type = 'file';
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File(['x'], 'x.png'));
  // Without `composed` the event would end at the shadow root and never reach the document.
  const event = new DragEvent('drop', { bubbles: true, cancelable: true, composed: true, dataTransfer });
  field.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(false);
  host.remove();
});
