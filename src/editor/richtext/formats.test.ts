/*
 * Runs the rich text field in a real browser and checks that what a button or key does to a word
 * survives being stored, loaded again and shown through the model that its readers get. Session
 * and flags are set up once, then open builds a field for each test, and read takes one word
 * through the whole round trip. The element that comes back goes to the check of the same name in
 * looks. A toolbar button named neither there nor in OTHERS makes the test fail.
 */
import type { Editor } from 'hugerte';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { CommentModel } from '@/interactions/comments/CommentModel';
import { PostModel } from '@/news/model/PostModel';
import type { PostRecord } from '@/news/model/records';
import { ContentMode } from './ContentMode';
import type { RichTextFieldOptions } from './options';
import { RichTextField } from './RichTextField';

/** What each button, or key where there are none, does to a word that is read. */
const looks: Record<string, (word: Element) => unknown> = {
  bold: (word) => Number(getComputedStyle(word).fontWeight) > 500,
  italic: (word) => getComputedStyle(word).fontStyle === 'italic',
  underline: (word) => hasLine(word, 'underline'),
  strikethrough: (word) => hasLine(word, 'line-through'),
  h1: (word) => word.closest('h1'),
  h2: (word) => word.closest('h2'),
  h3: (word) => word.closest('h3'),
  // Without a format the computed value is "start", so "left" shows up only where the alignment
  // has been stored.
  alignleft: (word) => getComputedStyle(word).textAlign === 'left',
  aligncenter: (word) => getComputedStyle(word).textAlign === 'center',
  alignright: (word) => getComputedStyle(word).textAlign === 'right',
  alignjustify: (word) => getComputedStyle(word).textAlign === 'justify',
  // Without a colour of its own the word has an empty inline value, which never equals the
  // computed one.
  forecolor: (word) => (word as HTMLElement).style.color === getComputedStyle(word).color,
  backcolor: (word) => getComputedStyle(word).backgroundColor !== 'rgba(0, 0, 0, 0)',
  bullist: (word) => word.closest('ul > li'),
  numlist: (word) => word.closest('ol > li'),
  indent: (word) => getComputedStyle(word.closest('p') as Element).paddingLeft === '40px',
  blockquote: (word) => word.closest('blockquote'),
  rtl: (word) => getComputedStyle(word).direction === 'rtl',
  ltr: (word) => getComputedStyle(word).direction === 'ltr',
};
/** They open something, or take back what others do. */
const OTHERS = [
  ...['undo', 'redo', 'removeformat', 'outdent', 'hr', 'hyperlink', 'table', 'image', 'gallery', 'video'],
  ...['attachment', 'visualblocks', 'code', 'more'],
];

/**
 * A line drawn by a parent is missing from the computed style of its children, so this climbs.
 * With a strong inside an underlined span, the strong has none and the span answers. A paragraph
 * is the last element asked.
 */
const hasLine = (word: Element, line: string): boolean =>
  getComputedStyle(word).textDecorationLine.includes(line) ||
  Boolean(word.parentElement && word.tagName !== 'P' && hasLine(word.parentElement, line));

const post = (contentType: string, content: string): string =>
  new PostModel({ id: 'p', contentType, contents: { en_US: { content } } } as unknown as PostRecord).content;

/**
 * Set by open, used by read, and disposed of after each test.
 */
let field: RichTextField | undefined;

// The order counts: the session is asked for after the sign-in, and the token for later requests
// is read from that session.
beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
  // Set before a field opens, because an editor asks for its flags when it is built.
  FlagMgr.setDeployedFlags(['editor_rtl_ltr_toolbar_switch', 'hashtags']);
});
afterEach(() => field?.dispose());

async function open(options: RichTextFieldOptions): Promise<Editor> {
  // This also clears away the readers that an earlier test has appended.
  document.body.innerHTML = '<div class="page"></div>';
  field = new RichTextField({ minHeight: 100, autoFocus: false, ...options });
  field.render(document.querySelector('.page') as HTMLElement);
  field.switchLanguage('en_US', true);
  // Until then there may be no editor to hand back.
  await vi.waitFor(() => expect(field?._initDone).toBe(true));
  return field._editor as Editor;
}

/** Stores a word after something was done to it, and opens it once more. Answers what its readers get. */
async function read(editor: Editor, act: () => unknown, show: (stored: string) => string): Promise<Element> {
  field?.setValue('<p>Word</p>');
  editor.focus();
  editor.selection.select(editor.dom.select('p')[0] as HTMLElement, true);
  await act();
  const stored = field?.getValue() ?? '';
  // Loading the stored text again shows whether the format also passes the way back into the
  // editor.
  field?.setValue(stored);
  // It has to hang in the document, or computed styles would be empty.
  const reader = document.body.appendChild(document.createElement('div'));
  reader.innerHTML = show(field?.getValue() ?? '');
  let word: Element = reader;
  // Goes down to the innermost element: for a paragraph with a strong in it, that is the strong.
  while (word.firstElementChild) word = word.firstElementChild;
  return word;
}

test.each([
  ['a text', 'articles', { contentMode: ContentMode.ArticlePost, extended: true }],
  ['an update', 'updates', { contentMode: ContentMode.UpdatePost }],
])('readers of %s see what each button does to a word', async (_, contentType, options) => {
  const editor = await open(options);
  const buttons = [...document.querySelectorAll<HTMLElement>('.tox-editor-header [data-mce-name]')];
  const formats = buttons.filter(({ dataset }) => !OTHERS.includes(dataset.mceName ?? ''));
  // Keeps the loop below from passing because hardly any buttons were found.
  expect(formats.length).toBeGreaterThan(6);
  for (const button of formats) {
    const name = button.dataset.mceName ?? '';
    // A split button is pressed on its main part, since its chevron is left out here.
    const target = button.querySelector<HTMLElement>('.tox-tbtn:not(.tox-split-button__chevron)') ?? button;
    const word = await read(
      editor,
      () => userEvent.click(target),
      (text) => post(contentType, text),
    );
    // The name is compared too, so that a failure tells which button it was.
    expect([name, Boolean(looks[name]?.(word)), word.textContent]).toEqual([name, true, 'Word']);
  }
});

test('readers of a comment see what its keys do to a word', async () => {
  const editor = await open({ contentMode: ContentMode.Comment });
  for (const [key, name] of [
    ['b', 'bold'],
    ['i', 'italic'],
    ['u', 'underline'],
  ] as const) {
    const word = await read(
      editor,
      () => userEvent.keyboard(`{Control>}${key}{/Control}`),
      (text) => new CommentModel({ id: 'c', text }).content,
    );
    expect([name, Boolean(looks[name]?.(word))]).toEqual([name, true]);
  }
  // It has no headings, and the editor shows none.
  await read(editor, () => userEvent.keyboard('{Alt>}{Shift>}1{/Shift}{/Alt}'), String);
  expect(field?.getValue()).toBe('<p>Word</p>');
});
