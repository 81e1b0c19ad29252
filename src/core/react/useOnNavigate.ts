import { useEffect } from 'react';
import type { NavigationEvents } from '@/navigation/PageChrome';
import { reach } from '../registry';

/** Calls back after each completed navigation while the component is mounted. */
export function useOnNavigate(callback: (...values: NavigationEvents['onNavigate']) => void): void {
  useEffect(() => reach('NavigationMgr').on('onNavigate', callback), [callback]);
}
