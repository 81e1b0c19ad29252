/*
 * Runs the content form with its real fields and looks at what a save would send, which language
 * is shown and when the form counts as blocked. Most cases go through open, which builds a form in
 * the page from stored contents, and write, which types into whatever language is shown. The flag
 * mocks are shared by the whole file, so a test that changes them decides which fields later forms
 * get.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { addDefinition } from '@/pages/blocks/elements';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import type { RichTextField } from '../../richtext/RichTextField';
import { ContentEditorForm } from './ContentEditorForm';
import { translationsApi } from './TranslationsApi';

i18n.setBranchLocales({ availableLocales: ['de_DE', 'en_US', 'fr_FR'], defaultLocale: 'en_US' });
const flags = vi.spyOn(FlagMgr, 'has').mockImplementation((name) => name === 'MULTI_LANGUAGE_CHOOSER');
// Goes through the mocked has, so that a test has to set its flags in one place alone.
vi.spyOn(FlagMgr, 'hasOne').mockImplementation((names) => names.some((name) => FlagMgr.has(name)));

let form: ContentEditorForm | undefined;
// The forms hang in document.body, and write takes the first match in the page. A form left behind
// would catch the text meant for the next one.
afterEach(() => form?.dispose());

type Contents = Record<string, Record<string, unknown>>;

function open(contents: Contents = {}, contentType = 'article_post', more = {}): ContentEditorForm {
  form = new ContentEditorForm({ parent: document.body, contentType, contents, ...more });
  return form;
}

/**
 * Sets the value without firing an event, so the form has to read the input by itself when it is
 * asked for its contents. An unknown slug writes nothing.
 */
const write = (text: string, slug = 'title') => {
  const field = document.querySelector<HTMLInputElement>(`[data-item-slug="${slug}"] :is(input, textarea)`);
  if (field) field.value = text;
};

const post = (): Contents => ({ en_US: { title: 'Wind', teaser: 'It blows' }, de_DE: { title: 'Wind' } });

test.each<[name: string, stored: Contents, change: (form: ContentEditorForm) => void, changed: unknown]>([
  ['nothing', post(), () => {}, {}],
  // What a colleague has added to the German text meanwhile stays.
  ['a title', post(), () => write('Sun'), { en_US: { title: 'Sun' } }],
  ['a teaser that is emptied', post(), () => write('', 'teaser'), { en_US: { teaser: null } }],
  ['markup in a title', post(), () => write('Q&A <b>now</b>'), { en_US: { title: 'Q&amp;A now' } }],
  ['signs in a title', post(), () => write('R&D: S<M<L'), { en_US: { title: 'R&D: S<M<L' } }],
  ['a language that is gone', post(), (edited) => edited.removeLanguages(['de_DE']), { de_DE: null }],
  [
    'a language that came and went',
    post(),
    (edited) => {
      // French is neither stored nor in the form's list at the end, so the save mentions it
      // neither with values nor with null.
      edited.addLanguages(['fr_FR'], true, 'en_US');
      edited.removeLanguages(['fr_FR']);
    },
    {},
  ],
  [
    'a copy, which is then written in',
    { en_US: { title: 'Wind', content: '<p>Hum</p>', image: { original: { url: 'a.jpg' } } } },
    (edited) => {
      edited.addLanguages(['fr_FR'], true, 'en_US');
      // The copy has to be shown before write, or the new title would land in English.
      edited.switchLanguage('fr_FR', true);
      write('Vent');
    },
    { fr_FR: { title: 'Vent', content: '<p>Hum</p>', image: { original: { url: 'a.jpg' } } } },
  ],
])('a save sends %s', (_, stored, change, changed) => {
  const edited = open(stored);
  change(edited);
  expect(edited.getUpdatedContents()).toEqual(changed);
  expect(edited.hasChanged()).toBe(Object.keys(changed as object).length > 0);
});

test('a text keeps the widgets that become known only after it was opened', async () => {
  const stored = '<p>Wind</p><x-tide conf="7"></x-tide>';
  // The widget's definition is added during the preparation, after the form has been built with
  // the stored text. A field that cleaned the text too early would lose x-tide.
  const prepare = vi.spyOn(ContentBlockRegistry, 'prepareEditing').mockImplementation(async () => {
    addDefinition({ name: 'x-tide', attributes: ['conf'] });
  });
  const edited = open({ en_US: { content: stored } });
  const field = edited.getField('content') as RichTextField;
  await vi.waitFor(() => expect(field._initDone).toBe(true));
  // A text field looks for changes only where somebody has written, so the test reports one by
  // hand.
  field._registerChange();
  expect(field.getContents()).toEqual({ en_US: stored });
  prepare.mockRestore();
});

test('a new post says of each field what is in it', () => {
  const edited = open();
  write('Sun');
  // Nothing is stored for en_US, so the rule that holds back fields empty from the start does not
  // apply, and their nulls are sent too.
  expect(edited.getUpdatedContents()).toMatchObject({ en_US: { title: 'Sun', teaser: null, content: null } });
});

test('a form whose text editor is still on its way cannot be saved, and has nothing to lose', () => {
  const edited = open(post());
  // Right after opening, the text editor has not finished starting. That blocks saving, but
  // isAtWork leaves it out.
  expect([edited.isBlocked(), edited.isAtWork()]).toEqual([true, false]);
  // A blocked video stands for an upload, which would be lost and therefore counts in both
  // answers.
  edited.getField('video')?.block();
  expect(edited.isAtWork()).toBe(true);
});

