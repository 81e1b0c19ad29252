/*
 * Tests the media blocks in a real browser, from the drop of a file to the document that is
 * stored. Most of the designer tests go through open(), which mounts an editor and gives back
 * helpers to drop files and to read the last stored document in short form. Uploads are held open
 * by uploadsByHand(), so a test can act while a file is still on its way and then let it arrive or
 * fail. The tests at the end check pure functions with plain values.
 */
import type { Editor, Extensions } from '@tiptap/core';
import { closeHistory } from '@tiptap/pm/history';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Logger } from '@/core/logger';
import { Designer, type DesignerProps } from '../../Designer';
import { type Block, type BlockDocument, EMPTY_DOCUMENT } from '../../document/types';
import PICTURE from '../news/placeholder.png?inline';
import { largestRegion } from './ImageCrop';
import { insertMediaItems } from './insertMedia';
import type { MediaOptions } from './medium';
import { splitFileName } from './medium';
import { Attachments, Image, ImageAttachment, Pdf, PdfAttachment, Video } from './nodes';
import { fileCardStatusText } from './PdfCard';
import type { StoredMedium } from './uploads';

/**
 * The given props come last and replace the defaults. Passing another onChange would leave
 * stored() without any calls to read.
 */
async function open(props: Partial<DesignerProps>) {
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const screen = await render(<Designer initialDocument={EMPTY_DOCUMENT} onChange={onChange} {...props} />);
  const field = screen.getByRole('textbox');
  await expect.element(field).toBeVisible();
  // Tiptap puts the editor on its DOM element, which spares the tests a way of their own to reach
  // it.
  const element = field.element() as HTMLElement & { editor: Editor };
  // Reduces the last stored document to one entry per block. Before the first change it is an
  // empty list.
  const stored = () => {
    const { content = [], blocks = {} } = onChange.mock.lastCall?.[0] ?? {};
    const describe = (id: string): unknown => {
      const { type, config, children } = blocks[id] ?? { type: 'missing' };
      // A file is shown by its id, a block with children as a nested list, and one with neither id
      // nor value by its type. An attachments block thus reads as ['b', 'a', 'c'] and an empty
      // paragraph as 'paragraph'.
      return (
        (config?.source as StoredMedium | undefined)?.id ?? config?.value ?? children?.map(describe) ?? type
      );
    };
    return content.map(describe);
  };
  const drop = (...names: string[]) => {
    const dataTransfer = new DataTransfer();
    for (const name of names) {
      // The name decides the type: whatever ends in neither "pdf" nor "mp4" counts as a PNG.
      const type = name.endsWith('pdf')
        ? 'application/pdf'
        : name.endsWith('mp4')
          ? 'video/mp4'
          : 'image/png';
      dataTransfer.items.add(new File([name], name, { type }));
    }
    // The editor turns the pointer's place into a position in the text, so the drop has to lie
    // inside the element.
    const { x, y } = element.getBoundingClientRect();
    const place = { clientX: x + 5, clientY: y + 5, bubbles: true, cancelable: true };
    element.dispatchEvent(new DragEvent('drop', { ...place, dataTransfer }));
  };
  return { ...screen, editor: element.editor, stored, drop };
}

/** Uploads that the test ends by hand. */
function uploadsByHand() {
  // Keyed by file name, so files of one drop need different names. A second attempt replaces the
  // entry of the first, and finish() or fail() then settles the newer one.
  const waiting = new Map<string, { resolve: (medium: StoredMedium) => void; reject: () => void }>();
  const upload = vi.fn<MediaOptions['upload']>(
    ({ name }) => new Promise((resolve, reject) => waiting.set(name, { resolve, reject })),
  );
  // The name serves as the id, which lets stored() read like a list of the dropped files.
  const finish = (name: string) => waiting.get(name)?.resolve({ id: name, url: PICTURE });
  const fail = (name: string) => waiting.get(name)?.reject();
  return { upload, finish, fail };
}

/**
 * Gives the same options to several kinds. Those left out, such as the MIME types, keep the
 * defaults of their kind.
 */
const withMedia = (options: Partial<MediaOptions>, ...nodes: (typeof Image)[]): Extensions =>
  nodes.map((node) => node.configure(options));

