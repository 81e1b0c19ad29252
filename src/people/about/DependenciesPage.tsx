/*
 * Loads a JSON list of components and shows each one as an entry that opens to its licence.
 * `useDependencies` holds three states that the page tells apart: `undefined` while loading, an
 * empty array when there is nothing to show, and a filled list. The request belongs to the mounted
 * page and is aborted when the page goes away.
 */
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { ChevronDownIcon, cx } from '@/design/system';
import { bridge } from '@/native/bridge';
import { PageContent } from '@/navigation/pages/PageContent';
import { PageHeader } from '@/navigation/pages/PageHeader';
import '../linkList.css';

interface Dependency {
  /**
   * Also serves as the React key of the entry, so names have to be unique within the list.
   */
  name: string;
  licenseText?: string | null;
}

/** The open-source components of the client, and their licences. */
export function DependenciesPage() {
  const texts = useTexts();
  const dependencies = useDependencies();
  return (
    <>
      <PageHeader title={texts.get('about.dependencies')} />
      <PageContent scrollerClassName="link-lists">
        {!dependencies && <LoaderComponent />}
        {dependencies && <Preamble>{texts.get('about.dependencies.info')}</Preamble>}
        {dependencies?.length === 0 && <div>{texts.get('about.dependencies.missing')}</div>}
        {dependencies?.map((dependency) => (
          <DependencyEntry key={dependency.name} {...dependency} />
        ))}
      </PageContent>
    </>
  );
}

/** Nothing while the file is loading; a deployment may come without one. */
function useDependencies(): Dependency[] | undefined {
  const [dependencies, setDependencies] = useState<Dependency[]>();
  useEffect(() => {
    const visit = new AbortController();
    fetchDependencies(visit.signal).then(setDependencies, (error) => {
      // Leaving the page aborts the request and rejects it too; that is no error to report.
      if (visit.signal.aborted) return;
      defaultOnError(error);
      // The empty list ends the loading state and brings up the text for a missing list.
      setDependencies([]);
    });
    return () => visit.abort();
  }, []);
  return dependencies;
}

async function fetchDependencies(signal: AbortSignal): Promise<Dependency[]> {
  const reply = await fetch(bridge.getMutableStaticFilePath('dependencies.json'), { signal });
  // A refused reply, such as a 404, counts as an empty list and raises no error. Broken JSON in a
  // successful reply rejects and is reported by the caller.
  const list: unknown = reply.ok ? await reply.json() : [];
  // Checks for an array but not the shape of its entries.
  return Array.isArray(list) ? list : [];
}

/**
 * Without a licence text the entry stays closed when pressed and has no `aria-expanded`. A closed
 * licence remains in the document, where `inert` keeps it out of reach of focus.
 */
function DependencyEntry({ name, licenseText }: Dependency) {
  const [isOpen, setOpen] = useState(false);
  return (
    <StyledEntry className={cx(isOpen && 'details')}>
      <button
        type="button"
        className="clickable"
        aria-expanded={licenseText ? isOpen : undefined}
        onClick={() => setOpen(!isOpen && Boolean(licenseText))}
      >
        <bdi>{name}</bdi>
        {licenseText && <ChevronDownIcon />}
      </button>
      {licenseText && (
        <div className="license" inert={!isOpen}>
          <pre dir="auto">{licenseText}</pre>
        </div>
      )}
    </StyledEntry>
  );
}

const Preamble = styled.div`
  margin-bottom: 24px;
  font-size: 16px;
  line-height: 24px;
`;

/**
 * The closed height equals that of the button, which hides the licence below it. Opening animates
 * `max-height`, as a transition needs lengths at both ends; longer licences scroll inside the
 * entry.
 */
const StyledEntry = styled.div`
  display: flex;
  flex-direction: column;
  max-height: 40px;
  overflow: hidden;
  transition: max-height 0.5s;

  &.details {
    max-height: min(1500px, 70vh);
  }

  > button {
    display: flex;
    flex: none;
    gap: 12px;
    align-items: center;
    justify-content: space-between;
    width: 100%;
    height: 40px;
    padding: 0;
    border: 0;
    background: none;
    color: inherit;
    font-size: 16px;
    text-align: start;
  }

  .ds-icon {
    color: var(--app-text-quiet);
    font-size: 14px;
  }

  &.details .ds-icon {
    rotate: 180deg;
  }

  > .license {
    overflow-y: auto;
    border-inline-start: 6px solid var(--app-line);
  }

  pre {
    margin: 0;
    padding: 4px 12px;
    font: inherit;
    font-size: 12px;
    line-height: 18px;
    overflow-wrap: anywhere;
    white-space: pre-wrap;
  }

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;
