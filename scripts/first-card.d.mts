/*
 * Types for measuring the first news card: time in ms, bytes loaded, and time relative to the
 * least possible.
 */
import type { Browser } from 'playwright';

export function measureFirstCard(
  browser: Browser,
  address: string,
): Promise<{ time: number; bytes: number; ratio: number }>;
