/*
 * Drives the whole media field in a real browser against the sandbox server: a cancelled upload, a
 * failed one, a second try, then the crop dialog with its alternative text. Faults are set on the
 * server before an upload begins and cleared afterwards. The steps build on one another, as the
 * picture that is cut is the one that the second try has uploaded.
 */
import type { Fault } from '@sandbox/state';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { getI18nAdapter, setI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { MultilingualFieldBase } from '@/editor/posts/MultilingualFieldBase';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import english from '../../../resources/ozu.en_US.json';
import { startSandboxSession } from '../../../tests/session';
import { ARTICLE_POST_RENDER_ENVIRONMENT } from '../files';
import type { ImageValue, VideoValue } from '../values';
import { PrimaryMediaField } from './PrimaryMediaField';
import { PrimaryValueField } from './PrimaryValueField';

/**
 * The smallest field that the crop dialog can work with. Without a locale `getValue` gives what is
 * typed, with one what is saved; the dialog compares the two to see whether there is anything to
 * apply.
 */
class AltText extends MultilingualFieldBase<string> {
  readonly #input = DomUtil.createEl('input', null, null, { 'aria-label': 'Alternative text' });
  container?: HTMLElement;
  render = (parent: HTMLElement) => {
    // The dialog looks for the input inside `container` to put the focus there.
    this.container = parent;
    parent.append(this.#input);
  };
  getValue = (locale?: string) => (locale ? this.contents[locale] : this.#input.value);
  setValue = (value?: string | null) => void (this.#input.value = value ?? '');
}

test('an editor uploads a picture in spite of a lost connection, describes and cuts it', async () => {
  await startSandboxSession();
  vi.spyOn(App, 'system', 'get').mockReturnValue({ ...App.system, baseURL: location.origin });
  // The real texts are needed because the test finds its buttons by their English names.
  for (const [key, text] of Object.entries(english)) i18n.set(key, text);
  setI18nAdapter({ ...getI18nAdapter(), get: i18n.get });
  const picture = await (await fetch('/img/shared/logo_en.png')).blob();
  // Stands in for the file chooser of the system, which a test cannot operate.
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_request, take) =>
    take(new WebFileHandle(picture, 'logo.png')),
  );

  const altTextField = new AltText({});
  const imageField = new PrimaryValueField<ImageValue>({ slug: 'image' });
  const videoField = new PrimaryValueField<VideoValue>({ slug: 'video' });
  // A locale must be set before anything is uploaded, since storing a medium without one throws.
  for (const field of [altTextField, imageField, videoField]) field.switchLanguage('en_US', true);
  const mediaField = new PrimaryMediaField({
    slug: 'primaryMedia',
    headline: 'Main picture or video',
    fileRestrictions: { types: ['image', 'video'], number: 1 },
    myFilesRenderEnvironment: ARTICLE_POST_RENDER_ENVIRONMENT,
    ...{ imageField, videoField, altTextField, parentForm: { _locales: ['en_US'] } },
  });
  mediaField.render(DomUtil.createEl('div', null, null, null, document.body));

  // Only watches: the requests still go out. The picture was fetched earlier and is not among
  // them.
  const sent = vi.spyOn(window, 'fetch');
  const repair = () => fetch('/sandbox/fail', { method: 'DELETE' });
  const uploadDespite = async (fault: Fault) => {
    await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(fault) });
    await page.getByRole('button', { name: 'Add' }).click();
    await page.getByRole('menuitem', { name: 'From this computer' }).click();
  };
  // It is tried again for several seconds.
  await uploadDespite({ request: 'PATCH /api/media/tus', status: 502 });
  // Looks through all requests since the spy was set, not just the latest.
  const hasSent = (method: string) =>
    vi.waitFor(() => expect(sent.mock.calls.some(([, to]) => to?.method === method)).toBe(true));
  await hasSent('PATCH');
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Has to come before `repair`, which sends a DELETE of its own through the same `fetch` and
  // would satisfy this check by itself.
  await hasSent('DELETE');
  // The button that was pressed is gone; the keyboard goes on here.
  await expect.element(page.getByRole('button', { name: 'Add' })).toHaveFocus();
  await repair();

  await uploadDespite({ request: 'POST /api/media/tus', status: 400 });
  await expect.element(page.getByText('The upload has failed.')).toBeVisible();
  await repair();
  // No file is chosen again: the control still has the one that failed.
  await page.getByRole('button', { name: 'Try again' }).click();

  await page.getByRole('button', { name: 'Add an alternative text' }).click();
  await expect.element(page.getByRole('textbox', { name: 'Alternative text' })).toHaveFocus();
  // The box appears only after the picture has loaded. The focus leaves the text field so that the
  // keys reach the box.
  (await vi.waitFor(() => document.querySelector<HTMLElement>('.cropbox .box') ?? Promise.reject())).focus();
  // Without a changed selection the dialog would hand back the old value, and the address below
  // would have no cut in it.
  await userEvent.keyboard('{Shift>}{ArrowLeft}{/Shift}');
  await userEvent.fill(page.getByRole('textbox', { name: 'Alternative text' }), 'The logo');
  await userEvent.keyboard('{Enter}');
  // What is typed and not applied is not saved with the post.
  await page.getByRole('button', { name: 'Edit the alternative text' }).click();
  await userEvent.fill(page.getByRole('textbox', { name: 'Alternative text' }), 'A slip');
  await page.getByRole('button', { name: 'Cancel' }).last().click();
  // The cut must stand before the padding, so that the 700 by 394 rendition is made from the cut
  // picture.
  expect(imageField.getContents().en_US?.wide?.url).toMatch(/c_crop,w_\d+,h_\d+\/c_pad,w_700,h_394/);
  expect(altTextField.getContents()).toEqual({ en_US: 'The logo' });
  mediaField.dispose();
});
