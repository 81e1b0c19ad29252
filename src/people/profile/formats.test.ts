/*
 * Pins down which address a profile value leads to for each format, and which entries are refused
 * with which error key.
 */
import { expect, test } from 'vitest';
import { errorOf, linkOf } from './formats';

test.each([
  ['email', 'ada@halvern.example', 'mailto:ada@halvern.example'],
  ['phone', '+49 (0) 30-123', 'tel:+49030123'],
  ['address', 'Dock 4, Leeds', 'https://maps.google.com/?q=Dock%204%2C%20Leeds'],
  ['uri', 'halvern.example', 'http://halvern.example'],
  ['uri', 'https://halvern.example/a', 'https://halvern.example/a'],
  ['uri', 'halvern.example/a:b', 'http://halvern.example/a:b'],
  ['slack', 'ada l', 'https://slack.com/team/ada%20l'],
  ['slack', 'ada@halvern.example', 'https://slack.com/team/ada%40halvern.example'],
  ['linkedin', 'www.linkedin.example/in/ada', 'https://www.linkedin.example/in/ada'],
  ['simpleString', 'https://halvern.example', undefined],
  // A link would run in the session of whoever reads the profile.
  ['uri', 'javascript:alert(1)', undefined],
  ['uri', ' java\nscript:alert(1)', undefined],
  ['uri', 'data:text/html,<script>', undefined],
  ['linkedin', 'JavaScript:alert(1)', undefined],
  // Or sign them out.
  ['uri', `${location.origin}/api/slo`, undefined],
])('a value of the format %s that reads "%s" leads to %s', (format, value, address) => {
  expect(linkOf(format, value)?.href).toBe(address);
});

// An empty entry passes before its format is consulted, and "my page" passes as a phone because
// that format has no error rule.
test.each([
  ['email', 'ada at home', 'InvalidMailAddressException'],
  ['email', 'ada@halvern.example', undefined],
  ['email', '', undefined],
  ['uri', 'my page', 'InvalidURLException'],
  ['uri', 'www.halvern.example', undefined],
  ['phone', 'my page', undefined],
])('an entry of the format %s that reads "%s" is refused with %s', (format, entry, error) => {
  expect(errorOf(format, entry)).toBe(error);
});
