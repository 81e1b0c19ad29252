/*
 * Lists a person's absence requests in two ways: the coming ones with their status, and the past
 * ones with their length at the end of the row. Each list runs its own query and hands the whole
 * result to a shared scroll box, which deals with loading, failure and emptiness and calls back
 * for each request. Both callbacks draw the same row and differ in what they put beside it. The
 * order is that of the queries; nothing is sorted here.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { Banner } from '@/design/system';
import { CalendarDate } from '../kit/CalendarDate';
import { ExtList, ExtListItem } from '../kit/ExtList';
import { Loading } from '../kit/Loading';
import { WarningEmptyState } from '../WarningEmptyState';
import { NoRequestsIllustration } from './illustrations';
import { lookOf, RequestStatusBadge, TimeOffAmount } from './labels';
import { relevantTimeOffHistoryQuery, type TimeOffRequest, upcomingTimeOffRequestsQuery } from './queries';
import type { AbsenceListProps } from './UserAbsence';

const TEXTS = 'widgets.user-time-off';
const DAY = 24 * 60 * 60 * 1000;
const WEEK = 7 * DAY;

export function UpcomingTimeOffList({ accountId, mappings }: AbsenceListProps) {
  const texts = useTexts();
  const query = useQuery(upcomingTimeOffRequestsQuery(accountId));
  // Depends on the query returning the earliest start first, so that the first match is also the
  // nearest one.
  const vacation = query.data?.find(({ requestType }) => requestType === 'VACATION');
  // A start three days ahead gives 3 * DAY, which is within the week, and one exactly seven days
  // ahead still counts. Without a match the value is undefined and no banner is drawn.
  const isSoon = vacation && Date.parse(vacation.startTime ?? '') - Date.now() <= WEEK;
  return (
    <div className="ext-time-off-list">
      {isSoon && <Banner variant="info">{texts.get(`${TEXTS}.next-vacation-in-days`)}</Banner>}
      <RequestScrollBox query={query}>
        {(request) => (
          <TimeOffRequestRow
            key={request.id}
            {...{ request, mappings }}
            withAmount
            aside={<RequestStatusBadge status={request.status} />}
          />
        )}
      </RequestScrollBox>
    </div>
  );
}

/**
 * The hook call inside the prop runs on every render of this component, as the rules of hooks
 * demand. It must not be moved behind a condition.
 */
export function TimeOffHistoryList({ accountId, mappings }: AbsenceListProps) {
  return (
    <RequestScrollBox query={useQuery(relevantTimeOffHistoryQuery(accountId))}>
      {(request) => {
        // Null when there is no amount to show; the styled span around it is then left out too,
        // instead of standing empty in the row.
        const amount = amountOf(request);
        return (
          <TimeOffRequestRow
            key={request.id}
            {...{ request, mappings }}
            aside={amount && <span className="ext-request-item-status">{amount}</span>}
          />
        );
      }}
    </RequestScrollBox>
  );
}

/**
 * An amount of 0 counts as none, and an amount without units is not shown, since the number alone
 * would not say whether it means hours or days.
 */
const amountOf = ({ amount, units }: TimeOffRequest) =>
  amount && units ? <TimeOffAmount amount={amount} units={units} /> : null;

interface RequestScrollBoxProps {
  query: UseQueryResult<TimeOffRequest[]>;
  /**
   * Called from a map in RequestScrollBox, so the element it returns has to carry its own key.
   */
  children: (request: TimeOffRequest) => ReactNode;
}

/**
 * The order of the checks matters: requests is undefined both while pending and after a failure,
 * so pending has to be ruled out first. An empty array is a successful answer and gets its own
 * text, without a retry.
 */
function RequestScrollBox({
  query: { data: requests, isPending, refetch },
  children,
}: RequestScrollBoxProps) {
  const texts = useTexts();
  if (isPending) return <Loading text={texts.get(`${TEXTS}.loading`)} height={320} />;
  if (!requests) return <WarningEmptyState title={texts.get(`${TEXTS}.failed-to-fetch`)} retry={refetch} />;
  if (requests.length === 0) {
    return (
      <WarningEmptyState
        title={texts.get(`${TEXTS}.no-requests-state.title`)}
        body={texts.get(`${TEXTS}.no-requests-state.body`)}
        icon={<NoRequestsIllustration />}
      />
    );
  }
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: without it the keyboard could not scroll the list
    <div className="ext-scroll-box" tabIndex={0}>
      <ExtList size="large">{requests.map(children)}</ExtList>
    </div>
  );
}

/** In UTC, like the dates that are shown. */
const dayOf = (time?: string | null): number => Math.floor(Date.parse(time ?? '') / DAY);

interface TimeOffRequestRowProps extends Pick<AbsenceListProps, 'mappings'> {
  request: TimeOffRequest;
  /** Before the kind of absence. */
  withAmount?: boolean;
  /** At the end of the row. */
  aside: ReactNode;
}

function TimeOffRequestRow({ request, mappings, withAmount, aside }: TimeOffRequestRowProps) {
  const { label, Icon } = lookOf(mappings, request.requestType);
  const amount = withAmount && amountOf(request);
  // The end is written only if it falls on another UTC day. Hours 8 and 17 after a midnight both
  // give day 0 and one date is shown; hours 20 and 30 give days 0 and 1 and both dates appear.
  const isLonger = request.endTime && dayOf(request.endTime) !== dayOf(request.startTime);
  return (
    <ExtListItem>
      <span className="ext-time-off-list-item">
        <span className="ext-time-off-type">
          <Icon width={16} height={16} />
        </span>
        <span className="ext-time-off-facts">
          <strong>
            {request.startTime && <CalendarDate date={request.startTime} format="short" />}
            {request.startTime && isLonger && ' - '}
            {isLonger && <CalendarDate date={request.endTime ?? ''} format="short" />}
          </strong>
          <small>
            {amount}
            {amount && label && <span className="ext-divider" />}
            {label}
          </small>
        </span>
        {aside}
      </span>
    </ExtListItem>
  );
}
