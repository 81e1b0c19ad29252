import { useEffect, useState } from 'react';
import type { NavigationEvents } from '@/navigation/PageChrome';
import { reach } from '../registry';

/** Calls back after each completed navigation while the component is mounted. */
export function useOnNavigate(callback: (...values: NavigationEvents['onNavigate']) => void): void {
  useEffect(() => reach('NavigationMgr').on('onNavigate', callback), [callback]);
}

/** Closes what was opened on a page once people go on. That page may itself still be on its way when it opens. */
export function useCloseOnNavigate(close: () => void): void {
  const [opened] = useState(getPlace);
  useOnNavigate(() => {
    const { page, data } = getPlace();
    if (page !== opened.page || data !== opened.data) close();
  });
}

function getPlace() {
  const navigation = reach('NavigationMgr');
  return { page: navigation.getPage(), data: navigation._currentData };
}
