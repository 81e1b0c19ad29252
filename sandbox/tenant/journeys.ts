/*
 * Turns a fixed script of journeys in two languages into records with ids, dates and media
 * addresses. The script's markup is put together once, while the module loads; `createJourneys`
 * adds on each call what depends on the origin and on the current time. The script therefore gives
 * times as days ago and leaves a `{media}` placeholder to be filled in.
 */
import { objectId } from '../ids';
import { attachment, gallery } from './markup';

/**
 * The position is the language: 0 is English, 1 is German. `text` reads its paragraphs by the same
 * numbers, so the order must not change.
 */
type Text = [english: string, german: string];

export interface JourneyStep {
  id: string;
  title: Text;
  content: Text;
  /** Null while the step is still to come. */
  receivedAt: string | null;
  /**
   * Null while unread, which can also be true of a step that has arrived: "Who helps with what"
   * came 2 days ago and has no `read`.
   */
  readAt: string | null;
  /** Written in one language only; the reader may have it translated. */
  only?: 0 | 1;
}

export interface Journey {
  id: string;
  title: Text;
  steps: JourneyStep[];
}

interface Line {
  title: Text;
  content: Text;
  /**
   * Only a mark that is passed on to the step. The content still holds a text at both positions,
   * as in the step about the heat pump.
   */
  only?: 0 | 1;
  /** Days ago; absent while the step is still to come, or unread. */
  received?: number;
  /**
   * Must not be larger than `received`, since the smaller number is the later day: received 60 and
   * read 59 means it was read one day after it came.
   */
  read?: number;
}

/**
 * Turns a list of language pairs into one pair of joined markup. A part that begins with "<" is
 * taken to be a block of its own, such as a list or table, and stays as it is; other parts are
 * wrapped in a paragraph. So "Hello" followed by "<ol>…</ol>" becomes "<p>Hello</p><ol>…</ol>".
 * Text that opens with an inline tag would therefore get no paragraph.
 */
const text = (paragraphs: Text[]): Text =>
  [0, 1].map((language) =>
    paragraphs
      .map((paragraph) => paragraph[language] ?? '')
      .map((part) => (part.startsWith('<') ? part : `<p>${part}</p>`))
      .join(''),
  ) as Text;

/**
 * For markup without words to translate, such as a gallery. The attachment further down has a
 * label in each language and is written as a pair instead.
 */
const both = (markup: string): Text => [markup, markup];

/**
 * Calls `text` and `both` while the module loads, so those constants must be declared above it.
 * Ids come from the place of a journey and its steps, which means that inserting one changes the
 * ids of those after it. Steps still to come stand last in their journey and have empty content.
 */
