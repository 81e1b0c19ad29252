/*
 * Renders the reaction counts of one message in a browser and follows what presses on them do to
 * that message in the query cache. The shared state is `appQueryClient`: each run empties it,
 * loads a list with the one message and mounts the buttons, and the presses then go through the
 * toggle to a spied `ChatApi`. Tests hold back or refuse the answer of `addReaction` to look at
 * the cache before and after it. The sentence that names the reactors is checked by a direct call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { FlagMgr } from '@/core/flags';
import { ChatApi, ChatApiContext } from '../data/ChatApi';
import { beginMessageList } from '../data/cache';
import type { MessagePages } from '../data/pages';
import { chatMessageQueryKeys } from '../data/queries';
import type { ChatMessage } from '../data/types';
import { ChatThemeProvider } from '../theme';
import { ReactionCounts } from './ReactionCounts';
import { summarizeReactors } from './reactorsText';

/**
 * It has no `ownReaction`, so the first press on it goes the way of `addReaction`, not of
 * replacing or removing.
 */
const message: ChatMessage = {
  id: 'm1',
  conversationID: 'c1',
  created: '2027-01-01T08:00:00Z',
  reactionCounts: [
    { type: 'LIKE', count: 5 },
    { type: 'HEART', count: 2 },
  ],
};

let chatApi: ChatApi;
/**
 * The component gets its counts once, as a prop, so the effect of a press is read from the cache.
 */
const current = (): ChatMessage | undefined =>
  appQueryClient.getQueryData<MessagePages>(chatMessageQueryKeys.list('c1'))?.pages[0]?.data?.[0];
const counts = () =>
  current()
    ?.reactionCounts?.map(({ type, count }) => `${type} ${count}`)
    .join();

beforeEach(async () => {
  await cleanup();
  appQueryClient.clear();
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  chatApi = new ChatApi({ userId: 'me' });
  // Has to come before a press: the toggle gives up without a call when the message is not among
  // the loaded ones.
  beginMessageList(message);
  // NEWER is handed to the component but is not in the cache. The first test expects two buttons,
  // so a type that the client does not know must be left out.
  await render(
    <ChatThemeProvider>
      <AppQueryProvider>
        <ChatApiContext value={chatApi}>
          <ReactionCounts
            conversation={{ id: 'c1', type: 'direct' }}
            messageId="m1"
            reactionCounts={[{ type: 'NEWER' as never, count: 1 }, ...(message.reactionCounts ?? [])]}
            ownMessage={false}
          />
        </ChatApiContext>
      </AppQueryProvider>
    </ChatThemeProvider>,
  );
});

test('counts stand in their fixed order; a second press begins with the result of the first', async () => {
  // The promise runs its executor at once, so `answer` is the real resolver before anybody
  // presses.
  let answer: (id: string) => void = () => {};
  vi.spyOn(chatApi, 'addReaction').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const replace = vi.spyOn(chatApi, 'replaceReaction').mockResolvedValue();
  const buttons = page.getByRole('button').elements() as [HTMLElement, HTMLElement];
  // HEART with 2 stands before LIKE with 5: the order is that of the types, not of the numbers.
  expect(buttons.map(({ textContent }) => textContent)).toEqual(['❤️2', '👍5']);
  const [heart, like] = buttons;
  // Both presses fall before any answer. The second waits in the map of changes under way, so only
  // the heart counts at first: 2 becomes 3.
  heart.click();
  like.click();
  await vi.waitFor(() => expect(counts()).toBe('LIKE 5,HEART 3'));
  expect(replace).not.toHaveBeenCalled();
  answer('r1');
  // Replacing needs the id `r1`, which only the answer to the first press brings.
  await vi.waitFor(() => expect(replace).toHaveBeenCalledWith('c1', 'm1', 'r1', 'LIKE'));
  // The heart goes back from 3 to 2 and the like rises from 5 to 6, as a person has one reaction.
  expect(counts()).toBe('LIKE 6,HEART 2');
  expect(current()?.ownReaction).toEqual({ id: 'r1', type: 'LIKE' });
});

test('a reaction outlives a poll that did not know of it', async () => {
  const answer = Promise.withResolvers<string>();
  vi.spyOn(chatApi, 'addReaction').mockReturnValue(answer.promise);
  (page.getByRole('button').elements()[0] as HTMLElement).click();
  await vi.waitFor(() => expect(counts()).toBe('LIKE 5,HEART 3'));
  // Stands for the poll: the list with HEART 3 is dropped and one with HEART 2 takes its place
  // while the answer is still out.
  appQueryClient.removeQueries();
  beginMessageList(message);
  answer.resolve('r1');
  // Holds because the toggle applies its result once more after the answer, now to the new list: 2
  // becomes 3 again.
  await vi.waitFor(() => expect(counts()).toBe('LIKE 5,HEART 3'));
  expect(current()?.ownReaction).toEqual({ id: 'r1', type: 'HEART' });
});

test('a refused reaction is taken back', async () => {
  vi.spyOn(chatApi, 'addReaction').mockRejectedValue(new Error());
  (page.getByRole('button').elements()[0] as HTMLElement).click();
  // The numbers at the end equal those at the start, so waiting for them alone would pass too
  // early. The cache is changed before the call goes out; after it, HEART 2 means that the change
  // was undone.
  await vi.waitFor(() => expect(chatApi.addReaction).toHaveBeenCalled());
  await vi.waitFor(() => expect(counts()).toBe('LIKE 5,HEART 2'));
  expect(current()?.ownReaction).toBeUndefined();
});

// With 4 reactors and three names, 4 - 3 = 1 is left over. It joins the list as a fourth entry,
// and that length picks the plural.
test.each([
  [['Ana'], 1, 'reacted-with:one 1 Ana heart'],
  [['Ana', 'Ben', 'Cleo'], 3, 'reacted-with:other 3 Ana, Ben, and Cleo heart'],
  [['Ana', 'Ben', 'Cleo'], 4, 'reacted-with:other 4 Ana, Ben, Cleo, and n.others:one 1 heart'],
])('%s of %i reactors are named', (names, total, summary) => {
  // Gives back the key and its values, so that the expected strings show which plural was chosen
  // and with what.
  const texts = { get: (key: string, ...values: unknown[]) => [key, ...values].join(' ') };
  expect(summarizeReactors(names, total, 'heart', texts, 'en_US')).toBe(summary);
});
