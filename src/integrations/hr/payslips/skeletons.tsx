/*
 * Draws the placeholder for the payslip view while its data is loading: a row of five chips, the
 * pay figures and one block for the list. Everything sits inside a single Loading element, so the
 * wait is described by one text however many shapes pulse.
 */
import { useTexts } from '@/core/adapters';
import { FullWidthHorizontalScroll } from '../kit/FullWidthHorizontalScroll';
import { Loading, Pulse } from '../kit/Loading';

const TEXTS = 'widgets.user-payslips';

export function AllPayslipsSkeleton() {
  const texts = useTexts();
  return (
    <Loading text={texts.get(`${TEXTS}.loading`)}>
      <div className="ext-month" data-testid="all-payslips-skeleton">
        <FullWidthHorizontalScroll data-testid="pagination-skeleton">
          {[1, 2, 3, 4, 5].map((chip) => (
            <Pulse key={chip} width={96} height={40} />
          ))}
        </FullWidthHorizontalScroll>
        <PayStatsSkeleton />
        <div className="ext-list">
          <h4 className="ext-list-heading">{texts.get(`${TEXTS}.payslips`)}</h4>
          <Pulse height={100} />
        </div>
      </div>
    </Loading>
  );
}

/**
 * Labels are the real translated texts and only the amounts pulse, so the words are already
 * readable during the wait. It relies on AllPayslipsSkeleton for the surrounding Loading element
 * and has none of its own.
 */
function PayStatsSkeleton() {
  const texts = useTexts();
  return (
    <div className="ext-pay-stats" data-testid="pay-stats-skeleton">
      <div className="ext-pay-stat">
        <span className="ext-circle" />
        <span>
          <small>{texts.get(`${TEXTS}.net-pay`)}</small>
          <Pulse width={200} height={32} />
        </span>
      </div>
      <div className="ext-pay-stats-row">
        <div className="ext-pay-stat">
          <span>
            <small>{texts.get(`${TEXTS}.gross-pay`)}</small>
            <Pulse width={100} height={18} />
          </span>
        </div>
        <div className="ext-pay-stat">
          <span>
            <small>{texts.get(`${TEXTS}.deductions`)}</small>
            <Pulse width={80} height={18} />
          </span>
        </div>
      </div>
    </div>
  );
}
