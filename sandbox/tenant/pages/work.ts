/*
 * Builds the bilingual work pages of the menu as finished HTML strings, keyed by English title.
 * Everything is evaluated once, on import: the block helpers return strings, the template literals
 * join them, and `both` files its first argument under en_US and its second under de_DE. Both are
 * plain strings, so swapping them would still compile, and a changed figure or rule has to be
 * edited in each. Placeholders such as {page:Expenses} stay in the text unresolved and carry the
 * English key even in the German version, so renaming a key means changing those links too.
 * Channel ids are likewise read from CHANNELS during import.
 */
import { CHANNELS } from '../channels';
import { attachment, widget } from '../markup';
import { accordion, both, button, infobox, type PageTexts, panel, picture } from './text';

/** The company's news inside a page: the newer slider, the older stage and a feed. */
const latestNews = (pictures: string, products: string, all: string): string =>
  `<news-slider-block source-id="${CHANNELS.company?.id}" source-type="channel" show-teaser="true"></news-slider-block>
    ${widget('NewsStage', pictures, { 'channel-id': CHANNELS.pictures?.id, autoplay: false })}
    ${widget('NewsFeed', products, { 'channel-id': CHANNELS.product?.id, limit: 3, 'show-all-link': all })}`;

/** Vacation stands among the company's own words in the HR system, which editors have translated. */
const absence = (care: string, overtime: string, move: string, doctor: string): string =>
  widget('UserAbsence', '', {
    'policy-mappings': JSON.stringify({
      VACATION: { icon: 'vacation', label: 'VACATION', description: '', position: 1 },
      'Care leave': { icon: 'PeopleIcon', label: care, description: '', position: 2 },
      SICK: { icon: 'sick', label: 'SICK', description: '', position: 3 },
      'Overtime account': { icon: 'defaultIcon', label: overtime, description: '', position: 4 },
      'Moving house': { icon: 'HomeIcon', label: move, description: '', position: 5 },
      Doctor: { icon: 'defaultIcon', label: doctor, description: '', position: 6 },
    }),
  });

/**
 * Built once and inserted into both language versions of the Quality page, so a change here
 * reaches both; its settings hold ids rather than wording, which is why it needs no parameters,
 * unlike `absence`, which takes its translated labels as arguments. The inner object is turned
 * into JSON first, so the widget gets one string,
 * {"selectedLinkedAccountId":"workshop-board","selectedCollectionId":"hall-2"}, as its attribute
 * value. It has to stay above `workPages`: the templates there read it while the module loads, and
 * a const used before its declaration has run throws a ReferenceError. The same goes for
 * `latestNews` and `absence`, which are called at that moment.
 */
const TASKS = widget('UserTasks', '', {
  'tasks-data-source': JSON.stringify({
    selectedLinkedAccountId: 'workshop-board',
    selectedCollectionId: 'hall-2',
  }),
});

