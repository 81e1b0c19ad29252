/*
 * Shows a single time-off request on a page of its own, found by the account id and the request id
 * in the route. The outer component reads the route and draws the page frame; the inner one runs
 * the query and chooses between spinner, warning and details.
 */
import { useQuery } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { LoadingSpinner } from '@/design/system';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { HrPage } from '../HrPage';
import { WarningEmptyState } from '../WarningEmptyState';
import { timeOffDetailsQuery } from './queries';
import '../kit/kit.css';

export function TimeOffPage() {
  const { linkedAccountId = '', id = '' } = useRouteParameters<'linkedAccountId' | 'id'>();
  const texts = useTexts();
  return (
    <HrPage id="user-time-off" title={texts.get('hr-integrations.time-off-details.title')}>
      <TimeOffDetails linkedAccountId={linkedAccountId} timeOffId={id} />
    </HrPage>
  );
}

/**
 * Kept apart from TimeOffPage so that the frame and its title are there from the start, while only
 * this part waits for the request.
 */
function TimeOffDetails({ linkedAccountId, timeOffId }: { linkedAccountId: string; timeOffId: string }) {
  const texts = useTexts();
  const { data: request, isPending, refetch } = useQuery(timeOffDetailsQuery(linkedAccountId, timeOffId));
  if (isPending) {
    return (
      <div className="ext-centred" aria-busy="true">
        <LoadingSpinner a11yDescription={texts.get('merge-dev.timeOff.loading')} />
      </div>
    );
  }
  // Reached when loading ended without data. Retry runs the same query again with the same ids.
  if (!request) {
    const title = texts.get('merge-dev.timeoff.something-went-wrong-while-fetching-timeoff');
    return <WarningEmptyState title={title} retry={refetch} />;
  }
  return (
    <>
      <h3>TODO UI</h3>
      <p>Time Off amount: {request.amount}</p>
      <p className="ext-record">TimeOff Details: {JSON.stringify(request, null, 2)}</p>
    </>
  );
}
