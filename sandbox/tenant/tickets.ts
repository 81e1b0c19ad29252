/** A task in a connected ticket system, by account and project. */
export interface TicketRow {
  /**
   * Short and readable, as in "press", and not made by objectId.
   */
  id: string;
  account: string;
  project: string;
  name: string;
  /**
   * A plain string, since a system may send a word outside TICKET_STATUSES, as the test benches do
   * with WAITING_FOR_PART. Null means that there is none.
   */
  status: string | null;
  /**
   * May hold HTML, as for the press, or plain text.
   */
  description?: string;
  creator?: { name: string };
  dueDate?: string;
  /**
   * The content type is null where it is not known, as for the file "notes".
   */
  files: Array<{ id: string; fileName: string; contentType: string | null }>;
}

export const TICKET_STATUSES = ['OPEN', 'IN_PROGRESS', 'ON_HOLD', 'CLOSED'];

/**
 * Negative days lie in the past: -2 gives a task that was due two days ago. A day counts as
 * 86,400,000 milliseconds, whatever the clocks do.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();

/**
 * The extras are spread last and so win over the defaults, which is how the last task gets into
 * another project.
 */
const task = (id: string, name: string, status: string | null, more: Partial<TicketRow> = {}): TicketRow => ({
  id,
  account: 'workshop-board',
  project: 'hall-2',
  name,
  status,
  files: [],
  ...more,
});

/**
 * A function and not a constant, so that the due dates count from the call and each caller gets
 * rows of its own.
 */
export const createTickets = (): TicketRow[] => [
  task('press', 'Replace the seal of press 4', 'OPEN', {
    description:
      '<p>It drips when the oil is warm.</p><ul><li>Seal 80 × 10, <strong>two pieces</strong></li><li>Let the press cool down first</li></ul><script>document.title = "Taken over"</script><p onclick="alert(1)">The old seal goes to quality.</p>',
    creator: { name: 'Jonas Weidner' },
    dueDate: inDays(3),
    files: [
      { id: 'plan', fileName: 'Press 4 & 5 #2.pdf', contentType: 'application/pdf' },
      { id: 'photo', fileName: 'drip.jpg', contentType: 'image/jpeg' },
      { id: 'notes', fileName: 'notes', contentType: null },
    ],
  }),
  task('lamp', 'New lamps above the packing tables', 'IN_PROGRESS', { dueDate: inDays(-2) }),
  task('floor', 'Mark the escape route on the floor', 'ON_HOLD', { creator: { name: 'Aylin Demir' } }),
  task('shelf', 'Label the shelves', 'CLOSED', { creator: { name: 'Marek Nowak' }, dueDate: inDays(-9) }),
  // The system has a word of its own.
  task('bench', 'Calibrate the test benches', 'WAITING_FOR_PART', { project: 'test-benches' }),
];
