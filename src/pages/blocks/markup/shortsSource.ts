import { z } from 'zod';
import { parseStoredJson } from '@/integrations/hr/parseStoredJson';

const schema = z.object({ channelId: z.string().nullish(), newspageId: z.string().nullish() });

/** Where the short videos of a widget come from. */
export type ShortsSource = z.infer<typeof schema>;

export const parseShortsSource = (text: unknown): ShortsSource | undefined => parseStoredJson(text, schema);
