/*
 * Puts the comment field on a page in a real browser and follows it through the moments around the
 * arrival of the rich editor: writing in the plain area, the handover, and writing on in the
 * editor. Each test begins with open(), acts through the keyboard or the field itself, and
 * compares the stored markup. A hidden textarea is the sign that the editor has taken over. Where
 * a test needs the editor late, never or broken, it replaces prepareEditing before it calls
 * open().
 */
import { createRef } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { FlagMgr } from '@/core/flags';
import { type CommentField, CommentTextField } from '@/interactions/comments/CommentTextField';
import { readComment } from '@/interactions/comments/storedComment';
import { ContentBlockRegistry } from '@/pages/blocks/registry';

/**
 * Shared by the whole module and settled once. A promise cannot be made pending again, so a second
 * test that wants to hold the editor back needs a promise of its own.
 */
const ready = Promise.withResolvers<void>();

beforeEach(() => {
  vi.spyOn(FlagMgr, 'has').mockReturnValue(false);
  vi.spyOn(FlagMgr, 'hasOne').mockReturnValue(true);
});
// This puts the real prepareEditing back, so an editor that is held back or refused in one test
// still comes in the next.
afterEach(() => vi.restoreAllMocks());

async function open(defaultValue = '') {
  const ref = createRef<CommentField>();
  const onInput = vi.fn();
  const { container, unmount } = await render(
    <div className="page" style={{ position: 'relative' }}>
      <CommentTextField
        ref={ref}
        defaultValue={defaultValue}
        defaultHeight={60}
        placeholder="What do you think?"
        onFocus={vi.fn()}
        onInput={onInput}
      />
    </div>,
  );
  // The takeover fills the editor before it hides the area, so once this is true, field.value is
  // already answered by the editor.
  const hasEditor = () => container.querySelector('textarea')?.hidden === true;
  return { field: ref.current as CommentField, onInput, container, hasEditor, unmount };
}

test('whoever writes while the editor comes goes on writing in it, without losing a blank', async () => {
  vi.spyOn(ContentBlockRegistry, 'prepareEditing').mockReturnValue(ready.promise);
  const { field, onInput, container, hasEditor } = await open();
  expect(container.querySelector('iframe')).toBeNull();
  await userEvent.click(container.querySelector('textarea') as Element);
  await userEvent.keyboard('One{Enter}two and{ArrowLeft}{ArrowLeft}{ArrowLeft}');
  await vi.waitFor(() => expect(container.querySelector('.editor-field')).not.toBeNull());
  await userEvent.keyboard('or ');
  expect(field.value).toBe('<p>One</p><p>two or and</p>');
  ready.resolve();
  await vi.waitFor(() => expect(hasEditor()).toBe(true));
  // What Safari makes of a key that was pressed in that moment.
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'e', bubbles: true }));
  // The "e" went to the page, not into the editor. It counts because the takeover listens on the
  // document for a while and inserts such keys itself, so "e" and "ven " have to meet as "even ".
  await userEvent.keyboard('ven ');
  expect(field.value).toBe('<p>One</p><p>two or even and</p>');
  // Forgets the calls that came before, so that the next one can only stem from a key in the
  // editor.
  onInput.mockClear();
  await userEvent.keyboard('x');
  expect(onInput).toHaveBeenCalled();
});

test('a field in which nothing stands yet says what it is for, also once the editor has come', async () => {
  const { container, hasEditor } = await open();
  await userEvent.click(container.querySelector('textarea') as Element);
  await vi.waitFor(() => expect(hasEditor()).toBe(true));
  const frame = container.querySelector('iframe')?.contentWindow as Window;
  // The hint is drawn by CSS before the body and is no part of the text. The computed value
  // includes the quotation marks, and is "none" once there is no hint.
  const hint = () => frame.getComputedStyle(frame.document.body, '::before').content;
  expect(hint()).toBe('"What do you think?"');
  await userEvent.keyboard('Yes');
  await vi.waitFor(() => expect(hint()).toBe('none'));
});

