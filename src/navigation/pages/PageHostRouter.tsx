import { createContext, type ReactNode, useContext, useSyncExternalStore } from 'react';
import { decode } from '@/core/util/url-parameters';
import { type AppHistory, createMemoryHistory } from '../history';

type Parameters = Record<string, string | undefined>;

const HistoryContext = createContext<AppHistory>(createMemoryHistory('/'));
const ParametersContext = createContext<Parameters>({});

/**
 * The router inside a page host. Each host has a history of its own, so that a page on its way out never shows
 * what the address says of the next one.
 */
export function PageHostRouter({ history, children }: { history: AppHistory; children: ReactNode }) {
  return <HistoryContext value={history}>{children}</HistoryContext>;
}

/**
 * Where a page stands inside its host, and how it shows another of its paths without a navigation. The key changes
 * with every push, also of the same path.
 */
export function usePageRouter(): Pick<AppHistory, 'push' | 'replace'> & { path: string; key: string } {
  const history = useContext(HistoryContext);
  const { pathname, key } = useSyncExternalStore(history.listen, () => history.location);
  return { path: pathname, key, push: history.push, replace: history.replace };
}

/** The parameters of the matched route, by name. */
export function useRouteParameters<Name extends string>(): Partial<Record<Name, string>> {
  return useContext(ParametersContext) as Partial<Record<Name, string>>;
}

export const RouteParameters = ParametersContext.Provider;

export type RouteMatcher = (path: string) => Parameters | null;

/**
 * Matches a path, or its leading segments, whatever their case. A parameter is written as ":name", with what it may
 * be in brackets, and a question mark when it may be missing.
 */
export function createMatcher(patterns: readonly string[]): RouteMatcher {
  const expressions = patterns.map((pattern) => {
    const source = pattern.replace(
      /(\/):(\w+)(?:\(([^)]+)\))?(\??)/g,
      (_, slash, name, values = '[^/]+', optional) => `(?:${slash}(?<${name}>${values}))${optional}`,
    );
    return new RegExp(`^${source}(?=/|$)`, 'i');
  });
  return (path) => {
    for (const expression of expressions) {
      const found = expression.exec(path);
      if (!found) continue;
      const parameters = Object.entries(found.groups ?? {});
      return Object.fromEntries(parameters.map(([name, value]) => [name, value && decode(value)]));
    }
    return null;
  };
}
