/*
 * Renders one `CurrencyTotals` as a labelled section: net pay as the main figure, gross pay and
 * deductions in a row below it. Each figure passes through `FormattedAmount` for its number format
 * and `Stat` for its label. `UserPayslips` draws one such section for each currency in a month.
 */
import { type ReactNode, useId } from 'react';
import { useTexts } from '@/core/adapters';
import { FormattedAmount } from '../kit/FormattedAmount';
import type { CurrencyTotals } from './months';

const TEXTS = 'widgets.user-payslips';
/**
 * The signs shown in the circle beside net pay; a currency that is not listed gets no circle. The
 * lookup is exact, which works because `totalsByCurrency` gives its codes in upper case.
 */
const SIGNS = new Map([
  ['EUR', '€'],
  ['USD', '$'],
]);

/** What came together in a month, in one currency. What is nothing, or not known, is left out. */
export function PayStats({ currency = '', net, gross, deductions }: CurrencyTotals) {
  const texts = useTexts();
  const sign = SIGNS.get(currency);
  // 0 counts as false just like null. Net 5, gross 5 and deductions 0 therefore show net and gross
  // only, and the row goes when both of its figures are missing.
  return (
    <section className="ext-pay-stats" aria-label={texts.get(`${TEXTS}.pay-stats`)}>
      {net ? (
        <Stat label={texts.get(`${TEXTS}.net-pay`)} sign={sign}>
          <FormattedAmount amount={net} currency={currency} />
        </Stat>
      ) : null}
      {gross || deductions ? (
        <div className="ext-pay-stats-row">
          {gross ? (
            <Stat label={texts.get(`${TEXTS}.gross-pay`)}>
              <FormattedAmount amount={gross} currency={currency} />
            </Stat>
          ) : null}
          {deductions ? (
            <Stat label={texts.get(`${TEXTS}.deductions`)}>
              <FormattedAmount amount={deductions} currency={currency} />
            </Stat>
          ) : null}
        </div>
      ) : null}
    </section>
  );
}

interface StatProps {
  label: string;
  sign?: string;
  children: ReactNode;
}

function Stat({ label, sign, children }: StatProps) {
  // Several stats stand on one page, so each needs an id of its own to tie its label to its
  // amount.
  const id = useId();
  return (
    <div className="ext-pay-stat">
      {sign && (
        <span className="ext-circle" aria-hidden="true">
          {sign}
        </span>
      )}
      <span>
        <small id={id}>{label}</small>
        {/* biome-ignore lint/a11y/useSemanticElements: the label belongs to the amount */}
        <span role="group" aria-labelledby={id} className="ext-amount">
          {children}
        </span>
      </span>
    </div>
  );
}
