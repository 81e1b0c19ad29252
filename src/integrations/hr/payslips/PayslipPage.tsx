/*
 * Shows a single payslip on a page of its own, found by the account and payslip ids in the route.
 * `PayslipPage` reads the ids, tracks the view when it mounts and supplies the frame.
 * `PayslipDetailsLoader` runs the query and settles on the details, a loading block, or one of the
 * states for no configuration, no such payslip and failure.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { HTTPError } from '@/api/errors';
import { useTexts } from '@/core/adapters';
import { AnalyticsMgr } from '@/core/tracking';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { HrPage } from '../HrPage';
import { Loading } from '../kit/Loading';
import { NotConfiguredState, WarningEmptyState } from '../WarningEmptyState';
import { PayslipDetails } from './PayslipDetails';
import { payslipDetailQuery } from './queries';

const TEXTS = 'hr-integrations.your-payslip';

export function PayslipPage() {
  const { linkedAccountId = '', id = '' } = useRouteParameters<'linkedAccountId' | 'id'>();
  const texts = useTexts();
  useEffect(() => {
    AnalyticsMgr.trackSimpleEvent({ name: 'MergeDev_PayslipDetailsPageViewed', scope: 'merge-dev' });
  }, []);
  return (
    <HrPage id="user-payslip" title={texts.get(`${TEXTS}.title`)}>
      <PayslipDetailsLoader linkedAccountId={linkedAccountId} payslipId={id} />
    </HrPage>
  );
}

interface PayslipDetailsLoaderProps {
  linkedAccountId: string;
  payslipId: string;
}

function PayslipDetailsLoader({ linkedAccountId, payslipId }: PayslipDetailsLoaderProps) {
  const texts = useTexts();
  const {
    data: payslip,
    error,
    isPending,
    refetch,
  } = useQuery(payslipDetailQuery(linkedAccountId, payslipId));
  // Data is checked before the error, so a payslip that has been loaded stays on the page even if
  // a later refetch fails.
  if (payslip) return <PayslipDetails payslip={payslip} />;
  if (isPending) return <Loading text={texts.get(`${TEXTS}.loading`)} height={800} />;
  // The account answers, but gives nothing away.
  if (!error) return <NotConfiguredState />;
  // Only a 404 is shown without a retry. Any other error gets one, including those that are no
  // `HTTPError`, such as a lost connection.
  const isGone = error instanceof HTTPError && error.response.status === 404;
  if (isGone) return <WarningEmptyState title={texts.get(`${TEXTS}.not-found`)} />;
  return <WarningEmptyState title={texts.get(`${TEXTS}.error`)} retry={refetch} />;
}
