/**
 * Turns compact rows of slug, two titles and optional differences into full profile field records,
 * keyed by slug. createProfileFields lays each row over a common set of defaults, so a row states
 * only where it departs from them. The order of the rows matters too, as it supplies the priority.
 * Every call builds new records.
 */
type Titles = [english: string, german: string];

/** One value that profiles of the company hold. */
export interface ProfileField {
  slug: string;
  type: string;
  format: string;
  system: boolean;
  visible: boolean;
  readOnly: boolean;
  /**
   * Counted from 1 along FIELDS: firstName gets 1 and payroll 18, so a row put in between shifts
   * all that follow.
   */
  priority: number;
  /** Offered as a filter of the directory. */
  filterable: boolean;
  /** Told of everybody in the directory. */
  primary: boolean;
  localization: Record<string, { title: string; icon?: string }>;
}

/**
 * The third element is spread last and wins over the defaults. Its icon is taken out first,
 * because it belongs into both localizations and not onto the field itself.
 */
const FIELDS: Array<[slug: string, titles: Titles, more?: Partial<ProfileField> & { icon?: string }]> = [
  ['firstName', ['First name', 'Vorname'], { system: true }],
  ['lastName', ['Last name', 'Nachname'], { system: true }],
  ['avatar', ['Picture', 'Bild'], { system: true, type: 'image', format: 'userAvatar' }],
  ['profileHeaderImage', ['Header picture', 'Titelbild'], { type: 'image', format: 'simpleImage' }],
  ['position', ['Position', 'Position'], { system: true, readOnly: true, primary: true }],
  ['department', ['Department', 'Abteilung'], { system: true, readOnly: true, ...directoryField() }],
  ['location', ['Location', 'Standort'], { system: true, readOnly: true, ...directoryField() }],
  ['pronouns', ['Pronouns', 'Pronomen'], { system: true }],
  ['profileHeadline', ['Headline', 'Motto'], { system: true }],
  ['phone', ['Telephone', 'Telefon'], { format: 'phone', icon: '\ue927' }],
  ['publicEmailAddress', ['E-mail address', 'E-Mail-Adresse'], { format: 'email', icon: '@' }],
  ['address', ['Where to find me', 'Hier finden Sie mich'], { format: 'address', icon: '\ue926' }],
  ['manager', ['Reports to', 'Berichtet an'], { format: 'userReference', readOnly: true }],
  ['skills', ['Skills', 'Fähigkeiten'], { filterable: true }],
  ['website', ['Website', 'Webseite'], { format: 'uri', icon: '\ue93f' }],
  ['linkedin', ['LinkedIn', 'LinkedIn'], { type: 'linkedin', format: 'linkedin' }],
  ['slack', ['Slack', 'Slack'], { type: 'slack', format: 'slack' }],
  ['payroll', ['Payroll number', 'Personalnummer'], { visible: false }],
];

/**
 * Has to stay a function declaration: FIELDS calls it further up while the module loads, which
 * works only because declarations are hoisted.
 */
function directoryField() {
  return { filterable: true, primary: true };
}

/** By slug, as the platform sends them. */
export const createProfileFields = (): Record<string, ProfileField> =>
  Object.fromEntries(
    FIELDS.map(([slug, [english, german], { icon, ...more } = {}], index) => [
      slug,
      {
        slug,
        type: 'string',
        format: 'simpleString',
        system: false,
        visible: true,
        readOnly: false,
        priority: index + 1,
        filterable: false,
        primary: false,
        localization: { en_US: { title: english, icon }, de_DE: { title: german, icon } },
        ...more,
      },
    ]),
  );
