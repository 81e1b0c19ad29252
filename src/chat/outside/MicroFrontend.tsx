/*
 * Finds a front end by name in the platform's discovery answer, loads its script and calls the
 * global function named there with an element and the properties. The outer component checks the
 * entry; the inner one waits for the script, mounts, hands on changes and cleans up at the end.
 * Calling the same function again is how a change gets through, so it has to cope with repeated
 * calls on one element. Apart from a script that fails to load, errors are thrown for the boundary
 * above.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { loadMicroFrontend, MicroFrontendLoadError } from '@/core/loadMicroFrontend';
import { showGrowl } from '@/design/legacy/Growl';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { microFrontendsQuery } from './discovery';

type Properties = Record<string, unknown>;
type Mount = (element: HTMLElement, properties: Properties) => unknown;

interface MicroFrontendProps {
  name: string;
  className?: string;
  /** Handed on as they are, and again whenever one changes. */
  properties: Properties;
}

/** Mounts a front end that the platform names. */
export function MicroFrontend({ name, className, properties }: MicroFrontendProps) {
  const { data } = useQuery(microFrontendsQuery);
  if (!data) return <LoaderComponent />;
  const entry = data[name];
  if (!entry) throw new Error(`Micro-frontend ${name} not found`);
  const { frontend, backend } = entry;
  // "chat.js#otherChat" yields "otherChat". Without a "#" the result is undefined and with nothing
  // behind it an empty text; both are refused below.
  const [, entryPoint] = frontend.split('#');
  if (!entryPoint) {
    throw new TypeError(
      'MicroFrontend src did not contain valid micro-frontend URL (hash with entry point was missing)',
    );
  }
  // The properties come last, so a `backendUrl` among them would win over the discovered one.
  const given = { backendUrl: backend, ...properties };
  // Another address for script or service gives another key, so React drops the old instance,
  // unmounts its front end and starts afresh.
  return <Mounted key={frontend + backend} {...{ frontend, entryPoint, className }} properties={given} />;
}

interface MountedProps {
  frontend: string;
  entryPoint: string;
  className?: string;
  properties: Properties;
}

function Mounted({ frontend, entryPoint, className = 'micro-frontend', properties }: MountedProps) {
  const state = useScript(frontend);
  const element = useRef<HTMLDivElement>(null);
  // The properties of the last mount call; undefined means that nothing has been mounted yet.
  const given = useRef<Properties>(undefined);
  const unmount = useRef<unknown>(undefined);
  // Runs after each rendering, with no dependency list: the element exists only once the script
  // has loaded, and the properties are a new object each time. The comparison with `given` is what
  // prevents needless calls.
  useEffect(() => {
    if (!element.current || isSame(given.current, properties)) return;
    const mount = (window as unknown as Record<string, Mount | undefined>)[entryPoint];
    if (!mount) throw new TypeError(`The script of a micro-frontend has not brought ${entryPoint}`);
    const result = mount(element.current, properties);
    // Only the first call's result is kept for cleaning up; what later calls return is dropped.
    if (!given.current) unmount.current = result;
    given.current = properties;
  });
  // The empty list ties the cleanup to the end of the component. The ref is read only then, since
  // the function is not known yet when this effect is set up.
  useEffect(
    () => () => {
      if (typeof unmount.current === 'function') unmount.current();
    },
    [],
  );
  if (state === 'loading') return <LoaderComponent />;
  return state === 'loaded' ? <div ref={element} className={className} /> : null;
}

function useScript(url: string): 'loading' | 'loaded' | 'missing' {
  const [state, setState] = useState<'loading' | 'loaded' | 'missing'>('loading');
  const [failure, setFailure] = useState<unknown>();
  useEffect(() => {
    loadMicroFrontend(url).then(
      () => setState('loaded'),
      (error) => {
        // An error boundary does not see a rejected promise, so an unexpected error is kept in
        // state and thrown during the next rendering. A script that could not be loaded gives a
        // notice and an empty place instead.
        if (!(error instanceof MicroFrontendLoadError)) {
          setFailure(error);
          return;
        }
        setState('missing');
        showGrowl({ type: 'req-abort-bad-connection' });
      },
    );
  }, [url]);
  if (failure) throw failure;
  return state;
}

/** Records such as the ids of the session are made anew at each rendering; functions have no text to compare. */
function isSame(first: Properties | undefined, second: Properties): boolean {
  // Identity is enough; otherwise the JSON texts decide. Two separate records { user: 'a' } are
  // equal, whereas a function has no text and counts as changed unless it is the very same one.
  const isEqual = (name: string) => {
    const text = JSON.stringify(second[name]);
    return Object.is(first?.[name], second[name]) || (text && JSON.stringify(first?.[name]) === text);
  };
  return first !== undefined && Object.keys(second).every(isEqual);
}
