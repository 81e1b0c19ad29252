/*
 * Checks the native runtime against a shell played as Android: what it asks of the plugins, and
 * what its callers receive for picks, cancelled picks, choices and tabs. A test sets an answer
 * through `picks`, `cancels` or `shell.answers`, calls the runtime, then reads the recorded
 * request back with `options`. Calls and answers are cleared before each test and spies restored
 * after it. The runtime itself is shared, along with the tabs it has open.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { appThemeStore } from '@/design/shared/theme/appThemeStore';
import type { FileHandle } from './files';
import { NativeRuntime, requestNativeFile } from './native-runtime';
import { type FileRequest, setRuntimeAdapter, type TabOptions } from './runtime';

/**
 * The plugins come in through the imports, so the played shell is hoisted to be there before them.
 */
const shell = await vi.hoisted(async () =>
  (await import('../../tests/native-shell')).playNativeShell('android'),
);
const runtime = new NativeRuntime();
// `requestNativeFiles` shows its choice through the registered adapter, so the runtime has to be
// registered as well as called directly.
setRuntimeAdapter(runtime);

/**
 * A data address can be fetched without any server or file.
 */
const WEB_PATH = 'data:,x';
const picks = (...files: object[]) => {
  shell.answers['CorvantelFilePicker.pickFiles'] = () => ({ files });
};
/**
 * The plugin reports that the user left as an error, and only its message tells that apart from a
 * real failure.
 */
const cancels = (message: string) => {
  shell.answers['CorvantelFilePicker.pickFiles'] = () => {
    throw new Error(message);
  };
};
/**
 * Takes the latest call of that name; undefined means that there was none, which one case below
 * relies on.
 */
const options = (name: string) => shell.calls.findLast((call) => call.name === name)?.options;

beforeEach(() => {
  shell.calls.length = 0;
  shell.answers = {};
});
afterEach(() => vi.restoreAllMocks());

test('a picked photo keeps its name, and its type where the web view does not know it', async () => {
  // Only the picker says that this is HEIC, and `typeOf` of the image record puts that type on the
  // content. The name `x` is there to be ignored: photos are named after their path.
  picks({ webPath: 'data:;base64,AA==', path: '/photos/beach.heic', mimeType: 'image/heic', name: 'x' });
  const file = (await requestNativeFile({ type: 'image', source: 'CAMERA' })) as FileHandle;
  expect([file.fileName(), file.mimeType()]).toEqual(['beach.heic', 'image/heic']);
  expect(options('CorvantelFilePicker.pickFiles')).toMatchObject({
    requestedFileType: 'IMAGE',
    limit: 1,
    source: 'CAMERA',
    promptLabelRecord: 'FileUpload.native.image.camera',
  });
});

// The first file has no type, so its extension decides, whatever its case. The second has an
// extension that the table lacks, but brings a type of its own.
test.each([
  [{ path: '/a/b.MOV' }, 'video/quicktime'],
  [{ path: '/a/b.mkv', mimeType: 'video/x-matroska' }, 'video/x-matroska'],
])('a picked video %o is of the type %s', async (file, expected) => {
  picks({ webPath: 'data:;base64,AA==', ...file });
  // The platform reads a data address without a type as text.
  vi.spyOn(window, 'fetch').mockImplementation(async () => new Response(new Blob(['x'])));
  expect((await requestNativeFile({ type: 'video' }))?.mimeType()).toBe(expected);
});

test('a pick that cannot be used fails', async () => {
  // This content has no type. With one, the video would be accepted and its extension never looked
  // up.
  vi.spyOn(window, 'fetch').mockImplementation(async () => new Response(new Blob(['x'])));
  picks({ webPath: WEB_PATH, path: '/a/b.mkv' });
  await expect(requestNativeFile({ type: 'video' })).rejects.toThrow(
    'Video type not identified for: /a/b.mkv',
  );
  // Without `webPath` the pick fails before anything is fetched.
  picks({ path: '/a/b.png' });
  await expect(requestNativeFile({ type: 'image' })).rejects.toThrow('no web path for the selected photo');
});

