import { useState } from 'react';
import { AppStorage } from '@/core/storage';

/** What people have chosen in the widgets of connected systems, on this device and until they sign out. */
const PREFIX = 'Merge_dev_';
const TIME_UNIT = 'timeOffBalanceDisplayTimeUnit';

export const getMergeDevPreference = (key: string) => AppStorage.getItem<unknown>(PREFIX + key);

export const setMergeDevPreference = (key: string, value: string) => AppStorage.setItem(PREFIX + key, value);

export type TimeUnit = 'HOURS' | 'DAYS';

export function useTimeOffBalanceTimeUnit() {
  const [timeUnit, keepTimeUnit] = useState<TimeUnit>(() =>
    getMergeDevPreference(TIME_UNIT) === 'DAYS' ? 'DAYS' : 'HOURS',
  );
  const setTimeUnit = (unit: TimeUnit) => {
    setMergeDevPreference(TIME_UNIT, unit);
    keepTimeUnit(unit);
  };
  return { timeUnit, setTimeUnit };
}
