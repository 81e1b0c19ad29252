/*
 * Checks the media fields in a browser, mostly without a server: cutting, the required check,
 * removal, what counts as changed, and the block during an upload. Most tests set values on the
 * fields directly and replace dialogs or the file chooser where these would need a person. Between
 * tests the dialogs and the page are cleared, but mocks are not, so a test that must not leave its
 * own behind restores them itself.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { App } from '@/core/app';
import { openDialogs } from '@/design/legacy/openDialogs';
import { TextField } from '@/editor/posts/TextField';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { Cropbox } from '../legacy/Cropbox';
import type { ImageValue, VideoValue } from '../values';
import { VideoDialog } from '../video/VideoDialog';
import { openCropDialog } from './cropDialog';
import { ImageUploadField } from './ImageUploadField';
import { PrimaryMediaField } from './PrimaryMediaField';
import { PrimaryValueField } from './PrimaryValueField';

const folder = `${location.origin}/api/media/halvern/image/upload`;
/**
 * 900 / 1600 is 0.5625, so this counts as 16:9 and the crop dialog keeps that ratio.
 */
const original = { url: `${folder}/v1700000000/wind.jpg`, width: 1600, height: 900 };

afterEach(() => {
  // A dialog left open would be in the way of the next test, which takes the first in
  // `openDialogs` for its own.
  for (const dialog of Object.values(openDialogs)) dialog.hide();
  document.body.replaceChildren();
});

test('a crop makes a new value, from the part that was cut before', async () => {
  vi.spyOn(App, 'system', 'get').mockReturnValue({ ...App.system, baseURL: location.origin });
  // The dialog reads the selection back from this address: it starts at 400, 200 with a size of
  // 800 by 450.
  const crop = {
    url: `${folder}/c_crop,w_800,h_450,x_400,y_200/v1700000000/wind.jpg`,
    width: 800,
    height: 450,
  };
  const stored: ImageValue = { original, crop };
  const field = new PrimaryValueField<ImageValue>({ slug: 'image', contents: { en: stored } });
  field.switchLanguage('en', true);
  openCropDialog(field.value, (value) => field.setValue(value));
  const box = await vi.waitFor(
    () => document.querySelector<HTMLElement>('.cropbox .box') ?? Promise.reject(),
  );
  const apply = () => openDialogs[0]?.okButton?.click();
  box.focus();
  // One step to the left is enough to make the selection count as changed.
  await userEvent.keyboard('{ArrowLeft}');
  apply();
  expect(field.hasChanged()).toBe(true);
  // The stored value must stay untouched, or the comparison with the saved contents would find no
  // change.
  expect(stored).toEqual({ original, crop });
  const { crop: cut, wide, original_scaled } = field.getValue() as Required<ImageValue>;
  // Only x has moved, from 400 to something between 300 and 399; y and the size are as before.
  expect(cut).toMatchObject({ width: 800, height: 450, url: expect.stringMatching(/x_3\d\d,y_200/) });
  expect(wide?.url).toMatch(/c_crop,[^/]+\/c_pad,w_700,h_394\/v17/);
  // The stored value had no scaled original, so it was made from the original when the cut was
  // applied.
  expect(original_scaled).toMatchObject({ width: 1600, height: 900 });
  vi.restoreAllMocks();
});

test('a post has a picture or a film, and each locale needs one of them', () => {
  const imageField = new PrimaryValueField<ImageValue>({ slug: 'image', contents: { de: { original } } });
  const videoField = new PrimaryValueField<VideoValue>({ slug: 'video' });
  for (const field of [imageField, videoField]) field.switchLanguage('en', true);
  // 'fr' stands before 'en', so the first answer shows that the locale in view goes before the
  // order of the form.
  const parentForm = { _locales: ['de', 'fr', 'en'] };
  const mediaField = new PrimaryMediaField({
    slug: 'primaryMedia',
    headline: '',
    fileRestrictions: {},
    myFilesRenderEnvironment: '',
    ...{ imageField, videoField, parentForm },
  });
  expect(mediaField.checkRequired()).toBe('en');
  videoField.storeValue({ url: 'a.mp4' } as VideoValue, 'en');
  expect(mediaField.checkRequired()).toBe('fr');
  // It belongs to the locale in which its upload began.
  imageField.storeValue({ original }, 'fr');
  // 'en' is in view, so the picture stored for 'fr' must not appear.
  expect(imageField.getValue()).toBeNull();
  expect(mediaField.checkRequired()).toBe(true);
  parentForm._locales = [];
  expect(mediaField.checkRequired()).toBe(false);
});

