import type { GrowlOptions } from '@/core/adapters';
export function showGrowl(_message: unknown, _options?: GrowlOptions): void {}
