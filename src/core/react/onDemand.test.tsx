/*
 * Follows components made by `onDemand` from placeholder to fetched code, with fetches that fail
 * on cue. A component that mounts before the code is there runs its own `fetchUntilThere` loop,
 * while fetched code is shared with those drawn later.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { Deferred } from '../deferred';
import { fetchUntilThere } from '../on-demand';
import { onDemand } from './onDemand';

const Name = ({ name }: { name: string }) => <b>{name}</b>;

test('a placeholder stands for code that is on its way, and a failed fetch is tried again by the next one and with a new connection', async () => {
  const reported = vi.spyOn(window, 'reportError').mockReturnValue();
  const fetchCode = vi.fn(async () => Name).mockRejectedValueOnce(new TypeError('lost'));
  const Greeting = onDemand(fetchCode, () => <i>…</i>);

  const first = await render(<Greeting name="Ada" />);
  await vi.waitFor(() => expect(reported).toHaveBeenCalledOnce());
  expect(first.container.innerHTML).toBe('<i>…</i>');

  // Nothing is fetched yet, so this one starts its own loop and succeeds, while the first still
  // sits in its pause.
  const second = await render(<Greeting name="Bo" />);
  await expect.element(second.getByText('Bo')).toBeVisible();
  window.dispatchEvent(new Event('online'));
  await expect.element(first.getByText('Ada')).toBeVisible();
  // Starts with the fetched code in its state, so it needs no fourth fetch: the three are Ada's
  // failure, Bo's success and Ada's second try.
  const third = await render(<Greeting name="Cy" />);
  expect(third.container.innerHTML).toBe('<b>Cy</b>');
  expect(fetchCode).toHaveBeenCalledTimes(3);
});

test('code that was lost without a sign from the connection comes by itself after a while', async () => {
  vi.spyOn(window, 'reportError').mockReturnValue();
  const fetchCode = vi.fn(async () => Name).mockRejectedValueOnce(new TypeError('lost'));
  const Greeting = onDemand(fetchCode);
  const { getByText } = await render(<Greeting name="Ada" />);
  // The first pause of 2000 ms is spread over 1500 to 2500 ms, which the timeout has to outlast.
  await expect.element(getByText('Ada'), { timeout: 10_000 }).toBeVisible();
  expect(fetchCode).toHaveBeenCalledTimes(2);
});

test('a new connection ends the wait for code, however long that has become', async () => {
  vi.useFakeTimers();
  vi.spyOn(window, 'reportError').mockReturnValue();
  const fetchCode = vi.fn(() => Promise.reject(new TypeError('lost')));
  const end = new AbortController();
  void fetchUntilThere(fetchCode, end.signal);
  await vi.advanceTimersByTimeAsync(60_000);
  fetchCode.mockClear();
  window.dispatchEvent(new Event('online'));
  // Lets promises settle without time passing, so the fetch comes from the event and not from the
  // end of a pause.
  await vi.advanceTimersByTimeAsync(0);
  expect(fetchCode).toHaveBeenCalledOnce();
  end.abort();
  vi.useRealTimers();
});

test('code that arrives after a component was drawn and before its effect shows in it, too', async () => {
  // Settles at once, within the effect of the first component.
  const fetchCode = () => new Deferred().resolve(Name) as unknown as Promise<typeof Name>;
  const Greeting = onDemand(fetchCode);
  // Both are drawn empty before either effect runs, so an effect that finds the code already there
  // must still put it into its own component's state.
  const { container } = await render([<Greeting key="a" name="Ada" />, <Greeting key="b" name="Bo" />]);
  await vi.waitFor(() => expect(container.textContent).toBe('AdaBo'));
});
