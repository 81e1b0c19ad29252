/*
 * Lists payslips as rows with their end date and pay, and shows the pressed one in a dialog. One
 * dialog serves all rows: `open` tracks the event, stores the payslip and raises the flag, while
 * closing lowers only the flag. The details are drawn from the list entry itself, without another
 * request.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { AnalyticsMgr } from '@/core/tracking';
import { TextFileIcon } from '@/design/system';
import { CalendarDate } from '../kit/CalendarDate';
import { ExtList, ExtListItem } from '../kit/ExtList';
import { ExtModal } from '../kit/ExtModal';
import { FormattedAmount } from '../kit/FormattedAmount';
import { PayslipDetails } from './PayslipDetails';
import type { Payslip } from './queries';

const TEXTS = 'widgets.user-payslips';

export function PayslipList({ payrollRuns }: { payrollRuns: Payslip[] }) {
  const texts = useTexts();
  const [isOpen, setIsOpen] = useState(false);
  /** Stays while the dialog fades. */
  const [payslip, setPayslip] = useState<Payslip>();
  // React batches both updates of a click into one render, so the dialog does not open with the
  // payslip chosen before.
  const open = (chosen: Payslip) => {
    AnalyticsMgr.trackSimpleEvent({ name: 'MergeDev_PayslipDetailsModalOpened', scope: 'merge-dev' });
    setPayslip(chosen);
    setIsOpen(true);
  };
  return (
    <>
      <ExtList size="large" title={texts.get(`${TEXTS}.payslips`)}>
        {payrollRuns.map((run, position) => (
          <ExtListItem key={run.id ?? position} onClick={() => open(run)}>
            <TextFileIcon width={16} height={16} />
            <CalendarDate date={run.endDate ?? ''} />
            <Pay payslip={run} />
          </ExtListItem>
        ))}
      </ExtList>
      <ExtModal
        title={texts.get(`${TEXTS}.details.title`)}
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        desktopCloseButtonText={texts.get(`${TEXTS}.details.close-button-text`)}
      >
        {payslip && <PayslipDetails payslip={payslip} />}
      </ExtModal>
    </>
  );
}

/**
 * Picks the pay shown in a row: net pay if there is some, else gross pay marked as such, else a
 * slash when neither is known.
 */
function Pay({ payslip: { netPay, grossPay, currency } }: { payslip: Payslip }) {
  const gross = useTexts().get(`${TEXTS}.gross`);
  if (netPay) {
    return (
      <span className="ext-pay ext-amount">
        <FormattedAmount amount={netPay} currency={currency} />
      </span>
    );
  }
  // Nothing is an amount as well.
  if (typeof netPay === 'number') return null;
  // Reached only when net pay is not a number. A gross pay of 2000 is then shown with its mark, 0
  // shows nothing, and a missing one gives the slash. With a net pay of 0 the row stays without
  // pay, whatever the gross pay is.
  if (grossPay) {
    return (
      <span className="ext-pay">
        <FormattedAmount amount={grossPay} currency={currency} /> ({gross})
      </span>
    );
  }
  return typeof grossPay === 'number' ? null : <span className="ext-pay">/</span>;
}
