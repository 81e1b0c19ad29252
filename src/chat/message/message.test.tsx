/*
 * Checks which actions a message offers, what is read out for it, and how its text is drawn. The
 * first two are tables that feed plain functions; the other tests render components in a real
 * browser and look at the resulting elements. Small builders make the messages, so that a row
 * names only what sets it apart.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { I18nAdapter } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import type { ChatMessage, MessagePart, PendingMessage } from '../data/types';
import { MessageParts } from './MessageParts';
import { getMessageActions } from './messageActions';
import { getMessageSummary } from './summary';
import { TextMessage } from './TextMessage';

const text = (body: string): MessagePart => ({ mimeType: 'text/plain', body });
const file = (mimeType: string, name: string): MessagePart => ({
  mimeType,
  attachment: { name, resourceInfo: { url: '/media/1' } },
});
/**
 * `fields` is spread last, so a row can replace the sender's id or add a status. The date is made
 * from local parts, so it is 08:05 on the local clock in whatever time zone the tests run.
 */
const message = (parts: MessagePart[], fields: Partial<PendingMessage> = {}): ChatMessage => ({
  id: 'm1',
  conversationID: 'c1',
  senderID: 'ana',
  sender: { id: 'ana', entityType: 'user', firstName: 'Ana' },
  created: new Date(2027, 0, 1, 8, 5).toISOString(),
  parts,
  ...fields,
});
/**
 * Only the id changes; the `sender` object in the message is still Ana's.
 */
const own = { senderID: 'me' };

const allSettings = { canEditMessages: true, canDeleteMessages: true, canShareMedia: true };

// The ids are expected in the order of the action table, so moving an entry there fails these
// rows. The own picture has no text, which takes away copy and edit and leaves 'react reply delete
// share'. An empty string means that nothing is offered.
test.each<[string, ChatMessage, string, Partial<typeof allSettings & { canWrite: boolean }>]>([
  ['an own text', message([text('Hi')], own), 'react copy reply edit delete', {}],
  ['a text of a colleague', message([text('Hi')]), 'react copy reply', {}],
  ['an own picture', message([file('image/png', 'a.png')], own), 'react reply delete share', {}],
  [
    'an own text where nothing may be changed',
    message([text('Hi')], own),
    'react copy reply',
    { canEditMessages: false, canDeleteMessages: false },
  ],
  [
    'an own text to somebody who has left',
    message([text('Hi')], own),
    'react copy delete',
    { canWrite: false },
  ],
  ['a message on its way', message([text('Hi')], { ...own, status: 'pending' }), '', {}],
  ['a refused message', message([text('Hi')], { ...own, status: 'rejected' }), '', {}],
  ['a deleted message', message([], own), '', {}],
])('what one can do to %s', (_, subject, ids, { canWrite = true, ...settings }) => {
  // With every flag on, a row depends on its message and settings alone.
  const flags = vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const actions = getMessageActions({
    message: subject,
    ownMessage: subject.senderID === 'me',
    canWrite,
    settings: { ...allSettings, ...settings },
  });
  // Restored before the expectation, because a failing one throws and would leave the flags mocked
  // for the tests after it.
  flags.mockRestore();
  expect(actions.map(({ id }) => id).join(' ')).toBe(ids);
});

const texts = {
  locale: 'de_DE',
  // Gives back the key and its values, so an expected text shows which key was used and with what.
  get: (key: string, ...values: unknown[]) => [key, ...values].join(' '),
} as I18nAdapter;

