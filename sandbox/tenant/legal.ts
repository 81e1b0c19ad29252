/**
 * Builds a company's legal documents in English and German, and the settings for the page that
 * asks people to agree to them. A Text pairs a title with HTML; legalDocument wraps one pair for
 * each language into an entry, and rules turns the list of short rules into the body of the terms.
 * All of this runs once, while the module loads. RULES must therefore stand above the documents,
 * because rules reads it at that moment, whereas the two functions may stand at the end since
 * function declarations are hoisted. The result leaves through legalConfig.
 */
type Text = [title: string, content: string];

/**
 * The place in this list gives a rule its number, so one put in the middle renumbers those after
 * it. Each entry holds both languages, which keeps count and order the same in the two versions of
 * the terms.
 */
const RULES: Array<Record<'en' | 'de', Text>> = [
  {
    en: [
      'Be kind',
      'Write as you would speak across the canteen table. Criticism of a thing is welcome, contempt for a person is not.',
    ],
    de: [
      'Freundlich bleiben',
      'Schreiben Sie, wie Sie am Kantinentisch sprechen würden. Kritik an einer Sache ist willkommen, Verachtung für einen Menschen nicht.',
    ],
  },
  {
    en: [
      'Try everything',
      'This company is made up. Whatever you publish, delete or change here is yours alone and is gone when the client stops.',
    ],
    de: [
      'Probieren Sie alles aus',
      'Diese Firma ist erfunden. Was Sie hier veröffentlichen, löschen oder ändern, gehört nur Ihnen und ist weg, sobald der Client endet.',
    ],
  },
  {
    en: [
      'Your account',
      'It is for you alone. Keep your password to yourself and sign out on devices that others use.',
    ],
    de: [
      'Ihr Konto',
      'Es ist nur für Sie. Behalten Sie Ihr Passwort für sich und melden Sie sich auf Geräten ab, die auch andere benutzen.',
    ],
  },
  {
    en: [
      'Pictures',
      'Ask those who can be recognised before you publish a picture of them. Plant and machines need the consent of the plant management.',
    ],
    de: [
      'Bilder',
      'Fragen Sie, wer auf einem Bild zu erkennen ist, bevor Sie es veröffentlichen. Bilder von Werk und Maschinen gibt die Werksleitung frei.',
    ],
  },
  {
    en: [
      'Confidential matters',
      'Drawings, prices and the health of colleagues have no place in posts and comments, not even in closed groups.',
    ],
    de: [
      'Vertrauliches',
      'Zeichnungen, Preise und die Gesundheit von Kolleginnen und Kollegen gehören nicht in Beiträge und Kommentare, auch nicht in geschlossenen Gruppen.',
    ],
  },
  {
    en: [
      'Working hours',
      'Nobody has to read or answer outside working hours. Notifications can be switched off in the settings.',
    ],
    de: [
      'Arbeitszeit',
      'Niemand muss außerhalb der Arbeitszeit lesen oder antworten. Benachrichtigungen lassen sich in den Einstellungen abschalten.',
    ],
  },
  {
    en: [
      'Reports',
      'Whoever sees something that hurts others tells the editors or the works council. Both answer within two working days.',
    ],
    de: [
      'Meldungen',
      'Wer etwas sieht, das andere verletzt, sagt es der Redaktion oder dem Betriebsrat. Beide antworten innerhalb von zwei Arbeitstagen.',
    ],
  },
  {
    en: ['Changes', 'When these terms change, you are asked again before you go on.'],
    de: ['Änderungen', 'Wenn sich diese Bedingungen ändern, werden Sie erneut gefragt, bevor es weitergeht.'],
  },
];

