/*
 * Lists all traffic sources of a post with their share of the visits, inside a panel that a
 * heading button opens and closes. The visits come from the same query that TrafficChart uses, so
 * both read one cached reply. Without visits the whole block is absent, including the glossary
 * link below the list. Opening is tracked once for as long as the component stays mounted.
 */
import { useId, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Markup } from '@/navigation/pages/Markup';
import { roundPercent } from './figures';
import { HelpFlyoutButton } from './HelpFlyoutButton';
import { trackStatistics, useTrafficSources } from './queries';
import { StatisticsSection } from './StatisticsSection';
import { sourceTexts } from './sourceTexts';

/** Every way that has led to the post, folded away at first. */
export function TrafficSources({ postId }: { postId: string }) {
  const texts = useTexts();
  const id = useId();
  const { query, traffic } = useTrafficSources(postId);
  const [isOpen, setOpen] = useState(false);
  // A ref and not state, since a change of it must not cause another render.
  const wasOpened = useRef(false);
  // Can be something other than a string, so the link below appears only for a string that parses
  // as a URL. It is then encoded before it becomes part of the markup text.
  const glossary = App.getWhitelabelOption('statisticsGlossaryURL');
  // Has to stay below the hooks, which must run in the same order on every render. It also keeps
  // the shares below from being divided by zero.
  if (traffic.total === 0) return null;

  const toggle = () => {
    setOpen(!isOpen);
    // The panel starts closed, so the first press is an opening; later presses find the ref set
    // and send nothing.
    if (!wasOpened.current) trackStatistics('PostStatisticsTrafficSourcesOpen', postId);
    wasOpened.current = true;
  };
  // The list stays in the document while closed and is merely hidden, so aria-controls has a
  // target at any time. Shares go through roundPercent and may not add up to 100: 1, 1 and 198 of
  // 200 visits read 1, 1 and 99.
  return (
    <StatisticsSection queries={[query]} isQuiet className="post-statistics-sources">
      <div className="traffic-sources" data-testid="post-statistics-sources">
        <h2>
          <button
            type="button"
            id={`${id}-header`}
            aria-expanded={isOpen}
            aria-controls={id}
            onClick={toggle}
          >
            {texts.get('editor.toolbar.post-statistics.sources.title')} <IconGlyph name="down" />
          </button>
        </h2>
        <section
          id={id}
          aria-labelledby={`${id}-header`}
          hidden={!isOpen}
          data-testid="post-statistics-sources-panel"
        >
          <ol data-testid="post-statistics-sources-list">
            {traffic.groups.map(({ name, totalVisits }) => (
              <Source key={name} name={name} percentage={roundPercent(totalVisits, traffic.total)} />
            ))}
          </ol>
        </section>
      </div>
      {typeof glossary === 'string' && URL.canParse(glossary) && (
        <div className="post-statistics-glossary" data-testid="post-statistics-support-link">
          <Markup text={texts.get('editor.toolbar.post-statistics.sources.glossary', encodeURI(glossary))} />
        </div>
      )}
    </StatisticsSection>
  );
}

function Source({ name, percentage }: { name: string; percentage: number }) {
  const texts = useTexts();
  const { label, help, helpLabel } = sourceTexts(texts, name);
  // Placed twice below: hidden text next to the name for screen readers, and a visible figure that
  // they skip, so that it is heard once.
  const text = texts.get('editor.toolbar.post-statistics.percent', percentage);
  return (
    <li data-testid="post-statistics-sources-list-item">
      <div data-sources-medium-name={name}>
        <span>
          {label}
          <span className="a11y-description">, {text}</span>
        </span>
        <HelpFlyoutButton
          label={helpLabel}
          text={help}
          data-testid="post-statistics-sources-medium-name-tooltip-button"
        />
        <b aria-hidden="true" data-sources-medium-percentage={percentage}>
          {text}
        </b>
      </div>
    </li>
  );
}
