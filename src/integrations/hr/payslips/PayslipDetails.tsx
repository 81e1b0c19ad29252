/*
 * Renders one payslip in full: two notices, cards for net pay and pay period, then a table of
 * earnings, deductions and taxes. `sectionsOf` turns the payslip into titled lists of names and
 * amounts, and `PayslipDetailsSection` draws each list that has entries, with a total of its own.
 * Only net pay is shown with its currency; the table holds plain numbers with two decimals.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { Banner, Card } from '@/design/system';
import { CalendarDate } from '../kit/CalendarDate';
import { FormattedAmount } from '../kit/FormattedAmount';
import type { Payslip } from './queries';
import './payslips.css';

const TEXTS = 'widgets.user-payslips.details';

export function PayslipDetails({ payslip }: { payslip: Payslip }) {
  const texts = useTexts();
  const { netPay, currency, startDate, endDate } = payslip;
  // An empty section would otherwise appear as a heading above a total of 0.00. When no section is
  // left, the card around the table goes as well.
  const sections = sectionsOf(payslip).filter(({ entries }) => entries.length > 0);
  // Net pay is tested by its type, so 0 is shown, while null and undefined leave the card out. A
  // period with just one date shows that date without a dash.
  return (
    <section className="ext-payslip-details" aria-label={texts.get(`${TEXTS}.title`)}>
      <Banner variant="info">
        {texts.get(`${TEXTS}.disclaimer.this-information-is-only-visible-to-you`)}
      </Banner>
      <Banner variant="warning">
        {texts.get(`${TEXTS}.disclaimer.this-is-only-a-summary-of-your-payslip`)}
      </Banner>
      <div className="ext-info-section">
        {typeof netPay === 'number' && (
          <Fact label={texts.get(`${TEXTS}.net-pay`)}>
            <span className="ext-amount">
              <FormattedAmount amount={netPay} currency={currency} />
            </span>
          </Fact>
        )}
        {(startDate || endDate) && (
          <Fact label={texts.get(`${TEXTS}.pay-period`)}>
            {startDate && <CalendarDate date={startDate} />}
            {startDate && endDate && ' - '}
            {endDate && <CalendarDate date={endDate} />}
          </Fact>
        )}
      </div>
      {sections.length > 0 && (
        <Card>
          <table>
            {sections.map((section) => (
              <PayslipDetailsSection key={section.title} {...section} />
            ))}
          </table>
        </Card>
      )}
    </section>
  );
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <Card>
    <small>{label}</small>
    <span className="ext-fact">{children}</span>
  </Card>
);

interface Section {
  /**
   * A text key, which `PayslipDetailsSection` resolves. It is also the React key of the section,
   * so it must differ between sections.
   */
  title: string;
  entries: Array<{ name?: string | null; amount?: number | null }>;
}

/** A share that is there but empty is still listed. */
function sectionsOf({ earnings, deductions, taxes }: Payslip): Section[] {
  // Picks one side of the deductions. Only undefined leaves an entry out; null passes and shows as
  // 0.00. A deduction with shares of 30 and 40 is listed twice, once in each section.
  const deducted = (share: 'employeeDeduction' | 'companyDeduction') =>
    (deductions ?? [])
      .filter((deduction) => deduction[share] !== undefined)
      .map((deduction) => ({ name: deduction.name, amount: deduction[share] }));
  // A tax whose `employerTax` is null or missing counts as the employee's, so each tax lands in
  // exactly one of the two sections.
  const taxed = (isEmployers: boolean) =>
    (taxes ?? []).filter(({ employerTax }) => (employerTax === true) === isEmployers);
  // The order here is the order in the table.
  return [
    {
      title: `${TEXTS}.earnings`,
      entries: (earnings ?? []).map(({ type, amount }) => ({ name: type, amount })),
    },
    { title: `${TEXTS}.employee-deductions`, entries: deducted('employeeDeduction') },
    { title: `${TEXTS}.employee-taxes`, entries: taxed(false) },
    { title: `${TEXTS}.company-deductions`, entries: deducted('companyDeduction') },
    { title: `${TEXTS}.company-taxes`, entries: taxed(true) },
  ];
}

function PayslipDetailsSection({ title, entries }: Section) {
  const texts = useTexts();
  // An unknown amount adds 0, in step with the 0.00 in its row. What binary fractions leave
  // behind, as in 0.1 + 0.2, is rounded away when `FormattedAmount` cuts to two decimals.
  const total = entries.reduce((sum, { amount }) => sum + (amount ?? 0), 0);
  return (
    <tbody>
      <tr className="ext-table-heading-row">
        <th scope="col">{texts.get(title)}</th>
        <th scope="col">{texts.get(`${TEXTS}.amount`)}</th>
      </tr>
      {entries.map(({ name, amount }, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a payslip never changes, and names come twice
        <tr key={position} className="ext-table-item-row">
          <td>{name}</td>
          <td>
            <FormattedAmount amount={amount ?? 0} />
          </td>
        </tr>
      ))}
      <tr className="ext-table-total-row">
        <td>{texts.get(`${TEXTS}.total`)}</td>
        <td>
          <FormattedAmount amount={total} />
        </td>
      </tr>
    </tbody>
  );
}
