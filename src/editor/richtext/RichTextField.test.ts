/*
 * Drives the rich text field in a real browser, with real keys and with uploads to a sandbox
 * server, and compares the markup it would store. Most tests call open(), which waits until the
 * editor can be used; those about the time before that call start() and go on at once. Both leave
 * the field in a shared variable, from which it is disposed after the test. Many expectations
 * first shorten widgets and pictures to a letter, so that the order of the blocks can be read.
 */
import type { Editor } from 'hugerte';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { WebFileHandle } from '@/native/files';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import { ContentMode } from './ContentMode';
import type { RichTextFieldOptions } from './options';
import { RichTextField } from './RichTextField';

/**
 * Holds just the field that was started last. A test that opens several in a row has to dispose of
 * the earlier ones itself.
 */
let opened: RichTextField | undefined;

// The order counts: signing in comes before asking for the session, and the token is read once the
// session is set, because the request builder takes it along when it is made.
beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
});
// start() renders into the first element with the class "page". Tests that need a scrolling page
// replace this body before they open a field.
beforeEach(() => {
  document.body.innerHTML = '<div class="page"></div>';
});
afterEach(() => {
  opened?.dispose();
  // A question that a test has left open would otherwise be found by the next test that looks for
  // a dialog.
  for (const button of document.querySelectorAll<HTMLElement>('.dialog .cancel-button')) button.click();
});

/** A field in whose editor one can write. */
async function open(html: string, options: RichTextFieldOptions = {}) {
  // The options come last, so contents given there replace the html of the first argument. That is
  // how a test opens several languages.
  const field = start({ contents: { en_US: html }, ...options });
  // The first one loads the editor.
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  const editor = field._editor as Editor;
  editor.focus();
  return { field, editor, body: editor.getBody() };
}

function start(options: RichTextFieldOptions): RichTextField {
  // Does not wait: the field that is returned may still be blocked and without an editor. Without
  // autoFocus the caret stays where each test puts it.
  const field = new RichTextField({ minHeight: 100, autoFocus: false, ...options });
  opened = field;
  field.render(document.querySelector('.page') as HTMLElement);
  field.switchLanguage('en_US', true);
  return field;
}

function placeCaret(editor: Editor, selector: string, atStart = false): void {
  // Selects what is inside the first match and collapses to one end of it. Without the third
  // argument that is the end, so the next letter follows the last one.
  editor.selection.select(editor.dom.select(selector)[0] as HTMLElement, true);
  editor.selection.collapse(atStart);
}

/**
 * The middle cell holds just a no-break blank, as an empty cell is stored. Its neighbours have a
 * letter each, so a test can see in which cell the caret has landed.
 */
const TABLE = '<table><tbody><tr><td>a</td><td>&nbsp;</td><td>c</td></tr></tbody></table>';
const WIDGET = '<div class="mceNonEditable">W</div>';
/**
 * Goes through the keyboard, so the focus has to be in the editor. Where it may be elsewhere, a
 * test calls the undo manager itself.
 */
const undo = () => userEvent.keyboard('{Control>}z{/Control}');

test('each letter counts at once, and undo takes back exactly what was written last', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  await userEvent.keyboard(' two');
  expect(field.getUpdatedContents()).toEqual({ en_US: '<p>One two</p>' });
  await userEvent.keyboard('{Enter}three');
  expect(field.getContents()).toEqual({ en_US: '<p>One two</p><p>three</p>' });
  // Two steps, as the new paragraph and the word in it count separately: the first takes "three"
  // back, the second the paragraph. The third takes " two", and then nothing may be left, not even
  // an empty step.
  await undo();
  await undo();
  expect(field.getValue()).toBe('<p>One two</p>');
  await undo();
  expect(field.getValue()).toBe('<p>One</p>');
  expect(editor.undoManager.hasUndo()).toBe(false);
});

test('what is written while the text is being saved is still to be saved', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  await userEvent.keyboard(' two');
  expect(field.getUpdatedContents()).toEqual({ en_US: '<p>One two</p>' });
  await userEvent.keyboard(' three');
  // Confirms what getUpdatedContents() handed out last, which was "One two". The word " three"
  // came after that, so it must still be reported as a change; the second round then confirms it
  // as well.
  field.applyChanges();
  expect(field.getUpdatedContents()).toEqual({ en_US: '<p>One two three</p>' });
  field.applyChanges();
  expect([field.hasChanged(), field.getContents()]).toEqual([false, { en_US: '<p>One two three</p>' }]);
});

test('whoever goes on after a while has begun a step of its own', async () => {
  const onValueChange = vi.fn();
  const { field, editor } = await open('<p>One</p>', { onValueChange });
  placeCaret(editor, 'p');
  await userEvent.keyboard(' two');
  // Waits until the field has reported the value by itself. What is typed from then on is a new
  // step, so one undo takes " three" and leaves " two".
  await vi.waitFor(() => expect(onValueChange).toHaveBeenLastCalledWith('<p>One two</p>'));
  await userEvent.keyboard(' three');
  await undo();
  expect(field.getValue()).toBe('<p>One two</p>');
});

test('what gets its height late stays in sight with all that follows', async () => {
  const { editor, body } = await open('<p>One</p><p>Two</p>');
  // The attribute keeps this element out of the stored markup. So the content grows without any
  // change of the text, and the editor must notice the new height all the same.
  const late = editor.dom.create('div', { 'data-mce-bogus': 'all', style: 'height: 700px' });
  body.prepend(late);
  await vi.waitFor(() => expect(editor.iframeElement?.offsetHeight).toBeGreaterThan(700));
});

test('from right to left the text stays in sight when a widget is selected', async () => {
  const { editor, body } = await open(`<p>One</p>${WIDGET}`);
  body.dir = 'rtl';
  editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
  const frame = editor.getDoc().documentElement;
  // For a selected widget the editor keeps a hidden copy outside the visible area. Finding it here
  // makes sure that the next check means something: from right to left, such a copy could widen
  // the page and push the text aside.
  expect(editor.dom.select('.mce-offscreen-selection')).toHaveLength(1);
  expect(frame.scrollWidth).toBe(frame.clientWidth);
});

test('a text that nobody touches stays as it is stored, to the letter', async () => {
  // Each oddity here would be evened out if the markup were parsed and written anew: the attribute
  // in capitals and without quotes, the line break, the single quotes, and the line break behind
  // the German text. Looking at another language and coming back must not count as a change.
  const stored = "<p CLASS=x>a\n b</p><div data-widget-src='internal://a.B'></div>";
  const { field } = await open(stored, { contents: { en_US: stored, de_DE: '<p>Eins</p>\n' } });
  field.switchLanguage('de_DE');
  field.switchLanguage('en_US');
  expect(field.getContents()).toEqual({ en_US: stored, de_DE: '<p>Eins</p>\n' });
  expect(field.hasChanged()).toBe(false);
});