test('after a refresh the form has the languages that a colleague has added', () => {
  const edited = open(post());
  // The refreshed values become the stored ones, so the save below names the new title alone and
  // not the French that came with the refresh.
  edited.refreshContents({ ...post(), fr_FR: { title: 'Vent' } });
  expect(edited.getLocales()).toEqual(['en_US', 'de_DE', 'fr_FR']);
  write('Sun');
  expect(edited.getUpdatedContents()).toEqual({ en_US: { title: 'Sun' } });
});

test('whoever removes the shown language goes on in the one that is left, also when the branch has no other', () => {
  const branch = vi.spyOn(i18n, 'getBranchLocales').mockReturnValue(['de_DE']);
  const edited = open(post());
  edited.switchLanguage('en_US');
  edited.removeLanguages(['en_US']);
  // No language is named here, so the text lands in German only if the form has moved on by
  // itself.
  write('Sonne');
  expect(edited.getUpdatedContents()).toEqual({ de_DE: { title: 'Sonne' }, en_US: null });
  branch.mockRestore();
});

test('a picture that was written with a plain title keeps it beside languages with a text', () => {
  // With this flag a picture post has no title field, so a stored title can survive only inside
  // the content field.
  flags.mockImplementation((name) => name === 'HASHTAGS');
  const edited = open(
    { en_US: { title: 'Q&A' }, de_DE: { title: 'Wind', content: '<p>Wind</p>' } },
    'picture_post',
  );
  // English has no content and takes its title; German has both and keeps its content.
  expect(edited.getField('content')?.contents).toEqual({ en_US: 'Q&A', de_DE: '<p>Wind</p>' });
  flags.mockImplementation((name) => name === 'MULTI_LANGUAGE_CHOOSER');
});

test('the language that lacks a title is shown, its title gets the focus, and a notice says so', async () => {
  // A title of blanks counts as missing. English and German are filled, so the check has to answer
  // with French.
  const edited = open({ ...post(), fr_FR: { title: ' ' } });
  expect(edited.checkRequiredFields()).toBe(false);
  expect(edited.getLocale()).toBe('fr_FR');
  // The form sets the focus in a timeout, after checkRequiredFields has returned.
  await vi.waitFor(() => expect(document.activeElement?.id).toBe('editorField-title'));
  expect(document.activeElement?.ariaInvalid).toBe('true');
  await vi.waitFor(() =>
    expect(document.querySelector('[role=alert]')?.textContent).toBe('editor.field.missing'),
  );
  edited.switchLanguage('de_DE');
  expect(document.activeElement?.ariaInvalid).toBeNull();
});

test('what has been translated stays when another language fails; until then nobody can save', async () => {
  const edited = open(post());
  let isBlocked = false;
  // Looks at the form while a request is under way: the count of translations and the notice must
  // both be there before the first reply.
  vi.spyOn(translationsApi, 'getContentTranslations').mockImplementation(async (_, target) => {
    isBlocked = edited.isBlocked();
    expect(document.querySelector('.growl.with-loader')).not.toBeNull();
    if (target === 'pl_PL') throw { type: 'unknown-error' };
    return { contents: { title: 'Vent' } };
  });
  await edited.addAutoTranslations('en_US', ['fr_FR', 'pl_PL']);
  expect(isBlocked).toBe(true);
  await vi.waitFor(() => expect(document.querySelector('.growl.with-loader')).toBeNull());
  expect(edited.getLocales()).toEqual(['en_US', 'de_DE', 'fr_FR']);
  // Polish was asked for last but failed, so the last language that arrived is shown.
  expect(edited.getLocale()).toBe('fr_FR');
  // What the machine leaves out is copied.
  expect(edited.getUpdatedContents()).toMatchObject({ fr_FR: { title: 'Vent', teaser: 'It blows' } });
});

test('whoever writes on while a machine translates stays in their language', async () => {
  const edited = open(post());
  vi.spyOn(translationsApi, 'getContentTranslations').mockImplementation(async () => {
    // Writing during the request changes what is shown, which keeps the form from switching to
    // French when the reply is in.
    write('Wind and sun');
    return { contents: { title: 'Vent' } };
  });
  await edited.addAutoTranslations('en_US', ['fr_FR']);
  expect(edited.getLocale()).toBe('en_US');
  expect(edited.getUpdatedContents()).toMatchObject({
    en_US: { title: 'Wind and sun' },
    fr_FR: { title: 'Vent' },
  });
});

// The order counts, since it is the one in which fields are checked. The row for the main media
// yields three entries: image, video and primaryMedia.
test.each([
  [
    'article_post',
    [],
    ['primaryMediaAltText', 'title', 'image', 'video', 'primaryMedia', 'teaser', 'content'],
  ],
  ['article_post', ['POST_TOPIC'], expect.arrayContaining(['kicker'])],
  ['picture_post', [], expect.not.arrayContaining(['content'])],
  ['picture_post', ['HASHTAGS'], expect.not.arrayContaining(['title'])],
  ['journey_post', [], ['content']],
  ['legal_document', [], ['title', 'slug', 'url']],
])('%s has with the flags %o the fields %o', (contentType, on, slugs) => {
  flags.mockImplementation((name) => (on as string[]).includes(name));
  const edited = open({}, contentType, { documentType: 'link' });
  expect(edited._fields.map(({ slug }) => slug)).toEqual(slugs);
});