test('files dropped together keep their order, and an upload goes on when its block moves', async () => {
  const { upload, finish } = uploadsByHand();
  const { editor, drop, stored } = await open({ extensions: withMedia({ upload }, Image, Video, Pdf) });
  drop('a.png', 'b.mp4', 'c.pdf', 'd.png');
  await vi.waitFor(() => expect(upload).toHaveBeenCalledTimes(4));
  // A block without a mediumId is left out of the stored document, so four pending uploads store
  // nothing.
  expect(stored()).toEqual([]);

  // Each media block has size 1. Deleting a.png leaves b, c, d, and position 1 is then the place
  // behind b.mp4, which gives b, a, c, d.
  const { doc, tr } = editor.state;
  const [first] = doc.children;
  // Steps of the same moment would be undone together.
  if (first) editor.view.dispatch(closeHistory(tr.delete(0, first.nodeSize).insert(first.nodeSize, first)));
  // The uploads end in another order than the files were dropped in, which shows that the order of
  // arrival does not matter.
  for (const name of ['d.png', 'a.png', 'c.pdf', 'b.mp4']) finish(name);
  await vi.waitFor(() => expect(stored()).toEqual(['b.mp4', 'a.png', 'c.pdf', 'd.png']));
  expect(upload).toHaveBeenCalledTimes(4);

  // Nobody uploads by hand what a copy holds already, and undo takes back the drop, not the upload.
  editor.commands.undo();
  // The first undo takes back the move alone: a.png is in front again, and the ids that came in
  // after the move are still there.
  await vi.waitFor(() => expect(stored()).toEqual(['a.png', 'b.mp4', 'c.pdf', 'd.png']));
  editor.commands.undo();
  expect(stored()).toEqual([]);
  // The drop comes back with its four files, and the count of calls stays at four, so the finished
  // uploads are used again.
  editor.commands.redo();
  await vi.waitFor(() => expect(stored()).toHaveLength(4));
  expect(upload).toHaveBeenCalledTimes(4);
});

test('a failed upload says so, is not stored, tries again with the connection, and goes when it is dismissed', async () => {
  // The failures are intended, so their warnings are kept out of the output. The spy is restored
  // at the end for the tests that follow.
  const logged = vi.spyOn(Logger, 'warn').mockReturnValue();
  const { upload, fail } = uploadsByHand();
  const { drop, stored, getByRole, getByText } = await open({
    extensions: withMedia({ upload }, Image),
    mode: 'fullscreen',
  });
  drop('a.png');
  await vi.waitFor(() => expect(upload).toHaveBeenCalled());
  fail('a.png');
  await expect.element(getByText('Upload failed')).toBeVisible();
  expect(stored()).toEqual([]);
  // Browsers fire this event when the connection returns; here it has to start the second upload
  // without a click.
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(upload).toHaveBeenCalledTimes(2));
  // This rejects the second attempt, as the retry has put its own entry under the same name.
  fail('a.png');
  await userEvent.click(getByRole('button', { name: 'Dismiss' }));
  expect(getByText('Upload failed').query()).toBeNull();
  logged.mockRestore();
});

test('a caption that somebody writes goes on when the file has arrived', async () => {
  const { upload, finish } = uploadsByHand();
  const { editor, drop, getByRole, getByTestId } = await open({
    extensions: withMedia({ upload }, Image),
    mode: 'fullscreen',
  });
  drop('a.png');
  await vi.waitFor(() => expect(upload).toHaveBeenCalled());
  // The block is selected as a whole, because the button for its settings belongs to a selected
  // block.
  editor.commands.setNodeSelection(0);
  editor.commands.focus();
  await userEvent.click(getByRole('button', { name: 'Edit image' }));
  await userEvent.fill(getByRole('textbox', { name: 'Caption' }), 'A long ');
  // The file arrives in the middle of the sentence. As mediumId goes from null to its first value,
  // the block keeps its key, and the text field keeps focus and cursor for the next keys.
  finish('a.png');
  await expect.element(getByTestId('image')).toBeVisible();
  await userEvent.keyboard('caption');
  expect(editor.state.doc.firstChild?.attrs).toMatchObject({ mediumId: 'a.png', caption: 'A long caption' });
});

