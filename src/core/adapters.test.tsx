/*
 * Checks the stores in a real browser page: that a name yields one store, that React components
 * follow both new stores and stores in the older shape, and that an incomplete navigation adapter
 * is filled up. The tests work on the real window and on the registry that importing the adapters
 * has already filled, so they change shared page state.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import {
  getAdapterStore,
  getNavigationAdapter,
  type NavigationAdapter,
  ObservableStore,
  setNavigationAdapter,
  useObservableStore,
} from './adapters';

const page = window as unknown as Record<string, unknown>;

/** As an older bundle would have placed it. */
function foreignStore(value: string) {
  const store = {
    value,
    get: () => store.value,
    set(next: string) {
      store.value = next;
      // Looks up `notify` on the object at call time, so the wrapper that `getAdapterStore` puts
      // there later is the one that runs.
      store.notify();
    },
    notify: vi.fn(),
  };
  return store;
}

function Reader({ store }: { store: ObservableStore<string> }) {
  const [value, set] = useObservableStore(store);
  return (
    <button type="button" onClick={() => set((current) => `${current}!`)}>
      {value}
    </button>
  );
}

test('all bundles of a page share one store of a name', () => {
  const factory = vi.fn(() => new ObservableStore('mine'));
  const store = getAdapterStore('theme', factory);
  expect(getAdapterStore('theme', factory)).toBe(store);
  expect(factory).toHaveBeenCalledTimes(1);
});

test('a component follows its store, also one that an older bundle has placed', async () => {
  const foreign = foreignStore('first');
  page.GrowlStore = foreign;
  // Importing the adapters has already registered a growl store, and a registered store wins over
  // the window global; without this removal the foreign store would never be looked at.
  delete (page.adapters as Record<string, unknown>).growl;
  const stores = [
    getAdapterStore<string>('growl', () => new ObservableStore('unused')),
    new ObservableStore('first'),
  ];
  expect(stores[0]).toBe(foreign);
  for (const store of stores) {
    const screen = await render(<Reader store={store} />);
    store.set('second');
    await expect.element(screen.getByRole('button', { name: 'second' })).toBeVisible();
    await screen.getByRole('button').click();
    expect(store.get()).toBe('second!');
    await screen.unmount();
  }
});

test('an older navigation adapter gets the operations that it lacks', () => {
  const goTo = vi.fn();
  setNavigationAdapter({
    getCurrentURL: () => '/',
    goTo,
    hideTopMostOverlay() {},
  } as unknown as NavigationAdapter);
  expect(getNavigationAdapter().goTo).toBe(goTo);
  expect(() => getNavigationAdapter().pushToHistory({})).not.toThrow();
});
