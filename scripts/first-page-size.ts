import type { Plugin } from 'vite';
export function firstPageSize(): Plugin {
  return { name: 'first-page-size' };
}
