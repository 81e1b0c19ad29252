/*
 * Checks the notification records of an instance and turns them into typed entries. The payload
 * arrives as JSON within a string, so it is parsed first and then checked as a message. A record
 * that fails at any step is dropped without failing the others.
 */
import { z } from 'zod';

const field = z.object({ value: z.string(), display_value: z.string() });
const reference = field.extend({ link: z.string() });

const message = z.object({
  message_icon: z.string(),
  message_type: z.string(),
  message_heading: z.string(),
  message: z.string(),
});

/** A notification that the instance holds for somebody. */
const inboxEntry = z.object({
  sys_mod_count: field,
  sys_updated_on: field,
  sys_domain_path: field,
  sys_tags: field,
  sys_id: field,
  sys_updated_by: field,
  sys_created_on: field,
  target_table: field,
  sys_created_by: field,
  status: field.extend({ value: z.enum(['new', 'read']) }),
  trigger: reference,
  triggered_by: reference,
  target: reference,
  route: reference,
  sys_domain: reference,
  recipient: reference,
  payload: z.object({
    value: z
      .string()
      .transform((text, context) => {
        try {
          return JSON.parse(text) as unknown;
        } catch {
          // An exception thrown here would escape `safeParse` and lose the whole page; an issue
          // rejects this record alone.
          context.addIssue('No JSON');
          return z.NEVER;
        }
      })
      .pipe(message),
    display_value: z.string(),
  }),
});

/**
 * This is the type after parsing: `payload.value` is the message object, no longer the string that
 * was sent.
 */
export type InboxEntry = z.infer<typeof inboxEntry>;

/** Entries that do not fit are left out. */
export const readInboxEntries = (records: unknown[]): InboxEntry[] =>
  records.flatMap((record) => inboxEntry.safeParse(record).data ?? []);