test('a film without a preview picture can be removed, and takes the text of the picture before away', async () => {
  const altTextField = new TextField({ contents: { en: 'A windmill', de: 'Eine Mühle' } });
  const imageField = new PrimaryValueField<ImageValue>({ slug: 'image', contents: { en: { original } } });
  const videoField = new PrimaryValueField<VideoValue>({ slug: 'video' });
  for (const field of [altTextField, imageField, videoField]) field.switchLanguage('en', true);
  // No dialog opens; the next mock answers in its place as if a film had been chosen there.
  vi.spyOn(VideoDialog.prototype, 'show').mockResolvedValue();
  const choose = vi.spyOn(VideoDialog.prototype, 'renderExternalVideoSettings');
  // A plain function, because the callback is reached through the `this` of the dialog instance.
  choose.mockImplementation(function (this: VideoDialog) {
    this.options.onDoneCallback({ url: 'a.mp4', thumbnail: {} });
  });
  const mediaField = new PrimaryMediaField({
    slug: 'primaryMedia',
    headline: '',
    fileRestrictions: {},
    myFilesRenderEnvironment: '',
    ...{ imageField, videoField, altTextField, parentForm: { _locales: ['en'] } },
  });
  mediaField.render(document.body);
  const name = 'media-upload-component.delete';
  const remove = async () => {
    // The button in the control and the one that confirms have the same name, so each is looked
    // for in its own part of the page.
    await page.getByTestId('file-upload').getByRole('button', { name }).click();
    // It asks first.
    await page.getByRole('dialog').last().getByRole('button', { name }).click();
  };
  await remove();
  // Only the text of the locale in view goes with its picture.
  expect(altTextField.getContents()).toEqual({ en: null, de: 'Eine Mühle' });
  await page.getByRole('button', { name: 'media-upload-component.menu-button' }).click();
  await page.getByRole('menuitem', { name: 'media-upload-component.menu-item.embed' }).click();
  await remove();
  expect(videoField.value).toBeNull();
  mediaField.dispose();
});

test('a drawing, which cannot be cut, stays whole', async () => {
  const drawing = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>')}`;
  const onImageLoaded = vi.fn();
  const cropbox = new Cropbox(drawing, { allowRatioSwitch: true, onImageLoaded });
  document.body.append(cropbox.wrapper);
  // Without this wait the missing box would prove nothing, as it would not be there yet in any
  // case.
  await vi.waitFor(() => expect(onImageLoaded).toHaveBeenCalled());
  expect(cropbox.wrapper.querySelector('.box, .option-group')).toBeNull();
  // The drawing comes back under its own address and in its full size of 40 by 30.
  expect(cropbox.getCropData()).toMatchObject({ size: { width: 40, height: 30 }, src: drawing });
});

test('a replaced picture is saved, whatever service has stored it', () => {
  // Such an answer has no renditions with names, so the whole values are compared.
  const answer = (url: string) => ({ resourceInfo: { url }, crop: null }) as ImageValue;
  const field = new ImageUploadField({
    contents: { en: answer('a'), de: { original }, fr: answer('c'), nl: answer('d') },
  });
  field.contents.en = answer('b');
  // The address is the same and only the width differs, which must be enough.
  field.contents.de = { original: { ...original, width: 800 } };
  field.contents.fr = null;
  // Never saved and empty now, so it is no change. 'fr' was saved and therefore goes out as null,
  // while 'nl' is untouched and stays out.
  field.contents.es = null;
  expect(field.getUpdatedContents(true)).toEqual({ en: field.contents.en, de: field.contents.de, fr: null });
});

test('a form hears when a file is on its way into a field, and when it no longer is', async () => {
  const heard: boolean[] = [];
  // Asks the field at the moment of the call, which shows that the block is already set or lifted
  // by then.
  const onBlockStateChange = () => void heard.push(field.isBlocked());
  const field = new ImageUploadField({ parentForm: { _locales: ['en'], onBlockStateChange } });
  field.render(document.body);
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_request, take) =>
    take(new WebFileHandle(new Blob(['no picture']), 'a.txt')),
  );
  document.querySelector<HTMLElement>('.file-upload > .input')?.click();
  // Exactly two reports in this order: a missing end would leave the form blocked, and a third
  // would mean that something was told twice.
  await vi.waitFor(() => expect(heard).toEqual([true, false]));
});
