/*
 * Shows what a person has left and has used of each kind of leave, as a row of cards that scrolls
 * sideways. The balances come from the query in hours, are paired with the look that editors chose
 * and sorted by its position. A button below switches all cards between hours and days, and the
 * choice is also stored as a preference, so it is the starting value the next time. Loading,
 * failure and an empty result each have a view of their own.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useId } from 'react';
import { useTexts } from '@/core/adapters';
import { GhostButton, RefreshIcon } from '@/design/system';
import { FullWidthHorizontalScroll } from '../kit/FullWidthHorizontalScroll';
import { Loading, Pulse } from '../kit/Loading';
import { type TimeUnit, useTimeOffBalanceTimeUnit } from '../preferences';
import { WarningEmptyState } from '../WarningEmptyState';
import { HOURS_OF_A_WORKDAY } from './history';
import { NoBalancesIllustration } from './illustrations';
import { lookOf, TimeOffAmount } from './labels';
import { type TimeOffBalance, timeOffBalancesQuery } from './queries';
import type { AbsenceListProps } from './UserAbsence';

const TEXTS = 'widgets.user-time-off-balance';

export function TimeOffBalanceList({ accountId, mappings }: AbsenceListProps) {
  const texts = useTexts();
  const { timeUnit, setTimeUnit } = useTimeOffBalanceTimeUnit();
  const { data, isPending, refetch } = useQuery(timeOffBalancesQuery(accountId));
  // A query that is disabled for want of an account id is pending too, so the skeleton also covers
  // the time in which the account is looked up.
  if (isPending) return <Skeleton />;
  // Tests the data and not the error: when a later refetch fails, balances that were loaded before
  // stay on screen.
  if (!data) return <WarningEmptyState title={texts.get(`${TEXTS}.failed-to-fetch`)} retry={refetch} />;
  // Zero is a known value here, so a plain truth test would not do.
  const isKnown = (value?: number | null) => typeof value === 'number';
  // The filter makes a new array, so sorting does not touch the cached data. Kinds without a
  // mapping get position 9999 from lookOf and come after the mapped ones; among equals the order
  // of the response remains.
  const cards = data
    .filter(({ balance, used }) => isKnown(balance) || isKnown(used))
    .map((entry) => ({ entry, look: lookOf(mappings, entry.policyType) }))
    .sort((a, b) => a.look.position - b.look.position);
  if (cards.length === 0) {
    return (
      <WarningEmptyState
        title={texts.get(`${TEXTS}.no-balances-state.title`)}
        body={texts.get(`${TEXTS}.no-balances-state.body`)}
        icon={<NoBalancesIllustration />}
      />
    );
  }
  // The button names the unit it switches to, not the one that is shown: while hours are on
  // display it offers days.
  const isInHours = timeUnit === 'HOURS';
  return (
    <>
      {/* Nothing in it takes the focus: without one of its own the keyboard could not scroll it. */}
      <FullWidthHorizontalScroll role="group" aria-label={texts.get(`${TEXTS}.absence-balance`)} tabIndex={0}>
        {cards.map(({ entry, look }) => (
          <TimeOffBalanceCard key={entry.id} entry={entry} look={look} unit={timeUnit} />
        ))}
      </FullWidthHorizontalScroll>
      <GhostButton
        type="button"
        className="ext-full-width"
        icon={<RefreshIcon />}
        onClick={() => setTimeUnit(isInHours ? 'DAYS' : 'HOURS')}
      >
        {texts.get(isInHours ? `${TEXTS}.show-days` : `${TEXTS}.show-hours`)}
      </GhostButton>
    </>
  );
}

interface TimeOffBalanceCardProps {
  entry: TimeOffBalance;
  look: ReturnType<typeof lookOf>;
  unit: TimeUnit;
}

function TimeOffBalanceCard({ entry, look, unit }: TimeOffBalanceCardProps) {
  const texts = useTexts();
  const { balance, used } = entry;
  // A balance of 0 is still worth showing, as it tells that nothing is left, so the type is tested
  // and not the truth of the value.
  const hasBalance = typeof balance === 'number';
  if (!hasBalance && !used) return null;
  // Amounts arrive in hours and are divided only for display: 20 hours become 20 / 8 = 2.5 days.
  // TimeOffAmount does the rounding, so nothing is rounded here.
  const show = (hours: number) => (
    <TimeOffAmount amount={unit === 'HOURS' ? hours : hours / HOURS_OF_A_WORKDAY} units={unit} />
  );
  return (
    <div className="ext-time-off-balance-item">
      <div className="ext-policy-type-icon-wrapper">
        <look.Icon className="ext-policy-type-icon" width={36} height={36} />
      </div>
      <div className="ext-definition-wrapper">
        <span className="ext-policy-type-label">{look.label}</span>
        <div className="ext-stats-wrapper">
          {hasBalance && <BalanceStat label={texts.get(`${TEXTS}.balance`)}>{show(balance)}</BalanceStat>}
          {used ? <BalanceStat label={texts.get(`${TEXTS}.used`)}>{show(used)}</BalanceStat> : null}
        </div>
      </div>
    </div>
  );
}

/**
 * The generated id ties the value to its label for screen readers. A fixed id would occur several
 * times on the page, as every card can hold two of these.
 */
function BalanceStat({ label, children }: { label: string; children: ReactNode }) {
  const id = useId();
  return (
    <span className="ext-balance-stat-item">
      <span id={id} className="ext-label">
        {label}
      </span>
      {/* biome-ignore lint/a11y/useSemanticElements: the label belongs to the value */}
      <span role="group" aria-labelledby={id} className="ext-value">
        {children}
      </span>
    </span>
  );
}

/**
 * Uses the same scroll container and card classes as the loaded list, with two pulsing stats per
 * card, so that the layout shifts little when the balances arrive.
 */
function Skeleton() {
  const texts = useTexts();
  return (
    <Loading text={texts.get(`${TEXTS}.loading`)}>
      <FullWidthHorizontalScroll>
        {[1, 2, 3].map((card) => (
          <div
            key={card}
            className="ext-time-off-balance-item ext-time-off-balance-item--loading"
            data-testid="time-off-balance-item-skeleton"
          >
            <Pulse height={116} />
            <div className="ext-definition-wrapper">
              <Pulse width={100} height={14} />
              <div className="ext-stats-wrapper">
                {['balance', 'used'].map((stat) => (
                  <span key={stat} className="ext-balance-stat-item">
                    <Pulse width={55} height={12} />
                    <Pulse width={60} height={12} />
                  </span>
                ))}
              </div>
            </div>
          </div>
        ))}
      </FullWidthHorizontalScroll>
    </Loading>
  );
}