const JOURNEYS: Array<{ title: Text; steps: Line[] }> = [
  {
    title: ['Safe on the roof', 'Sicher auf dem Dach'],
    steps: [
      {
        title: ['Before you climb', 'Bevor Sie hinaufsteigen'],
        content: text([
          [
            'Look at the sky, then at the ladder, then at your colleague. If one of the three makes you wonder, stay on the ground.',
            'Schauen Sie zum Himmel, dann auf die Leiter, dann zu Ihrer Kollegin. Lässt Sie eines davon zögern, bleiben Sie unten.',
          ],
        ]),
        received: 60,
        read: 59,
      },
      {
        title: ['Your harness, checked in a minute', 'Ihr Gurt, in einer Minute geprüft'],
        content: text([
          [
            '<ol><li>Pull every seam.</li><li>Close every buckle.</li><li>Read the date on the label.</li></ol>',
            '<ol><li>An jeder Naht ziehen.</li><li>Jede Schnalle schließen.</li><li>Das Datum auf dem Etikett lesen.</li></ol>',
          ],
        ]),
        received: 53,
        read: 50,
      },
    ],
  },
  {
    title: ['Leading for the first time', 'Zum ersten Mal führen'],
    steps: [
      {
        title: ['The first conversation', 'Das erste Gespräch'],
        content: text([
          [
            'Ask each person in your team the same question: What should stay exactly as it is?',
            'Fragen Sie alle im Team dasselbe: Was soll genau so bleiben, wie es ist?',
          ],
        ]),
        received: 21,
        read: 20,
      },
      {
        title: ['Saying no, kindly', 'Freundlich Nein sagen'],
        content: text([
          [
            'A clear no on Monday is kinder than a slow maybe until Friday.',
            'Ein klares Nein am Montag ist freundlicher als ein zähes Vielleicht bis Freitag.',
          ],
        ]),
        received: 14,
        read: 12,
      },
      { title: ['Giving feedback', 'Rückmeldung geben'], content: ['', ''] },
      { title: ['Looking back', 'Zurückschauen'], content: ['', ''] },
    ],
  },
  {
    title: ['Your first weeks at Halvern', 'Ihre ersten Wochen bei Halvern'],
    steps: [
      {
        title: ['Welcome', 'Willkommen'],
        content: text([
          [
            'Good to have you here. Today you need to know three things: where your locker is, where the coffee is, and that nobody expects you to remember all the names.',
            'Schön, dass Sie da sind. Heute müssen Sie nur drei Dinge wissen: wo Ihr Spind ist, wo der Kaffee steht und dass niemand erwartet, dass Sie sich alle Namen merken.',
          ],
          both(gallery('thumbnails', ['plant-kassel.jpg', 'table-coffee.jpg', 'team-welcome.jpg'])),
        ]),
        received: 9,
        read: 9,
      },
      {
        title: ['Who helps with what', 'Wer wobei hilft'],
        content: text([
          [
            '<table><tbody><tr><th>Laptop, phone</th><td>IT help, extension 200</td></tr><tr><th>Pay, holidays</th><td>Noor Haddad</td></tr><tr><th>Everything else</th><td>Your mentor</td></tr></tbody></table>',
            '<table><tbody><tr><th>Laptop, Telefon</th><td>IT-Hilfe, Durchwahl 200</td></tr><tr><th>Gehalt, Urlaub</th><td>Noor Haddad</td></tr><tr><th>Alles andere</th><td>Ihre Mentorin oder Ihr Mentor</td></tr></tbody></table>',
          ],
          [attachment('shift-plan.pdf', 'Shift plan'), attachment('shift-plan.pdf', 'Schichtplan')],
        ]),
        received: 2,
      },
      {
        title: ['A heat pump in ninety seconds', 'Eine Wärmepumpe in neunzig Sekunden'],
        content: text([
          [
            'It is a refrigerator turned inside out: it takes warmth from the air in the garden and carries it into the house.',
            'Sie ist ein umgedrehter Kühlschrank: Sie holt Wärme aus der Luft im Garten und trägt sie ins Haus.',
          ],
        ]),
        only: 0,
        received: 1,
      },
      { title: ['Your first customer visit', 'Ihr erster Termin beim Kunden'], content: ['', ''] },
      { title: ['Halfway', 'Halbzeit'], content: ['', ''] },
    ],
  },
];

/**
 * Keyed by locale instead of position, and passed through neither `text` nor `createJourneys`: its
 * content must be finished markup, and a `{media}` in it would stay unreplaced.
 */
export const NAVIGATOR = {
  published: true,
  localization: {
    en_US: {
      title: 'Journeys',
      content:
        '<h2>One step at a time</h2><p>A journey brings you what you need when you need it: a short text every few days, never a thick folder on the first morning.</p><p>Choose a journey to see its steps. What is new is marked with a dot.</p>',
    },
    de_DE: {
      title: 'Journeys',
      content:
        '<h2>Schritt für Schritt</h2><p>Eine Journey bringt Ihnen, was Sie brauchen, wenn Sie es brauchen: alle paar Tage ein kurzer Text statt eines dicken Ordners am ersten Morgen.</p><p>Wählen Sie eine Journey, um ihre Schritte zu sehen. Neues trägt einen Punkt.</p>',
    },
  },
};

const DAY = 86_400_000;
/**
 * Compares with undefined and not for truthiness, because 0 is a valid value that means now.
 */
const daysAgo = (days?: number) =>
  days === undefined ? null : new Date(Date.now() - days * DAY).toISOString();

export function createJourneys(origin: string): Journey[] {
  // Replaces each occurrence, since one text may show several media files, as a gallery of three
  // pictures does.
  const withHost = (markup: string) => markup.replaceAll('{media}', `${origin}/api/media/halvern`);
  // `received`, `read` and `content` are taken out so that the spread passes on just the title and
  // `only`. Step ids leave ten numbers for each journey: the first has 1 and 2, the second 11 to
  // 14, the third 21 to 25. An eleventh step in the first journey would get 11 and clash with the
  // second.
  return JOURNEYS.map(({ title, steps }, journey) => ({
    id: objectId('journey', journey + 1),
    title,
    steps: steps.map(({ received, read, content, ...step }, index) => ({
      ...step,
      id: objectId('step', journey * 10 + index + 1),
      content: content.map(withHost) as Text,
      receivedAt: daysAgo(received),
      readAt: daysAgo(read),
    })),
  }));
}
