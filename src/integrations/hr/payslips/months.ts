import type { Payslip } from './queries';

export interface Month {
  /** Such as "2026-03", by the calendar of UTC. */
  id: string;
  /** The first day. */
  date: Date;
  /** Newest first. */
  payslips: Payslip[];
}

/** Payslips without a date that can be read belong to no month. */
export function groupByMonth(payslips: Payslip[]): Month[] {
  const dated = payslips
    .map((payslip) => ({ payslip, end: Date.parse(payslip.endDate ?? '') }))
    .filter(({ end }) => !Number.isNaN(end))
    .sort((a, b) => b.end - a.end);
  const months = Map.groupBy(dated, ({ end }) => new Date(end).toISOString().slice(0, 7));
  return [...months].map(([id, entries]) => ({
    id,
    date: new Date(`${id}-01`),
    payslips: entries.map(({ payslip }) => payslip),
  }));
}

export interface CurrencyTotals {
  currency?: string;
  /** Nothing as soon as one payslip does not say it. */
  net: number | null;
  gross: number | null;
  deductions: number | null;
}

export function totalsByCurrency(payslips: Payslip[]): CurrencyTotals[] {
  const groups = Map.groupBy(payslips, ({ currency }) => currency?.toUpperCase() || undefined);
  return [...groups].map(([currency, group]) => {
    const net = sum(group.map(({ netPay }) => netPay));
    const gross = sum(group.map(({ grossPay }) => grossPay));
    return { currency, net, gross, deductions: net === null || gross === null ? null : exact(gross - net) };
  });
}

function sum(amounts: Array<number | null | undefined>): number | null {
  if (!amounts.every((amount) => Number.isFinite(amount))) return null;
  return exact(amounts.reduce<number>((total, amount) => total + (amount ?? 0), 0));
}

/** Without what binary fractions add far behind the comma: it would make an amount out of nothing. */
const exact = (amount: number) => Number(amount.toFixed(4));
