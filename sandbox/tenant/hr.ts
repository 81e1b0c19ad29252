/** What the HR and ticket systems behind the company's one service hold about whoever is signed in. */
export interface HrRecords {
  /**
   * The `accountId` is the key into the three maps below. An account may lack a key in any of
   * them, as the ticket accounts do, so a lookup can come back undefined.
   */
  accounts: HrAccount[];
  /** By account. */
  payslips: Record<string, HrRecord[]>;
  balances: Record<string, HrRecord[]>;
  absences: Record<string, HrRecord[]>;
}

type HrRecord = { id: string } & Record<string, unknown>;

interface HrAccount {
  accountId: string;
  name: string | null;
  integration: string;
  category: 'hris' | 'ticketing';
  /** An account that must be connected anew gives nothing away; a broken one fails. */
  status: { name: 'COMPLETE' | 'RELINK_NEEDED' | 'BROKEN' };
  /**
   * Being listed is not enough: the Kassel payroll lists "Time-Off" with `enabled` false.
   */
  supportedFeatures: Array<{ name: string; enabled: boolean }>;
}

const can = (...names: string[]) => names.map((name) => ({ name, enabled: true }));

export const hrAccount = (
  accountId: string,
  name: string | null,
  integration: string,
  status: HrAccount['status']['name'] = 'COMPLETE',
): HrAccount => ({
  accountId,
  name,
  integration,
  category: 'hris',
  status: { name: status },
  supportedFeatures: can('Payroll', 'Time-Off', 'Time-Off Balance'),
});

/**
 * The spread has to come first, so that the category and features given after it replace those of
 * an HR account.
 */
const ticketAccount = (accountId: string, name: string | null, integration: string): HrAccount => ({
  ...hrAccount(accountId, name, integration),
  category: 'ticketing',
  supportedFeatures: can('Task Management'),
});

const DAY = 86_400_000;
const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString();

/**
 * Dates are worked out anew on each call, so upcoming absences are still ahead whenever the data
 * is created.
 */
export function createHr(): HrRecords {
  return {
    accounts: [
      hrAccount('people-suite', 'People suite', 'People suite'),
      // From the time before the plant belonged to the company: old payslips only.
      {
        ...hrAccount('kassel-payroll', 'Payroll of the Kassel plant', 'Paybook'),
        supportedFeatures: [...can('Payroll'), { name: 'Time-Off', enabled: false }],
      },
      ticketAccount('workshop-board', 'Board of the workshop', 'Boards'),
      // Nobody has given it a name.
      ticketAccount('service-desk', null, 'Service desk'),
    ],
    payslips: {
      'people-suite': createPayslips(30),
      'kassel-payroll': [
        { id: 'old-1', endDate: '2019-04-30', currency: 'EUR', netPay: 1812.4, grossPay: 2650 },
      ],
    },
    balances: {
      'people-suite': [
        { id: 'vacation', policyType: 'VACATION', balance: 116, used: 124 },
        { id: 'overtime', policyType: 'Overtime account', balance: 12.5, used: 0 },
        { id: 'care', policyType: 'Care leave', balance: 80, used: 8 },
        { id: 'sick', policyType: 'SICK', balance: null, used: 24 },
      ],
    },
    absences: { 'people-suite': createAbsences() },
  };
}

/** One each month, in the last one a part in dollars as well. */
function createPayslips(count: number): HrRecord[] {
  const now = new Date();
  // Counts months back from the current one and leans on `Date.UTC` to carry over: a negative
  // month falls into an earlier year, and date 0 is the last day of the month before. In March,
  // `day(1, 1)` is 1 February and `day(0, 0)` the last of February, so the newest payslip covers
  // the whole previous month.
  const day = (month: number, date: number) =>
    new Date(Date.UTC(now.getFullYear(), now.getMonth() - month, date)).toISOString().slice(0, 10);
  const monthly = Array.from({ length: count }, (_, month) => {
    // With 30 payslips the bonus falls on months 3, 15 and 27.
    const bonus = month % 12 === 3 ? 1200 : 0;
    const gross = 4180 + bonus;
    // Multiplying by the percentage gives cents, which are rounded before they become euros again:
    // 4180 * 17.4 is 72,732, so the tax is 727.32.
    const tax = Math.round(gross * 17.4) / 100;
    // The 843.9 taken off the net pay is the sum of the employee deductions below, 356.2 + 388.7 +
    // 99, and must change with them. A month without bonus leaves about 2608.78. The accident
    // insurance is the employer's and is not subtracted.
    return {
      id: `pay-${month}`,
      startDate: day(month + 1, 1),
      endDate: day(month, 0),
      currency: 'eur',
      grossPay: gross,
      netPay: gross - tax - 843.9,
      earnings: [
        { type: 'Salary', amount: 4180 },
        ...(bonus ? [{ type: 'Bonus for the year', amount: bonus }] : []),
      ],
      deductions: [
        { name: 'Health insurance', employeeDeduction: 356.2, companyDeduction: 356.2 },
        { name: 'Pension', employeeDeduction: 388.7, companyDeduction: 388.7 },
        { name: 'Canteen', employeeDeduction: 99 },
      ],
      taxes: [
        { name: 'Income tax', amount: tax },
        { name: 'Accident insurance', amount: 41.8, employerTax: true },
      ],
    };
  });
  // Ends on the same day as the newest monthly payslip, but has neither a start date nor a net
  // pay, so readers must manage without them.
  const abroad = {
    id: 'pay-abroad',
    endDate: day(0, 0),
    currency: 'USD',
    grossPay: 640,
    earnings: [{ type: 'Allowance for Denver', amount: 640 }],
  };
  return [abroad, ...monthly];
}

/**
 * Has to be a function: `absence` is a constant declared further down and could not yet be called
 * while the module loads.
 */
const createAbsences = (): HrRecord[] => [
  absence('soon', 'VACATION', 4, 10, 5, 'APPROVED'),
  absence('wish', 'VACATION', 40, 54, 11, 'REQUESTED'),
  absence('move', 'Moving house', 25, 25, 1, 'DECLINED'),
  absence('course', 'GROWTH', 70, 71, 2, 'ON_HOLD'),
  absence('cold', 'SICK', -2, 1, 3, 'APPROVED'),
  absence('dentist', 'Doctor', -9, -9, 2.5, 'APPROVED', 'HOURS'),
  absence('refused', 'VACATION', -30, -26, 5, 'DECLINED'),
  absence('long-ago', 'VACATION', -700, -690, 8, 'APPROVED'),
];

/**
 * `from` and `to` are days from now, negative for the past. The amount is given separately and not
 * derived from them: "soon" runs from day 4 to day 10 but counts 5 days.
 */
const absence = (
  id: string,
  requestType: string,
  from: number,
  to: number,
  amount: number,
  status: string,
  units = 'DAYS',
): HrRecord => ({ id, requestType, startTime: inDays(from), endTime: inDays(to), amount, units, status });
