/*
 * Checks which toolbar rows `toolbarOf` gives for a field's options, the flags that are on and the
 * device. The table covers the desktop; a test of its own covers the phone.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { ContentMode } from './ContentMode';
import type { RichTextFieldOptions } from './options';
import { toolbarOf } from './toolbar';

afterEach(() => {
  // `we` is a shared object that is changed directly, so restoring the mocks would not reset it
  // and the phone would leak into later tests.
  Object.assign(we, { mobile: false, compact: false });
  vi.restoreAllMocks();
});

const HISTORY = 'undo redo | bold italic underline strikethrough';
const MEDIA = 'image gallery video attachment';

// Each row holds the options, the flags that are on and the expected rows. The extended comment
// expects none, because the visibility rule comes before the one for extended fields. The article
// has the animation flag on and still shows no animation button, because its widgets button is
// enabled.
test.each<[RichTextFieldOptions, string[], string[]]>([
  [{ contentMode: ContentMode.Comment, extended: true }, [], []],
  [{ preview: true }, [], []],
  [{ contentMode: ContentMode.TutorialPage }, [], [`${HISTORY} | bullist numlist | hyperlink video`]],
  [{}, [], [`${HISTORY} | bullist numlist | blockquote | hyperlink | code | ${MEDIA}`]],
  [
    { contentMode: ContentMode.UpdatePost },
    ['PREVIEW_TOOLBAR_MEDIA_REWORK'],
    [`${HISTORY} | bullist numlist | blockquote | hyperlink | media-dropdown-button`],
  ],
  [
    { contentMode: ContentMode.ArticlePost, enableWidgetsToolbarButtons: true },
    ['JOYFUL_ANIMATIONS'],
    [
      `${HISTORY} | h1 h2 h3 | removeformat | bullist numlist | blockquote | hyperlink table | ${MEDIA} | code | reactwidgets-widgets-button`,
    ],
  ],
  [
    { contentMode: ContentMode.JourneyPost },
    ['ANCHOR_LINK_PLUGIN'],
    [
      `${HISTORY} | h1 h2 h3 | alignleft aligncenter alignright alignjustify | forecolor backcolor removeformat | bullist numlist | indent outdent | blockquote hr | hyperlink anchor table | ${MEDIA} | visualblocks code | reactwidgets-widgets-button | reactwidgets-sections-button`,
      'sectionsToolbar',
    ],
  ],
])('%o with the flags %o has the toolbar for it', (options, flags, expected) => {
  // A flag that the row does not list counts as off.
  vi.spyOn(FlagMgr, 'has').mockImplementation((name) => flags.includes(name));
  expect(toolbarOf(options)).toEqual(expected);
});

test('a phone has the few buttons that fit, also for a page', () => {
  // The rule for phones stands before the one for pages, so a static page gets one row here and no
  // `sectionsToolbar`.
  Object.assign(we, { mobile: true, compact: true });
  const buttons = 'bold italic underline bullist numlist blockquote hyperlink image video';
  expect(toolbarOf({ contentMode: ContentMode.StaticPage })).toEqual([buttons]);
});
