/** What the company publishes as binding. None of it is. */
export const legalDocuments = [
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
  ),
  legalDocument(
    'terms',
    ['Terms of use', '<p>Be kind to each other. Try everything.</p>'],
    ['Nutzungsbedingungen', '<p>Gehen Sie freundlich miteinander um. Probieren Sie alles aus.</p>'],
  ),
];

type Text = [title: string, content: string];

function legalDocument(slug: string, english: Text, german: Text) {
  const text = ([title, content]: Text) => ({ title, content });
  return {
    id: slug,
    slug,
    showInPublic: true,
    visibility: 'all',
    majorVersion: 1,
    minorVersion: 0,
    localization: { en_US: text(english), de_DE: text(german) },
  };
}
