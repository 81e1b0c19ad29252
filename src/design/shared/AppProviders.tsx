import type { ReactNode } from 'react';
import { AppQueryProvider } from '@/api/query/client';
import { AppThemeScope } from './theme';

/** What a tree of components needs around it: the tenant's theme and what was fetched. */
export function AppProviders({ children }: { children: ReactNode }) {
  return (
    <AppThemeScope>
      <AppQueryProvider>{children}</AppQueryProvider>
    </AppThemeScope>
  );
}
