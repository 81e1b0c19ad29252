/*
 * Gives HR data in which values are missing, of the wrong type or out of proportion, to go with
 * accounts in several states. Payslips, balances and absences are filed under "odd", the key of
 * the first account; the expired and the broken one have no records here. Dates of absence are
 * reckoned from the call, the first 1e9 milliseconds ahead, which is about eleven and a half days,
 * and each further title as much later. The tickets reuse the same titles as name, description,
 * file name and content type.
 */
import { createHr, type HrRecords, hrAccount } from '../hr';
import type { TicketRow } from '../tickets';
import { PLAIN_TITLES, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

/** Accounts that have expired or broken, and records in which much is missing, too long or of no use. */
export function createUntidyHr(): HrRecords {
  // Only the ticketing accounts are taken over from the ordinary records. The rest of what
  // createHr returns is dropped.
  const { accounts } = createHr();
  return {
    accounts: [
      hrAccount('odd', null, WITHOUT_BLANKS),
      hrAccount('expired', 'Payroll before the move', 'Paybook', 'RELINK_NEEDED'),
      hrAccount('broken', TWELVE_HUNDRED_LETTERS, 'People suite', 'BROKEN'),
      ...accounts.filter(({ category }) => category === 'ticketing'),
    ],
    payslips: {
      odd: [
        { id: 'no-date', netPay: 1 },
        { id: 'odd-date', endDate: 'yesterday', netPay: 1 },
        { id: 'empty', endDate: '2026-11-30' },
        { id: 'words', endDate: '2026-12-31', netPay: 'much', grossPay: 2000, currency: '' },
        { id: 'odd-currency', endDate: '2026-12-15', netPay: 987654321.5, grossPay: 1e12, currency: 'euros' },
        {
          id: 'long',
          endDate: '2026-12-31',
          netPay: 0,
          grossPay: 0,
          currency: 'CHF',
          earnings: PLAIN_TITLES.map((type) => ({ type, amount: null })),
          taxes: [{}],
        },
      ],
    },
    balances: {
      odd: [
        ...PLAIN_TITLES.map((policyType, index) => ({
          id: `title-${index}`,
          policyType,
          balance: 1 / 3,
          used: 99999,
        })),
        { id: 'nameless', balance: 0 },
        { id: 'nothing', policyType: 'SICK', used: 0 },
      ],
    },
    absences: {
      odd: [
        ...PLAIN_TITLES.map((requestType, index) => ({
          id: `title-${index}`,
          requestType,
          startTime: new Date(Date.now() + (index + 1) * 1e9).toISOString(),
          amount: 1 / 3,
          units: 'FORTNIGHTS',
          status: WITHOUT_BLANKS,
        })),
        { id: 'bare', startTime: new Date(Date.now() + 1e10).toISOString(), endTime: 'soon' },
        { id: 'timeless', requestType: 'SICK' },
      ],
    },
  };
}

/**
 * Taken in turn by position, so tasks 0, 4 and 8 are OPEN and tasks 3, 7 and 11 have no status.
 * The titles come three times over, and only the id tells such tasks apart.
 */
const TICKET_STATUS = ['OPEN', WITHOUT_BLANKS, 'CLOSED', null];

/** Many tasks with names that nobody has shortened, a status of the system's own, or none. */
export const createUntidyTickets = (): TicketRow[] =>
  [...PLAIN_TITLES, ...PLAIN_TITLES, ...PLAIN_TITLES, TWELVE_HUNDRED_LETTERS, ''].map((name, index) => ({
    id: `odd-${index}`,
    account: 'workshop-board',
    project: 'hall-2',
    name,
    status: TICKET_STATUS[index % TICKET_STATUS.length] ?? null,
    description: name,
    dueDate: 'yesterday',
    files: [{ id: 'odd', fileName: name, contentType: name }],
  }));