test('widgets whose script has not come stay where they stand, and one that comes late can be added', async () => {
  const config = vi.spyOn(AuthMgr, 'getBranchConfig').mockReturnValue({ customJS: ['/own.js'] } as never);
  const stored = '<p>a <x-word n="1"></x-word> b</p><x-box n="2"><b>c</b></x-box>';
  const { field, editor } = await open(stored);
  // Two names are defined after the text was opened, while x-word never is. So the test covers an
  // element that becomes a block late, one that stays unknown, and one that is not in the text
  // yet.
  for (const name of ['x-box', 'x-new']) {
    window.defineBlock?.({
      blockDefinition: { name, attributes: ['n'], factory: (Base) => class extends Base {} },
    });
  }
  await vi.waitFor(() => expect(editor.dom.select('x-box > div')).toHaveLength(1));
  placeCaret(editor, 'p');
  editor.insertContent('<x-new n="3"></x-new>');
  // The div for which the test waited inside x-box is not stored. The new block stands behind the
  // first paragraph, because replace() with a string changes the first match only.
  expect(field.getValue()).toBe(stored.replace('</p>', '</p><x-new n="3"></x-new>'));
  config.mockRestore();
});

test('a text whose changes are undone is the stored one again, to the letter', async () => {
  const stored = '<p>One</p>\n  <p CLASS=x>Two</p>';
  const { field, editor } = await open(stored);
  placeCaret(editor, 'p');
  await userEvent.keyboard('a');
  expect(field.hasChanged()).toBe(true);
  await undo();
  // The stored text has a line break between its paragraphs and an attribute in capitals. To get
  // both back, the field has to return to the stored string itself, not to markup that merely
  // means the same.
  expect([field.hasChanged(), field.getContents()]).toEqual([false, { en_US: stored }]);
});

test('undo and redo reach back over a look at another language', async () => {
  const { field, editor } = await open('<p>One</p>', {
    contents: { en_US: '<p>One</p>', de_DE: '<p>Eins</p>' },
  });
  const write = async (text: string) => {
    placeCaret(editor, 'p');
    await userEvent.keyboard(text);
  };
  await write('{Enter}two{Enter}three');
  // Takes back "three" but not its paragraph, so one step remains that can be redone. It has to be
  // there still after the German text was shown and changed.
  await undo();
  field.switchLanguage('de_DE');
  expect(editor.undoManager.hasUndo()).toBe(false);
  await write('{Enter}zwei');
  field.switchLanguage('en_US');
  expect(field.getValue()).toBe('<p>One</p><p>two</p><p>&nbsp;</p>');
  editor.undoManager.redo();
  expect(field.getValue()).toBe('<p>One</p><p>two</p><p>three</p>');
  // Takes back all of the English steps, after which English is no longer among the changed
  // contents while German still is.
  while (editor.undoManager.hasUndo()) editor.undoManager.undo();
  expect(field.getUpdatedContents()).toEqual({ de_DE: '<p>Eins</p><p>zwei</p>' });
  field.switchLanguage('de_DE');
  await write('!');
  // The three steps are "!", "zwei" and the paragraph around "zwei". The last two were made before
  // the language was changed, so German has kept a history of its own.
  await undo();
  await undo();
  await undo();
  expect(field.getValue()).toBe('<p>Eins</p>');
});

test('no language loses its text when it is changed, copied or closed before the editor is ready', async () => {
  // Uses start(), as everything up to the wait for _initDone has to happen while there is no
  // editor. The check of isBlocked() makes sure that this is so.
  const field = start({ contents: { en_US: '<p>One</p>' } });
  field.addLanguage('de_DE', true, 'en_US');
  field.switchLanguage('de_DE');
  expect(field.isBlocked()).toBe(true);
  expect(field.getUpdatedContents()).toEqual({ de_DE: '<p>One</p>' });
  await vi.waitFor(() => expect(field._initDone).toBe(true));
  expect(field.getValue()).toBe('<p>One</p>');
  // The copy was made before any editor held the English text, so it can only come from the stored
  // contents. Showing German must not have emptied English either.
  expect(field.getContents()).toEqual({ en_US: '<p>One</p>', de_DE: '<p>One</p>' });
  // A locale is written with an underscore here, but the lang attribute wants a hyphen.
  expect(field._editor?.getDoc().documentElement.lang).toBe('de-DE');
});

test('each language is written in the direction in which it is read', async () => {
  FlagMgr.setDeployedFlags(['right_to_left']);
  const { field, body } = await open('<p>One</p>', {
    contents: { en_US: '<p>One</p>', ar_SA: '<p>واحد</p>' },
  });
  field.switchLanguage('ar_SA');
  expect(body.dir).toBe('rtl');
  // All languages share one body, so going back has to set the direction again; otherwise English
  // would keep that of Arabic.
  field.switchLanguage('en_US');
  expect(body.dir).toBe('ltr');
});

