/*
 * Holds the conversations of the chat in a short notation, together with the replies that some
 * people give. People are named by their places, times are minutes before the present, and the
 * messages of a conversation sit behind a function that builds them when called. The helper say
 * writes one message of a numbered person; conversations with many messages are computed from a
 * few repeated lines.
 */
import { objectId } from '../ids';

/** One message as it is written here. */
export interface MessageLine {
  /**
   * Counts back from the present, so the lists below run from the largest number to the smallest,
   * the oldest message first. The field answers relies on that order.
   */
  minutesAgo: number;
  /** The writer's place among the company's people; "system" is another system, "gone" was deleted. */
  by: number | 'system' | 'gone';
  text?: string;
  file?: FileKind;
  /** How many messages before it stands the one that it answers. */
  answers?: number;
  isEdited?: boolean;
  isDeleted?: boolean;
  reactions?: Array<[type: string, by: number | 'gone']>;
}

export type FileKind = 'picture' | 'film' | 'document' | 'sound' | 'voice' | 'broken picture';

/**
 * Both between and group are optional, so the compiler accepts a line with neither or both. Each
 * entry of CONVERSATIONS sets exactly one.
 */
export interface ConversationLine {
  /** Two people by their places, or a group. */
  between?: [number, number | 'system' | 'gone'];
  group?: {
    title?: string;
    people: number[];
    /** Whole user groups by their numbers. */
    userGroups?: number[];
    /**
     * Places again, and in each group below the admins are listed among the people, too. The type
     * does not enforce this.
     */
    admins: number[];
    picture?: string;
  };
  /**
   * A function, so that long lists such as the 10,000 messages of the service line are built only
   * when somebody asks for them. Each call makes new message objects, so changes to them are not
   * kept here.
   */
  messages: () => MessageLine[];
  /** Who has not read how many of the last messages. */
  unread?: Record<number, number>;
  /**
   * Places of the people for whom this holds: muting and archiving are settings of one reader, not
   * of the whole conversation.
   */
  muted?: number[];
  archived?: number[];
}

export const CHAT_ID = objectId('chat', 1);

/** People who have left the chat, by their places. */
export const OPTED_OUT = [14];

/** They answer when somebody writes to them. */
export const ANSWERS: Record<number, string[]> = {
  4: [
    'Thanks! I will look at it after the shift.',
    'Good question. Jonas should know, shall I ask him?',
    'Perfect 👍',
    'Can you send me a photo of the type plate?',
    'See you in the canteen at twelve?',
  ],
  5: [
    'On the road, I will call you in ten minutes.',
    'The customer has just confirmed. Great work!',
    'https://www.halvern.example/heat-pumps has the data sheet.',
  ],
};

/**
 * In minutes, to fit minutesAgo, which makes a DAY 1,440.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

/**
 * What is given in more is spread last and could replace the other fields. The writer must be a
 * number, so messages by 'gone' or 'system' are written out as objects.
 */
const say = (minutesAgo: number, by: number, text: string, more?: Partial<MessageLine>): MessageLine => ({
  minutesAgo,
  by,
  text,
  ...more,
});

/**
 * The conversation below picks from these with a fixed remainder of 12, so a thirteenth line would
 * not appear until that number is changed, too.
 */
const HANDOVER = [
  'Line 2 runs again since half past nine.',
  'Forklift 4 needs a new battery, I have put a note on it.',
  'Who has the key to the cold store?',
  'In the shift book, second drawer.',
  'We are 40 units ahead of the plan 🎉',
  'The delivery from Poznań comes two hours late.',
  'Please wear your ear protection in hall 3, the test bench is running.',
  'Torque wrench is back from calibration.',
  'Two people are missing tomorrow. Can anyone take the early shift?',
  'I can.',
  'Thanks!',
  'Fire drill at 11, meeting point is the car park.',
];

const SERVICE = [
  'Heat pump HX-9 shows code E14.',
  'That is the flow sensor. Clean it and restart.',
  'Works, thank you.',
  'Customer in Baunatal asks for an appointment this week.',
  'Thursday at nine is free.',
  'Booked.',
  'Spare part 4711 is on its way.',
  'Does anybody have the wiring diagram of the old series?',
  'It is in the service handbook, chapter 12.',
  'Found it.',
];

/** So many that no list can hold them all at once. */
const serviceLine = (): MessageLine[] =>
  Array.from({ length: 10_000 }, (_, index) => {
    // Runs from 9,999 down to 0, so that the list starts with the oldest message. At eleven
    // minutes apiece the first is 110,169 minutes old, about 76 days, and the last three hours.
    const left = 9_999 - index;
    // The number in brackets keeps the messages apart, as the ten texts come round again and
    // again.
    const text = `${SERVICE[index % SERVICE.length]} (${index + 1})`;
    // The factor 7 mixes the order of the writers: the remainders run 0, 2, 4, 1, 3, which gives
    // places 0, 12, 1, 19 and 5 before it starts over. All five belong to the group.
    return say(3 * HOUR + left * 11, [0, 19, 12, 5, 1][(index * 7) % 5] as number, text);
  });

const SMALL_TALK = [
  ['Do you still have the ladder?', 'Yes, in the van.'],
  ['Happy birthday! 🎂', 'Thank you so much!'],
  ['Are you at the training on Monday?', 'I am, see you there.'],
  ['Your parcel is at the reception.', 'On my way.'],
];