/** What the company publishes as binding. None of it is. */
const legalDocuments = [
  legalDocument(
    'imprint',
    [
      'Imprint',
      `<p>Halvern GmbH<br>Am Windpark 12<br>34123 Kassel, Germany</p>
      <p>Represented by George Whitfield, chief executive.</p>
      <h3>Contact</h3>
      <p>Telephone: <a href="tel:+495615550">+49 561 5550</a><br>
      E-mail: <a href="mailto:contact@halvern.example">contact@halvern.example</a></p>
      <p>Halvern is a company made up for trying out this client. Nothing here is binding.</p>`,
    ],
    [
      'Impressum',
      `<p>Halvern GmbH<br>Am Windpark 12<br>34123 Kassel</p>
      <p>Vertreten durch George Whitfield, Vorsitzender der Geschäftsführung.</p>
      <h3>Kontakt</h3>
      <p>Telefon: <a href="tel:+495615550">+49 561 5550</a><br>
      E-Mail: <a href="mailto:contact@halvern.example">contact@halvern.example</a></p>
      <p>Halvern ist eine erfundene Firma zum Ausprobieren. Nichts hier ist verbindlich.</p>`,
    ],
  ),
  legalDocument(
    'privacy',
    [
      'Privacy',
      `<p>This client keeps what you do in it in the memory of your own computer, until it is stopped.</p>
      <h3>What is kept</h3>
      <ul><li>who you signed in as</li><li>what you read, write and like</li></ul>
      <p>More in the <a href="/legal/terms">terms of use</a>.</p>`,
    ],
    [
      'Datenschutz',
      `<p>Was Sie hier tun, bleibt im Speicher Ihres eigenen Rechners, bis der Client beendet wird.</p>
      <h3>Was aufbewahrt wird</h3>
      <ul><li>als wer Sie sich angemeldet haben</li><li>was Sie lesen, schreiben und mögen</li></ul>
      <p>Mehr in den <a href="/legal/terms">Nutzungsbedingungen</a>.</p>`,
    ],
    true,
  ),
  legalDocument('terms', ['Terms of use', rules('en')], ['Nutzungsbedingungen', rules('de')], true),
];

/** The names of documents in braces become links to them. */
export const legalConfig = {
  items: legalDocuments,
  confirmation: {
    enabled: true,
    localization: {
      en_US: {
        content: `<p>To use this app you need to agree to our {terms} &amp; to what we keep of you: {privacy}.</p><p>You find both at any time in the settings.</p>`,
      },
      de_DE: {
        content: `<p>Um diese App zu nutzen, stimmen Sie bitte unseren {terms} &amp; dem zu, was wir aufbewahren: {privacy}.</p><p>Beides finden Sie jederzeit in den Einstellungen.</p>`,
      },
    },
  },
};

/**
 * The slug doubles as the id and must be unique. It is also the word that the confirmation texts
 * put in braces, and "terms" is the end of the link in the privacy text, so renaming a slug means
 * changing those places too. Leaving out confirmable gives false, as for the imprint; privacy and
 * terms, the two named in the confirmation, pass true.
 */
function legalDocument(slug: string, english: Text, german: Text, confirmable = false) {
  // Title first, content second: the pair is read by position, so swapping the two strings would
  // still compile.
  const text = ([title, content]: Text) => ({ title, content });
  // Each document gets version 1.0 here. Editing a text leaves both numbers as they are.
  return {
    id: slug,
    slug,
    showInPublic: true,
    visibility: 'all',
    confirmable,
    majorVersion: 1,
    minorVersion: 0,
    localization: { en_US: text(english), de_DE: text(german) },
  };
}

/**
 * Runs while legalDocuments is being built, once for each language, and its result becomes the
 * content of the terms.
 */
function rules(language: 'en' | 'de'): string {
  // The index starts at 0, hence the added one: the first English heading reads "1. Be kind", and
  // the eighth, at index 7, "8. Changes". Joining with nothing between matters, because an array
  // put into a string directly would show commas between the rules.
  return RULES.map(
    (rule, index) => `<h3>${index + 1}. ${rule[language][0]}</h3><p>${rule[language][1]}</p>`,
  ).join('');
}