test('with attachments all files go there, the last first, and nobody can write among them', async () => {
  // These have the names of the plain blocks and are used instead of them, together with the node
  // that holds them.
  const extensions = [...withMedia({}, ImageAttachment, PdfAttachment), Attachments];
  const { editor, stored, getByTestId } = await open({
    extensions,
    documentSchema: ['block+', 'attachments?'],
    autofocus: 'start',
  });
  const item = (type: 'image' | 'pdf' | 'audio', id: string) => ({ type, id, url: PICTURE });
  // The audio item is dropped, since the designer has no such kind. The other two are turned
  // round, so b stands before a; position 0 is ignored because the files go to the attachments.
  insertMediaItems(editor, 0, [item('image', 'a'), item('audio', 'x'), item('pdf', 'b')]);
  // The attachments exist by now, so c goes in at their end, behind b and a.
  insertMediaItems(editor, 0, [item('image', 'c')]);
  expect(stored()).toEqual(['paragraph', ['b', 'a', 'c']]);

  // The click selects the PDF "b". A typed letter or a paste would replace it if the attachments
  // did not take both for themselves; Backspace is no text input and still deletes it.
  await userEvent.click(getByTestId(/^attachment-pdf/));
  await userEvent.keyboard('x');
  await userEvent.paste();
  expect(stored()).toEqual(['paragraph', ['b', 'a', 'c']]);
  await userEvent.keyboard('{Backspace}');
  expect(stored()).toEqual(['paragraph', ['a', 'c']]);
});

test('a picture gets its texts and its crop, and keeps the other transformations', async () => {
  const picture: Block = {
    type: 'medium',
    config: {
      variant: 'image',
      source: { type: 'internal', id: '1', url: PICTURE },
      metadata: { altText: 'A dot' },
      transformations: { rotate: 90 },
    },
  };
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const { getByRole, getByTestId } = await render(
    <Designer
      mode="fullscreen"
      extensions={withMedia({ getTransformedUrl: () => `${PICTURE}#cropped` }, Image)}
      initialDocument={{ content: ['picture'], blocks: { picture } }}
      onChange={onChange}
    />,
  );
  await userEvent.click(getByTestId('image'));
  await userEvent.click(getByRole('button', { name: 'Edit image' }));
  // Emptied rather than left alone: an empty text has to vanish from the metadata instead of being
  // stored as "".
  await userEvent.fill(getByRole('textbox', { name: 'Alternative text' }), '');
  await userEvent.fill(getByRole('textbox', { name: 'Caption' }), 'Ce');
  // "Ce", one step left and "ran" make "Crane". If the cursor jumped to the end after a letter,
  // the letters would come out in another order.
  await userEvent.keyboard('{ArrowLeft}ran');
  await userEvent.keyboard('{Escape}');
  await userEvent.click(getByRole('button', { name: 'Crop image' }));
  // Nothing is moved before this press, so the crop covers the whole picture. It is added beside
  // the rotation, which must not get lost.
  await userEvent.click(getByRole('button', { name: 'Done' }));
  expect(onChange.mock.lastCall?.[0].blocks.picture?.config).toEqual({
    ...picture.config,
    metadata: { caption: 'Crane' },
    transformations: { rotate: 90, crop: { x: 0, y: 0, width: 100, height: 100 } },
  });
  await expect.element(getByTestId('image')).toHaveAttribute('src', `${PICTURE}#cropped`);
});

// For 1600 by 900 and ratio 1 the largest square is 900 wide, which is 900 / 1600 = 56.25 per
// cent. The rest, 43.75, is split in two, so x is 21.875. A picture that has the ratio already is
// kept whole.
test.each([
  [1600, 900, 1, { x: 21.875, y: 0, width: 56.25, height: 100 }],
  [900, 1600, 1, { x: 0, y: 21.875, width: 100, height: 56.25 }],
  [400, 300, 4 / 3, { x: 0, y: 0, width: 100, height: 100 }],
])('of %i by %i pixels the largest middle in the ratio %f is chosen', (width, height, ratio, region) => {
  expect(largestRegion({ width, height }, ratio)).toEqual(region);
});

// At 100 per cent the file has been sent but not yet confirmed, hence the other text. A date that
// cannot be read, such as "yesterday", falls back to the text for an upload.
test('a card says when the file came, or how far it is', () => {
  expect(fileCardStatusText({ status: 'success' }, '2026-11-20T09:30:00')).toMatch(/^20\.11\.2026, 0?9:30/);
  expect(fileCardStatusText({ status: 'loading', progress: 100 })).toBe('Processing...');
  expect(fileCardStatusText({ status: 'idle' }, 'yesterday')).toBe('Uploading...');
});

// The last dot splits the name, and it has to stand behind at least one character: in ".env" it is
// at 0, in "plan" there is none, and both get the fallback type.
test.each([
  ['report.final.pdf', 'report.final', 'PDF'],
  ['.env', '.env', 'OTHER'],
  ['plan', 'plan', 'OTHER'],
])('%s is called %s and is of the type %s', (fileName, name, extension) => {
  expect(splitFileName(fileName)).toEqual({ name, extension });
});