export const CONVERSATIONS: ConversationLine[] = [
  {
    between: [0, 4],
    // The answer further down counts three messages back, over the film and the document, to the
    // one that announces the procedure. Putting a message between them would move its target.
    messages: () => [
      say(2 * DAY + 30, 4, 'Morning Lena! Can you show me the leak at the Schmidts’?'),
      say(2 * DAY + 25, 0, '', { file: 'picture', reactions: [['LIKE', 4]] }),
      say(2 * DAY + 24, 0, 'It drips from the second valve.', { isEdited: true }),
      say(2 * DAY + 20, 4, 'I see it. The seal is too old, here is the procedure:'),
      say(2 * DAY + 19, 4, '', { file: 'document' }),
      say(2 * DAY + 18, 4, '', { file: 'film' }),
      say(DAY + 90, 0, 'Done. Thank you!', { answers: 3, reactions: [['HEART', 4]] }),
      say(DAY + 80, 4, '', { file: 'sound' }),
      say(DAY + 70, 4, 'Wrong file, sorry', { isDeleted: true }),
      say(DAY + 60, 4, '', { file: 'voice' }),
      say(40, 4, 'The spare parts are listed at https://parts.halvern.example or ask parts@halvern.example'),
      say(35, 0, 'Great, I will order two.'),
    ],
  },
  {
    group: { title: 'Shift handover Kassel', people: [0, 3, 4, 7, 9, 18], admins: [3] },
    messages: () =>
      Array.from({ length: 60 }, (_, index) =>
        say(
          20 + (59 - index) * 70,
          [3, 7, 7, 9, 18, 4][index % 6] as number,
          HANDOVER[index % 12] as string,
          {
            ...(index === 30 && {
              reactions: [
                ['PARTY', 0],
                ['PARTY', 3],
                ['PARTY', 9],
                ['PARTY', 'gone'],
                ['PARTY', 18],
                ['FIRE', 4],
              ],
            }),
          },
        ),
      ),
    unread: { 0: 25 },
  },
  {
    group: {
      title: 'Heat pump pilots',
      people: [0, 1, 2, 6],
      userGroups: [4],
      admins: [0, 1],
      picture: 'wind-pilots.jpg',
    },
    messages: () => [
      say(5 * HOUR + 20, 1, 'Welcome to the pilot group! Post your readings here.'),
      say(5 * HOUR, 6, 'Coefficient of performance today: 4.6', {
        reactions: [
          ['FIRE', 0],
          ['FIRE', 2],
        ],
      }),
      say(4 * HOUR, 2, 'Impressive. Can we write about it on the intranet?'),
    ],
    unread: { 0: 2 },
  },
  {
    between: [0, 1],
    messages: () => [
      say(6 * HOUR, 1, 'Hi Lena, may I interview you for the news?'),
      say(5 * HOUR + 50, 0, 'Sure, any time after two.'),
    ],
  },
  {
    between: [0, 2],
    messages: () => [say(DAY + 3 * HOUR, 2, 'Your new tablet is ready.')],
    unread: { 0: 1 },
  },
  {
    group: { title: 'Service line', people: [0, 1, 5, 12, 19], admins: [19] },
    messages: serviceLine,
  },
  {
    group: { title: 'Canteen Kassel', people: [0, 21, 7, 19], admins: [21] },
    messages: () => [say(7 * HOUR, 21, 'Today: lentil stew, with or without sausage.')],
    unread: { 0: 1 },
    muted: [0],
  },
  { between: [0, 14], messages: () => [say(8 * DAY, 14, 'I am leaving the chat. Please call me instead.')] },
  {
    between: [0, 'gone'],
    messages: () => [{ minutesAgo: 40 * DAY, by: 'gone', text: 'All the best to everyone!' }],
  },
  {
    between: [0, 'system'],
    messages: () => [{ minutesAgo: 3 * DAY, by: 'system', text: 'Ticket 20871 has been closed.' }],
  },
  {
    group: { title: 'Summer party 2026', people: [0, 1, 2, 21, 11], admins: [11] },
    messages: () => [say(120 * DAY, 11, 'Thank you all for this evening!')],
    archived: [0],
  },
  { between: [0, 21], messages: () => [say(95 * DAY, 21, 'Bon appétit!')], archived: [0] },
  { between: [1, 2], messages: () => [say(HOUR, 2, 'The new chat is live!')], unread: { 1: 1 } },
  // Enough for a second page of the inbox.
  ...Array.from({ length: 22 }, (_, index): ConversationLine => {
    // The remainder always hits an entry; the empty defaults are there for the compiler, which
    // cannot know that.
    const [question = '', answer = ''] = SMALL_TALK[index % SMALL_TALK.length] ?? [];
    // Places 24 to 45, so each of these conversations has a partner of its own who appears in none
    // of the others above. The company needs people up to place 45.
    const partner = 24 + index;
    return {
      between: [0, partner],
      // Each conversation is a day older than the one before: the first is four days old, the last
      // 25. The answer follows its question after twenty minutes.
      messages: () => [
        say((index + 4) * DAY + 30, partner, question),
        say((index + 4) * DAY + 10, 0, answer),
      ],
    };
  }),
];