test('an editor that cannot come says so, keeps the text and comes when it is asked again', async () => {
  // Refuses just the first call. Later ones reach the real method, so the button in the notice can
  // bring the editor.
  const failure = vi
    .spyOn(ContentBlockRegistry, 'prepareEditing')
    .mockRejectedValueOnce(new Error('offline'));
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const field = start({ contents: { en_US: '<p>One</p>' } });
  await vi.waitFor(() => expect(document.querySelector('[role="alert"]')).not.toBeNull());
  // The text can be read while there is no editor, so saving at this moment loses nothing.
  expect(field.getContents()).toEqual({ en_US: '<p>One</p>' });
  document.querySelector<HTMLElement>('.editor-notice button')?.click();
  await vi.waitFor(() => expect(field.getValue()).toBe('<p>One</p>'));
  // Two attempts, the refused one and the one after the button, but one report: success is not
  // reported.
  expect([failure, report].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
});

test.each([
  ['a table', '<table><tbody><tr><th>a</th><td>&nbsp;</td></tr></tbody></table>'],
  [
    'a table with a title, head and foot',
    '<table><caption>z</caption><thead><tr><th>a</th></tr></thead><tbody><tr><td>b</td></tr></tbody><tfoot><tr><td>c</td></tr></tfoot></table>',
  ],
  ['what runs from right to left', '<p dir="rtl">a</p><ul dir="rtl"><li>b</li></ul>'],
  ['an address without its host', '<p><a href="a.example">a</a></p>'],
  ['a list', '<ul><li>a<ol><li><span style="color: #e03e2d;">b</span></li></ol></li></ul>'],
  ['quotes', '<blockquote><p>a</p><blockquote><p>b</p></blockquote></blockquote>'],
  ['blanks and signs', '<p>a &nbsp; b &lt; c &amp; d „é“</p><p>&nbsp;</p>'],
  [
    'settings in several lines',
    '<infobox-block text="one&#10;two&#32; three"><p>Written</p></infobox-block>',
  ],
  [
    'a title that looks like the end of a comment',
    '<button-block widget-title="One --&gt; two">a</button-block>',
  ],
  ['encoded settings', '<button-block link="data:text/plain;base64,eyJhIjoxfQ==">a</button-block>'],
  [
    'texts inside blocks',
    '<accordion-block><div data-panel=""><div data-title="">a</div><div data-content=""><p>b</p><p>c</p></div></div><div data-panel=""><div data-title="">d</div><div data-content=""></div></div></accordion-block>',
  ],
  ['a list of files', '<file-list-block><ul><li><a href="/a">b</a></li></ul></file-list-block>'],
  ['a mention', '<p>Hi <mention-block user-id="1" label="@Ann">@Ann</mention-block>!</p>'],
  ['a picture that chooses its size', '<p><image-block src="https://a/b.png" alt="a"></image-block></p>'],
])('%s is stored as it was opened, also after it was cut and pasted', async (_, stored) => {
  ContentBlockRegistry.defineBlocks();
  // The paragraphs around the markup give the selection of the whole text plain places to begin
  // and end in.
  const { field, editor, body } = await open(`<p>x</p>${stored}<p>z</p>`);
  // Waits for buttons that are still being set up. In the rows without a button-block this holds
  // at once.
  await vi.waitFor(() => expect(body.querySelector('button-block:not(.connected)')).toBeNull());
  // Without this an untouched text would be handed back as the string it was stored as, and the
  // comparison would prove nothing. Now the field has to take the markup from the editor.
  field._registerChange();
  expect(field.getContents()).toEqual({ en_US: `<p>x</p>${stored}<p>z</p>` });
  editor.selection.select(body, true);
  const html = editor.selection.getContent({ contextual: true });
  editor.execCommand('Delete');
  // Marked as internal, the markup counts as cut from this editor and not as something foreign, so
  // blocks and settings have to come back unchanged.
  editor.execCommand('mceInsertClipboardContent', false, { html, internal: true });
  expect(field.getValue()).toBe(`<p>x</p>${stored}<p>z</p>`);
});

test('an older gallery is stored as it was, also after undo', async () => {
  const gallery = '<div class="picture-gallery"><figure data-src="https://a/b.png"></figure></div>';
  const { field, editor } = await open(`<p>a</p>${gallery}`);
  // The step back makes the editor restore its own copy of the text, gallery included. Nothing
  // that it adds to the gallery for editing may get into the value that way.
  placeCaret(editor, 'p');
  await userEvent.keyboard('b');
  await undo();
  expect(field.getValue()).toBe(`<p>a</p>${gallery}`);
});

test('an anchor goes with its paragraph into a list and out of it', async () => {
  const stored = '<p id="a">a</p><p>b</p><h2 id="c">c</h2>';
  const { field, editor, body } = await open(stored);
  const list = () => editor.execCommand('InsertUnorderedList');
  editor.selection.select(body, true);
  list();
  expect(field.getValue()).toBe('<ul><li id="a">a</li><li>b</li><li id="c">c</li></ul>');
  list();
  // A list entry does not remember that it was a heading, so "c" comes back as a paragraph. Its
  // anchor has to survive all the same, since links may point to it.
  expect(field.getValue()).toBe('<p id="a">a</p><p>b</p><p id="c">c</p>');
  list();
  placeCaret(editor, 'li', true);
  // Backspace at the beginning of the first entry takes just that entry out of the list. Its
  // anchor goes along, and the others keep theirs.
  await userEvent.keyboard('{Backspace}');
  expect(field.getValue()).toBe('<p id="a">a</p><ul><li>b</li><li id="c">c</li></ul>');
});

const WIND = '<hashtag-block label="wind">#wind</hashtag-block>';

test.each([
  ['a letter goes on with it', 'y', 'Z#windy', '<hashtag-block label="windy">#windy</hashtag-block>'],
  ['a blank ends it', ' and', 'Z#wind and', `${WIND} and`],
  [
    'a sign parts it',
    '{ArrowLeft}{ArrowLeft}-',
    'Z#wi-nd',
    '<hashtag-block label="wi">#wi</hashtag-block>-nd',
  ],
  ['a line break ends it', '{Shift>}{Enter}{/Shift}x', 'Z#windx', `${WIND}<br>x`],
  ['a new paragraph ends it', '{Enter}x', 'Z#windx', `${WIND}</p><p>x`],
  [
    'a new paragraph parts it',
    '{ArrowLeft}{ArrowLeft}{Enter}',
    'Z#wind',
    '<hashtag-block label="wi">#wi</hashtag-block></p><p>nd',
  ],
  ['one step takes a new paragraph back', '{ArrowLeft}{Enter}{Control>}z{/Control}', 'Z#wind', WIND],
  ['without its sign it is text', '{Home}{ArrowRight}{Delete}', 'Zwind', 'wind'],
  ['it goes with its last letter', '{Backspace>5/}x', 'Zx', 'x'],
])('in a hashtag no letter is lost: %s', async (_, keys, text, expected) => {
  const { field, editor, body } = await open(`<p>Z${WIND}</p>`);
  const word = body.querySelector('hashtag-block')?.firstChild as Text;
  // The caret stands in the text inside the block, behind its last letter. From here, for example,
  // two steps to the left lead to "#wi|nd", so a sign typed there leaves "#wi" as the hashtag and
  // "-nd" as text.
  editor.selection.setCursorLocation(word, word.length);
  await userEvent.keyboard(keys);
  // First the letters, whatever the markup: the invisible signs that hold a caret are left out,
  // and a no-break blank counts as a blank. The line below then checks where the hashtag ends and
  // that its label follows its text.
  expect(body.textContent?.replace(/[\uFEFF]/g, '').replaceAll('\u00a0', ' ')).toBe(text);
  expect(field.getValue()?.replace('&nbsp;', ' ')).toBe(`<p>Z${expected}</p>`);
});

test.each([
  ['Backspace', 'asks', '<p>a</p>W<p>b</p>'],
  ['Delete', 'asks', '<p>a</p>W<p>b</p>'],
  ['Enter', 'makes room', '<p>a</p><p>x</p>W<p>b</p>'],
  ['ArrowRight', 'leaves', '<p>a</p>W<p>xb</p>'],
  ['x', 'goes behind it', '<p>a</p>W<p>xx</p><p>b</p>'],
])('with a widget selected, %s %s', async (key, effect, expected) => {
  const { field, editor } = await open(`<p>a</p>${WIDGET}<p>b</p>`);
  editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
  await userEvent.keyboard(`{${key}}`);
  const dialog = document.querySelector('.dialog');
  expect(dialog !== null).toBe(effect === 'asks');
  if (!dialog) {
    // The first press merely leaves the widget. It takes a second one to get into the paragraph
    // behind it, where the letter then stands before "b".
    if (key === 'ArrowRight') await userEvent.keyboard('{ArrowRight}');
    // In the row for "x" this is the second letter: the first has opened a paragraph behind the
    // widget, and this one goes on in it, which gives "xx".
    await userEvent.keyboard('x');
  }
  // Where a question is asked, the text is still whole at this point. The widget goes when the
  // question is confirmed, and undo brings it back.
  expect(field.getValue()?.replace(WIDGET, 'W')).toBe(expected);
  if (!dialog) return;
  dialog.querySelector<HTMLElement>('.ok-button')?.click();
  expect(field.getValue()).toBe('<p>a</p><p>b</p>');
  editor.undoManager.undo();
  expect(field.getValue()).toContain(WIDGET);
});

test.each([
  ['ArrowRight', `<p>a</p>${WIDGET}`, `<p>ax</p>${WIDGET}`],
  ['ArrowLeft', `${WIDGET}<p>a</p>`, `${WIDGET}<p>xa</p>`],
])('%s leads from a selected word to its end, not to the widget beside it', async (key, stored, expected) => {
  const { field, editor } = await open(stored);
  // Beside a table or widget the editor may put a paragraph of its own that just holds a caret.
  // The selector passes it over, so that the real paragraph is selected.
  editor.selection.select(editor.dom.select('p:not([data-mce-caret])')[0] as HTMLElement, true);
  await userEvent.keyboard(`{${key}}x`);
  expect(field.getValue()).toBe(expected);
});

const PICTURE = '<p><img src="https://x.example/a.jpg" width="9"></p>';
/**
 * Text arrives this way without any key being pressed, as with dictation. Whatever makes room
 * behind a widget can therefore not rely on key events alone.
 */
const said = (text: string) => cdp().send('Input.insertText', { text });

test.each([
  ['is dictated', () => said('x').then(() => said('y')), 'W<p>xy</p>', '<p>Pxy</p>'],
  [
    'is composed',
    async () => {
      // "ni" is what is shown while a word is being composed; the text sent next replaces it. Just
      // the final "x" may remain, and undo must not stop at the "ni" in between.
      await cdp().send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 });
      await said('x');
    },
    'W<p>x</p>',
    '<p>Px</p>',
  ],
  ['is typed', () => userEvent.keyboard('x'), 'W<p>x</p>', '<p>Px</p>'],
  ['draws a line', (editor: Editor) => editor.execCommand('InsertHorizontalRule'), 'W<hr>', '<p>P</p><hr>'],
  ['is inserted', (editor: Editor) => editor.insertContent(TABLE), `W${TABLE}`, `<p>P</p>${TABLE}`],
])(
  'what %s while a widget or picture is selected goes behind it, as one step',
  async (_what, act, besideWidget, besidePicture) => {
    // A picture stands in a paragraph, so text goes on there ("Px"). A widget is a block, so text
    // needs a new paragraph behind it. Lines and tables are blocks themselves and follow either
    // one directly.
    for (const [stored, selector, expected] of [
      [WIDGET, '.mceNonEditable', besideWidget],
      [PICTURE, 'img', besidePicture],
    ] as const) {
      const before = `<p>a</p>${stored}<p>b</p>`;
      const { field, editor } = await open(before);
      editor.selection.select(editor.dom.select(selector)[0] as HTMLElement);
      await act(editor);
      const value = field
        .getValue()
        ?.replace(WIDGET, 'W')
        .replace(/<img[^>]*>/, 'P');
      expect(value).toBe(`<p>a</p>${expected}<p>b</p>`);
      // One step has to suffice although several things happened: leaving the selection, making
      // room and inserting, in the first row even two inserts.
      await undo();
      expect(field.getValue()).toBe(before);
      // The next turn opens another field, and the cleanup after the test knows the last one only.
      field.dispose();
    }
  },
);

