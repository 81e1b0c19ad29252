/*
 * Fills the tables of a ticket system with generated incidents, tasks, choices, users and
 * notifications. createServiceDesk starts it all: ticket makes the records of both ticket tables,
 * note those of the inbox, and choice the labels that belong to the stored numbers. Values come
 * from the index of a record by remainders, not by chance, so apart from the times each call gives
 * the same spread. Tables refer to each other by ids that are asked of objectId with the same kind
 * and number.
 */
import { objectId } from '../ids';

/** A field as the instance keeps it, and as it shows it. */
interface Field {
  /**
   * Always text, even for numbers: the first priority is stored as '1' and shown as '1 -
   * Critical'.
   */
  value: string;
  display_value: string;
  link?: string;
}
export type DeskRecord = Record<string, Field>;

/** The company's own instance of an outside ticket system. */
export interface ServiceDesk {
  /** Only the latest is valid: another one ends those that people have. */
  tokenNumber: number;
  tables: Record<string, DeskRecord[]>;
}

/**
 * Shows the value itself unless a second text is given.
 */
const field = (value: string, display_value = value): Field => ({ value, display_value });

/**
 * The order counts: ticket stores the position plus one, and choice numbers the labels in the same
 * way, so 'On Hold' is 3 in both.
 */
const STATES = ['New', 'In Progress', 'On Hold', 'Resolved', 'Closed', 'Canceled'];
const PRIORITIES = ['1 - Critical', '2 - High', '3 - Moderate', '4 - Low', '5 - Planning'];

const FAULTS = [
  'The scanner no longer reads pallet labels',
  'VPN drops every few minutes',
  'The test bench does not save its results',
  'No sound in video calls',
  'The badge does not open the gate',
  'The printer only prints the first page',
  'The shift plan cannot be opened on the tablet',
  'The label printer is out of order',
  'The screen in the canteen stays black',
  'Time clock shows the wrong time',
  'The laptop does not leave the docking station',
];
const PLACES = ['hall 1', 'hall 2', 'hall 3', 'the warehouse', 'the office in Leeds', 'Malmö'];

const JOBS = [
  'Replace the access point above gate 4',
  'Bring a new badge to the porter',
  'Order 20 docking stations',
  'Update the test benches at night',
  'Return the laptops of the summer apprentices',
];

/**
 * The position plus one identifies the agent in opened_by and in sys_user alike.
 */
const AGENTS = ['Mira Santos', 'Paolo Ricci', ''];

/**
 * Cuts the ISO time after the seconds and puts a space for the T. The result is still UTC but no
 * longer says so, which a reader must know.
 */
const minutesAgo = (minutes: number) =>
  field(new Date(Date.now() - minutes * 60_000).toISOString().slice(0, 19).replace('T', ' '));

/**
 * Index 1 gives state 5 and priority 3, stored as '6' for 'Canceled' and '4' for '4 - Low'. As 5
 * shares no factor with the 6 states, nor 3 with the 5 priorities, every one of them turns up. An
 * update is always younger than the creation, because both the start and the step of its age are
 * smaller.
 */
const ticket = (kind: 'incident' | 'task', prefix: string, text: string, index: number): DeskRecord => {
  const state = (index * 5) % STATES.length;
  const priority = (index * 3) % PRIORITIES.length;
  const agent = index % AGENTS.length;
  return {
    sys_id: field(objectId(kind, index + 1)),
    number: field(`${prefix}00${10_000 + index}`),
    short_description: field(text),
    description: field(''),
    priority: field(String(priority + 1), PRIORITIES[priority]),
    state: field(String(state + 1), STATES[state]),
    sys_updated_on: minutesAgo(17 + index * 97),
    sys_created_on: minutesAgo(1400 + index * 131),
    opened_by: field(objectId('agent', agent + 1), AGENTS[agent]),
  };
};

/** More than a page of them. */
const incidents = (): DeskRecord[] =>
  PLACES.flatMap((place, placeIndex) =>
    [...FAULTS, ...FAULTS].map((text, index) => {
      // Runs on across the places, so that ids and numbers do not repeat. The fourth fault in hall
      // 2 gets 1 * 2 * 11 + 3 = 25 and thus INC0010025; six places with 22 tickets each make 132.
      const number = placeIndex * 2 * FAULTS.length + index;
      return ticket('incident', 'INC', `${text} (${place})`, number);
    }),
  );

const NOTES = [
  ['Your incident has been resolved', 'Please tell us whether everything works again.'],
  ['We need to know more', 'Which of the two scanners is it? There is a number below the handle.'],
  ['Somebody is looking after your incident', 'Paolo Ricci has taken it over and comes by at noon.'],
  ['Your incident has a new priority', 'It is now “High”.'],
];

const note = (index: number): DeskRecord => {
  // The remainder always finds an entry; the empty list only satisfies the type checker.
  const [message_heading, message] = NOTES[index % NOTES.length] ?? [];
  // Stored as JSON text, since a field holds nothing but strings. Readers must cope with text that
  // does not parse, as the note at index 4 has.
  const payload = { message_icon: 'bell', message_type: 'info', message_heading, message };
  const reference = (value: string) => ({ ...field(value), link: `/api/now/table/any/${value}` });
  return {
    sys_id: field(objectId('note', index + 1)),
    sys_mod_count: field('0'),
    sys_updated_on: minutesAgo(index * 190),
    sys_created_on: minutesAgo(index * 190),
    sys_domain_path: field('/'),
    sys_tags: field(''),
    sys_updated_by: field('system'),
    sys_created_by: field('system'),
    target_table: field(index % 6 === 5 ? 'incident_task' : 'incident'),
    status: field(index < 3 ? 'new' : 'read'),
    trigger: reference('trigger'),
    triggered_by: reference('agent'),
    target: reference(objectId('incident', index + 1)),
    route: reference('route'),
    sys_domain: reference('global'),
    recipient: reference('employee'),
    // One of them was written by an older version.
    payload: field(index === 4 ? 'Printer' : JSON.stringify(payload)),
  };
};

/**
 * Takes name and element first and returns a callback for map, which supplies label and index.
 */
const choice = (name: string, element: string) => (label: string, index: number) => ({
  name: field(name),
  element: field(element),
  value: field(String(index + 1)),
  label: field(label),
});

export const createServiceDesk = (): ServiceDesk => ({
  tokenNumber: 1,
  tables: {
    incident: incidents(),
    incident_task: JOBS.map((text, index) => ticket('task', 'TASK', text, index)),
    // Priorities are those of all tasks; incidents have states of their own.
    sys_choice: [
      ...STATES.map(choice('incident', 'state')),
      ...PRIORITIES.map(choice('task', 'priority')),
      ...['Open', 'Work in Progress', 'Closed Complete'].map(choice('task', 'state')),
    ],
    sys_user: AGENTS.map((name, index) => ({
      sys_id: field(objectId('agent', index + 1)),
      name: field(name),
    })),
    ui_notification_inbox: Array.from({ length: 9 }, (_, index) => note(index)),
  },
});
