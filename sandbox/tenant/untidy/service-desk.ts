/*
 * Starts from the regular service desk and replaces four of its tables with awkward variants,
 * while the token number and the other tables pass through. One list of texts, matched by
 * position, feeds all four.
 */
import { createServiceDesk, type DeskRecord, type ServiceDesk } from '../service-desk';
import { PLAIN_TITLES, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

const field = (value: string) => ({ value, display_value: value });

/** Long and empty texts, missing fields, people without a name and times that are none. */
export function createUntidyDesk(): ServiceDesk {
  const { tables, tokenNumber } = createServiceDesk();
  // Seven texts: the empty one is at index 5, the longest at 6.
  const texts = [...PLAIN_TITLES, '', TWELVE_HUNDRED_LETTERS];
  // A template for the fields that are not overridden below.
  const tidy = tables.incident?.[0] ?? {};
  const incidents = texts.map(
    (text, index): DeskRecord => ({
      ...tidy,
      sys_id: field(`odd-${index}`),
      short_description: field(text),
      ...(index % 2 && { priority: field(''), state: field(WITHOUT_BLANKS) }),
      ...(index === 2 && { sys_updated_on: field('yesterday') }),
    }),
  );
  // State is dropped from every task. The length of the text decides on the opener: 'Ü' has length
  // 1 and loses the field, the empty text has length 0 and gets 'nobody'.
  const tasks = texts.map(({ length }, index): DeskRecord => {
    const { opened_by, state, ...rest } = incidents[index] ?? {};
    return length % 2 ? rest : { ...rest, opened_by: field('nobody') };
  });
  const notes = (tables.ui_notification_inbox ?? []).map((note, index): DeskRecord => {
    // With || the empty text becomes 'New' as well as the missing ones after the seventh; the
    // choice labels below use ?? and keep it empty.
    const text = texts[index] || 'New';
    const payload = { message_icon: '', message_type: '', message_heading: text, message: text };
    return { ...note, payload: field(JSON.stringify(payload)) };
  });
  return {
    tokenNumber,
    tables: {
      ...tables,
      incident: incidents,
      incident_task: tasks,
      ui_notification_inbox: notes,
      sys_choice: (tables.sys_choice ?? []).map((choice, index) => ({
        ...choice,
        label: field(texts[index] ?? 'Other'),
      })),
    },
  };
}