/** What people look up between two jobs. */
export const workPages: PageTexts = {
  Safety: both(
    `${infobox('warning', 'In an emergency', 'Call 112 first, then the plant’s emergency number 5550 112. Say where you are, what happened, and how many people are hurt. Wait for questions.')}
    <p>Nobody at Halvern has to do work that feels unsafe. Stop, tell your shift lead, and go on when it is safe. This rule comes before every deadline.</p>
    <h2>What you wear where</h2>
    <table><tbody>
      <tr><th>Place</th><th>Shoes</th><th>Glasses</th><th>Hearing</th><th>Helmet</th></tr>
      <tr><td>Assembly</td><td>S3</td><td>yes</td><td>no</td><td>no</td></tr>
      <tr><td>Test benches</td><td>S3</td><td>yes</td><td>yes</td><td>no</td></tr>
      <tr><td>Warehouse</td><td>S3</td><td>no</td><td>no</td><td>yes</td></tr>
      <tr><td>Customers’ roofs</td><td>S3, non-slip</td><td>yes</td><td>no</td><td>yes</td></tr>
    </tbody></table>
    <p>You get everything from the store next to hall 2, without a form. Worn-out shoes are exchanged on the spot.</p>
    <h2>After an accident</h2>
    <ol><li>Look after the injured person. First-aiders wear a green badge.</li><li>Leave the place as it is, and take a picture.</li><li>Write it into the accident book on the same day, however small it was.</li></ol>
    <p>Near misses count too. Last year 63 reports led to 41 changes, from a mirror at gate 3 to a quieter saw.</p>
    ${attachment('emergency-plan.pdf', 'Emergency plan Kassel')}`,
    `${infobox('warning', 'Im Notfall', 'Zuerst die 112 anrufen, dann die Notrufnummer des Werks: 5550 112. Sagen Sie, wo Sie sind, was passiert ist und wie viele Menschen verletzt sind. Warten Sie auf Rückfragen.')}
    <p>Niemand bei Halvern muss eine Arbeit tun, die sich unsicher anfühlt. Halten Sie an, sagen Sie Ihrer Schichtleitung Bescheid, und machen Sie weiter, wenn es sicher ist. Diese Regel steht über jedem Termin.</p>
    <h2>Was Sie wo tragen</h2>
    <table><tbody>
      <tr><th>Ort</th><th>Schuhe</th><th>Brille</th><th>Gehörschutz</th><th>Helm</th></tr>
      <tr><td>Montage</td><td>S3</td><td>ja</td><td>nein</td><td>nein</td></tr>
      <tr><td>Prüfstände</td><td>S3</td><td>ja</td><td>ja</td><td>nein</td></tr>
      <tr><td>Lager</td><td>S3</td><td>nein</td><td>nein</td><td>ja</td></tr>
      <tr><td>Dächer bei Kunden</td><td>S3, rutschfest</td><td>ja</td><td>nein</td><td>ja</td></tr>
    </tbody></table>
    <p>Alles bekommen Sie an der Ausgabe neben Halle 2, ohne Formular. Abgetragene Schuhe werden sofort getauscht.</p>
    <h2>Nach einem Unfall</h2>
    <ol><li>Kümmern Sie sich um die verletzte Person. Ersthelferinnen und Ersthelfer tragen ein grünes Schild.</li><li>Lassen Sie alles, wie es ist, und machen Sie ein Foto.</li><li>Tragen Sie den Unfall noch am selben Tag ins Verbandbuch ein, auch wenn er klein war.</li></ol>
    <p>Beinahe-Unfälle zählen auch. Im letzten Jahr haben 63 Meldungen zu 41 Änderungen geführt, vom Spiegel an Tor 3 bis zur leiseren Säge.</p>
    ${attachment('emergency-plan.pdf', 'Notfallplan Kassel')}`,
  ),

  Quality: both(
    `<p>A heat pump runs for twenty years. What we overlook today, somebody will hear every winter night. That is why everyone on the line may stop it.</p>
    <h2>The red button</h2>
    <p>Press it when something is not right. You do not need to be sure. The team lead comes within two minutes, and together you decide whether the line goes on. It was pressed 312 times last year; 289 times there was a reason.</p>
    <h2>The four checks</h2>
    <ul><li><strong>Tight:</strong> helium test at 42 bar</li><li><strong>Quiet:</strong> no more than 46 decibels at one metre</li><li><strong>Strong:</strong> two hours at full power</li><li><strong>Clean:</strong> no scratch that you can feel with a fingernail</li></ul>
    <p>Questions go to Aylin Demir in Kassel. She likes being asked.</p>
    ${TASKS}`,
    `<p>Eine Wärmepumpe läuft zwanzig Jahre. Was wir heute übersehen, hört jemand in jeder Winternacht. Deshalb dürfen alle am Band das Band anhalten.</p>
    <h2>Der rote Knopf</h2>
    <p>Drücken Sie ihn, wenn etwas nicht stimmt. Sie müssen nicht sicher sein. Die Teamleitung ist in zwei Minuten da, und Sie entscheiden zusammen, ob es weitergeht. Im letzten Jahr wurde er 312-mal gedrückt; 289-mal gab es einen Grund.</p>
    <h2>Die vier Prüfungen</h2>
    <ul><li><strong>Dicht:</strong> Heliumtest bei 42 bar</li><li><strong>Leise:</strong> höchstens 46 Dezibel in einem Meter Abstand</li><li><strong>Stark:</strong> zwei Stunden unter Volllast</li><li><strong>Sauber:</strong> kein Kratzer, den der Fingernagel spürt</li></ul>
    <p>Fragen beantwortet Aylin Demir in Kassel. Sie wird gern gefragt.</p>
    ${TASKS}`,
  ),

  'Shift plans': both(
    `<p>The plan for the next month is out on the 15th. Until the 20th you can swap with a colleague: write both names on the list at the gate, and it is done.</p>
    <table><tbody><tr><th>Shift</th><th>From</th><th>To</th><th>Bonus</th></tr><tr><td>Early</td><td>6.00</td><td>14.00</td><td>none</td></tr><tr><td>Late</td><td>14.00</td><td>22.00</td><td>5 %</td></tr><tr><td>Night</td><td>22.00</td><td>6.00</td><td>25 %</td></tr></tbody></table>
    <p>Are you looking after children or parents? Then you may choose your shift for up to a year. Marek Nowak and Jonas Weidner arrange it with you.</p>
    ${attachment('shift-plan.pdf', 'Shift plan February')}
    ${absence('Care leave', 'Overtime account', 'Moving house', 'Doctor')}`,
    `<p>Der Plan für den nächsten Monat erscheint am 15. Bis zum 20. können Sie tauschen: beide Namen auf die Liste am Tor schreiben, fertig.</p>
    <table><tbody><tr><th>Schicht</th><th>Von</th><th>Bis</th><th>Zuschlag</th></tr><tr><td>Früh</td><td>6.00</td><td>14.00</td><td>keiner</td></tr><tr><td>Spät</td><td>14.00</td><td>22.00</td><td>5 %</td></tr><tr><td>Nacht</td><td>22.00</td><td>6.00</td><td>25 %</td></tr></tbody></table>
    <p>Sie kümmern sich um Kinder oder Eltern? Dann dürfen Sie Ihre Schicht bis zu ein Jahr lang selbst wählen. Marek Nowak und Jonas Weidner regeln das mit Ihnen.</p>
    ${attachment('shift-plan.pdf', 'Schichtplan Februar')}
    ${absence('Pflegezeit', 'Gleitzeitkonto', 'Umzug', 'Arztbesuch')}`,
  ),

  'Company cars': both(
    `<p>We have 48 cars and nine vans in Kassel, and 30 cars in Leeds. All cars are electric; the last diesel van leaves in June.</p>
    <h2>Borrowing one for a day</h2>
    <ol><li>Book it in the ticket system, at the latest the evening before.</li><li>Take the key from the box at the gate. Your badge opens it.</li><li>Bring the car back plugged in. The next person has a long way to go.</li></ol>
    ${infobox('idea', 'Going alone?', 'The train to Frankfurt is faster than the car, and you can work on the way.')}
    <p>Something scratched? Tell the gate when you come back. Nobody pays for honest scratches.</p>`,
    `<p>In Kassel stehen 48 Autos und neun Transporter, in Leeds 30 Autos. Alle Autos fahren elektrisch; der letzte Dieseltransporter verlässt uns im Juni.</p>
    <h2>Ein Auto für einen Tag</h2>
    <ol><li>Im Ticketsystem buchen, spätestens am Abend vorher.</li><li>Den Schlüssel am Kasten am Tor holen. Ihr Ausweis öffnet ihn.</li><li>Das Auto angesteckt zurückbringen. Die nächste Person hat einen weiten Weg.</li></ol>
    ${infobox('idea', 'Sie fahren allein?', 'Die Bahn ist schneller in Frankfurt als das Auto, und Sie können unterwegs arbeiten.')}
    <p>Ein Kratzer? Sagen Sie es am Tor, wenn Sie zurückkommen. Für ehrliche Kratzer zahlt niemand.</p>`,
  ),

  'Business travel': both(
    `<p>Travel when a conversation needs it. For everything else there is the camera.</p>
    <h2>By train, if it takes less than six hours</h2>
    <p>Second class, with a seat. First class from four hours on. You book yourself with your company card; nobody has to sign.</p>
    <h2>By plane</h2>
    <p>Between Kassel, Leeds and Malmö, at most. Your team has a yearly budget of flights, and it can be seen by everyone in the team.</p>
    <h2>Hotels</h2>
    <p>Up to 130 euros a night, in London and Paris 190. Breakfast is on top.</p>
    <p>Back home, you have 30 days for your <a href="{page:Expenses}">expenses</a>.</p>`,
    `<p>Reisen Sie, wenn ein Gespräch es braucht. Für alles andere gibt es die Kamera.</p>
    <h2>Mit der Bahn, wenn es weniger als sechs Stunden dauert</h2>
    <p>Zweite Klasse mit Sitzplatz, ab vier Stunden erste Klasse. Sie buchen selbst mit Ihrer Firmenkarte; niemand muss unterschreiben.</p>
    <h2>Mit dem Flugzeug</h2>
    <p>Höchstens zwischen Kassel, Leeds und Malmö. Ihr Team hat im Jahr eine bestimmte Zahl von Flügen, und alle im Team sehen sie.</p>
    <h2>Hotels</h2>
    <p>Bis 130 Euro die Nacht, in London und Paris 190. Das Frühstück kommt dazu.</p>
    <p>Wieder zu Hause, haben Sie 30 Tage Zeit für Ihre <a href="{page:Expenses}">Spesen</a>.</p>`,
  ),

  Expenses: both(
    `<p>Take a picture of the receipt, send it to expenses@halvern.example, done. The money is in your account with your next pay.</p>
    ${accordion(
      panel(
        'What do I get for meals?',
        '<p>28 euros for a whole day away, 14 euros for the day of your departure and of your return. You need no receipts for that.</p>',
      ),
      panel(
        'I have lost a receipt',
        '<p>It happens. Up to 50 euros a short note with date, place and amount is enough. Above that, ask the shop for a copy.</p>',
      ),
      panel(
        'May I invite customers?',
        '<p>Yes, up to 60 euros a person. Write their names on the back of the receipt. With public authorities, please ask legal first.</p>',
      ),
      panel(
        'I used my own car',
        '<p>38 cents a kilometre, for cars and motorbikes. For your bicycle there are 20 cents, and our respect.</p>',
      ),
    )}
    <p>Still stuck? Noor Haddad looks after expenses and picks up her phone: 5550 115.</p>`,
    `<p>Beleg fotografieren, an spesen@halvern.example schicken, fertig. Das Geld kommt mit dem nächsten Gehalt.</p>
    ${accordion(
      panel(
        'Was bekomme ich für Verpflegung?',
        '<p>28 Euro für einen ganzen Tag unterwegs, je 14 Euro für den Tag der Abreise und der Rückkehr. Belege brauchen Sie dafür keine.</p>',
      ),
      panel(
        'Ich habe einen Beleg verloren',
        '<p>Das passiert. Bis 50 Euro reicht eine kurze Notiz mit Datum, Ort und Betrag. Darüber bitten Sie das Geschäft um eine Kopie.</p>',
      ),
      panel(
        'Darf ich Kunden einladen?',
        '<p>Ja, bis 60 Euro je Person. Schreiben Sie die Namen auf die Rückseite des Belegs. Bei Behörden fragen Sie bitte zuerst die Rechtsabteilung.</p>',
      ),
      panel(
        'Ich bin mit dem eigenen Auto gefahren',
        '<p>38 Cent je Kilometer, für Autos und Motorräder. Für Ihr Fahrrad gibt es 20 Cent und unseren Respekt.</p>',
      ),
    )}
    <p>Es hakt noch? Noor Haddad kümmert sich um die Spesen und geht ans Telefon: 5550 115.</p>`,
  ),

  Purchasing: both(
    `<p>Up to 500 euros you buy what your team needs, where you like. Above that, Yuki Tanaka’s team helps you find the right price, usually within a day.</p>
    <table><tbody><tr><th>Amount</th><th>Who decides</th><th>Offers</th></tr><tr><td>up to 500 €</td><td>you</td><td>none</td></tr><tr><td>up to 10,000 €</td><td>your team lead</td><td>two</td></tr><tr><td>above</td><td>management</td><td>three</td></tr></tbody></table>
    <p>We prefer suppliers close to our plants, and we pay within 14 days. Small workshops live from that.</p>`,
    `<p>Bis 500 Euro kaufen Sie, was Ihr Team braucht, wo Sie möchten. Darüber hilft Ihnen das Team von Yuki Tanaka, den richtigen Preis zu finden, meist innerhalb eines Tages.</p>
    <table><tbody><tr><th>Betrag</th><th>Wer entscheidet</th><th>Angebote</th></tr><tr><td>bis 500 €</td><td>Sie</td><td>keins</td></tr><tr><td>bis 10.000 €</td><td>Ihre Teamleitung</td><td>zwei</td></tr><tr><td>darüber</td><td>der Vorstand</td><td>drei</td></tr></tbody></table>
    <p>Wir kaufen am liebsten in der Nähe unserer Werke, und wir zahlen innerhalb von 14 Tagen. Kleine Werkstätten leben davon.</p>`,
  ),

  'Meeting rooms': both(
    `<p>Every room is named after a wind. Mistral is the largest, Zephyr the quietest.</p>
    <table><tbody><tr><th>Room</th><th>Seats</th><th>Screen</th><th>Window</th></tr><tr><td>Mistral</td><td>24</td><td>two</td><td>yes</td></tr><tr><td>Scirocco</td><td>12</td><td>yes</td><td>yes</td></tr><tr><td>Bora</td><td>8</td><td>yes</td><td>no</td></tr><tr><td>Zephyr</td><td>2</td><td>no</td><td>yes</td></tr></tbody></table>
    <p>Book them in your calendar. Rooms that nobody has entered after ten minutes are free again.</p>`,
    `<p>Jeder Raum heißt nach einem Wind. Mistral ist der größte, Zephyr der stillste.</p>
    <table><tbody><tr><th>Raum</th><th>Plätze</th><th>Bildschirm</th><th>Fenster</th></tr><tr><td>Mistral</td><td>24</td><td>zwei</td><td>ja</td></tr><tr><td>Schirokko</td><td>12</td><td>ja</td><td>ja</td></tr><tr><td>Bora</td><td>8</td><td>ja</td><td>nein</td></tr><tr><td>Zephyr</td><td>2</td><td>nein</td><td>ja</td></tr></tbody></table>
    <p>Gebucht wird im Kalender. Räume, die nach zehn Minuten niemand betreten hat, sind wieder frei.</p>`,
  ),

  Printing: both(
    `<p>Choose the printer “Halvern”, walk to any printer in any plant, and hold your badge to it. Your pages come out there, and nowhere else.</p>
    <p>Paper jam? Open the blue flap, pull gently, close it. If that does not help, call 5550 100.</p>`,
    `<p>Wählen Sie den Drucker „Halvern“, gehen Sie zu irgendeinem Drucker in irgendeinem Werk, und halten Sie Ihren Ausweis daran. Dort kommen Ihre Seiten heraus und sonst nirgends.</p>
    <p>Papierstau? Blaue Klappe öffnen, vorsichtig ziehen, schließen. Hilft das nicht: 5550 100.</p>`,
  ),

  'IT help': both(
    `<p>Most questions have been asked before. Look here first, then call. The line 5550 100 is open from 6 in the morning until 10 at night.</p>
    ${accordion(
      panel(
        'I have forgotten my password',
        '<p>Choose “Forgot password” when you sign in. The code comes to your phone. Without a phone, go to the gate with your badge.</p>',
      ),
      panel(
        'The Wi-Fi does not work',
        '<p>Use “Halvern”, not “Halvern Guests”. Switch it off and on again. If your colleagues have no connection either, we know already.</p>',
      ),
      panel(
        'My laptop is slow',
        '<p>Restart it once a week. Still slow? After four years you get a new one; order it in the ticket system.</p>',
      ),
      panel(
        'I received a strange e-mail',
        '<p>Do not click. Forward it to phishing@halvern.example, and delete it. If you have clicked, call at once. Nobody will blame you; those who call early save us days.</p>',
      ),
    )}
    ${widget('ServiceNow', 'My tickets')}
    ${button('Open a ticket', 'https://tickets.halvern.example/')}`,
    `<p>Die meisten Fragen gab es schon. Schauen Sie zuerst hier, dann rufen Sie an: 5550 100, von 6 bis 22 Uhr.</p>
    ${accordion(
      panel(
        'Ich habe mein Passwort vergessen',
        '<p>Wählen Sie bei der Anmeldung „Passwort vergessen“. Der Code kommt auf Ihr Telefon. Ohne Telefon gehen Sie mit Ihrem Ausweis zum Tor.</p>',
      ),
      panel(
        'Das WLAN geht nicht',
        '<p>Nehmen Sie „Halvern“, nicht „Halvern Guests“. Einmal aus- und wieder einschalten. Hat auch nebenan niemand Netz, wissen wir es schon.</p>',
      ),
      panel(
        'Mein Laptop ist langsam',
        '<p>Einmal in der Woche neu starten. Immer noch langsam? Nach vier Jahren bekommen Sie einen neuen; bestellen Sie ihn im Ticketsystem.</p>',
      ),
      panel(
        'Ich habe eine seltsame E-Mail bekommen',
        '<p>Nicht klicken. Leiten Sie sie an phishing@halvern.example weiter, und löschen Sie sie. Haben Sie schon geklickt, rufen Sie sofort an. Niemand wird Ihnen einen Vorwurf machen; wer früh anruft, erspart uns Tage.</p>',
      ),
    )}
    ${widget('ServiceNow', 'Meine Tickets')}
    ${button('Ticket eröffnen', 'https://tickets.halvern.example/')}`,
  ),

  'Data protection': both(
    `<p>We know where our customers live, when they heat, and when they are away. They trust us with it. Three rules are enough for most days.</p>
    <ol><li><strong>Ask only for what you need.</strong> A service visit needs an address, not a date of birth.</li><li><strong>Show it only to those who need it.</strong> No customer lists in chats, and no screenshots in presentations.</li><li><strong>Delete it when you are done.</strong> Pictures of boiler rooms go after 90 days.</li></ol>
    <p>A list sent to the wrong person, a lost phone? Call 5550 130 within the hour. We then have 72 hours to tell the authority.</p>`,
    `<p>Wir wissen, wo unsere Kundinnen und Kunden wohnen, wann sie heizen und wann sie verreist sind. Sie vertrauen uns das an. Für die meisten Tage genügen drei Regeln.</p>
    <ol><li><strong>Nur fragen, was Sie brauchen.</strong> Ein Servicetermin braucht eine Adresse, kein Geburtsdatum.</li><li><strong>Nur zeigen, wer es braucht.</strong> Keine Kundenlisten im Chat, keine Bildschirmfotos in Präsentationen.</li><li><strong>Löschen, wenn Sie fertig sind.</strong> Bilder von Heizungskellern gehen nach 90 Tagen.</li></ol>
    <p>Eine Liste an die falsche Person geschickt, ein Telefon verloren? Rufen Sie innerhalb einer Stunde die 5550 130 an. Wir haben dann 72 Stunden, um es der Behörde zu sagen.</p>`,
  ),

  'Trade fairs': both(
    `${picture('city-fair.jpg', 'The exhibition grounds in the evening')}
    <p>Four times a year we put our quietest pump into the loudest hall. Come along: every team may send two people to each fair.</p>
    <table><tbody><tr><th>When</th><th>Where</th><th>What</th></tr><tr><td>16 to 20 March</td><td>Frankfurt</td><td>Heating and climate</td></tr><tr><td>5 to 7 May</td><td>Birmingham</td><td>Homes of tomorrow</td></tr><tr><td>15 to 17 September</td><td>Stockholm</td><td>Energy</td></tr><tr><td>10 to 12 November</td><td>Lyon</td><td>Renovation</td></tr></tbody></table>
    <p>Samuel Osei plans the stands. Tell him by the end of the month before whether you can help.</p>`,
    `${picture('city-fair.jpg', 'Das Messegelände am Abend')}
    <p>Viermal im Jahr stellen wir unsere leiseste Pumpe in die lauteste Halle. Kommen Sie mit: Jedes Team darf zu jeder Messe zwei Leute schicken.</p>
    <table><tbody><tr><th>Wann</th><th>Wo</th><th>Was</th></tr><tr><td>16. bis 20. März</td><td>Frankfurt</td><td>Heizung und Klima</td></tr><tr><td>5. bis 7. Mai</td><td>Birmingham</td><td>Häuser von morgen</td></tr><tr><td>15. bis 17. September</td><td>Stockholm</td><td>Energie</td></tr><tr><td>10. bis 12. November</td><td>Lyon</td><td>Sanierung</td></tr></tbody></table>
    <p>Samuel Osei plant die Stände. Sagen Sie ihm bis Ende des Vormonats, ob Sie helfen können.</p>`,
  ),

  Environment: both(
    `${picture('hills-forest.jpg', 'Hills behind the Kassel plant')}
    <p>Each of our pumps saves about four tonnes of carbon dioxide a year. That is no excuse for wasting any ourselves.</p>
    <h2>What we promised</h2>
    <ul><li>From 2028 on, our plants heat without gas. Kassel does so already.</li><li>By 2030 we take back every pump that we have built, and use nine tenths of it again.</li><li>We buy no flights to make up for other flights.</li></ul>
    <h2>What you can do</h2>
    <p>Switch off test benches that wait longer than ten minutes. One of them needs as much power as forty homes. More in <a href="{page:Energy at our plants}">Energy at our plants</a>.</p>
    ${latestNews('Outside our halls', 'From our products', 'All about our products')}`,
    `${picture('hills-forest.jpg', 'Hügel hinter dem Werk Kassel')}
    <p>Jede unserer Pumpen spart im Jahr rund vier Tonnen Kohlendioxid. Das ist keine Ausrede, selbst welches zu verschwenden.</p>
    <h2>Was wir versprochen haben</h2>
    <ul><li>Ab 2028 heizen unsere Werke ohne Gas. Kassel tut es schon.</li><li>Bis 2030 nehmen wir jede Pumpe zurück, die wir gebaut haben, und verwenden neun Zehntel davon wieder.</li><li>Wir kaufen keine Zertifikate für Flüge.</li></ul>
    <h2>Was Sie tun können</h2>
    <p>Schalten Sie Prüfstände aus, die länger als zehn Minuten warten. Einer braucht so viel Strom wie vierzig Wohnungen. Mehr unter <a href="{page:Energy at our plants}">Energie in unseren Werken</a>.</p>
    ${latestNews('Draußen vor der Halle', 'Neues von unseren Produkten', 'Alles über unsere Produkte')}`,
  ),

  'Energy at our plants': both(
    `<p>Where our power comes from, and where it goes. The figures are those of last year.</p>
    <table><tbody><tr><th>Plant</th><th>Power</th><th>Own wind and sun</th><th>Gas</th></tr><tr><td>Kassel</td><td>11.2 GWh</td><td>46 %</td><td>0.4 GWh</td></tr><tr><td>Leeds</td><td>8.7 GWh</td><td>29 %</td><td>3.1 GWh</td></tr><tr><td>Poznań</td><td>2.9 GWh</td><td>18 %</td><td>1.2 GWh</td></tr></tbody></table>
    <p>The largest piece goes to the test benches, the second to compressed air. A leak as small as a pinhead costs 200 euros a year. If you hear one hissing, hang a yellow tag on it; it will be closed within a week.</p>`,
    `<p>Woher unser Strom kommt, und wohin er geht. Die Zahlen sind die des letzten Jahres.</p>
    <table><tbody><tr><th>Werk</th><th>Strom</th><th>Eigener Wind, eigene Sonne</th><th>Gas</th></tr><tr><td>Kassel</td><td>11,2 GWh</td><td>46 %</td><td>0,4 GWh</td></tr><tr><td>Leeds</td><td>8,7 GWh</td><td>29 %</td><td>3,1 GWh</td></tr><tr><td>Poznań</td><td>2,9 GWh</td><td>18 %</td><td>1,2 GWh</td></tr></tbody></table>
    <p>Das größte Stück geht an die Prüfstände, das zweite an die Druckluft. Ein Leck, klein wie ein Stecknadelkopf, kostet im Jahr 200 Euro. Wenn Sie eines zischen hören, hängen Sie einen gelben Zettel daran; nach einer Woche ist es zu.</p>`,
  ),

  'Ideas wanted': both(
    `<p>You know your place of work better than anyone. If something could be easier, say so. Last year 217 ideas came true, and 93 of them cost nothing.</p>
    <h2>How it works</h2>
    <ol><li>Write down what bothers you and what would help. Three sentences are plenty.</li><li>Put it into the yellow box, or send it to ideas@halvern.example.</li><li>You hear from us within ten days. If the answer is no, it comes with a reason.</li></ol>
    ${infobox('idea', 'The idea of the month', 'Karl-Heinz Brandt painted the floor where fork-lifts turn. Since then nobody has had to jump aside.')}
    <p>For each idea that saves money you get a tenth of the first year’s savings.</p>`,
    `<p>Sie kennen Ihren Arbeitsplatz besser als alle anderen. Wenn etwas einfacher ginge, sagen Sie es. Im letzten Jahr wurden 217 Ideen umgesetzt, und 93 davon haben nichts gekostet.</p>
    <h2>So geht es</h2>
    <ol><li>Schreiben Sie auf, was Sie stört und was helfen würde. Drei Sätze reichen.</li><li>Ab in den gelben Kasten, oder an ideen@halvern.example.</li><li>Sie hören innerhalb von zehn Tagen von uns. Ist die Antwort Nein, steht der Grund dabei.</li></ol>
    ${infobox('idea', 'Die Idee des Monats', 'Karl-Heinz Brandt hat den Boden bemalt, wo die Stapler wenden. Seitdem musste niemand mehr zur Seite springen.')}
    <p>Für jede Idee, die Geld spart, bekommen Sie ein Zehntel dessen, was sie im ersten Jahr einbringt.</p>`,
  ),

  Visitors: both(
    `<p>Tell the gate who is coming, at best a day before: gate@halvern.example. Your guests then get a badge with their name on it, and a parking space with a plug.</p>
    <ul><li>Pick them up yourself. Nobody likes to wait in a foreign corridor.</li><li>In the halls, guests wear yellow vests and closed shoes. The gate has both.</li><li>Pictures are fine, except in the test centre.</li></ul>
    <p>School classes are welcome every Thursday. Hannah Vogt shows them around, and they may weld.</p>`,
    `<p>Sagen Sie dem Tor, wer kommt, am besten einen Tag vorher: tor@halvern.example. Dann liegt ein Ausweis mit Namen bereit, und es gibt einen Parkplatz mit Steckdose.</p>
    <ul><li>Holen Sie Ihren Besuch selbst ab. Niemand wartet gern in einem fremden Flur.</li><li>In den Hallen trägt der Besuch gelbe Westen und feste Schuhe. Beides gibt es am Tor.</li><li>Fotos sind erlaubt, nur nicht im Prüfzentrum.</li></ul>
    <p>Schulklassen sind jeden Donnerstag willkommen. Hannah Vogt führt sie herum, und sie dürfen schweißen.</p>`,
  ),

  'Lost and found': both(
    `<p>At the gate in Kassel there wait, as of Monday: three umbrellas, a single glove (left, red), a lunch box with a dinosaur on it, and a wedding ring with the date 12 June 1998.</p>
    <p>We keep things for six months. After that they go to the second-hand market, and the money to the children’s home. The ring stays.</p>`,
    `<p>Am Tor in Kassel warten, Stand Montag: drei Regenschirme, ein einzelner Handschuh (links, rot), eine Brotdose mit einem Dinosaurier und ein Ehering mit dem Datum 12. Juni 1998.</p>
    <p>Wir heben die Sachen sechs Monate auf. Danach kommen sie auf den Flohmarkt und das Geld zum Kinderheim. Der Ring bleibt.</p>`,
  ),
};
