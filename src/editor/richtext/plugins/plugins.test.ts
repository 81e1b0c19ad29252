/*
 * Drives the rich text field in a real browser by keyboard, mouse and editor commands, and mostly
 * compares the markup that would be stored. One sign-in and one set of flags serve the whole run,
 * while the page is emptied before each test and the field disposed after it. A test calls `open`,
 * acts on the editor or its body, and reads `field.getValue()`, which leaves out what the editor
 * adds just for show. Drawing, loading and dialogs take time, so the tests wait for a visible sign
 * of them before they go on.
 */
import type { Editor } from 'hugerte';
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { HypermediaLink } from '@/api/links';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { reach } from '@/core/registry';
import { wait } from '@/core/util/common';
import { DomUtil } from '@/core/util/dom';
import { VideoDialog } from '@/media/video/VideoDialog';
import { WebFileHandle } from '@/native/files';
import type { EditableWidget } from '@/pages/legacy-widgets/widget';
import { SearchApi } from '@/search/SearchApi';
import { ContentMode } from '../ContentMode';
import type { RichTextFieldOptions } from '../options';
import { pluginOf } from '../pluginServices';
import { RichTextField } from '../RichTextField';
import { insertMedia } from './media-dropdown/insertMedia';
import { editWidget, insertWidget } from './widgets/islandActions';
import { widgetOf } from './widgets/islands';

/**
 * Set by `open` and disposed after each test. It holds one field, so a test should open just one.
 */
let opened: RichTextField | undefined;

beforeAll(async () => {
  App.system.baseURL = location.origin;
  // The order counts: the session is asked for after the sign-in, and the token is read once the
  // session has been set, because the request builder takes it along.
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
  FlagMgr.setDeployedFlags([
    ...['hashtags', 'at_mentions_for_news', 'content_widgets_basic_set', 'intranet_content_widgets'],
    'anchor_link_plugin',
  ]);
});
beforeEach(() => {
  // Replacing the whole body also takes away dialogs and lists that an earlier test left open.
  document.body.innerHTML = '<div class="page"></div>';
});
afterEach(() => opened?.dispose());

/**
 * Renders a field with one language and returns it once it can be written in. The given options
 * come last, so a test can replace any default, the content mode included.
 */
async function open(html: string, options: RichTextFieldOptions = {}) {
  const field = new RichTextField({
    contents: { en_US: html },
    contentMode: ContentMode.StaticPage,
    minHeight: 100,
    autoFocus: false,
    ...options,
  });
  // Remembered before it is rendered, so that it is disposed even when a later step here fails.
  opened = field;
  field.render(document.querySelector('.page') as HTMLElement);
  field.switchLanguage('en_US', true);
  // Keys that are sent while the field is still blocked could get lost, so no test gets its editor
  // earlier.
  await vi.waitFor(() => expect(field.isBlocked()).toBe(false));
  const editor = field._editor as Editor;
  // The field does not take the focus by itself here, and simulated keys go to whatever has it.
  editor.focus();
  return { field, editor, body: editor.getBody() };
}

/**
 * Selects the contents of the first match and collapses to their end: with 'p' and two paragraphs
 * the caret stands at the end of the first.
 */
function placeCaret(editor: Editor, selector: string): void {
  editor.selection.select(editor.dom.select(selector)[0] as HTMLElement, true);
  editor.selection.collapse(false);
}

/**
 * Hands the markup to the editor's own paste command, so no test depends on the clipboard of the
 * machine.
 */
const paste = (editor: Editor, html: string) =>
  editor.execCommand('mceInsertClipboardContent', false, { html });
/**
 * Goes through the keyboard, so the editor must have the focus; after a dialog a test has to focus
 * it again.
 */
const undo = () => userEvent.keyboard('{Control>}z{/Control}');
/**
 * As it is stored, a film has no content. Whatever is drawn into it in the editor would show up as
 * a difference when the value is compared.
 */
const FILM =
  '<div data-widget-src="internal://corvantel.content.video.VideoBlock" data-widget-type="VideoBlock" data-widget-conf-url="https://x.example/a.mp4"></div>';

test('a sign and a letter begin a hashtag, but not inside a link or an address', async () => {
  const { field, editor } = await open('<p>One</p><p><a href="https://x.example">two</a></p>');
  placeCaret(editor, 'p');
  // Of the three signs only the first has a letter behind it and a blank before it. The one before
  // " more" stays text, and the one in the address becomes part of a link, although nothing is
  // typed behind that.
  await userEvent.keyboard(' #élan_1 and # more, http://y.example/#top');
  // Offset 1 lies between "t" and "wo", so the sign and the digit land inside the link and must
  // leave it in one piece: "t#3wo".
  editor.selection.setCursorLocation(editor.dom.select('a')[0]?.firstChild as Node, 1);
  await userEvent.keyboard('#3');
  expect(field.getValue()).toBe(
    '<p>One <hashtag-block label="élan_1">#élan_1</hashtag-block> and # more, <a href="http://y.example/#top">http://y.example/#top</a></p><p><a href="https://x.example">t#3wo</a></p>',
  );
});

test('a word that is put together comes once, becomes a hashtag and can be taken back', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  // Composed input, as from an input method, cannot be produced by plain key presses, so the
  // browser's debugging protocol sends it.
  const keyboard = cdp();
  await keyboard.send('Input.insertText', { text: ' #' });
  // Each composition replaces the former one, and the last insertion puts "wind" in place of
  // "win". If the editor kept an intermediate state, letters would appear twice.
  for (const text of ['w', 'wi', 'win']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: 3, selectionEnd: 3 });
  }
  await keyboard.send('Input.insertText', { text: 'wind' });
  expect(field.getValue()).toBe('<p>One <hashtag-block label="wind">#wind</hashtag-block></p>');
  // A single step takes back the blank, the sign and the word together, not just the change into a
  // hashtag.
  editor.undoManager.undo();
  expect(field.getValue()).toBe('<p>One</p>');
});

