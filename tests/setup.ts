// Unit tests run without start-up: `App` then answers its fixed test records.
import { we } from '@/core/device';
import { provideOnDemand } from '@/core/on-demand';
import { onDemand } from '@/startup/on-demand';

we._test = true;
provideOnDemand(onDemand);