test('whoever presses something in a long text stays where it is', async () => {
  document.body.innerHTML = '<div class="page" style="height: 300px; overflow: auto"></div>';
  // Sixty paragraphs do not fit into 300 pixels, so the page scrolls. The caret stays in the first
  // paragraph while the page is scrolled down, so any attempt to show the caret moves the page and
  // is noticed.
  const { editor, body } = await open(`${'<p>a</p>'.repeat(60)}<p id="last">b</p>`);
  const dialog = document.querySelector('.page') as HTMLElement;
  placeCaret(editor, 'p');
  // Not to the end, which moves while the editor settles.
  dialog.scrollTop = dialog.scrollHeight / 2;
  // Read back rather than calculated, as the browser may round the position or limit it.
  const { scrollTop } = dialog;
  body.querySelector('#last')?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  editor.nodeChanged();
  expect(dialog.scrollTop).toBe(scrollTop);
  await userEvent.keyboard('x');
  // Typing is different from pressing: now the page has to go up to the caret, which is still in
  // the first paragraph.
  expect(dialog.scrollTop).toBeLessThan(scrollTop);
});

test('Page Down and Page Up turn one page of a long text, and the cursor stays in sight', async () => {
  document.body.innerHTML = '<div class="page" style="height: 300px; overflow: auto"></div>';
  const { editor, body } = await open('<p>a</p>'.repeat(60));
  const lowerEdge = document.querySelector('.page')?.getBoundingClientRect().bottom;
  const toolbar = editor.getContainer().querySelector('.tox-editor-header') as HTMLElement;
  placeCaret(editor, 'p');
  const lines: number[] = [];
  for (const key of ['{PageDown}', '{PageDown}', '{PageUp}', '{PageUp}']) {
    // After each key the line with the caret must lie between the toolbar, which covers the top,
    // and the lower edge of the page. Positions inside the frame are counted from the frame, so
    // its own top is added.
    await userEvent.keyboard(key);
    const node = editor.selection.getNode();
    const { top, bottom } = node.getBoundingClientRect();
    const frame = (editor.iframeElement as HTMLElement).getBoundingClientRect();
    expect(frame.top + top).toBeGreaterThanOrEqual(toolbar.getBoundingClientRect().bottom);
    expect(frame.top + bottom).toBeLessThanOrEqual(lowerEdge as number);
    lines.push([...body.children].indexOf(node));
  }
  const [first = 0, second = 0] = lines;
  expect(first).toBeGreaterThan(2);
  expect(second).toBeGreaterThan(first);
  expect(second).toBeLessThan(20);
  expect(lines.slice(2)).toEqual([first, 0]);
});

test('a new line never goes behind the buttons that stand over the end', async () => {
  document.body.innerHTML =
    '<div class="page" style="height: 300px; overflow: auto; scroll-padding-bottom: 90px"></div>';
  const { editor, body } = await open('<p>a</p>'.repeat(4));
  const scroller = document.querySelector('.page') as HTMLElement;
  // Gives the page room to scroll beyond the editor, so that the last line can be lifted above the
  // 90 pixels at all. Assigning a string to style sets its whole text.
  scroller.append(Object.assign(document.createElement('p'), { style: 'height: 900px' }));
  placeCaret(editor, 'p:last-of-type');
  await userEvent.keyboard('{Enter>12/}');
  const line = body.querySelector('p:last-of-type')?.getBoundingClientRect().bottom ?? 0;
  const { top } = (editor.iframeElement as HTMLElement).getBoundingClientRect();
  // The line is measured inside the frame, so the top of the frame is added. The scroll padding
  // names the height that is covered, and the line has to end above it.
  expect(top + line).toBeLessThanOrEqual(scroller.getBoundingClientRect().bottom - 90);
});

test('who comes from another field sees what was pressed, not the beginning of the text', async () => {
  document.body.innerHTML = '<div class="page editor-dialog" style="height: 300px; overflow: auto"></div>';
  const { editor } = await open(`${'<p>a</p>'.repeat(60)}<p>b</p>`);
  const dialog = document.querySelector('.page') as HTMLElement;
  // The focus starts outside the editor, whose own caret has never been moved to the end. When the
  // editor gets the focus by the click, it must not scroll back to that old caret.
  dialog.appendChild(document.createElement('input')).focus();
  const frame = page.elementLocator(editor.iframeElement as HTMLElement);
  await page.frameLocator(frame).getByText('b').click();
  expect(editor.hasFocus()).toBe(true);
  // The "b" is the last of 61 paragraphs, so the page has to be in its lower half.
  expect(dialog.scrollTop).toBeGreaterThan(dialog.scrollHeight / 2);
});

