/*
 * Checks how placeholders are filled in plain text, in attributes and in markup, and what is left
 * alone. The functions read the reader from the session when they are called, so a user is set
 * before each test and cleared afterwards. Expected results are compared as serialised markup or
 * read back from a parsed element.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { parseInert } from '@/core/util/dom';
import {
  applyPersonalization,
  fillPageText,
  fillPlaceholders,
  fillText,
  getPersonalizationContext,
} from './personalization';

/**
 * The values carry tags, quotes and a script address on purpose. As text, the first name becomes
 * `Ada "L"` and the tags are joined to `a,b`.
 */
const user = {
  id: 'u',
  tags: ['a', 'b'],
  profile: { firstName: 'Ada <b>"L"</b>', lastName: 'B', site: 'javascript:alert(1)' },
};

beforeEach(() => AuthMgr.setSessionInfo({ user }));
afterEach(() => AuthMgr.setSessionInfo(null));

test.each([
  ['{{ user.profile.firstName }}, {{user.tags}}', 'Ada "L", a,b'],
  ['{{user.firstName}}: {{user.fullName}}', 'Ada "L": Ada "L" B'],
  ['{{user.constructor.name}}{{user.gone.field}}{{secret}}', ''],
  ['a {b} {{c', 'a {b} {{c'],
])('"%s" says "%s"', (written, said) => {
  expect(fillText(written)).toBe(said);
  // Serialising writes quotes as `&quot;` inside an attribute but leaves them as they are in text,
  // hence the two forms.
  expect(parseInert(applyPersonalization(`<p title="${written}">${written}</p>`)).innerHTML).toBe(
    `<p title="${said.replaceAll('"', '&quot;')}">${said}</p>`,
  );
  // Here the value is put into a string of markup before parsing; an unencoded quote would end
  // `title` early.
  const markup = fillPlaceholders(`<p title="${written}">`, getPersonalizationContext());
  expect(parseInert(markup).firstElementChild?.getAttribute('title')).toBe(said);
});

test('a page fills what is meant for the reader, and leaves what it writes about', () => {
  const block = '<button-block widget-title="{{user.firstName}}">{{user.id}}</button-block>';
  // The avatar is a picture and has no text, so the title becomes empty. The unknown `user.gone`
  // leaves two spaces behind, and `{{name}}` stays because it starts with neither `user.` nor
  // `branch.`.
  const text = '<p title="{{user.profile.avatar}}">{{user.firstName}}: {{ user.gone }} {{name}}</p>';
  expect(fillPageText(text + block)).toBe(`<p title="">Ada "L":  {{name}}</p>${block}`);
});

test('the plain texts of older widgets address the reader before the widgets are drawn', () => {
  const widget = (name: string, text: string) =>
    `<div data-widget-src="internal://corvantel.content.widgets.${name}" data-widget-title="{{user.id}}">${text}</div>`;
  // The text directly in the section is filled, while the nested button and the
  // `data-widget-title` attributes keep their placeholders.
  const page = (text: string) => widget('Section', `<div>${text}${widget('Button', '{{user.id}}')}</div>`);
  expect(fillPageText(page('{{user.id}}'))).toBe(page('u'));
});

test('values make no markup and no script, and leave the older widgets alone', () => {
  const widget = '<div data-widget-src="internal://x" data-widget-title="{{user.id}}">{{user.id}}</div>';
  // The unknown `x` becomes empty, which turns `java{{x}}script:b()` into a script address.
  // Cleaning after filling therefore removes both `href` attributes.
  const html = `<a href="{{user.profile.site}}">a</a><a href="java{{x}}script:b()">b</a>${widget}`;
  expect(applyPersonalization(html)).toBe(`<a>a</a><a>b</a>${widget}`);
});

test.each([
  ['<img src="https://a.example/{{user.id}}.png">', '<img src="https://a.example/.png">'],
  ['<img src="/api/media/{{user.id}}.png">', '<img src="/api/media/u.png">'],
  [
    `<p style="background: url('//a.example/{{user.id}}')">a</p>`,
    `<p style="background: url('//a.example/')">a</p>`,
  ],
  ['<a href="https://a.example/{{user.id}}">a</a>', '<a href="https://a.example/u">a</a>'],
  [
    '<embedded-block url="https://a.example/{{user.id}}"></embedded-block>',
    '<embedded-block url="https://a.example/u"></embedded-block>',
  ],
  // The block fills it when it draws the picture.
  [
    '<infobox-block text="&lt;img src=//a.example/{{user.id}}&gt;"></infobox-block>',
    '<infobox-block text="&lt;img src=//a.example/{{user.id}}&gt;"></infobox-block>',
  ],
])('no picture tells another host who reads, links and frames do: %s', (written, filled) => {
  expect(applyPersonalization(written)).toBe(filled);
});

test('the picture of the reader has the size that is asked for; visitors have none', () => {
  const sizes = () =>
    [...parseInert(applyPersonalization('{{user.profile.avatar-40}}{{user.profile.avatar}}')).children].map(
      (picture) => picture.getAttribute('data-size'),
    );
  // `avatar-40` gives 40; without a number no size is passed on, and 24 is the result.
  expect(sizes()).toEqual(['40', '24']);
  AuthMgr.setSessionInfo(null);
  expect(sizes()).toEqual([]);
});
