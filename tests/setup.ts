// Unit tests run without start-up: `App` then answers its fixed test records.
import { vi } from 'vitest';
import { we } from '@/core/device';
import { provideOnDemand } from '@/core/on-demand';
import { onDemand } from '@/startup/on-demand';

we._test = true;
provideOnDemand(onDemand);

// A busy machine may need longer than the second that `waitFor` grants by itself.
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, { timeout: 10_000, ...(typeof options === 'number' ? { timeout: options } : options) });
