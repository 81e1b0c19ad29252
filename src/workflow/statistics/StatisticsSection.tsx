import type { UseQueryResult } from '@tanstack/react-query';
import { type ComponentPropsWithoutRef, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { cx } from '@/design/system';
import { formatFigure } from './figures';

type Query = Pick<UseQueryResult, 'data' | 'isError' | 'isFetching' | 'errorUpdatedAt'>;

interface StatisticsSectionProps extends ComponentPropsWithoutRef<'section'> {
  /** What its figures are made of. */
  queries: Query[];
  /** Goes without a word when they cannot be loaded. */
  isQuiet?: boolean;
  'data-testid'?: string;
}

/** One block of figures: on their way, there, or left out. Those that are there outlast a failure. */
export function StatisticsSection({ queries, isQuiet, children, ...attributes }: StatisticsSectionProps) {
  useFailureNotice(isQuiet ? [] : queries);
  const isFetching = queries.some((query) => query.isFetching);
  if (!isFetching && queries.some(({ data }) => data === undefined)) return null;
  return (
    <section {...attributes} className={cx('statistics-section', attributes.className)}>
      {isFetching ? <LoaderComponent asRelative className="post-statistics-loader" /> : children}
    </section>
  );
}

/** Tells each failure once. */
export function useFailureNotice(queries: Query[]): void {
  const text = useTexts().get('editor.toolbar.post-statistics.error');
  const failedAt = Math.max(0, ...queries.map((query) => (query.isError ? query.errorUpdatedAt : 0)));
  useEffect(() => {
    if (failedAt) showGrowl(text, { type: 'error', hideExisting: true });
  }, [failedAt, text]);
}

interface FigureLineProps extends ComponentPropsWithoutRef<'p'> {
  label: string;
  figure: number;
}

/** What is counted, and its number at the end of the line. */
export const FigureLine = ({ label, figure, ...attributes }: FigureLineProps) => (
  <p className="post-statistics-numbers-with-description" {...attributes}>
    {label} <b>{formatFigure(figure)}</b>
  </p>
);