// The reply row shows that the quoted part adds nothing to what is said. The last message is
// edited too, yet only its deletion is mentioned.
test.each<[string, ChatMessage, string]>([
  ['a text', message([text('Hi')]), 'message.wrote.by.name Ana: Hi, 08:05'],
  [
    'an edited reply of one’s own',
    message([{ type: 'REPLYING_TO_MESSAGE_ID', id: 'm0' }, text('Yes')], { ...own, edited: true }),
    'message.wrote.by.you: Yes, 08:05, message.edited, message.read',
  ],
  [
    'a file with a text',
    message([text('The plan'), file('application/pdf', 'plan.pdf')]),
    'message.sent.by.name Ana, message.attachment.file, plan.pdf, message.with-text: The plan, 08:05',
  ],
  ['a deleted message', message([], { edited: true }), 'message.deleted'],
])('what a screen reader says of %s', (_, subject, summary) => {
  // Only own messages count as read here, so 'message.read' is expected in the reply row alone.
  // `now` is noon of the day of the message, for which a bare time is expected.
  const options = { userId: 'me', isRead: subject.senderID === 'me', texts, now: new Date(2027, 0, 1, 12) };
  expect(getMessageSummary(subject, options)).toBe(summary);
});

test('web and mail addresses in a text are links, whatever else looks like one stays text', async () => {
  const onBalloonClick = vi.fn();
  // None of this may become a link: neither the script and ftp addresses nor a path of the app's
  // own origin. The tag has to appear as typed, and the line break has to survive.
  const others = `\n<b>javascript:alert(1)</b> ftp://a.example ${location.origin}/api/slo`;
  await render(
    // biome-ignore lint/a11y: stands for the balloon
    <div onClick={onBalloonClick}>
      <TextMessage text={`See halvern.com/a_(b), ask ana@halvern.example${others}`} />
    </div>,
  );
  const links = page.getByRole('link').elements() as HTMLAnchorElement[];
  // The whole list is compared, so one link too many fails as well. The web address gains a scheme
  // and keeps its closing bracket, but not the comma after it.
  expect(links.map((link) => link.getAttribute('href'))).toEqual([
    'http://halvern.com/a_(b)',
    'mailto:ana@halvern.example',
  ]);
  expect(links[0]?.closest('p')?.textContent).toContain(others);
  // Keeps the browser from opening the address while the test runs.
  links[0]?.addEventListener('click', (event) => event.preventDefault());
  links[0]?.click();
  // The link's own handler stops the event, so the balloon around it does not react to the same
  // click.
  expect(onBalloonClick).not.toHaveBeenCalled();
});

test('a part without a text leaves the others readable', async () => {
  const empty = { mimeType: 'text/plain' } as MessagePart;
  await render(
    <MessageParts conversationId="c1" message={message([empty, text('Hi')])} ownMessage={false} />,
  );
  await expect.element(page.getByText('Hi')).toBeInTheDocument();
});

test('a very long text is drawn bit by bit, and no address in it is cut in two', async () => {
  const address = `https://halvern.example/${'a'.repeat(50)}`;
  // The address is 74 characters long and runs from 4971 to 5045, across the first limit of 5000.
  // It is drawn whole because it starts before the limit, and the text after it waits for the
  // button.
  await render(<TextMessage text={`${'x'.repeat(4970)} ${address} ${'y'.repeat(6000)}`} />);
  await expect.element(page.getByRole('link')).toHaveAttribute('href', address);
  expect(page.getByRole('paragraph').element().textContent).not.toContain('y');
  const more = page.getByText('feed.load-more');
  await more.click();
  expect(page.getByRole('paragraph').element().textContent).toContain('y');
  // The text has 11046 characters. The first click raises the limit to 10000, which is still too
  // little; the second raises it to 15000, and the button goes.
  await more.click();
  await expect.element(more).not.toBeInTheDocument();
});

test('an address that is as long is no way round', async () => {
  const address = `https://halvern.example/e${'\u0301'.repeat(50_000)}`;
  await render(<TextMessage text={address} />);
  const link = page.getByRole('link');
  await expect.element(link).toHaveAttribute('href', address);
  // The link's text is cut after 5000 characters, though its `href` keeps the full address.
  expect(link.element().textContent.length).toBeLessThan(6000);
});