test('a key that is pressed in a part of a widget is for that part alone', async () => {
  const { field, editor, body } = await open(`<p>a</p>${WIDGET}`);
  const widget = editor.dom.select('.mceNonEditable')[0] as HTMLElement;
  const input = editor.dom.create('input', { 'data-mce-bogus': 'all' }) as HTMLInputElement;
  widget.append(input);
  // The widget is selected and the input inside it has the focus. Now Backspace could mean either
  // of them: for the widget it would open a question, for the input it takes the "b".
  editor.selection.select(widget);
  input.focus();
  await userEvent.keyboard('ab{Backspace}{Enter}');
  expect([input.value, document.querySelector('.dialog')]).toEqual(['a', null]);
  expect(field.getValue()).toBe(`<p>a</p>${WIDGET}`);
  // The same input is still there, so no key has made the editor replace the widget or draw it
  // anew.
  expect(body.contains(input)).toBe(true);
});

test('whoever has answered a question writes on where it was asked', async () => {
  const { field, editor } = await open(`<p>a</p>${WIDGET}<p>b</p><p>c</p>`);
  editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
  await userEvent.keyboard('{Delete}');
  for (const answer of ['.cancel-button', '.ok-button']) {
    // A dialog that was answered may still be in the document, so the one that is shown is picked.
    const button = document.querySelector<HTMLElement>(`.dialog.show ${answer}`);
    button?.focus();
    await userEvent.keyboard('{Enter}');
    // The widget is still selected after the first answer.
    await userEvent.keyboard('{Delete}');
  }
  await userEvent.keyboard('x');
  // The first answer keeps the widget, so Delete asks again. The second removes it and leaves the
  // caret before "b"; the next Delete takes that letter, and "x" comes in its place.
  expect(field.getValue()).toBe('<p>a</p><p>x</p><p>c</p>');
});

test('a link takes the place of what was selected, also where Tab in its dialog drops the selection', async () => {
  const { field, editor } = await open('<p>The <b>old</b> pump</p>');
  // Selects what is inside the bold element and not the element itself, so the link has to end up
  // within it.
  editor.selection.select(editor.dom.select('b')[0] as HTMLElement, true);
  await page.getByRole('button', { name: 'editor.field.rich-text.plugin.link.add' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabelText('editor.field.rich-text.plugin.link.url').fill('x.example');
  // As Safari does.
  editor.getDoc().getSelection()?.collapseToEnd();
  await dialog.getByLabelText('editor.field.rich-text.plugin.link.title').fill('new');
  await dialog.getByRole('button', { name: 'editor.field.rich-text.plugin.link.ok' }).click();
  // Although the selection was dropped meanwhile, the link replaces "old". So its place has to be
  // remembered from when the dialog was opened.
  expect(field.getValue()).toMatch(/^<p>The <b><a [^>]*x\.example[^>]*>new<\/a><\/b>/);
});

test('with a widget selected, a press elsewhere in the text counts, also from another field', async () => {
  const { field, editor } = await open(`<p>a</p>${WIDGET}<p>b</p>`);
  editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
  const other = document.querySelector('.page')?.appendChild(document.createElement('input'));
  other?.focus();
  const frame = page.elementLocator(editor.iframeElement as HTMLElement);
  // The paragraph is as wide as the text, so a click into its middle lies to the right of the
  // letter and puts the caret behind "a". The selected widget must not take the focus or the
  // letter back.
  await page.frameLocator(frame).getByText('a').click();
  await userEvent.keyboard('x');
  expect(field.getValue()).toBe(`<p>ax</p>${WIDGET}<p>b</p>`);
});

test.each([
  ['Backspace', `${TABLE}<p></p>`, TABLE.replace('c<', 'cx<')],
  ['Delete', `<p></p>${TABLE}`, TABLE.replace('a<', 'xa<')],
])('%s takes away an empty paragraph beside a table', async (key, stored, expected) => {
  const { field, editor } = await open(stored);
  // The paragraph is the stored empty one, not one that the editor made for a caret. Once it is
  // gone, the caret has to be in the nearest cell: behind "c" when the table came before it,
  // before "a" when it follows.
  editor.selection.setCursorLocation(editor.dom.select('p:not([data-mce-caret])')[0] as HTMLElement, 0);
  await userEvent.keyboard(`{${key}}x`);
  expect(field.getValue()).toBe(expected);
});

test('no key takes a cell out of its row', async () => {
  const { field, editor } = await open(TABLE);
  placeCaret(editor, 'td:nth-child(2)');
  // In a cell that holds no more than a blank, both keys have nothing to delete. They must neither
  // join the cell with a neighbour nor remove the blank that is stored for it.
  await userEvent.keyboard('{Backspace}{Delete}');
  expect(field.getValue()).toBe(TABLE);
});

test('all that is pasted while a widget is selected goes behind it, and one step takes it back', async () => {
  const { field, editor } = await open(`<p>a</p>${WIDGET}<p>b</p>`);
  editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
  const html = '<p>1</p><p><b>2</b></p><p>3</p>';
  // Without the mark for internal markup this counts as foreign, so bold text comes in as
  // "strong". Three blocks arrive at once, and all of them have to go behind the widget in the
  // right order.
  editor.execCommand('mceInsertClipboardContent', false, { html });
  expect(field.getValue()).toBe(`<p>a</p>${WIDGET}<p>1</p><p><strong>2</strong></p><p>3</p><p>b</p>`);
  await undo();
  expect(field.getValue()).toBe(`<p>a</p>${WIDGET}<p>b</p>`);
});

test.each([
  ['[data-content] p', '<p>1</p><p>2</p>', 'T', '<p>on</p><p>1</p><p>2x</p><p>e</p>'],
  ['[data-content] p', '<ul><li>1</li></ul>', 'T', '<p>on</p><ul><li>1x</li></ul><p>e</p>'],
  ['[data-content] p', '<p><b>1</b></p>', 'T', '<p>on<strong>1x</strong>e</p>'],
  ['[data-content] p', '<hr>', 'T', '<p>on</p><hr><p>xe</p>'],
  ['[data-title]', '<h2>1</h2><p>2</p>', '1 2xT', '<p>one</p>'],
])('whoever pastes into %s of a widget writes on there: %s', async (selector, html, title, text) => {
  ContentBlockRegistry.defineBlocks();
  const accordion = (inner: string, content: string) =>
    `<accordion-block><div data-panel=""><div data-title="">${inner}</div><div data-content="">${content}</div></div></accordion-block>`;
  const stored = accordion('T', '<p>one</p>');
  const { field, editor, body } = await open(`<p>a</p>${stored}`);
  // A title can be written in only after its block has been set up. A caret put there earlier
  // might be lost when that happens.
  await vi.waitFor(() => expect(body.querySelector('[data-title][contenteditable]')).not.toBeNull());
  const place = body.querySelector(selector)?.firstChild as Text;
  // In the content the caret stands in "on|e", in the title before the "T". Blocks part the
  // paragraph, and "x" follows the last one pasted; a single paragraph flows into the text. A
  // title holds one line, so heading and paragraph become "1 2".
  editor.selection.setCursorLocation(place, place.data === 'one' ? 2 : 0);
  editor.execCommand('mceInsertClipboardContent', false, { html });
  await userEvent.keyboard('x');
  expect(field.getValue()).toBe(`<p>a</p>${accordion(title, text)}`);
  // One step for the letter and one for all that was pasted, even where a paragraph had to be
  // parted for it.
  await undo();
  await undo();
  expect(field.getValue()).toBe(`<p>a</p>${stored}`);
});

test.each(['', '<p>b</p>', '<ul><li>b</li></ul>', '<blockquote><p>b</p></blockquote>', TABLE, WIDGET])(
  'what comes in at the end of a paragraph stands between it and what follows: %s',
  async (next) => {
    const { field, editor } = await open(`<p>a</p>${next}`);
    placeCaret(editor, 'p');
    field.insertHTML('<div class="mceNonEditable">N</div>');
    // The block goes directly behind "a", with no empty paragraph on either side. What follows, be
    // it a list, a quote, a table or another widget, is neither opened nor joined.
    expect(field.getValue()).toBe(`<p>a</p><div class="mceNonEditable">N</div>${next}`);
    await undo();
    expect(field.getValue()).toBe(`<p>a</p>${next}`);
  },
);

test.each([
  ['infobox-block', '<infobox-block type="idea"><p>i</p></infobox-block>'],
  ['.picture-gallery', '<div class="picture-gallery"><figure data-src="https://a/b.png"></figure></div>'],
])('a widget is cut and pasted in a step each, and one writes on behind it: %s', async (selector, stored) => {
  ContentBlockRegistry.defineBlocks();
  const { field, editor } = await open(`<p>a</p>${stored}<p>b</p>`);
  const widget = editor.dom.select(selector)[0] as HTMLElement;
  // Until this is set, the editor would treat the inside of the widget as text and not select it
  // as one thing.
  await vi.waitFor(() => expect(widget.getAttribute('contenteditable')).toBe('false'));
  editor.selection.select(widget);
  const html = editor.selection.getContent({ contextual: true });
  // The command removes the widget at once, whereas the key of that name would ask first. The
  // markup was read before, as afterwards nothing is selected any more.
  editor.execCommand('Delete');
  placeCaret(editor, 'p:last-of-type');
  editor.execCommand('mceInsertClipboardContent', false, { html, internal: true });
  await userEvent.keyboard('x');
  const texts = [field.getValue()];
  for (let step = 0; step < 3; step++) {
    await undo();
    texts.push(field.getValue());
  }
  // Read from the end: the stored text, then cut, then pasted, then the letter. Each undo goes
  // back by exactly one of these, and the letter has a paragraph of its own behind the widget.
  expect(texts.map((text) => text?.replace(stored, 'W'))).toEqual([
    '<p>a</p><p>b</p>W<p>x</p>',
    '<p>a</p><p>b</p>W',
    '<p>a</p><p>b</p>',
    '<p>a</p>W<p>b</p>',
  ]);
});

test('a list that is pasted into an empty item takes its place', async () => {
  const { field, editor } = await open('<ul><li>a</li><li></li></ul>');
  placeCaret(editor, 'li:last-child');
  // The empty entry must not remain before "b", and the pasted list must not be nested in it. The
  // caret then follows the last entry, as the "x" behind "c" shows.
  editor.execCommand('mceInsertClipboardContent', false, { html: '<ul><li>b</li><li>c</li></ul>' });
  await userEvent.keyboard('x');
  expect(field.getValue()).toBe('<ul><li>a</li><li>b</li><li>cx</li></ul>');
});

test('what remains of two blocks is joined without a font of its own', async () => {
  const { field, editor, body } = await open('<p>ab</p><ul><li>c</li></ul><p>de</p>');
  const [first, last] = [...body.querySelectorAll('p')].map(({ firstChild }) => firstChild as Text);
  const range = editor.dom.createRng();
  // The selection runs from "a|b" over the whole list to "d|e". What is left is "a" and "e", with
  // the typed letter between them in one paragraph.
  range.setStart(first as Text, 1);
  range.setEnd(last as Text, 1);
  editor.selection.setRng(range);
  await userEvent.keyboard('x');
  expect(field.getValue()).toBe('<p>axe</p>');
  // Chromium likes to keep the look of joined text with inline styles. As long as the body has the
  // same font as the element around it, there is no difference in font that would have to be
  // written into the text.
  const fonts = [body, body.parentElement as Element].map((part) => getComputedStyle(part).fontFamily);
  expect(fonts[0]).toBe(fonts[1]);
});

test('a comment takes the words that are pasted, line by line', async () => {
  const { field, editor } = await open('<p>a</p>', { contentMode: ContentMode.Comment });
  placeCaret(editor, 'p');
  const html = '<h1>One</h1><ul><li><b>two</b></li></ul>';
  editor.execCommand('mceInsertClipboardContent', false, { html });
  // Heading, list and bold type are gone, but each block keeps a line of its own. The first pasted
  // line is not joined to the "a" at the caret either.
  expect(field.getValue()).toBe('<p>a</p><p>One</p><p>two</p>');
});

const picture = async (name: string) => {
  // Draws a real picture, so that the server receives valid data. All of them look alike, and the
  // name decides how the sandbox answers: the one called malware.png is refused.
  const canvas = new OffscreenCanvas(8, 6);
  canvas.getContext('2d')?.fillRect(0, 0, 8, 6);
  return new WebFileHandle(await canvas.convertToBlob(), name);
};

/** Uploads wait until the answer is called: somebody goes on writing. */
function holdUploads(): () => void {
  // The real fetch is kept before it is replaced, since held requests still have to be sent.
  // Requests to other addresses pass at once. Calling the returned function releases what waits
  // and puts the real fetch back for what follows.
  const { promise, resolve } = Promise.withResolvers<void>();
  const send = window.fetch;
  const held = vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (new Request(...request).url.includes('/api/media/tus')) await promise;
    return send(...request);
  });
  return () => {
    resolve();
    held.mockRestore();
  };
}