// The last column lists the calls that `onFiles` should get: one with an empty list for images and
// documents, none for videos.
test.each([
  ['image', 'User cancelled photos app', [[]]],
  ['other', 'User cancelled File Picker', [[]]],
  ['video', 'User cancelled videos app', []],
] as const)('a cancelled pick of the type %s', async (type, message, expected) => {
  cancels(message);
  const onFiles = vi.fn();
  const onFile = vi.fn();
  await runtime.requestFiles({ type }, onFiles);
  // A single file has no empty form, so here both kinds of cancelling end in null and no callback.
  await runtime.requestFile({ type }, onFile);
  expect(onFiles.mock.calls).toEqual(expected.map((files) => [files]));
  expect(onFile).not.toHaveBeenCalled();
});

// The number is the index chosen on the sheet. Media at 0 opens the images. The second request is
// media too, in another order, so its sheet has two actions and index 2 is the cancel button:
// nothing is picked. The last two are not media, so documents stand at index 2.
test.each<[FileRequest, number, string | undefined]>([
  [{ type: 'media' }, 0, 'IMAGE'],
  [{ type: 'custom', customAccept: 'video/*,image/*,.heic' }, 2, undefined],
  [{ type: 'custom', customAccept: '.pdf' }, 2, 'OTHER'],
  [{}, 2, 'OTHER'],
])('for %o the choice %i picks %s', async (request, index, picked) => {
  // With every flag on, it is the request alone that decides whether documents are offered.
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  shell.answers['ActionSheet.showActions'] = () => ({ index });
  await runtime.requestFiles(request, () => {});
  expect(options('CorvantelFilePicker.pickFiles')?.requestedFileType).toBe(picked);
});

// The limit is normally the runtime's maximum of 10; `forceSingleVideoPick` lowers it to 1.
test('several files, but one video where the caller wants one', async () => {
  await runtime.requestFiles({ type: 'video', forceSingleVideoPick: true }, () => {});
  expect(options('CorvantelFilePicker.pickFiles')?.limit).toBe(1);
  await runtime.requestFiles({ type: 'other' }, () => {});
  expect(options('CorvantelFilePicker.pickFiles')?.limit).toBe(10);
});

// A white background is bright and calls for dark signs, the blue one for light signs. The text
// colour `#123456` comes out as 18, 52, 86 with full opacity. In the last row the caller's theme
// takes the place of the default one.
test.each<[Partial<TabOptions>, object, object]>([
  [
    {},
    { clientPrimary: '#fff' },
    { statusBarStyle: 'dark', bgColor: [255, 255, 255, 255], fgColor: [18, 52, 86, 255] },
  ],
  [{}, { clientPrimary: 'blue' }, { statusBarStyle: 'light', bgColor: [21, 125, 251, 255] }],
  [{ theme: { statusBarStyle: 'default' } as TabOptions['theme'] }, {}, { statusBarStyle: 'default' }],
])('a tab with %o in the colours %o', async (own, colors, expected) => {
  const theme = appThemeStore.get();
  appThemeStore.set({ ...theme, textColor: '#123456', colors: { ...theme.colors, ...colors } });
  await runtime.openTab({ url: 'https://a.example', navbarEnabled: true, basicAuthDisabled: true, ...own });
  const opened = options('CorvantelTabs.open');
  expect(opened).toMatchObject({ closeButtonTitle: 'close', navigationToolbar: true, theme: expected });
  // `basicAuthDisabled` has to keep the login texts away from the plugin.
  expect(opened).not.toHaveProperty('basicAuthConfig');
});

test('closing all tabs spares the login tab', async () => {
  const tab = await runtime.openTab({ url: 'a:' });
  // Login tabs never enter the runtime's set, so `closeAllTabs` does not reach this one.
  const login = await runtime.openLoginTab({ url: 'b:' });
  await runtime.closeAllTabs();
  expect([tab.isClosed, login.isClosed]).toEqual([true, false]);
});
