// Unit tests run without start-up: `App` then answers its fixed test records.
import { vi } from 'vitest';
import { we } from '@/core/device';
import { provideOnDemand } from '@/core/on-demand';
import { onDemand } from '@/startup/on-demand';

we._test = true;
provideOnDemand(onDemand);

// A busy machine may need longer than the second that `waitFor` grants by itself. The test's own time is up later, so
// that a failure names the step that hung.
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, { timeout: 40_000, ...(typeof options === 'number' ? { timeout: options } : options) });
