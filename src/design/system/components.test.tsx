/*
 * Tests the components in a real browser, through what a user or a screen reader would meet: text,
 * roles, names, focus and a few class names. Each test renders a component, acts on it by pointer,
 * key or dispatched event, and often renders it again with other props to see that it follows.
 * Where a change arrives later than the action, `expect.poll` and `expect.element` try again until
 * it holds. Mock functions record which callbacks ran and how often.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  Avatar,
  Badge,
  FileUpload,
  ProgressSpinner,
  RadioGroup,
  SearchInput,
  TabGroup,
  Tabs,
  TextArea,
  TextInput,
  UploadIcon,
} from '.';

// The first two rows differ in `truncate` alone: with it 10 becomes '9+', without it stays '10'.
// Zero and NaN both leave the badge without text but with the class for empty.
test.each([
  [{ value: 10, truncate: true }, '9+', false],
  [{ value: 10 }, '10', false],
  [{ value: 0 }, '', true],
  [{ value: Number.NaN }, '', true],
])('a badge of %o shows "%s"', async (props, text, isEmpty) => {
  const { container } = await render(<Badge {...props} />);
  const badge = container.querySelector('span');
  expect(badge?.textContent).toBe(text);
  expect(badge?.classList.contains('ds-badge--empty')).toBe(isEmpty);
});

test('an avatar falls back to its initials and tries again with a connection and with each new picture', async () => {
  // A data URL needs no network, so the test does not depend on a connection.
  const picture = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';
  const avatar = (src: string) => (
    <Avatar src={src} alt="Ada" color="pink">
      AL
    </Avatar>
  );
  // This URL holds plain text, which fails to load as an image. The failure comes as a later
  // event, hence the polling.
  const screen = await render(avatar('data:,broken'));
  const shown = () => screen.container.firstElementChild;
  await expect.poll(() => shown()?.textContent).toBe('AL');
  expect(shown()?.className).toContain('ds-avatar--pink');
  // The element is kept because the second try fails too and brings the same initials back. Text
  // could not tell the two apart, but the old element leaving the page proves that a try took
  // place.
  const initials = shown();
  window.dispatchEvent(new Event('online'));
  await expect.poll(() => initials?.isConnected).toBe(false);
  await screen.rerender(avatar(picture));
  expect(shown()?.tagName).toBe('IMG');
  // With an icon as child instead of text, the avatar turns grey although pink is asked for.
  await screen.rerender(<Avatar color="pink">{<UploadIcon />}</Avatar>);
  expect(shown()?.className).toContain('ds-avatar--grey');
});

test('a progress ring is empty at the start and writes its value only where there is room', async () => {
  const { container } = await render(
    <>
      <ProgressSpinner progress={0} aria-label="Upload" />
      <ProgressSpinner progress={50} size={24} aria-label="Upload" />
    </>,
  );
  const [empty, half] = container.querySelectorAll('.ds-progress-spinner__circle-fill');
  // An offset as long as the dash itself pushes the whole stroke out of sight.
  expect(empty?.getAttribute('stroke-dashoffset')).toBe(empty?.getAttribute('stroke-dasharray'));
  // At 50 percent half the stroke is hidden, so twice the offset is the full length; close is
  // enough for fractions.
  expect(Number(half?.getAttribute('stroke-dashoffset')) * 2).toBeCloseTo(
    Number(half?.getAttribute('stroke-dasharray')),
  );
  // The text of both rings together: had the small one written its value too, this would read
  // '0%50%'.
  expect(container.textContent).toBe('0%');
});

test('a field names its error first, then its description', async () => {
  const field = (errorMessage?: string) => (
    <TextInput id="a" label="Name" description="As in your passport" errorMessage={errorMessage} />
  );
  const screen = await render(field('Missing'));
  const input = page.getByLabelText('Name');
  // The order of the ids is the order in which the texts are read, which the next check confirms.
  await expect.element(input).toHaveAttribute('aria-describedby', 'input-a-error input-a-descr');
  await expect.element(input).toHaveAccessibleDescription('Missing As in your passport');
  await screen.rerender(field());
  // The error's id must go with the error, or the input would point at nothing.
  await expect.element(input).toHaveAttribute('aria-describedby', 'input-a-descr');
  expect(screen.container.querySelector('.ds-text-input__container--default')).not.toBeNull();
});

test('a text area counts what it holds, also when its caller changes it', async () => {
  const area = (value: string) => <TextArea label="Note" limit={20} value={value} readOnly />;
  const screen = await render(area('Hello'));
  expect(screen.container.textContent).toContain('5/20');
  // No input event happens here, so the count has to follow the prop: from 5 for 'Hello' to 0.
  await screen.rerender(area(''));
  expect(screen.container.textContent).toContain('0/20');
});

test('a search field submits by Enter, clears by its button, and keeps both from a form around it', async () => {
  const calls = { submit: vi.fn(), clear: vi.fn(), outer: vi.fn() };
  // React lets submit and reset bubble, so a div can play the outer form, which HTML would not
  // allow around another form.
  const search = (value: string) => (
    <div onSubmit={calls.outer} onReset={calls.outer}>
      <SearchInput value={value} onChange={() => {}} onSubmit={calls.submit} onClear={calls.clear} />
    </div>
  );
  const screen = await render(search('cake'));
  await userEvent.click(page.getByRole('searchbox'));
  await userEvent.keyboard('{Enter}');
  expect(calls.submit).toHaveBeenCalledOnce();
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  expect(calls.clear).toHaveBeenCalledOnce();
  // Still one call, the one from Enter: the clear button must not submit as well.
  expect(calls.submit).toHaveBeenCalledOnce();
  expect(calls.outer).not.toHaveBeenCalled();
  await screen.rerender(search(''));
  expect(screen.container.querySelector('button')).toBeNull();
});

test('a radio group reports the chosen value and can be switched off as a whole', async () => {
  const onChange = vi.fn();
  const options = [
    { value: 'tea', label: 'Tea' },
    { value: 'milk', label: 'Milk' },
  ];
  const screen = await render(
    <RadioGroup groupLabel="Drink" options={options} onChange={(event) => onChange(event.target.value)} />,
  );
  // The label wraps its input, so a click on the text chooses the radio.
  await userEvent.click(page.getByText('Milk'));
  expect(onChange).toHaveBeenCalledWith('milk');
  await expect.element(page.getByRole('radiogroup', { name: 'Drink' })).toBeVisible();
  // Neither option is disabled by itself, so the lock can come from `disableAll` alone.
  await screen.rerender(<RadioGroup options={options} disableAll />);
  await expect.element(page.getByLabelText('Tea')).toBeDisabled();
});

test('a drop zone shows one of its two contents and takes what is dropped', async () => {
  const onDrop = vi.fn();
  const { container } = await render(
    <FileUpload onDrop={onDrop}>
      <FileUpload.Wrapper showOnDrag={false}>Drop here</FileUpload.Wrapper>
      <FileUpload.Wrapper showOnDrag>Let go</FileUpload.Wrapper>
    </FileUpload>,
  );
  const zone = container.querySelector('.ds-file-upload') as HTMLElement;
  // A drag cannot be made by the keyboard or a simple click, so the events are built by hand and
  // share this one file.
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File(['x'], 'x.txt'));
  // They bubble because React listens at the root of its tree, and can be cancelled because a drop
  // zone has to cancel them to accept a drop.
  const drag = (type: string) =>
    zone.dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }));
  expect(zone.textContent).toBe('Drop here');
  drag('dragenter');
  await expect.poll(() => zone.textContent).toBe('Let go');
  expect(zone.className).toBe('ds-file-upload ds-file-upload--dragging');
  drag('drop');
  // First call, first argument, first file of the list.
  await expect.poll(() => onDrop.mock.calls[0]?.[0][0].name).toBe('x.txt');
  expect(zone.className).toBe('ds-file-upload ds-file-upload--default');
  // Fields beside it take dragged words by themselves.
  const isLeftToField = document.body.dispatchEvent(
    new DragEvent('drop', { bubbles: true, cancelable: true }),
  );
  // `dispatchEvent` returns false once a listener cancels the event, so true shows that a drop
  // outside the zone was left to the browser.
  expect(isLeftToField).toBe(true);
});

test('arrows move along the tabs, a press shows one, and tabs may go', async () => {
  const onTabSelect = vi.fn();
  // Index 5 lies past the three tabs, so the last one opens. The loose text among the children
  // must not count as a tab.
  const group = (names: string[]) => (
    <TabGroup initialActiveTab={5}>
      {names.map((name) => (
        <TabGroup.Tab key={name} title={name} onTabSelect={onTabSelect}>
          {`About ${name}`}
        </TabGroup.Tab>
      ))}
      not a tab
    </TabGroup>
  );
  const screen = await render(group(['a', 'b', 'c']));
  const panel = page.getByRole('tabpanel');
  await expect.element(panel).toHaveTextContent('About c');
  (page.getByRole('tab', { name: 'c' }).element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByRole('tab', { name: 'a' })).toHaveFocus();
  // ArrowRight on the last tab wraps the focus to the first, but the panel waits for a press.
  await expect.element(panel).toHaveTextContent('About c');
  await userEvent.keyboard('{Enter}');
  await expect.element(panel).toHaveTextContent('About a');
  // Neither the initial tab nor the arrow reported a selection, just Enter did.
  expect(onTabSelect).toHaveBeenCalledOnce();
  document.documentElement.dir = 'rtl';
  // From right to left the same arrow goes backwards: from 'a' it wraps to 'c', and Enter shows
  // it. Removing 'c' below then leaves 'b' as the last tab to fall back on.
  await userEvent.keyboard('{ArrowRight}{Enter}');
  // The direction belongs to the whole document and would carry over into later tests.
  document.documentElement.dir = '';
  await screen.rerender(group(['a', 'b']));
  await expect.element(panel).toHaveTextContent('About b');
});

test('in the simple tabs the focused one shows, past those switched off', async () => {
  await render(
    <Tabs.Root defaultValue="a">
      <Tabs.List>
        <Tabs.Trigger value="a">A</Tabs.Trigger>
        <Tabs.Trigger value="b" disabled>
          B
        </Tabs.Trigger>
        <Tabs.Trigger value="c">C</Tabs.Trigger>
      </Tabs.List>
      <Tabs.Content value="a">First</Tabs.Content>
      <Tabs.Content value="c">Third</Tabs.Content>
    </Tabs.Root>,
  );
  await userEvent.click(page.getByRole('tab', { name: 'A' }));
  await userEvent.keyboard('{ArrowRight}');
  // The arrow passes over the disabled B, and C shows without Enter. Finding the panel by the name
  // 'C' also checks that its tab labels it.
  await expect.element(page.getByRole('tabpanel', { name: 'C' })).toHaveTextContent('Third');
});
