import { z } from 'zod';
import { parseStoredJson } from '../hr/parseStoredJson';

/** The project whose tasks a widget shows, and the linked account that it belongs to. */
const schema = z.object({ selectedLinkedAccountId: z.string(), selectedCollectionId: z.string() });

export type TasksDataSource = z.infer<typeof schema>;

/** Nothing for texts that name no project. */
export const parseTasksDataSource = (text: unknown): TasksDataSource | undefined =>
  parseStoredJson(text, schema);
