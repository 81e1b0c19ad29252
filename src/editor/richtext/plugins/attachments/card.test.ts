/*
 * Checks that files in a text survive their round trips: from upload to card to stored link, from
 * card back to its values, and from stored text to its editing form and back. Most expectations
 * compare whole strings, so the order of classes and attributes counts. Two further tests cover a
 * file that splits its paragraph and the older form in brackets.
 */
import { expect, test } from 'vitest';
import { parseInert } from '@/core/util/dom';
import type { MediaUploadResult } from '@/media/values';
import { toEditingForm, toStoredForm } from '../../content';
import { cardOfUpload, createCard, type FileCard, readCard } from './card';

const ADDRESS = 'https://files.example/raw/upload/v1/report.pdf';

/**
 * 2,621,440 bytes are 2.5 times 1,048,576, hence "2.5 MB" below. There is no label, so the name
 * comes from the end of the address.
 */
const upload = (more: object = {}) =>
  ({ resourceInfo: { url: ADDRESS, bytes: 2_621_440, format: 'pdf', ...more } }) as MediaUploadResult;

// The class order differs on purpose of the comparison: the card lists size, type, title, while
// the link's classes are rebuilt from its content as title, size, type.
test('a new file is a card with all that is known of it, and stored as a link', () => {
  const card = createCard(cardOfUpload(upload(), 'Q3 report'));
  expect(card.className).toBe('mceNonEditable attachment with-size pdf with-title');
  expect(toStoredForm(card.outerHTML)).toBe(
    `<a class="attachment plugin with-title with-size pdf" href="${ADDRESS}" target="_blank"><span class="inner"><span class="type">PDF</span><span class="title">Q3 report</span><small>report.pdf</small><span class="size">2.5 MB</span></span></a>`,
  );
});

test.each([
  ['a name that would be markup', { address: ADDRESS, label: '<img src=x onerror=a()>.pdf', type: 'pdf' }],
  ['a title', { address: ADDRESS, label: 'report.pdf', type: 'pdf', title: 'R&D', size: '12 B' }],
  [
    'a hidden preview with a quote in its address',
    {
      address: ADDRESS,
      label: 'a.pdf',
      type: 'pdf',
      preview: `https://x.example/a'"b.jpg`,
      isPreviewHidden: true,
    },
  ],
])('what is read from a card is what was written: %s', (_, file: FileCard) => {
  const card = readCard(createCard(file));
  // The double quote in the preview address comes back encoded, because the address travels inside
  // a style.
  expect(card).toMatchObject({ ...file, preview: file.preview?.replace('"', '%22') });
  // The stored link no longer has the attribute with the original name, so the name must be found
  // again in the small element or, without a title, in the title element.
  expect(readCard(parseInert(toStoredForm(createCard(file).outerHTML)).firstElementChild as Element)).toEqual(
    card,
  );
});

const link = (attributes: string) =>
  `<a class="attachment plugin pdf" href="${ADDRESS}"${attributes}><span class="inner"><span class="type">PDF</span><span class="title">All figures</span><span class="size">9 B</span></span></a>`;

// The second link has no target and must not gain one: the card keeps an empty value for it, which
// removes the attribute on storing. Its paragraph must come back too. In the third text
// "[attachment]" has no values, so it stays prose.
test.each([
  link(' target="_blank"'),
  `<p>${link(' title="All figures"')}</p>`,
  '<p>A footnote [1], and [attachment] in prose.</p>',
])('a stored text is the same after it was open: %s', (stored) => {
  expect(toStoredForm(toEditingForm(stored))).toBe(stored);
});

test('a file in the middle of a paragraph parts it', () => {
  // The link sits inside bold text within the paragraph, yet all three results must be siblings.
  // Eight letters are enough to tell them apart: "PDF" plus "All f" for the card.
  const body = parseInert(toEditingForm(`<p>one <b>two ${link('')} three</b></p>`));
  expect(
    [...body.children].map(({ localName, textContent }) => [localName, textContent?.slice(0, 8)]),
  ).toEqual([
    ['p', 'one two '],
    ['div', 'PDFAll f'],
    ['p', ' three'],
  ]);
});

test('the older form in brackets becomes a card, also where its name is no valid encoding', () => {
  // "%.p" is no valid escape, so decoding the name throws and "50%.pdf" is kept as written. The
  // size 1024 becomes "1.0 KB".
  const written = `<p>[attachment&nbsp;href="https://x.example/50%.pdf?a=1&amp;b=2" size="1024"\n preview="https://x.example/p.jpg"]</p>`;
  const card = parseInert(toEditingForm(written)).querySelector('div') as Element;
  expect(readCard(card)).toMatchObject({
    address: 'https://x.example/50%.pdf?a=1&b=2',
    label: '50%.pdf',
    size: '1.0 KB',
    preview: 'https://x.example/p.jpg',
  });
});