test('pictures that are chosen together each find their place, whatever happens meanwhile', async () => {
  const { field, editor, body } = await open('<p>a</p><p>b</p>');
  placeCaret(editor, 'p');
  const letThrough = holdUploads();
  for (const name of ['1.png', 'malware.png', '3.png']) {
    // Not awaited, as the uploads are being held: the next picture is added while the earlier ones
    // are still on their way.
    field.uploadFileWithPlaceholder(await picture(name), 'click');
  }
  // What is refused at once keeps no place.
  const tooBig = Object.assign(await picture('4.png'), { fileSize: () => Number.MAX_VALUE });
  field.uploadFileWithPlaceholder(tooBig, 'click');
  await userEvent.keyboard(' more');
  // Takes back the typed word and not the places of the pictures, which are no steps of their own.
  await undo();
  expect(body.querySelectorAll('.placeholder')).toHaveLength(3);
  // The three places can be seen in the editor but are not in the value. The field is blocked for
  // as long as they wait for an answer.
  expect([field.getValue(), field.isBlocked()]).toEqual(['<p>a</p><p>b</p>', true]);
  letThrough();
  await expect.element(page.getByText('error.FileUpload.MalwareFoundException')).toBeVisible();
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  const images = '<p><img></p><p><img></p>';
  // The refused picture leaves no gap: the first and third stand next to each other, in the order
  // in which they were chosen.
  expect(field.getValue()?.replace(/<img[^>]*>/g, '<img>')).toBe(`<p>a</p>${images}<p>b</p>`);
  await undo();
  // A step back must not restore the place of an upload that is long over.
  expect(body.querySelector('.placeholder')).toBeNull();
});

