/*
 * Checks when a draft ends: once its text has been sent, and only if the field still holds that
 * text. The first test lets the answer arrive after the form has been left and opened again, the
 * second lets another tab do the sending. Both look at the stored draft as well as at the text in
 * the field.
 */
import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { AppStorage } from '@/core/storage';
import { AppProviders } from '@/design/shared/AppProviders';
import { draftOf, getDraft } from '../document/drafts';
import { documentText, type ReviewDocument } from '../document/reviewDocument';
import { useDraft } from './useDraft';

/**
 * The ids are fixed, so equal words make equal documents.
 */
const written = (value: string): ReviewDocument => ({
  blocks: { p: { type: 'paragraph', children: ['t'] }, t: { type: 'text', config: { value } } },
  content: ['p'],
});

test.each([
  ['ends with it', written('Half a remark'), null],
  ['stays where somebody has come back and written on', written('Half a remark, and more'), true],
])('what was written before a late answer %s', async (_, text, stays) => {
  const open = () => renderHook(() => useDraft('post', 'place'), { wrapper: AppProviders });
  // Held open by hand, so that the form can close, reopen and be written in before the platform
  // answers.
  const answer = Promise.withResolvers<void>();
  const first = await open();
  await first.act(() => first.result.current.write(written('Half a remark')));
  await first.act(() => first.result.current.send(() => answer.promise));
  // The form that sent the text is gone by the time of the answer, so the second one has to learn
  // of it through onDraftEnd.
  await first.unmount();
  const second = await open();
  await second.act(() => second.result.current.write(text));
  await second.act(() => answer.resolve());
  // In the first row stays is null, and so is the expected draft; in the second the expression
  // gives the longer text.
  expect(getDraft('place')).toEqual(stays && text);
  expect(documentText(second.result.current.document)).toBe(stays ? documentText(text) : '');
});

test.each([
  ['goes from the field', 'Half a remark', ''],
  ['leaves another text there', 'Something else', 'Something else'],
])('what another tab has sent %s', async (_, shown, left) => {
  const { result, act } = await renderHook(() => useDraft('post', 'place'), { wrapper: AppProviders });
  await act(() => result.current.write(written(shown)));
  // Taken before the event, it belongs to the old field, whose last written key is that of the
  // shown text. Called again below with the same text, it returns early; otherwise it would store
  // the draft anew.
  const { write: tellOnceMore } = result.current;
  // Browsers send storage events to the other documents only, so the test empties the item and
  // dispatches the event itself.
  AppStorage.setItem(draftOf('place'), null);
  const key = AppStorage.getPrefixedKey(draftOf('place'));
  const oldValue = JSON.stringify(written('Half a remark'));
  await act(() => void dispatchEvent(new StorageEvent('storage', { key, oldValue, newValue: null })));
  expect(documentText(result.current.document)).toBe(left);
  // The field that goes tells of its text once more.
  await act(() => tellOnceMore(written(shown)));
  expect(getDraft('place')).toBeNull();
});
