import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { AppProviders } from '@/design/shared/AppProviders';
import { getDraft } from '../document/drafts';
import type { ReviewDocument } from '../document/reviewDocument';
import { useDraft } from './useDraft';

const written = (value: string): ReviewDocument => ({
  blocks: { p: { type: 'paragraph', children: ['t'] }, t: { type: 'text', config: { value } } },
  content: ['p'],
});

test.each([
  ['ends with it', written('Half a remark'), null],
  ['stays where somebody has come back and written on', written('Half a remark, and more'), true],
])('what was written before a late answer %s', async (_, text, stays) => {
  const open = () => renderHook(() => useDraft('post', 'place'), { wrapper: AppProviders });
  const answer = Promise.withResolvers<void>();
  const first = await open();
  await first.act(() => first.result.current.write(written('Half a remark')));
  await first.act(() => first.result.current.send(() => answer.promise));
  await first.unmount();
  const second = await open();
  await second.act(() => second.result.current.write(text));
  await second.act(() => answer.resolve());
  expect(getDraft('place')).toEqual(stays && text);
});
