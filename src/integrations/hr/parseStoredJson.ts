import type { z } from 'zod';

/** A setting that a widget keeps as JSON in an attribute; nothing when it does not fit. */
export function parseStoredJson<Schema extends z.ZodType>(
  text: unknown,
  schema: Schema,
): z.infer<Schema> | undefined {
  if (typeof text !== 'string') return undefined;
  try {
    return schema.safeParse(JSON.parse(text)).data;
  } catch {
    return undefined;
  }
}
