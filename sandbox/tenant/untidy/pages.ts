/*
 * Builds two sandbox pages that strain the layout: one strings together blocks with overlong,
 * empty, missing or malformed values, the other is written from right to left. Both are plain HTML
 * strings, joined from the block helpers and the texts in ./words. The Arabic page is put together
 * once, when the module loads. The page of odd blocks is built on each call, because one of its
 * news sliders needs the id of the empty channel.
 */
import { objectId } from '../../ids';
import type { Channels } from '../channels';
import { accordion, block, button, file, type PageTexts, panel } from '../pages/text';
import { NINETY_LETTERS, ONE_LETTER, RIGHT_TO_LEFT, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

/**
 * Used beside user 3 and a block without any user id, so that the profile block is seen in all
 * three cases.
 */
const NOBODY = objectId('user', 999);

/**
 * Joins the items as they are, without escaping or checking them. That is how a bare li whose link
 * has no href can stand among the items that file() makes.
 */
const list = (...files: string[]) => `<ul>${files.join('')}</ul>`;

/** Every block as no editor should leave it. Each new block adds itself. */
const oddBlocks = ({ empty }: Channels): string =>
  [
    block('static-content-block', { 'widget-title': NINETY_LETTERS }, `<p>${WITHOUT_BLANKS.repeat(2)}</p>`),
    block('static-content-block', { 'widget-title': 'Nothing in it' }),
    block('static-content-block', { 'background-color': 'no colour' }, `<p dir="rtl">${RIGHT_TO_LEFT}</p>`),
    block('infobox-block', { type: 'danger', title: WITHOUT_BLANKS, text: TWELVE_HUNDRED_LETTERS }),
    block('infobox-block', { title: ONE_LETTER }),
    block('infobox-block', { type: 'idea', text: ONE_LETTER }),
    block('infobox-block', {}),
    button(ONE_LETTER, ''),
    button(NINETY_LETTERS, 'halvern.example'),
    button(WITHOUT_BLANKS, 'javascript:alert(1)'),
    block(
      'file-list-block',
      { 'widget-title': WITHOUT_BLANKS, 'show-heading': 'true' },
      list(
        file(`${WITHOUT_BLANKS}.docx`, 'docx', 'yesterday', TWELVE_HUNDRED_LETTERS),
        file(ONE_LETTER, '', ''),
        '<li><a>Without an address</a></li>',
      ),
    ),
    block('file-list-block', { 'widget-title': 'No files' }),
    accordion(
      panel(NINETY_LETTERS, `<p>${WITHOUT_BLANKS.repeat(2)}</p>`),
      panel(WITHOUT_BLANKS, accordion(panel('Inside another', '<p id="inside">Here it is.</p>'))),
      panel('', ''),
      '<div data-panel=""></div>',
    ),
    accordion(),
    block('user-profile-block', { 'user-id': objectId('user', 3) }),
    block('user-profile-block', { 'user-id': NOBODY }),
    block('user-profile-block', {}),
    block('plugin-block', { 'widget-title': 'Gone', 'installation-id': objectId('plugin', 999) }),
    block('news-slider-block', { 'source-id': empty?.id ?? '' }),
    block('news-slider-block', {}),
    block('navigation-block', { 'widget-title': 'The whole menu' }),
    block('navigation-block', { 'widget-title': 'A folder that is gone', 'root-id': objectId('menu', 999) }),
    block('halvern-gone', { note: 'kept' }, 'A widget whose script is gone'),
    block('user-tasks-block', { 'tasks-data-source': 'nothing' }),
    block('user-tasks-block', {
      'tasks-data-source': JSON.stringify({
        selectedLinkedAccountId: 'workshop-board',
        selectedCollectionId: 'hall-2',
      }),
    }),
    block('user-payslips-block', {}),
    block('user-absence-block', {}),
    block('service-now-block', { 'widget-title': NINETY_LETTERS }),
  ].join('\n');

/**
 * Makes one table row, with the same kind of cell throughout: 'th' with a and b gives a tr holding
 * two th cells. The texts go in unescaped. ARABIC calls this while the module loads, so it has to
 * be defined above that constant.
 */
const cells = (kind: 'th' | 'td', texts: string[]) =>
  `<tr>${texts.map((text) => `<${kind}>${text}</${kind}>`).join('')}</tr>`;

/** Shown from right to left where the company has switched that on. */
const ARABIC = [
  '<h1>السلامة في العمل</h1><p>اتصل برقم <b>112</b> أولاً، ثم برقم الطوارئ في المصنع.</p>',
  `<ul><li>${RIGHT_TO_LEFT}</li><li>R290</li></ul>`,
  block('infobox-block', { type: 'warning', title: 'قبل أن تبدأ', text: RIGHT_TO_LEFT }),
  button('اطلب الآن', 'https://halvern.example'),
  block(
    'file-list-block',
    { 'widget-title': 'الملفات', 'show-heading': 'true' },
    list(file('presentation.pptx', 'pptx', '2026-11-03T09:00:00', RIGHT_TO_LEFT)),
  ),
  accordion(panel('كيف أحجز غرفة؟', `<p>${RIGHT_TO_LEFT}</p>`), panel(RIGHT_TO_LEFT, '<p>نعم</p>')),
  `<table><tbody>${cells('th', ['يناير', 'فبراير', 'مارس', 'أبريل', 'مايو', 'يونيو'])}${cells('td', ['100', '200', '300', '400', '500', '600'])}</tbody></table>`,
  block('user-profile-block', { 'user-id': objectId('user', 4) }),
  block('navigation-block', { 'widget-title': 'القائمة' }),
].join('\n');

/**
 * Only the first page depends on the channels; without an empty channel its slider gets an empty
 * source id. Each page has its contents in a single language.
 */
export const createUntidyPages = (channels: Channels): PageTexts => ({
  'Every block': { contents: { en_US: oddBlocks(channels) } },
  'Right to left': { contents: { ar_EG: ARABIC } },
});