test.each([
  ['p:nth-child(2)', '<p>a</p><p>b</p>F<ul><li>c</li></ul>W'],
  ['li', '<p>a</p><p>b</p><ul><li>c</li></ul>FW'],
  ['.mceNonEditable', '<p>a</p><p>b</p><ul><li>c</li></ul>WF'],
])('a picture lands where it was dropped: at %s', async (selector, expected) => {
  const { field, editor, body } = await open(`<p>a</p><p>b</p><ul><li>c</li></ul>${WIDGET}`);
  // The caret is in the first paragraph, where none of the rows expects the picture. So the place
  // can only come from the pointer.
  placeCaret(editor, 'p');
  const handle = await picture('1.png');
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File([handle.content], '1.png', { type: 'image/png' }));
  const target = body.querySelector(selector) as HTMLElement;
  const { right, bottom } = target.getBoundingClientRect();
  // Near the lower right corner, but still inside the target. For the entry this must not part the
  // list: the picture goes behind all of it.
  const point = { clientX: right - 5, clientY: bottom - 5 };
  for (const type of ['dragover', 'drop']) {
    target.dispatchEvent(new DragEvent(type, { dataTransfer, bubbles: true, cancelable: true, ...point }));
  }
  await vi.waitFor(() => expect(field.getValue()).toContain('<img'));
  expect(
    field
      .getValue()
      ?.replace(/<p><img[^>]*><\/p>/, 'F')
      .replace(WIDGET, 'W'),
  ).toBe(expected);
});

const ACCORDION =
  '<accordion-block><div data-panel=""><div data-title="">Two words</div><div data-content=""><p>c</p></div></div></accordion-block>';

test.each([
  ['h2', '<h2>Two words</h2>', true],
  ['li', '<ul><li>Two words</li></ul>', true],
  ['[data-title][contenteditable]', ACCORDION, false],
])(
  'a widget that is dropped on %s comes beside it or stays, as one step',
  async (selector, words, isMoved) => {
    const before = `${words}<p>b</p>${WIDGET}`;
    const { field, body } = await open(before);
    const target = await vi.waitFor(() => {
      const found = body.querySelector(selector);
      expect(found).not.toBeNull();
      return found as Element;
    });
    // The editor drags widgets by following the mouse, not by the drag events of the browser. It
    // tells a drag from a click by the distance on the screen, so the screen position has to be
    // there too.
    const drag = (type: string, target: Element) => {
      const { left, top } = target.getBoundingClientRect();
      const [clientX, clientY] = [left + 20, top + 10];
      const point = { clientX, clientY, screenX: clientX, screenY: clientY };
      target.dispatchEvent(new MouseEvent(type, { ...point, bubbles: true, cancelable: true }));
    };
    drag('mousedown', body.querySelector('div.mceNonEditable') as Element);
    drag('mousemove', target);
    // The caret follows the mouse with a delay. Letting go before it has reached the target would
    // test a drop at some other place.
    await vi.waitFor(() =>
      expect(target.contains(body.ownerDocument.getSelection()?.anchorNode ?? null)).toBe(true),
    );
    drag('mouseup', target);
    // The pointer is in the middle of the words, but heading and list stay whole and the widget
    // goes behind them. The title of another widget cannot take it, so there everything stays as
    // it was.
    expect(field.getValue()).toBe(isMoved ? `${words}${WIDGET}<p>b</p>` : before);
    await undo();
    expect(field.getValue()).toBe(before);
  },
);

test.each([
  ['a paragraph', '<p>One</p><p>Two</p>', 'p', 'p + p', '<p>Two</p><p>One</p>'],
  ['a heading', '<h2>One</h2><p>Two</p>', 'h2', 'p', '<p>Two</p><h2>One</h2>'],
  ['an entry', '<ul><li>One</li><li>Two</li></ul>', 'li', 'li + li', '<ul><li>Two</li><li>One</li></ul>'],
  ['a widget', `<p>One</p>${WIDGET}<p>Two</p>`, 'p', 'div + p', `<p>Two</p><p>One</p>${WIDGET}`],
  ['half a table', `${TABLE}<p>Two</p>`, 'td', 'td:last-child', `${TABLE}<p>Two</p>`],
])(
  'a drag loses nothing, also where the selection reaches into what follows: %s',
  async (_what, html, from, to, expected) => {
    const { field, editor } = await open(html);
    const [start, end] = [from, to].map((selector) => editor.dom.select(selector)[0]?.firstChild as Text);
    const selected = editor.dom.createRng();
    selected.setStart(start as Text, 0);
    // Ends before the first letter of the next block, as after a triple click. That block looks
    // unselected and must not be moved or joined, although the selection touches it.
    selected.setEnd(end as Text, 0);
    editor.selection.setRng(selected);
    const target = editor.dom.createRng();
    target.selectNodeContents(editor.getBody().lastElementChild as Element);
    // The last rectangle of the text is where its last line ends, so the drop is aimed behind the
    // final letter.
    const { right, bottom } = [...target.getClientRects()].at(-1) as DOMRect;
    const point = { clientX: right, clientY: bottom - 2 };
    for (const type of ['dragstart', 'drop']) {
      // Each event has an empty transfer of its own, so the drop brings no markup along. What is
      // moved has to be known from the beginning of the drag.
      const dataTransfer = new DataTransfer();
      const event = new DragEvent(type, { dataTransfer, bubbles: true, cancelable: true, ...point });
      (type === 'drop' ? target.endContainer : (start as Text)).dispatchEvent(event);
    }
    // With a widget between the two paragraphs, "One" and the widget move together. Cells cannot
    // leave their table, so in that row nothing happens.
    expect(field.getValue()).toBe(expected);
    await undo();
    expect(field.getValue()).toBe(html);
  },
);

test('files that are added while a widget is selected come behind it, in their order', async () => {
  const { field, editor, body } = await open(`<p>a</p>${WIDGET}`);
  editor.selection.select(body.querySelector('.mceNonEditable') as Element);
  await field.uploadFile(new WebFileHandle(new Blob(['x'], { type: 'application/pdf' }), 'plan.pdf'));
  await field.uploadFile(await picture('1.png'));
  // The second file must not go directly behind the widget, which would put it before the first
  // one.
  expect(field.getValue()).toMatch(/W<\/div>.*plan\.pdf.*<img/s);
});

test('what flows in a line goes to the caret, also after a file; files come behind, in their order', async () => {
  const { field, editor } = await open('<p>See it</p><p>b</p>');
  const text = editor.dom.select('p')[0]?.firstChild as Text;
  // The caret is in "See| it". The pictures go behind the paragraph without parting it, and the
  // caret stays, so that "!" and the inserted text follow "See".
  editor.selection.setCursorLocation(text, 3);
  const add = async (name: string) => {
    field.uploadFileWithPlaceholder(await picture(name), 'click');
    await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  };
  await add('1.png');
  await userEvent.keyboard('!');
  await add('2.png');
  field.insertHTML('{{user.id}}');
  const range = editor.dom.createRng();
  range.selectNodeContents(editor.dom.select('p')[0] as Element);
  editor.selection.setRng(range);
  const [, first, second] = editor.dom.select('p').map(({ innerHTML }) => innerHTML);
  // Both are reduced to the same letter below, so this makes sure that they are two different
  // pictures and in no way the first one twice.
  expect(first).not.toBe(second);
  expect(field.getValue()?.replace(/<img[^>]*>/g, 'F')).toBe(
    '<p>See!{{user.id}} it</p><p>F</p><p>F</p><p>b</p>',
  );
  // Now the whole first paragraph is selected. The link replaces its text but stays inside the
  // paragraph, and the pictures behind it are untouched.
  field.insertHTML('<a href="https://a.example/">all</a>');
  expect(field.getValue()).toMatch(/^<p><a href="https:\/\/a\.example\/">all<\/a><\/p><p><img/);
});

