/*
 * Small pieces of post markup go through getMediaBoxFragments and getMediaBoxData, and the
 * resulting tiles and photo viewer items are compared. The cases cover pictures, attachments,
 * videos and the tile that counts what did not fit. Labels equal their keys, so expected texts
 * name the key that was used.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { i18n } from '../i18n';
import { getMediaBoxData, getMediaBoxFragments } from './media-box';

const START = 'https://media.corvantel.example/acme/image/upload/';

// The expected preview sizes hold for a pixel ratio of 1, whatever the test environment reports.
beforeEach(() => {
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(1);
  for (const key of ['rendering.more', 'rendering.attachment', 'video.play']) i18n.set(key, key);
});

const media = (html: string) => getMediaBoxData(getMediaBoxFragments(html));

// The first size is read from the address and shrinks to 3840 by 2880, still 4:3. The second comes
// from the attributes and is not enlarged. "auto" gives no size, so the ratio falls back to 16:9
// and the viewer gets no dimensions.
test.each([
  [`data-original-src="${START}w_4000,h_3000/v1/a.png"`, 4000, 3000, 3840, 2880],
  ['data-original-src="a.png" width="2000" height="1000"', 2000, 1000, 2000, 1000],
  ['data-original-src="a.png" width="auto"', undefined, undefined, undefined, undefined],
])('a picture with %s', (attributes, width, height, w, h) => {
  const { imageData, forPreview } = media(`<img ${attributes} data-base-src="b.png" alt="A">`);
  const aspectRatio = width && height ? width / height : 16 / 9;
  expect(imageData[0]).toMatchObject({ type: 'image', filename: 'b.png', aspectRatio, alt: 'A', dataId: 0 });
  expect([imageData[0]?.width, imageData[0]?.height]).toEqual([width, height]);
  expect(forPreview[0]).toMatchObject({ w, h });
});

// The second figure has neither a source nor an address and yields no tile. The last two
// attachments have no title and no file extension.
test('pictures of galleries are pictures, files are attachments', () => {
  const { imageData, forPreview } = media(
    '<div class="picture-gallery"><figure data-src="a.png" data-base-src="b.png" title="A"></figure><figure></figure></div>' +
      '<a class="attachment" href="/f/plan.PDF"><span class="inner"><small>R&amp;D</small></span></a>' +
      '<a class="attachment" href="/f/draft."></a><a class="attachment"></a>',
  );
  expect(imageData.map(({ type, filename, title }) => [type, filename, title])).toEqual([
    ['image', 'b.png', 'A'],
    ['attachment', '/f/plan.PDF', 'R&D'],
    ['attachment', '/f/draft.', ''],
    ['attachment', '', ''],
  ]);
  // Attachments are absent here, as the photo viewer takes pictures only.
  expect(forPreview).toEqual([{ src: 'a.png', w: undefined, h: undefined, dataId: 0, title: 'A', alt: '' }]);
  // "PDF" gives the class "pdf" in small letters, and "no-bg" marks the lack of a preview. The
  // title is read as text and encoded once on output.
  expect(imageData[1]?.el?.outerHTML).toBe(
    '<a class="clickable pdf no-bg" href="/f/plan.PDF" title="R&amp;D" target="_blank"><span class="label">R&amp;D</span></a>',
  );
  for (const { el } of imageData.slice(2)) expect(el?.textContent).toBe('RENDERING.ATTACHMENT');
});

// The whole extension has to be a known type, so "pdf overlay" does not even bring in "pdf".
test('the address of a file brings in none of the classes that cover the page', () => {
  for (const end of ['overlay', 'pdf overlay']) {
    const [file] = media(`<a class="attachment" href="https://a.example/b.${end}"></a>`).imageData;
    expect(file?.el?.className).toBe('clickable no-bg');
    expect(file?.classExtensions).toEqual(['item', 'attachment', 'clickable', 'no-bg']);
  }
});

// The query is cut off before the ending is tested, yet the kept preview still has it. The second
// address has no file ending and is accepted all the same.
test.each([
  ['https://a.example/b.JPG?c', true],
  ['https://i.vimeocdn.com/video/1', true],
  ['https://a.example/page', false],
])('a video with the preview %s keeps it: %s', (address, keeps) => {
  const style = `background-image: url('${address}')`;
  const [video] = media(`<div class="video" data-url="/v" style="${style}"></div>`).imageData;
  expect(video?.el?.dataset).toMatchObject({ url: '/v' });
  expect(video?.el?.dataset.preview).toBe(keeps ? address : undefined);
  expect(video?.el?.classList.contains('no-bg')).toBe(!keeps);
});

// Of seven pictures five are shown and the sixth tile counts the other two.
test('further media are counted on the last tile', () => {
  const seven = () => getMediaBoxFragments('<p>a</p><img data-original-src="a.png">'.repeat(7));
  const fragments = seven();
  const more = document.createElement('a');
  const { imageData } = getMediaBoxData(fragments, more);
  expect(imageData).toHaveLength(6);
  expect(more.outerHTML).toBe(
    '<a class="more item"><span class="label"><span>+2</span><br>rendering.more</span></a>',
  );
  // Fragments that got a tile are taken out of their content; the two that were only counted stay
  // in it.
  expect(fragments.map((fragment) => fragment.parentNode !== null)).toEqual([
    ...Array(5).fill(false),
    true,
    true,
  ]);
  // Without an element for the rest, pictures fill all six places; with the last argument set, the
  // limit does not apply.
  expect(getMediaBoxData(seven()).imageData).toHaveLength(6);
  expect(getMediaBoxData(seven(), more, true).imageData).toHaveLength(7);
});
