/*
 * Draws the payslip widget: a configuration hint in the editor, otherwise the payslips of a linked
 * account with one tab for each month. `LinkedAccountGate` supplies the account id, `RevealGuard`
 * covers what it wraps, and `AllPayslipsView` loads the pages, groups them and hands each month to
 * `PayStats` and `PayslipList`. The months are worked out again from all loaded pages on each
 * render, so loading more can add tabs as well as fill months that are already there.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { loadNextPage } from '@/api/query/loadNextPage';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { dateFormatter } from '@/core/text/dates';
import { AnalyticsMgr } from '@/core/tracking';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { EmptyState } from '@/design/system';
import { validLocale } from '../../FormattedDate';
import { MergeDevConfigurationStatus } from '../ConfigurationStatus';
import { ScrollableTabs } from '../kit/ScrollableTabs';
import { SelectableChip } from '../kit/SelectableChip';
import { LinkedAccountGate } from '../LinkedAccountGate';
import { WarningEmptyState } from '../WarningEmptyState';
import { groupByMonth, totalsByCurrency } from './months';
import { PayStats } from './PayStats';
import { PayslipList } from './PayslipList';
import { payslipListQuery } from './queries';
import { RevealGuard } from './RevealGuard';
import { AllPayslipsSkeleton } from './skeletons';
import './payslips.css';

const TEXTS = 'widgets.user-payslips';

/** What somebody has earned, month by month. */
export function UserPayslips({ isInEditor }: { isInEditor: boolean }) {
  const texts = useTexts();
  if (isInEditor) {
    return (
      <section>
        <h2>{texts.get(`${TEXTS}.in-editor.title`)}</h2>
        <p>{texts.get(`${TEXTS}.in-editor.body`)}</p>
        <hr />
        <MergeDevConfigurationStatus featureName="Payroll" />
      </section>
    );
  }
  // The view is mounted inside the guard, so it loads while still covered. The payslips are then
  // in the DOM already, but inert and hidden.
  return (
    <LinkedAccountGate feature="Payroll">
      {(accountId) => (
        <RevealGuard
          hideBlurLabel={texts.get(`${TEXTS}.tap-to-show-payslips`)}
          showBlurLabel={texts.get(`${TEXTS}.tap-to-hide`)}
        >
          <AllPayslipsView linkedAccountId={accountId} />
        </RevealGuard>
      )}
    </LinkedAccountGate>
  );
}

const track = (name: string) => AnalyticsMgr.trackSimpleEvent({ name, scope: 'merge-dev' });

function AllPayslipsView({ linkedAccountId }: { linkedAccountId: string | null }) {
  const texts = useTexts();
  // Kept whole, because `loadNextPage` takes the query result itself.
  const list = useInfiniteQuery(payslipListQuery(linkedAccountId));
  const { data, isPending, refetch, hasNextPage, isFetchingNextPage } = list;
  useEffect(() => track('MergeDev_ContentWithAllPayslipsViewed'), []);

  if (isPending) return <AllPayslipsSkeleton />;
  // No longer pending and still no data means that the first load failed. When a later page fails,
  // `data` keeps the earlier ones, and their months stay on screen.
  if (!data)
    return <WarningEmptyState title={texts.get(`${TEXTS}.failed-to-fetch-payslips`)} retry={refetch} />;
  // Flattened before grouping, so a month that is split over two pages becomes one tab. A page can
  // be missing its content and then adds nothing.
  const months = groupByMonth(data.pages.flatMap((page) => page?.entries ?? []));
  const loadMore = () => {
    track('MergeDev_AllPayslipsViewLoadMoreClicked');
    void loadNextPage(list);
  };
  const loadMoreChip = hasNextPage && (
    <SelectableChip
      ref={passFocusOn}
      label={texts.get(`${TEXTS}.load-more`)}
      isDisabled={isFetchingNextPage}
      onSelect={loadMore}
    />
  );
  // The pages so far may hold only payslips without a readable date. The chip stays within reach
  // here, since a later page can still bring a month.
  if (months.length === 0) {
    return (
      <>
        <NoPayslipsState />
        {loadMoreChip}
      </>
    );
  }
  // A month's `date` is midnight UTC on its first day. In a zone west of UTC, 2026-03-01 would be
  // named February 2026, so the zone is fixed here.
  const monthNames = dateFormatter(validLocale(i18n.getClientLocaleForCorvantel()), {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
  // The key gives each account fresh tabs; without it, the month selected for one account would
  // stay selected for the next if both have it. The early return above ensures the one entry that
  // `ScrollableTabs` needs.
  return (
    <ScrollableTabs
      key={linkedAccountId}
      contents={months.map(({ id, date, payslips }) => ({
        id,
        name: monthNames.format(date),
        content: (
          <div className="ext-month">
            {totalsByCurrency(payslips).map((totals) => (
              <PayStats key={totals.currency ?? ''} {...totals} />
            ))}
            <PayslipList payrollRuns={payslips} />
          </div>
        ),
      }))}
      afterTabs={loadMoreChip}
      onChangedTab={() => track('MergeDev_AllPayslipsViewSwitchedMonth')}
    />
  );
}

function NoPayslipsState() {
  const texts = useTexts();
  return (
    <div className="ext-empty-state">
      <EmptyState
        icon={<DollarDisc />}
        iconSize="96px"
        title={texts.get(`${TEXTS}.no-payslips-state.title`)}
        body={texts.get(`${TEXTS}.no-payslips-state.body`)}
      />
    </div>
  );
}

/**
 * Hidden from screen readers, as the empty state says the same in words.
 */
const DollarDisc = (props: React.SVGProps<SVGSVGElement>) => (
  <svg aria-hidden="true" viewBox="0 0 96 96" {...props}>
    <circle cx="48" cy="48" r="46" fill="#e2e2e4" />
    <path
      d="M60 36c-2-5-6.500-7-12-7-7 0-12 3.500-12 9 0 13 25 6 25 19 0 6-5.500 10-13 10-6.500 0-11-2.500-13-8M48 22v52"
      fill="none"
      stroke="#74747b"
      strokeWidth="5"
      strokeLinecap="round"
    />
  </svg>
);
