/*
 * Drives the title control and the highlight menu in a real browser, with clicks and keys, and
 * checks the pure functions of the slash menu directly. Only fetch and the analytics are replaced,
 * so prompts, token counting and error texts run through the real code. Texts are expected as
 * their keys. The spies are shared by all tests and are cleared after each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { json } from '@/api/test-surroundings';
import { AnalyticsMgr } from '@/core/tracking';
import { InContextAiGeneration } from './InContextAiGeneration';
import { matchSlashOptions, splitByQuery } from './slashOptions';
import { TextHighlightMenu } from './TextHighlightMenu';
import './assistant.css';

/**
 * A spy alone would let requests through; beforeEach gives it a reply, which a test may replace.
 */
const asked = vi.spyOn(window, 'fetch');
const track = vi.spyOn(AnalyticsMgr, 'trackSimpleEvent').mockReturnValue();
vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
const tracked = () => track.mock.calls.map(([{ name }]) => name);
/**
 * Skips requests without a body, so the length tells how many prompts were really sent.
 */
const prompts = () =>
  asked.mock.calls.flatMap(([, request]) =>
    request?.body ? [JSON.parse(String(request.body)).prompt[0] as string] : [],
  );

const ERRORS = 'editor.field.rich-text.plugin.ai-assistant.error';
const MENU = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

// The text has quotes around it and within it, to show that only the outer pair is removed.
beforeEach(() => asked.mockImplementation(async () => json({ text: '"Warm "halls""' })));
// Forgets the calls but keeps the implementations, so analytics stay silent in the next test.
afterEach(() => vi.clearAllMocks());

function showTitle(text = '<p>Q&amp;A</p>') {
  const setFieldValue = vi.fn();
  const title = (
    <InContextAiGeneration
      action="title"
      isEmpty={false}
      getContent={() => text}
      setFieldValue={setFieldValue}
      contentId="p"
      currentLocale="de_DE"
    />
  );
  return { page: render(title), setFieldValue };
}

test('a title is suggested for the text, and stands in the field without its quotes', async () => {
  const { page, setFieldValue } = showTitle();
  await (await page).getByRole('button').click();
  await expect.element((await page).getByRole('menuitem').first()).toHaveFocus();
  // The markup holds Q&amp;A, the prompt Q&A: the model gets the text, not the markup.
  expect(prompts()[0]).toMatch(/locale de_DE\. This is my post:\n"""\nQ&A\n"""$/);
  await userEvent.keyboard('{Enter}');
  expect(setFieldValue).toHaveBeenCalledWith('Warm "halls"');
  expect(tracked()).toEqual(['GenerateTitle', 'InsertTitle']);
});

test.each([
  [{ code: 40001 }, 'harmful-prompt'],
  [{ code: 42901 }, 'rate-limit-user'],
  [{ code: 42902 }, 'rate-limit-branch'],
  [{ code: 502 }, 'default'],
  [{ text: '' }, 'filtered-response'],
  [{}, 'default'],
])('the reply %o is told as "%s", each time anew', async (reply, name) => {
  // Replies with a code come as status 400, the others as 200. An empty text counts as filtered,
  // whereas a missing one has no code and falls to the default, as does 502, for which there is no
  // text.
  asked.mockImplementation(async () => json(reply, 'code' in reply ? 400 : 200));
  const page = await showTitle().page;
  // The second round shows that a failure leaves the control usable and that the message appears
  // again.
  for (let round = 0; round < 2; round++) {
    await page.getByRole('button').click();
    await expect.element(page.getByText(`${ERRORS}.${name}`)).toBeVisible();
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  }
});

test('what is too long is not sent', async () => {
  // Each word takes at least one token, so 4100 of them exceed the 4097 of the context and leave
  // no room for an answer.
  const page = await showTitle(`<p>${'wind '.repeat(4100)}</p>`).page;
  await page.getByRole('button').click();
  await expect.element(page.getByText(`${ERRORS}.prompt-too-long`)).toBeVisible();
  expect(prompts()).toEqual([]);
});

test('the keys lead into the menu of tones and out again; a tone is asked for once more', async () => {
  const onReplaceSelection = vi.fn();
  const nothing = () => {};
  const page = await render(
    <TextHighlightMenu
      {...{
        x: 0,
        y: 0,
        width: 400,
        highlightedText: 'Hm <b>',
        currentLocale: 'en_US',
        skipButtonClick: true,
      }}
      {...{ onReplaceSelection, onInsertBelow: nothing, onClose: nothing, onBlur: nothing }}
    />,
  );
  const entry = (name: string) => page.getByRole('menuitem', { name: `${MENU}.${name}`, exact: true });
  // Keys go to whatever has the focus, so each step waits for it before the next key is pressed.
  await expect.element(entry('adjust')).toHaveFocus();
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(entry('adjust.casual')).toHaveFocus();
  await userEvent.keyboard('{ArrowLeft}');
  await expect.element(entry('adjust')).toHaveFocus();
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(entry('adjust.casual')).toHaveFocus();
  // Set before a tone is chosen; the < and the line break test the escaping at the end.
  asked.mockImplementation(async () => json({ text: 'a < b\nc' }));
  // Moves from casual to confident and chooses it.
  await userEvent.keyboard('{ArrowDown}{Enter}');

  await entry('regenerate').click();
  await vi.waitFor(() => expect(prompts()).toHaveLength(2));
  // Two prompts that make a set of one are identical, so regenerating repeats the first request
  // exactly.
  expect(new Set(prompts())).toEqual(
    new Set([
      'Adjust the tone of the following text to be more confident in language locale en_US:\n"""\nHm <b>\n"""',
    ]),
  );
  await entry('replace').click();
  expect(onReplaceSelection).toHaveBeenCalledWith('a &lt; b<br />c');
  expect(tracked()).toEqual([
    'AI_Confident_Tone',
    'AI_Quillmate_Regenerate',
    'AI_Confident_Tone',
    'AI_Quillmate_ReplaceSelection',
  ]);
});

test('what is typed behind a slash finds the entries that hold it', () => {
  // The slash is dropped and case is ignored, yet the parts keep the spelling of the label.
  expect(splitByQuery('Write a Draft', '/dr')).toEqual(['Write a ', 'Dr', 'aft']);
  // A slash alone or nothing matches all four entries, a single space none. The characters .* are
  // searched for literally, so they match none either.
  expect(['/', '', '/draft', '/ ', '/.*'].map((query) => matchSlashOptions(query).length)).toEqual([
    4, 4, 1, 0, 0,
  ]);
});
