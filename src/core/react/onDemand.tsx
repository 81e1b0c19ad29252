import { type ComponentType, useEffect, useState } from 'react';
import { fetchUntilThere } from '../on-demand';

/**
 * A component whose code is fetched when it first shows; until then `Placeholder` stands in its place. Without a
 * connection the rest of the page stays as it is; the code comes when there is one again, or for the next one to show.
 */
export function onDemand<Props extends object>(
  fetchCode: (props: Props) => Promise<ComponentType<Props> | undefined>,
  Placeholder?: ComponentType<Props>,
): ComponentType<Props> {
  let fetched: ComponentType<Props> | undefined;
  return function OnDemand(props: Props) {
    const [Component, setComponent] = useState(() => fetched);
    // biome-ignore lint/correctness/useExhaustiveDependencies: once, for those who show it first
    useEffect(() => {
      if (fetched) {
        // It may have arrived since this one was drawn.
        setComponent(() => fetched);
        return;
      }
      const end = new AbortController();
      void fetchUntilThere(() => fetchCode(props), end.signal).then((component) => {
        fetched = component;
        setComponent(() => component);
      });
      return () => end.abort();
    }, []);
    const Shown = Component ?? Placeholder;
    return Shown ? <Shown {...props} /> : null;
  };
}