test('a blank at the end of a line has its letter after it', async () => {
  const { field, container, hasEditor } = await open();
  await userEvent.click(container.querySelector('textarea') as Element);
  await userEvent.keyboard('One ');
  await vi.waitFor(() => expect(hasEditor()).toBe(true));
  await userEvent.keyboard('two');
  // The markup "One" lacks the typed blank: the caret belongs behind 4 letters, but there are 3.
  // The takeover makes up for the difference with a no-break blank, which may still be one in the
  // value.
  expect(field.value.replace('&nbsp;', ' ')).toBe('<p>One two</p>');
});

test('a comment that is changed keeps its mentions', async () => {
  const stored = '<p>Hi <mention-block user-id="1" label="@Ann">@Ann</mention-block></p>';
  const { field, hasEditor } = await open(stored);
  expect(field.value).toBe(stored);
  field.focus();
  await vi.waitFor(() => expect(hasEditor()).toBe(true));
  expect(field.value).toBe(stored);
});

test.each([
  ['in the name', 5],
  ['behind it', 7],
])('whoever begins %s of a colleague loses neither the name nor a letter', async (_, caret) => {
  const mention = '<mention-block user-id="1" label="@Ann">@Ann</mention-block>';
  const { field, container, hasEditor } = await open(`<p>Hi ${mention}</p>`);
  const area = container.querySelector('textarea') as HTMLTextAreaElement;
  area.focus();
  area.setSelectionRange(caret, caret);
  await vi.waitFor(() => expect(hasEditor()).toBe(true));
  await userEvent.keyboard('x');
  expect(field.value).toBe(`<p>Hi ${mention}x</p>`);
});

test('a mention outlives what is written before the editor comes', async () => {
  vi.spyOn(ContentBlockRegistry, 'prepareEditing').mockReturnValue(new Promise(() => {}));
  const mention = (name: string) =>
    `<mention-block user-id="${name}" label="@${name}">@${name}</mention-block>`;
  const { field } = await open(`<p>${mention('Ann')} ${mention('Ann-Lena Lee')}</p>`);
  field.focus();
  await userEvent.keyboard(' @Anna{Enter}a<b');
  expect(field.value).toBe(`<p>${mention('Ann')} ${mention('Ann-Lena Lee')} @Anna</p><p>a&lt;b</p>`);
});

test.each([
  ['at the end', 'One two three', 'One two three!', '<p>One <b>two</b> three!</p>'],
  ['in a word', 'One two three', 'One twos three', '<p>One <b>twos</b> three</p>'],
  ['as a line', 'One two three', 'One t\nwo three', '<p>One <b>t</b></p><p><b>wo</b> three</p>'],
  ['all', 'One two three', 'Four', '<p>Four</p>'],
  ['nothing', 'One two three', '', ''],
])('formatting outlives what is changed before the editor comes: %s', (_, before, after, expected) => {
  // Works on the stored comment without a field: its plain text goes out, the changed text comes
  // back, and the formatting is fitted to it. A line break inside the bold word closes and reopens
  // both the paragraph and the bold part.
  const stored = readComment('<p>One <b>two</b> three</p>');
  expect([stored.text, stored.toMarkup(after)]).toEqual([before, expected]);
});

test('without the editor one goes on in the plain area', async () => {
  vi.spyOn(ContentBlockRegistry, 'prepareEditing').mockRejectedValue(new Error('offline'));
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  vi.spyOn(FlagMgr, 'has').mockImplementation((name) => name === 'HASHTAGS');
  const { field, container, hasEditor } = await open('<p>#1</p>');
  await userEvent.click(container.querySelector('textarea') as Element);
  await userEvent.keyboard(' One');
  // Only after the failure is reported does the test write on, so " #two a#b" shows that the area
  // still works afterwards.
  await vi.waitFor(() => expect(report).toHaveBeenCalled());
  await userEvent.keyboard(' #two a#b');
  const hashtag = '<hashtag-block label="two">#two</hashtag-block>';
  // With hashtags on, "#two" becomes a block. "#1" stays the text it was stored as, and "a#b" has
  // its sign inside a word.
  expect([field.value, hasEditor()]).toEqual([`<p>#1 One ${hashtag} a#b</p>`, false]);
});
