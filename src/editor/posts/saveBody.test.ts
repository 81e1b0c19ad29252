/*
 * Checks what a save sends and what it is then said to have done, case by case from one table.
 * Rows vary a common base, so each shows just what makes it differ.
 */
import { expect, test } from 'vitest';
import { buildSaveBody } from './saveBody';

/**
 * Has no record and therefore counts as new: as long as `unpublishes` is false, the outcome is
 * `publish`.
 */
const base = { isPost: true, contents: {}, mayManage: true, unpublishes: false };
/**
 * `push` is one string that becomes the list `notificationChannels`; other keys, such as
 * `highlighted`, go into the body as they are.
 */
const settings = { push: 'push, email', highlighted: true };

test.each([
  [
    'a new post',
    { ...base, settings },
    { contents: {}, highlighted: true, published: true, notificationChannels: ['push', 'email'] },
    'publish',
  ],
  [
    'a new post that nobody is told of',
    base,
    { contents: {}, published: true, notificationChannels: [] },
    'publish',
  ],
  ['a contributor’s post', { ...base, mayManage: false }, { contents: {}, published: true }, 'publish'],
  ['a change', { ...base, record: { updated: '2027' } }, { contents: {} }, 'save'],
  // A post that was never changed would otherwise be published anew.
  [
    'a post taken back',
    { ...base, record: {}, unpublishes: true },
    { contents: {}, published: false, unpublished: null },
    'unpublish',
  ],
  [
    'a page',
    { ...base, isPost: false, record: { updated: '2027' }, additionalData: { showPageBackground: true } },
    { contents: {}, config: { showPageBackground: true } },
    'save',
  ],
])('%s', (_, saving, body, outcome) => {
  expect(buildSaveBody(saving)).toEqual({ body, outcome });
});
