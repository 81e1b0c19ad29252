/*
 * Renders `SigninForm` in a real browser with four fields, two of them with fixed values, and
 * checks what is drawn and what `submit` receives.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { SigninForm } from './SigninForm';
import type { SigninLink } from './views';

test('fields carry their sign and the texts that somebody wrote; what is fixed is sent along', async () => {
  const form = [
    { id: 'slug', format: 'text', value: 'halvern' },
    { id: 'identifier', format: 'email', required: true },
    { id: 'site', format: 'text', localization: { en_US: { title: 'Site', icon: 'location' } } },
    { id: 'lastName', format: 'text', value: 'Hofmann' },
  ];
  const submit = vi.fn(async () => {});
  const link = { action: 'create', data: { href: '/', form } } as unknown as SigninLink;
  const { container } = await render(<SigninForm view={{ id: 'signin' }} link={link} submit={submit} />);
  const signs = [...container.querySelectorAll('.floating-wrapper')].map(
    (field) => field.querySelector('.icon')?.textContent,
  );
  // The slug has no icon of its own and falls back to its format, the site takes the one from its
  // localization, and the last name is expected to have none.
  expect(signs).toEqual([ICON_GLYPHS.text, ICON_GLYPHS.email, ICON_GLYPHS.location, undefined]);
  expect(container.querySelector('.floating-description')).toBeNull();

  const [slug, identifier, , lastName] = container.querySelectorAll('input');
  expect([slug?.checkVisibility(), lastName?.disabled]).toEqual([false, true]);
  await userEvent.type(identifier as Element, 'lena{Enter}');
  // `lena` is no address, so the form stops. The input keeps the text, and the next typing
  // completes it.
  expect(submit).not.toHaveBeenCalled();
  await userEvent.type(identifier as Element, '@halvern.example{Enter}');
  // The empty, optional `site` is left out, while the hidden slug and the disabled last name are
  // included.
  const values = { slug: 'halvern', identifier: 'lena@halvern.example', lastName: 'Hofmann' };
  expect(submit).toHaveBeenCalledExactlyOnceWith(values);
});