test.each([
  ['in the middle of a paragraph', 'p', '<p>ab</p>N<ul><li>c</li></ul>W<p>d</p>'],
  ['in a list', 'li', '<p>ab</p><ul><li>c</li></ul>NW<p>d</p>'],
  ['on a widget', '.mceNonEditable', '<p>ab</p><ul><li>c</li></ul>WN<p>d</p>'],
])('a block goes behind the one %s, also when a dialog has the focus', async (_, selector, expected) => {
  const { field, editor } = await open(`<p>ab</p><ul><li>c</li></ul>${WIDGET}<p>d</p>`);
  const node = editor.dom.select(selector)[0] as HTMLElement;
  if (selector === 'p') editor.selection.setCursorLocation(node.firstChild as Text, 1);
  else editor.selection.select(node, selector === 'li');
  const other = document.querySelector('.page')?.appendChild(document.createElement('input'));
  await userEvent.click(other as HTMLElement);
  // The editor notices with a delay that it has lost the focus. Inserting earlier would not show
  // that the block finds its place from the last selection.
  await vi.waitFor(() => expect(editor.hasFocus()).toBe(false));
  field.insertHTML('<div class="mceNonEditable">N</div>');
  const value = field
    .getValue()
    ?.replace(WIDGET, 'W')
    .replace(/<div[^>]*>N<\/div>/, 'N');
  // The caret was in "a|b", yet the paragraph stays whole, and so does the list: the block goes
  // behind the outermost one.
  expect(value).toBe(expected);
});

test.each([
  ['below a table, where the editor draws a caret', `<p>a</p>${TABLE}`, '{ArrowDown}{ArrowDown}{ArrowDown}'],
  ['at the end, behind a widget', `<p>a</p>${WIDGET}`, '{Control>}{End}{/Control}'],
])('no letter is lost %s', async (_, stored, keys) => {
  const { field, editor } = await open(stored);
  placeCaret(editor, stored.includes('table') ? 'td:last-child' : 'p');
  // Below the last cell there is at first just a caret that the editor draws itself, and behind
  // the widget there is no paragraph either. Pressing further than necessary must not lose the
  // place, and the letter gets a paragraph of its own.
  await userEvent.keyboard(`${keys}x`);
  expect(field.getValue()).toBe(`${stored}<p>x</p>`);
});

test('from a selected widget the keyboard reaches both ends of the text', async () => {
  const { field, editor } = await open(`<p>a</p>${WIDGET}<p>b</p>`);
  for (const key of ['Home', 'End']) {
    // Selected anew for each key, since the first turn has left the caret in the first paragraph.
    editor.selection.select(editor.dom.select('.mceNonEditable')[0] as HTMLElement);
    await userEvent.keyboard(`{Control>}{${key}}{/Control}x`);
  }
  expect(field.getValue()).toBe(`<p>xa</p>${WIDGET}<p>bx</p>`);
});

test('a dialog outlives a failed upload, and ends with one that arrives', async () => {
  const { field } = await open('<p>a</p>');
  const dialog = { hide: vi.fn() };
  await field.uploadFile(await picture('malware.png'), { objToHide: dialog });
  // The failed upload does not reject either, or the test would end at the line before. The dialog
  // stays open, so one can choose another file.
  expect(dialog.hide).not.toHaveBeenCalled();
  await field.uploadFile(await picture('1.png'), { objToHide: dialog });
  expect(dialog.hide).toHaveBeenCalledOnce();
});

test('what is uploaded for a place that somebody has deleted lands nowhere', async () => {
  const { field, editor, body } = await open('<p>a</p><p>b</p>');
  placeCaret(editor, 'p');
  const letThrough = holdUploads();
  field.uploadFileWithPlaceholder(await picture('1.png'), 'click');
  // Takes the place out directly, as if its surroundings had been deleted. When the answer comes,
  // there is nothing to replace: the picture is dropped, and the field must still stop being
  // blocked.
  body.querySelector('.placeholder')?.remove();
  await userEvent.keyboard('x{Enter}');
  letThrough();
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  expect(field.getValue()).toBe('<p>ax</p><p>&nbsp;</p><p>b</p>');
});

test('a file on its way keeps its place while somebody changes the markup', async () => {
  const { field, editor } = await open('<p>a</p><p>b</p>');
  placeCaret(editor, 'p');
  const letThrough = holdUploads();
  field.uploadFileWithPlaceholder(await picture('1.png'), 'click');
  // The new markup knows nothing of the waiting picture. Its place is carried over all the same:
  // behind the first paragraph, which now reads "c".
  field.setValue('<p>c</p><p>b</p>', true);
  letThrough();
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  expect(field.getValue()?.replace(/<img[^>]*>/, 'F')).toBe('<p>c</p><p>F</p><p>b</p>');
});

test('what is uploaded for one language never lands in another', async () => {
  const contents = { en_US: '<p>a</p>', de_DE: '<p>b</p>' };
  const { field } = await open('', { contents, mediaBox: true });
  const letThrough = holdUploads();
  field.uploadFileWithPlaceholder(await picture('1.png'), 'click');
  field.switchLanguage('de_DE');
  letThrough();
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  // The picture is not added to English afterwards either, although it was meant for it: both
  // texts stay as they were stored.
  expect(field.getContents()).toEqual({ en_US: '<p>a</p>', de_DE: '<p>b</p>' });
});

test('nothing holds an editor that has closed', async () => {
  // Nothing but the weak reference is kept of what open() returns. The disposed field itself is
  // still held by the shared variable, so it must have let go of its editor.
  const body = new WeakRef((await open('<p>a</p>')).body);
  opened?.dispose();
  await vi.waitFor(async () => {
    await cdp().send('HeapProfiler.collectGarbage');
    // Compares first and hands on a boolean, so that the check itself never holds the body.
    // Collecting is repeated until it succeeds or the time is up.
    expect(body.deref() === undefined).toBe(true);
  });
});

test('after a step back the next block and the next words go where one was', async () => {
  const { field, editor } = await open('<p>a</p><p>b</p>');
  placeCaret(editor, 'p');
  const dialog = document.body.appendChild(document.createElement('input'));
  const add = (name: string) => {
    // Moves the focus away before each insertion, as a dialog would, so that the place has to come
    // from the selection the editor remembers.
    dialog.focus();
    field.insertHTML(`<div class="mceNonEditable">${name}</div>`);
    editor.focus();
  };
  add('One');
  add('Two');
  await undo();
  // After the second block is taken back, the first one is selected again and not the paragraph
  // "a". That is why "Three" goes behind "One".
  expect(editor.selection.getNode().textContent).toBe('One');
  add('Three');
  await userEvent.keyboard('x');
  await undo();
  await userEvent.keyboard('y');
  const widgets = ['One', 'Three'].map((name) => `<div class="mceNonEditable">${name}</div>`);
  // The "x" was taken back together with its paragraph or left an empty one; either way "y" stands
  // in a single paragraph behind "Three", and "b" is untouched.
  expect(field.getValue()).toBe(`<p>a</p>${widgets.join('')}<p>y</p><p>b</p>`);
  dialog.remove();
});