test('known hashtags are offered, but not inside a link, which would break', async () => {
  const suggestions = { post: [{ title: 'abc' }], installation: [] };
  // The spy sits on the prototype, so it also answers for an instance that the editor creates by
  // itself.
  vi.spyOn(SearchApi.prototype, 'suggestHashtags').mockResolvedValue({ suggestions });
  const { field, editor } = await open('<p>One</p><p><a href="https://x.example">two three</a></p>');
  const list = () => document.querySelector('.tox-autocompleter');
  // Offset 4 is right behind the blank in "two three", a place where a sign would begin a hashtag
  // if it were not for the link.
  editor.selection.setCursorLocation(editor.dom.select('a')[0]?.firstChild as Node, 4);
  await userEvent.keyboard('#ab');
  // That something does not appear cannot be waited for, so the list gets a fixed time in which it
  // could have come.
  await wait(300);
  expect(list()).toBeNull();
  placeCaret(editor, 'p');
  await userEvent.keyboard(' #ab');
  await vi.waitFor(() => expect(list()).toHaveTextContent('#abc'));
  await userEvent.keyboard('{Enter}');
  // Enter takes the offered "abc" although only "ab" was typed, while the text in the link keeps
  // its "#ab" as plain letters.
  expect(field.getValue()).toMatch(/^<p>One <hashtag-block label="abc">#abc<.*<a [^>]*>two #abthree<\/a>/);
  // The caret must stand behind the finished hashtag, or these letters would become part of it.
  await userEvent.keyboard(' x');
  expect(field.getValue()).toContain('#abc</hashtag-block> x<');
});

test('a letter takes the place of what is selected, also where that ends with a sign', async () => {
  const { field, editor } = await open('<p>One#</p>');
  // Selects the text node "One#" as a whole. The "a" replaces it; were the old sign still counted,
  // sign and letter together would look like the beginning of a hashtag.
  editor.selection.select(editor.dom.select('p')[0]?.firstChild as Node);
  await userEvent.keyboard('a');
  expect(field.getValue()).toBe('<p>a</p>');
});

test('a colleague is mentioned by keyboard; who types on mentions nobody', async () => {
  // The ampersand in the name checks that it is escaped once, both in the label and in the text of
  // the mention.
  const ada = { id: 'u1', firstName: 'Ada', lastName: 'L & M' };
  const accessor = new HypermediaLink(undefined, 'accessors', { href: `${location.origin}/x` });
  const search = vi.spyOn(accessor, 'performPromise').mockImplementation(async (params) => ({
    data: String(params?.query).startsWith('a') ? [ada, { id: 'u2', firstName: 'Bo' }] : [],
  }));
  const { field, editor, body } = await open('<p>One</p>', { accessor });
  placeCaret(editor, 'p');
  // Right behind a word, which is no e-mail address.
  await userEvent.keyboard(',@a');
  await vi.waitFor(() => expect(document.querySelector('.mentions-row.selected')).toHaveTextContent('Ada'));
  expect(search).toHaveBeenLastCalledWith({ query: 'a', considerPotentialAccessors: true });
  expect(field.getValue()).toBe('<p>One,@a</p>');
  // Enter takes the selected first row. No blank is typed before "and", yet the stored text has
  // one: it comes along with the mention.
  await userEvent.keyboard('{Enter}and@x');
  await vi.waitFor(() => expect(document.querySelector('.mentions-blank-slate')).not.toBeNull());
  await userEvent.keyboard(' y');
  expect(document.querySelector('.mentions-list')).toBeNull();
  expect(body.querySelector('.plugin-mentions-input')).toBeNull();
  expect(field.getValue()).toBe(
    '<p>One,<mention-block user-id="u1" label="@Ada L &amp; M">@Ada L &amp; M</mention-block> and@x y</p>',
  );
});

test('whoever writes while widgets are still being drawn loses nothing', async () => {
  const { field, editor, body } = await open(`<p>One</p>${FILM}`);
  placeCaret(editor, 'p');
  // Typed without waiting for the film, so that its drawing falls into or behind the typing.
  await userEvent.keyboard(' two');
  await vi.waitFor(() =>
    expect(body.querySelector('.video-wrapper[contenteditable="false"]')).not.toBeNull(),
  );
  expect(field.getValue()).toBe(`<p>One two</p>${FILM}`);
  // One step takes back the words and nothing is left behind it: drawing the film must not have
  // made an undo step of its own.
  await undo();
  expect(field.getValue()).toBe(`<p>One</p>${FILM}`);
  expect(editor.undoManager.hasUndo()).toBe(false);
});

/**
 * Markup of a widget as older texts store it. `rest` goes straight behind the tag name, so it has
 * to begin with a blank, as in ' class="mceNonEditable"'.
 */
const older = (type: string, rest = '', content = '') =>
  `<div${rest} data-widget-src="internal://corvantel.content.widgets.${type}" data-widget-type="${type}">${content}</div>`;
/**
 * An older section with two equal columns; `content` holds one div for each column.
 */
const grid = (content: string) =>
  `<div data-widget-src="internal://corvantel.content.widgets.Section" data-widget-type="Section" data-widget-conf-grid-type="50-50">${content}</div>`;

test('a second press opens no second form of a widget while the first is on its way', async () => {
  const { editor, body } = await open(older('Section'));
  const island = await vi.waitFor(() => {
    const drawn = body.querySelector<HTMLElement>('[data-react-src]');
    expect(drawn).not.toBeNull();
    return drawn as HTMLElement;
  });
  const widget = widgetOf(island.getAttribute('data-react-src')) as Required<EditableWidget>;
  // Stays unresolved until the test decides, so the first form is surely still on its way when the
  // second press comes.
  const form = Promise.withResolvers<void>();
  const renderDialog = vi.spyOn(widget, 'renderDialog').mockReturnValue(form.promise);
  // Both calls start before either is awaited. One call of `renderDialog` must serve them both.
  const presses = [editWidget(editor, island), editWidget(editor, island)];
  expect(renderDialog).toHaveBeenCalledOnce();
  form.resolve();
  await Promise.all(presses);
  // Once the first form is through, the widget can be edited again, which makes two calls in all.
  await editWidget(editor, island);
  expect(renderDialog).toHaveBeenCalledTimes(2);
});

test('by keyboard an older widget is put on a card, as one step, and the question before it goes takes over', async () => {
  const stored = `<p>a</p>${grid('<div><button-block>b</button-block></div><div><p>c</p></div>')}`;
  const { field, editor, body } = await open(stored);
  // Waits until the inner button block is drawn, fetches the focus back and looks the widget up
  // anew, since an undo or a change of its settings may have put another element in its place.
  const select = async () => {
    await vi.waitFor(() => expect(body.querySelector('button-block.connected')).not.toBeNull());
    editor.focus();
    editor.selection.select(body.querySelector('[data-react-src]') as Element);
  };
  await select();
  // Two tabs lead from the selected widget to the control that puts it on a card. One tab more,
  // further down, reaches the one that asks before it removes the widget.
  await userEvent.keyboard('{Tab}{Tab}{Enter}');
  await vi.waitFor(() => expect(field.getValue()).toContain('data-widget-on-card="true"'));
  await select();
  await undo();
  // Exactly the older markup has to return, not a newer form of the same widget.
  expect(field.getValue()).toBe(stored);
  await select();
  await userEvent.keyboard('{Tab}{Tab}{Tab}{Enter}');
  // The question takes the focus itself and puts it on cancel, so the Enter that follows removes
  // nothing.
  await vi.waitFor(() => expect(document.activeElement).toHaveClass('cancel-button'));
  await userEvent.keyboard('{Enter}');
});

test('whoever adds columns writes in the first one; the next widget is another one', async () => {
  const { field, editor } = await open('<p>a</p>');
  await insertWidget(editor, grid('<div></div><div></div>'));
  // The columns become editable only once they are drawn; a letter typed before that would go
  // elsewhere.
  await vi.waitFor(() => expect(editor.selection.getNode().closest('[contenteditable=true]')).not.toBeNull());
  await userEvent.keyboard('b');
  // No caret was placed, so the section comes at the beginning of the text, before the paragraph,
  // and not behind it.
  expect(field.getValue()).toBe(`${grid('<div>b</div><div></div>')}<p>a</p>`);
});

test('by keyboard one comes to the columns, too, and back', async () => {
  const { field, editor } = await open('<p>a</p>');
  const button = editor.container.querySelector<HTMLElement>(
    '[data-mce-name="reactwidgets-sections-button"]',
  );
  // Opens the bar from the focused toolbar button and waits until the focus has moved into it,
  // because the next keys are meant for the bar.
  const openBar = async () => {
    button?.focus();
    await userEvent.keyboard('{Enter}');
    await vi.waitFor(() => expect(document.activeElement?.closest('.sections-toolbar')).not.toBeNull());
  };
  await openBar();
  await userEvent.keyboard('{Escape}');
  // Escape has to do both: give the focus back to the text and take the bar away.
  expect([document.activeElement, document.querySelector('.sections-toolbar')]).toEqual([
    editor.iframeElement,
    null,
  ]);
  await openBar();
  await userEvent.keyboard('{Tab}{Enter}');
  await vi.waitFor(() => expect(editor.selection.getNode().closest('[contenteditable=true]')).not.toBeNull());
  await userEvent.keyboard('b');
  expect(field.getValue()).toContain('<div>b</div><div></div>');
});

test('widgets that are added within another stand below each other, and one writes on there', async () => {
  const box = (content: string) => `<static-content-block><p>a</p>${content}</static-content-block>`;
  const { field, editor, body } = await open(box(''));
  await vi.waitFor(() => expect(body.querySelector('static-content-block.connected p')).not.toBeNull());
  placeCaret(editor, 'static-content-block p');
  const added = older('Infobox', '', '<p>i</p>');
  // Each box is drawn before the next one comes, so the second insertion starts from wherever the
  // first has left the caret.
  for (const count of [1, 2]) {
    await insertWidget(editor, added);
    await vi.waitFor(() => expect(body.querySelectorAll('infobox-block.connected')).toHaveLength(count));
  }
  await userEvent.keyboard('x');
  // The caret is not moved by the test. The "x" gets a paragraph of its own behind both boxes,
  // inside the block, and no empty paragraph is stored between them.
  expect(field.getValue()).toBe(box(`${added}${added}<p>x</p>`));
});

test('a button adds the next file after one has come, and edits one that was pressed', async () => {
  const { editor, body, field } = await open('<p>a</p>');
  // The file comes into the text directly, without the dialog, which leaves it as something that
  // has just been inserted and not as something that was pressed.
  await field.uploadFile(new WebFileHandle(new Blob(['x'], { type: 'application/pdf' }), 'plan.pdf'));
  const button = editor.container.querySelector<HTMLElement>('[data-mce-name="attachment"]');
  // Tells by the dialog whether the button adds or edits: a new attachment offers a choice of
  // files, an existing one does not. It cancels afterwards, so the text stays the same.
  const choosesFile = async () => {
    button?.click();
    const dialog = await vi.waitFor(() => document.querySelector('.attachment-dialog') as HTMLElement);
    const hasChoice = dialog.querySelector('.file-choice') !== null;
    dialog.querySelector<HTMLElement>('.cancel-button')?.click();
    await vi.waitFor(() => expect(document.querySelector('.attachment-dialog')).toBeNull());
    return hasChoice;
  };
  expect(button?.ariaPressed).toBe('false');
  expect(await choosesFile()).toBe(true);
  // The text lies in an iframe of its own, so a real mouse click needs a locator that looks inside
  // that frame.
  const frame = page.frameLocator(page.elementLocator(editor.iframeElement as HTMLElement));
  await frame.getByText('plan.pdf').first().click();
  expect(body.querySelector('.attachment[data-mce-selected]')).not.toBeNull();
  await vi.waitFor(() => expect(button?.ariaPressed).toBe('true'));
  expect(await choosesFile()).toBe(false);
});

// Each row names a toolbar button and the markup that the next typed letter should end up in.
test.each([
  ['bold', '<p><strong>x</strong></p>'],
  ['h2', '<h2>x</h2>'],
  ['bullist', '<ul><li>x</li></ul>'],
  ['blockquote', '<blockquote><p>x</p></blockquote>'],
  ['aligncenter', '<p style="text-align: center;">x</p>'],
])(
  'when a widget has just come, or the caret is behind one, %s holds for the next words',
  async (name, text) => {
    const { field, editor } = await open('<p>a</p>');
    const widget = '<div class="mceNonEditable">W</div>';
    // The first round formats right after the insertion, the second after Ctrl+End has moved the
    // caret behind the widget. Both must give the same text.
    for (const isBehind of [false, true]) {
      field.setValue('<p>a</p>');
      placeCaret(editor, 'p');
      field.insertHTML(widget);
      if (isBehind) await userEvent.keyboard('{Control>}{End}{/Control}');
      editor.container.querySelector<HTMLElement>(`[data-mce-name="${name}"]`)?.click();
      await userEvent.keyboard('x');
      // The format opens a new block behind the widget. Neither the paragraph before it nor the
      // widget itself may take it on.
      expect(field.getValue()).toBe(`<p>a</p>${widget}${text}`);
    }
  },
);

test('a button that has just come can be aligned', async () => {
  const { field, editor } = await open('<p>a</p>');
  field.insertHTML('<div class="button-wrapper mceNonEditable">W</div>');
  // Unlike the widgets of the test before, where centring holds for the next words, a button that
  // has just come is aligned itself, by a style on its wrapper.
  editor.execCommand('JustifyCenter');
  expect(field.getValue()).toContain(
    '<div class="button-wrapper mceNonEditable" style="text-align: center;">',
  );
});

test('a link goes behind a widget that has just come; on one that was pressed the button is off', async () => {
  const { field, editor } = await open('<p>a</p><div class="mceNonEditable">V</div>');
  const frame = page.frameLocator(page.elementLocator(editor.iframeElement as HTMLElement));
  const button = editor.container.querySelector<HTMLElement>('[data-mce-name="hyperlink"]');
  // A real click selects the widget. There is no text in it to link, so the toolbar button goes
  // off.
  await frame.getByText('V', { exact: true }).click();
  await vi.waitFor(() => expect(button?.ariaDisabled).toBe('true'));
  field.insertHTML('<div class="mceNonEditable">W</div>');
  // Although "W" has just come, the button is on again: a new widget counts as a place behind
  // which one goes on writing.
  await vi.waitFor(() => expect(button?.ariaDisabled).toBe('false'));
  button?.click();
  // The address comes first and the title after a tab. As nothing was selected, the title becomes
  // the text of the link, in a paragraph of its own at the end.
  await userEvent.keyboard('x.example{Tab}here{Enter}');
  expect(field.getValue()).toMatch(/V<\/div><div [^>]*>W<\/div><p><a [^>]*>here<\/a><\/p>$/);
});

test('two quick presses open one window', async () => {
  const { editor } = await open('<p>a</p>');
  const button = editor.container.querySelector<HTMLElement>('[data-mce-name="code"]');
  // The second press follows in the same turn, before the window of the first can have been loaded
  // or drawn.
  button?.click();
  button?.click();
  await vi.waitFor(() => expect(document.querySelector('.source-dialog')).not.toBeNull());
  // The wait above ends with the first window, so a late second one gets a moment to appear before
  // they are counted.
  await wait(50);
  expect(document.querySelectorAll('.source-dialog')).toHaveLength(1);
  document.querySelector<HTMLElement>('.source-dialog .cancel-button')?.click();
});

test('a file is chosen in a field on which it can be dropped, too', async () => {
  const { field, editor } = await open('<p>One</p>');
  pluginOf(editor, 'attachment')?.addAttachment?.();
  const input = await vi.waitFor(() => {
    const found = document.querySelector('.attachment-dialog input[type="file"]');
    expect(found).not.toBeNull();
    return found as HTMLElement;
  });
  // Hands the file to the input itself, so that no file window of the system opens, which a test
  // could not operate.
  await userEvent.upload(input, new File(['x'], 'plan.pdf', { type: 'application/pdf' }));
  await vi.waitFor(() => expect(document.querySelector('.attachment-dialog')).toHaveTextContent('plan.pdf'));
  document.querySelector<HTMLElement>('.attachment-dialog .ok-button')?.click();
  await vi.waitFor(() => expect(field.getValue()).toContain('plan.pdf'));
});

// Each row is markup that the editor shows differently from how it is stored, or does not draw at
// all. It has to come back letter by letter.
test.each([
  ['an older widget that nothing draws', older('Birthdays')],
  ['one that was always closed', older('Birthdays', ' class="mceNonEditable"')],
  ['one inside a column', grid(`<div>${older('Infobox', '', '<p>a</p>')}</div><div><p>b</p></div>`)],
  [
    'mere text and nothing in columns',
    grid('<div>a <strong>b</strong><ul><li>c</li></ul>d</div><div></div>'),
  ],
  ['a single paragraph in a block', '<static-content-block><p>a</p></static-content-block>'],
  ['mere text in a block', '<static-content-block>a</static-content-block>'],
])('%s is stored as it was, also after somebody was in it', async (_, stored) => {
  const { field, body } = await open(`${stored}<p>b</p>`);
  // Goes on once no block is left unconnected and no section is left in its older form, which
  // means that everything drawable has been drawn.
  await vi.waitFor(() =>
    expect(
      body.querySelector('static-content-block:not(.connected), [data-widget-type="Section"]'),
    ).toBeNull(),
  );
  // Imitates somebody stepping into each editable place. A helper line added there for the caret
  // must not reach the stored text.
  for (const place of body.querySelectorAll('[contenteditable="true"]')) {
    place.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  }
  expect(field.getValue()).toBe(`${stored}<p>b</p>`);
});

test('a changed gallery is not lost by Escape, counts as a change, and one step takes it back', async () => {
  // The gallery has neither `contenteditable` nor a style on its figure. `showOlderMedia` adds
  // both for display and keeps them out of the stored text, so the comparison at the end also
  // covers that.
  const gallery = (type: string) =>
    `<div class="picture-gallery plugin mceNonEditable single" data-type="${type}"><figure class="gallery-image" height="300" width="600" alt="" data-src="https://x.example/a.jpg" data-label="a.jpg"></figure></div>`;
  const onValueChange = vi.fn();
  const { field, editor, body } = await open(`<p>One</p>${gallery('thumbnails')}`, { onValueChange });
  pluginOf(editor, 'gallery')?.addGallery?.(body.querySelector('figure') as Element);
  await vi.waitFor(() => expect(document.querySelector('.gallery-type-switch-wrap button')).not.toBeNull());
  document.querySelector<HTMLElement>('.gallery-type-switch-wrap button')?.click();
  await vi.waitFor(() => document.querySelector<HTMLElement>('[value="slideshow"]')!.click());
  // With a change pending, Escape only brings up a question. Cancelling the discarding leads back
  // to the dialog, where the change can still be applied.
  await userEvent.keyboard('{Escape}');
  await page.getByRole('button', { name: 'dialog.discard.cancel' }).click();
  document.querySelector<HTMLElement>('.add-gallery .ok-button')?.click();
  await vi.waitFor(() => expect(onValueChange).toHaveBeenCalled());
  expect(field.getValue()).toContain('data-type="slideshow"');
  editor.focus();
  // One step has to restore the whole gallery, type and figure alike.
  await undo();
  expect(field.getValue()).toBe(`<p>One</p>${gallery('thumbnails')}`);
});

test('another film stands where the former did, for the same readers', async () => {
  // Everything except the address is fixed: float, groups, title and device visibility. The new
  // film must take all of that over from the former one.
  const film = (url: string) =>
    `<div style="float: left;" data-widget-visible-onlyif-groups="g1" data-widget-title="Tour" data-widget-src="internal://corvantel.content.video.VideoBlock" data-widget-type="VideoBlock" data-widget-conf-device-visibility="mobile" data-widget-conf-url="${url}"></div>`;
  const { field, body } = await open(film('https://x.example/a.mp4'));
  await vi.waitFor(() => expect(body.querySelector('.video-wrapper')).not.toBeNull());
  // The dialog never opens. The spy only records on which instance `show` was called, so that the
  // test can reach its options and play the part of somebody who has chosen a film.
  const done = vi.spyOn(VideoDialog.prototype, 'show').mockResolvedValue();
  pluginOf(field._editor, 'video')?.showDialog?.(body.querySelector('.video-wrapper') as Element);
  const { options } = done.mock.contexts[0] as VideoDialog;
  options.onDoneCallback({ url: 'https://x.example/b.mp4' });
  await vi.waitFor(() => expect(field.getValue()).toContain('b.mp4'));
  expect(DomUtil.isHTMLEqual(field.getValue() ?? '', film('https://x.example/b.mp4'))).toBe(true);
});

test('files of the library come in the order in which they were chosen, as one step', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  // An entry of the library with the same fields for every kind, so that only `type` decides how
  // it is inserted.
  const entry = (type: string, name: string) => ({
    ...{ id: name, type, fileName: name, playbackUrl: `/${name}`, original: { url: `/${name}`, size: 9 } },
    ...{ fileExtension: '', mimeType: '', created: '', createdBy: null },
  });
  // Three different kinds in a row: if each were put in as soon as it is ready, the order could
  // change.
  await insertMedia(editor, [entry('video', 'a.mp4'), entry('document', 'b.pdf'), entry('image', 'c.jpg')]);
  // Only names right before a closing quote count, and each must be found exactly once: "/a.mp4"
  // at the end of an attribute gives "a.mp4".
  expect(field.getValue()?.match(/\w\.(?:mp4|pdf|jpg)(?=")/g)).toEqual(['a.mp4', 'b.pdf', 'c.jpg']);
  editor.undoManager.undo();
  expect(field.getValue()).toBe('<p>One</p>');
});

test('what comes at the end of a heading goes behind it, and its anchor stays', async () => {
  const { field, editor } = await open('<h1 id="wind">Wind</h1><p>b</p>');
  placeCaret(editor, 'h1');
  // The caret is at the end of the heading. The widget must neither land inside it nor split it,
  // and the id stays on the heading with its text.
  field.insertHTML('<div class="mceNonEditable">W</div>');
  expect(field.getValue()).toBe('<h1 id="wind">Wind</h1><div class="mceNonEditable">W</div><p>b</p>');
});

test('a picture whose size nobody has written down stays whole when it is described, by keyboard', async () => {
  const src = `${location.origin}/api/media/halvern/image/upload/v1700002000/hills-forest.jpg`;
  // Only a shown width is given, which says nothing about the source: `sizeOfSource` looks for
  // data attributes, finds none and falls back on the natural size times a hundred.
  const { field, editor, body } = await open(`<p><img src="${src}" width="300"></p>`);
  const image = body.querySelector('img') as HTMLImageElement;
  // That fallback needs the loaded picture. With a natural width of 0 there would be no crop, and
  // `cropImage` would return without a dialog.
  await vi.waitFor(() => expect(image.naturalWidth).toBeGreaterThan(0));
  editor.selection.setCursorLocation(image.parentElement as Node, 0);
  // Selects the picture without a mouse: the caret stands before it, and Shift with the arrow
  // extends the selection over it.
  await userEvent.keyboard('{Shift>}{ArrowRight}{/Shift}');
  await vi.waitFor(() => expect(body.querySelector('#context-menu-root button')).not.toBeNull());
  // The menu is none of the text.
  expect(field.getValue()).toMatch(/^<p><img[^>]*><\/p>$/);
  await userEvent.keyboard('{Tab}{Enter}');
  await vi.waitFor(() => expect(document.querySelector('.cropbox .box')).not.toBeNull());
  await userEvent.fill(document.querySelector('#content-image-alt-text-field') as Element, 'Hills');
  document.querySelector<HTMLElement>('.dialog.crop .ok-button')?.click();
  await vi.waitFor(() => expect(field.getValue()).toContain('alt="Hills"'));
  // The selection asked for was far larger than the picture, so it must have been cut down to the
  // whole of it, 1600 by 900, and not to the 300 pixels that show.
  expect(image.src).toContain('/c_crop,w_1600,h_900/');
});

test('a picture stays as it is when its dialog is cancelled while the new part loads', async () => {
  const src = `${location.origin}/api/media/halvern/image/upload/v1700002000/hills-forest.jpg`;
  const { field, body } = await open(`<p><img src="${src}" width="1600" height="900"></p>`);
  const image = body.querySelector('img') as HTMLImageElement;
  await vi.waitFor(() => expect(image.naturalWidth).toBeGreaterThan(0));
  const stored = field.getValue();
  const onDone = vi.fn();
  pluginOf(field._editor, 'image')?.cropImage?.(image, onDone);
  // The dialog is a module that is loaded on demand, so its crop box appears some time after the
  // call.
  await vi.waitFor(() => expect(document.querySelector('.cropbox .box')).not.toBeNull());
  // Both presses come in one turn. The first starts the loading, the second closes the dialog, and
  // `apply` finds it closed before it has written anything.
  document.querySelector<HTMLElement>('.dialog.crop .ok-button')?.click();
  document.querySelector<HTMLElement>('.dialog.crop .cancel-button')?.click();
  // Leaves the rendition time to arrive, so that a late change would show.
  await wait(500);
  expect(onDone).not.toHaveBeenCalled();
  expect(field.getValue()).toBe(stored);
});

test('on a phone, too, whoever adds a link begins with its address', async () => {
  const { editor } = await open('<p>a</p>');
  const isMobile = vi.spyOn(App, 'isMobile', 'get').mockReturnValue(true);
  // Restores the getter even when an expectation fails, or later tests would run as if on a phone.
  onTestFinished(() => isMobile.mockRestore());
  editor.container.querySelector<HTMLElement>('[data-mce-name="hyperlink"]')?.click();
  await vi.waitFor(() => expect(document.activeElement).toHaveAttribute('type', 'text'));
  await userEvent.keyboard('x.example{Tab}b{Enter}');
  expect(editor.getContent()).toContain('href="http://x.example"');
});

test('a link over two paragraphs leaves both, and what is typed next comes behind it', async () => {
  const { field, editor } = await open('<p>One <b>two</b></p><p>three</p>');
  editor.selection.select(editor.getBody(), true);
  editor.container.querySelector<HTMLElement>('[data-mce-name="hyperlink"]')?.click();
  await userEvent.keyboard('x.example');
  const done = document.querySelector<HTMLElement>('.link-dialog .ok-button');
  done?.focus();
  await userEvent.keyboard('{Enter} four');
  // A link cannot span two paragraphs, so the expected text has one in each. The bold word stays
  // inside the first.
  const link = (text: string) =>
    `<a href="http://x.example" target="_blank" rel="nofollow noopener">${text}</a>`;
  // " four" stands outside the second link, so the caret has to come back behind it when the
  // dialog closes.
  expect(field.getValue()).toBe(`<p>${link('One <b>two</b>')}</p><p>${link('three')} four</p>`);
});

test('a link with another title leaves the blank that a double click has taken along', async () => {
  const { field, editor } = await open('<p>See here</p>');
  const text = editor.dom.select('p')[0]?.firstChild as Text;
  const range = editor.dom.createRng();
  range.setStart(text, 0);
  // Offsets 0 to 4 take in "See" and the blank behind it, as a double click does on some systems.
  // "Look" replaces the three letters, and the blank stays outside the link.
  range.setEnd(text, 4);
  editor.selection.setRng(range);
  editor.container.querySelector<HTMLElement>('[data-mce-name="hyperlink"]')?.click();
  await userEvent.keyboard('x.example{Tab}Look{Enter}');
  expect(field.getValue()).toMatch(/^<p><a [^>]*>Look<\/a> here<\/p>$/);
});

test('a link with another title takes the place of a word that was double-clicked, not of the blank', async () => {
  const { field, editor } = await open('<p>See <em>word</em> now</p>');
  const frame = page.frameLocator(page.elementLocator(editor.iframeElement as HTMLElement));
  // Whether a double click takes the following blank along depends on the system, so the pattern
  // at the end accepts a plain blank or a protected one.
  await frame.getByText('word', { exact: true }).dblClick();
  editor.container.querySelector<HTMLElement>('[data-mce-name="hyperlink"]')?.click();
  await userEvent.keyboard('x.example{Tab}other{Enter}');
  expect(field.getValue()).toMatch(/^<p>See <em><a [^>]*>other<\/a><\/em>(?: |&nbsp;)now<\/p>$/);
});

test('a link whose title is emptied can still be found', async () => {
  const { field, editor } = await open('<p><a href="https://a.example">a</a></p>');
  editor.selection.setCursorLocation(editor.dom.select('a')[0]?.firstChild as Text, 1);
  const button = editor.container.querySelector<HTMLElement>('[data-type="link"]');
  button?.click();
  // The title is the last input of the dialog. It is emptied directly, without any key press.
  const title = [...document.querySelectorAll<HTMLInputElement>('.link-dialog input')].at(-1);
  if (title) title.value = '';
  document.querySelector<HTMLElement>('.link-dialog .ok-button')?.click();
  // A link without text could neither be seen nor pressed, so a placeholder takes the place of the
  // empty title.
  expect(field.getValue()).toBe('<p><a href="https://a.example">[Link]</a></p>');
});

test('whoever writes on at the end of a link has left it, with the blank before the word', async () => {
  const { field, editor } = await open('<p><a href="https://a.example/">a</a></p>');
  // Offset 1 is the end of the link's only letter, still within the link's text node. What is
  // typed there has to land outside, the blank included.
  editor.selection.setCursorLocation(editor.dom.select('a')[0]?.firstChild as Text, 1);
  await userEvent.keyboard(' b');
  expect(field.getValue()).toBe('<p><a href="https://a.example/">a</a> b</p>');
});

const ADDRESS = 'https://a.example/b?c=1&d';
/**
 * In markup the ampersand of the address is escaped, both in the attribute and in the text.
 */
const LINK = `<a href="${ADDRESS.replace('&', '&amp;')}">${ADDRESS.replace('&', '&amp;')}</a>`;

// In the row "corrected" the address first lacks its "b". Behind the gap stand "?c=1&d c", eight
// characters, so eight steps to the left bring the caret to where the letter belongs. The last row
// holds near misses that must stay text.
test.each<[name: string, write: (editor: Editor) => unknown, stored: string]>([
  ['typed last', () => userEvent.keyboard(` (${ADDRESS}).`), `<p>One (${LINK}).</p><p>Two</p>`],
  ['typed on', () => userEvent.keyboard(` ${ADDRESS} b`), `<p>One ${LINK} b</p><p>Two</p>`],
  [
    'corrected',
    () => userEvent.keyboard(` ${ADDRESS.replace('b', '')} c${'{ArrowLeft}'.repeat(8)}b`),
    `<p>One ${LINK} c</p><p>Two</p>`,
  ],
  ['parted', () => userEvent.keyboard(` ${ADDRESS}{Enter}b`), `<p>One ${LINK}</p><p>b</p><p>Two</p>`],
  ['left', () => userEvent.keyboard(` ${ADDRESS}{ArrowDown}s`), `<p>One ${LINK}</p><p>Twos</p>`],
  ['pasted', (editor) => paste(editor, ADDRESS), `<p>One${LINK}</p><p>Two</p>`],
  ['pasted with words', (editor) => paste(editor, `: ${ADDRESS} b`), `<p>One: ${LINK} b</p><p>Two</p>`],
  [
    'no address',
    () => userEvent.keyboard(' Thanks@dan http:// a.b c'),
    '<p>One Thanks@dan http:// a.b c</p><p>Two</p>',
  ],
])('an address that is %s leads somewhere', async (_, write, stored) => {
  const { field, editor } = await open('<p>One</p><p>Two</p>');
  placeCaret(editor, 'p');
  await write(editor);
  // The link may be made a moment after the last key or the paste, so the value is asked for until
  // it fits.
  await expect.poll(() => field.getValue()).toBe(stored);
});

test('whoever saves in the midst of an address writes on in it, and may take the link away', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  // Leaves off the last two characters, "&d". Reading the value then already makes a link of the
  // unfinished address.
  await userEvent.keyboard(` ${ADDRESS.slice(0, -2)}`);
  expect(field.getValue()).toContain('</a>');
  // The rest has to extend both the text and the target of that link; one ending at "c=1" would
  // lead elsewhere.
  await userEvent.keyboard(`${ADDRESS.slice(-2)} b`);
  expect(field.getValue()).toBe(`<p>One ${LINK} b</p>`);
  // Undoing reaches a state without the link, and reading the value there must not make it again.
  await undo();
  await undo();
  expect(field.getValue()).not.toContain('</a>');
});

test('a place that a script of the tenant remembers is none of the text', async () => {
  const { field, editor } = await open('<p>One</p>');
  placeCaret(editor, 'p');
  // The bookmark puts a marker into the document, which must not show in the value but must still
  // be found when the selection goes back to it.
  const bookmark = reach('corvantel.editor.util').createBookmark(editor);
  expect(field.getValue()).toBe('<p>One</p>');
  editor.selection.moveToBookmark(bookmark);
  await userEvent.keyboard(' two');
  expect(field.getValue()).toBe('<p>One two</p>');
});

test('lines to write at stand beside what one cannot write in, and in no text', async () => {
  const { field, editor, body } = await open('<table><tbody><tr><td>a</td></tr></tbody></table><hr><p>b</p>');
  // Writes the body down as a list of names, with "+" for a helper line. Other elements that only
  // the editor uses are left out.
  const places = () =>
    [...body.children]
      .filter((child) => !child.matches('[data-mce-bogus]:not([data-helper-paragraph])'))
      .map((child) => (child.matches('[data-helper-paragraph]') ? '+' : child.localName));
  // A helper line stands before the table and between table and rule, but not between the rule and
  // the paragraph, where one can write already.
  expect(places()).toEqual(['+', 'table', '+', 'hr', 'p']);
  body.querySelector<HTMLElement>('hr + [data-helper-paragraph], table + [data-helper-paragraph]')?.click();
  await userEvent.keyboard('new');
  // Once something is written there, the helper line has become a real paragraph and is stored
  // like one.
  expect(places()).toEqual(['+', 'table', 'p', 'hr', 'p']);
  expect(field.getValue()).toContain('</table><p>new</p><hr><p>b</p>');
  editor.undoManager.undo();
  editor.undoManager.undo();
  expect(places()).toEqual(['+', 'table', '+', 'hr', 'p']);
});

test('new addresses get their host, unless each reader has one of their own', async () => {
  const { field, editor } = await open('<p><a href="/a">a</a></p>');
  placeCaret(editor, 'p');
  editor.insertContent('<a href="/b">b</a><a href="{{user.profile.website}}">c</a>');
  // The new "/b" gets the host, while the address with a placeholder stays, since it is filled in
  // separately for each reader. "/a" was in the text from the start and is left alone.
  expect(field.getValue()).toContain(`href="${location.origin}/b"`);
  expect(field.getValue()).toContain('href="{{user.profile.website}}"');
  expect(field.getValue()).toContain('href="/a"');
  // As somebody changes the markup.
  field.setValue('<p><a href="/a">a</a><a href="/e">e</a></p>', true);
  // Even when the whole markup is replaced, "/a" counts as known because the text had it before;
  // only "/e" is new.
  expect(field.getValue()).toBe(`<p><a href="/a">a</a><a href="${location.origin}/e">e</a></p>`);
});

test('in a native app they get the host that readers have', async () => {
  const isNative = vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  // Inside an app the page's own origin is of no use to readers, so the host has to come from this
  // address.
  const getWebURL = vi.spyOn(AuthMgr, 'getWebURL').mockReturnValue('https://halvern.example');
  onTestFinished(() => {
    isNative.mockRestore();
    getWebURL.mockRestore();
  });
  const { field, editor } = await open('<p>a</p>');
  editor.insertContent('<a href="/a/{{user.id}}?b=c">a</a><a href="#wind">b</a>');
  // The placeholder in the middle of the path must survive unescaped, and an address that is a
  // mere anchor gets no host.
  expect(field.getValue()).toContain('href="https://halvern.example/a/{{user.id}}?b=c"');
  expect(field.getValue()).toContain('href="#wind"');
});

test('an anchor never stands twice in a text', async () => {
  const { editor } = await open('<h1 id="wind">Wind</h1><p>One</p>');
  editor.selection.select(editor.dom.select('h1')[0] as HTMLElement, true);
  // What is copied from a heading carries its id along, which is how the same anchor could come in
  // a second time.
  expect(editor.selection.getContent({ contextual: true })).toContain('id="wind"');
  // Dispatches the event that precedes an internal paste and reads the content as the listeners
  // have left it; nothing is inserted.
  const paste = (content: string) => editor.dispatch('PastePreProcess', { content, internal: true }).content;
  // "wind" is taken in this text and is removed from the pasted heading, while "sun" is free and
  // stays.
  expect(paste('<h1 id="wind">Wind</h1><p id="sun">Sun</p>')).toBe('<h1>Wind</h1><p id="sun">Sun</p>');
});

test('a script comes along from another text of ours, and from no other page', async () => {
  const widget = (address: string) =>
    `<div data-widget-src="internal://corvantel.content.widgets.ExternalScript" data-widget-conf-script-src="${address}">a</div>`;
  const own = widget('https://a.example/own.js');
  const { editor } = await open(`<p>One</p>${own}`);
  const paste = (content: string) => editor.dispatch('PastePreProcess', { content, internal: true }).content;
  // The copy comes before the pastes, so that the script of this text is known as one of ours when
  // it returns.
  editor.dispatch('copy');
  expect(paste(own)).toContain('own.js');
  const other = widget('https://b.example/other.js');
  // Carries the foreign widget as escaped markup in an attribute, where a look at the pasted
  // elements alone would not find it.
  const hidden = document.createElement('infobox-block');
  hidden.setAttribute('text', other);
  // In the first content an own script stands beside the foreign one, so it must not vouch for its
  // neighbour.
  for (const content of [own + other, hidden.outerHTML]) expect(paste(content)).not.toContain('other.js');
});
