import type { ComponentProps, ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { cx } from '@/design/system';
import './parts.css';

interface SearchNoResultsProps {
  query?: string;
  /** In place of the text about the query. */
  body?: ReactNode;
  align?: 'left' | 'center';
}

/** Nothing was found: says for what, and what may help. */
export function SearchNoResults({ query = '', body, align = 'left' }: SearchNoResultsProps) {
  const texts = useTexts();
  return (
    <div className={cx('search-no-results', align)}>
      <NoResultsIllustration aria-hidden="true" />
      <div>
        {body ?? (
          <>
            <h5 aria-level={2}>{texts.get('searchResult.no-results.title', query)}</h5>
            {align === 'left' && <p>{texts.get('searchResult.no-results.subtitle')}</p>}
            {/* biome-ignore lint/a11y/noRedundantRoles: some browsers forget the role of a styled list */}
            <ul role="list">
              <li>{texts.get('searchResult.no-results.suggestion1')}</li>
              <li>{texts.get('searchResult.no-results.suggestion2')}</li>
              <li>{texts.get('searchResult.no-results.suggestion3')}</li>
            </ul>
          </>
        )}
      </div>
    </div>
  );
}

/** Stands there until somebody has written something. */
export function NoQuery({ align }: Pick<SearchNoResultsProps, 'align'>) {
  const texts = useTexts();
  const body = (
    <>
      <h2>{texts.get('searchResult.no-query.title')}</h2>
      <p>{texts.get('searchResult.no-query.subtitle')}</p>
    </>
  );
  return <SearchNoResults align={align} body={body} />;
}

const LIGHT = 'var(--kx-brand-50, #ECF4FF)';
const BRAND = 'var(--kx-brand-500, #2883FF)';

/** A magnifying glass over a soft shape, in the tenant's colours. */
export const NoResultsIllustration = (attributes: ComponentProps<'svg'>) => (
  // biome-ignore lint/a11y/noSvgWithoutTitle: callers say whether it is more than decoration
  <svg width={160} height={160} viewBox="0 0 161 160" fill="none" {...attributes}>
    <path
      fill={LIGHT}
      d="M27 37c17-22 46-31 73-24 29 8 49 30 51 59 2 32-14 60-43 71-31 12-66 3-84-24C6 93 9 60 27 37Z"
    />
    <g style={{ filter: 'drop-shadow(0 4px 6px rgb(0 0 0 / 15%))' }}>
      <path stroke={BRAND} strokeWidth={7} strokeLinecap="round" d="m96 94 10 10" />
      <path stroke={BRAND} strokeWidth={15} strokeLinecap="round" d="m109 107 17 17" />
      <circle cx={71} cy={69} r={34} fill="#fff" stroke={BRAND} strokeWidth={9} />
    </g>
    <path stroke={LIGHT} strokeWidth={6} strokeLinecap="round" d="M49 69a22 22 0 0 1 22-22" />
  </svg>
);
