/*
 * Turns a compact list of bilingual lines into full post records, with addresses, dates and rights
 * filled in. The lines are fixed when the module loads, while the origin and the current time come
 * in when createPosts runs, so the markup may hold a "{media}" placeholder until then. The place
 * of a line in the list, counted from 1, is its number: the post id, the version in picture
 * addresses and the comment count derive from it. createPost builds one record per line, and
 * createPosts adds the link between a repost and its source, since that needs the whole list.
 * Inserting or moving a line therefore renumbers the posts after it.
 */
import { objectId } from '../ids';
import { CHANNELS, type Channels } from './channels';
import { attachment, film, filmAddress, gallery, posterAddress, streamAddress } from './markup';
import { energyWidget } from './plugins';

/**
 * One picture in three sizes, as pictureValue builds it. The sizes are worked out from the file
 * name and a fixed ratio, not read from the file.
 */
export interface ImageValue {
  /**
   * 1600 by 900, or 800 by 800 for a portrait; its address carries no transformation.
   */
  original: { url: string; width: number; height: number };
  /**
   * 400 wide, so 225 high, or 400 by 400 for a portrait.
   */
  compact: { url: string; width: number; height: number };
  /**
   * 200 wide and 113 high, because 112.5 is rounded up; a portrait is 200 by 200.
   */
  thumb: { url: string; width: number; height: number };
}

/**
 * One language's share of a post. createPost fills it once for each position of a Text, so both
 * languages have the same pictures and film and differ in their words.
 */
interface Localization {
  title: string;
  /**
   * An empty string if the line has no teaser, so readers of a post need not check for undefined.
   */
  teaser: string;
  /**
   * One string of HTML: the body parts in order, then the gallery pictures. It is empty for a line
   * that has neither, as with the posts that are just a picture.
   */
  content: string;
  kicker?: string;
  imageCaption?: string;
  /**
   * Set together with the image and equal to the title in the same language, so there is no
   * alternative text without a picture.
   */
  primaryMediaAltText?: string;
  image?: ImageValue;
  /**
   * Present if the line has a film. Apart from address and title its values are the same for each
   * film, so a line with another film still reports 14 seconds and 960 by 540.
   */
  video?: Record<string, unknown>;
}

/**
 * The record that is handed out. Fields that are not listed here, such as the many "Allowed" and
 * "Enabled" flags, pass through the index signature at the end.
 */
export interface Post {
  id: string;
  entityType: 'post';
  /**
   * The id of the channel that was looked up, not the short key that the line uses.
   */
  channelID: string;
  contentType: string;
  /**
   * Keyed by locale, en_US and de_DE. A line with "only" leaves a single key, so code that reads
   * this must be ready for a missing language.
   */
  contents: Record<string, Localization>;
  layout: Record<string, unknown>;
  /**
   * Optional because a line can take the author away again through "more", as the post with an
   * outside source does.
   */
  authorID?: string;
  /**
   * Comes from "more" alone; createPost has no default for it.
   */
  source?: { type?: string; name?: string; externalLink?: string };
  /**
   * Null marks a draft. Otherwise it is the same ISO time as "updated".
   */
  published: string | null;
  updated: string;
  highlighted: boolean;
  acknowledgingEnabled: boolean;
  comments: { total: number; rights: string[] };
  /**
   * Holds "translate" for a post in one language and is an empty object for the others.
   */
  links: Record<string, { href: string; method: string }>;
  /**
   * Filled in by createPosts, not by createPost, because the id depends on where the other line
   * stands in the list.
   */
  repostId?: string;
  /**
   * Lets "more" carry fields that have no declaration, such as sharingURLs. The price is that the
   * compiler accepts a misspelt key there as well.
   */
  [field: string]: unknown;
}

/**
 * The order matters: localize reads position 0 for en_US and position 1 for de_DE.
 */
type Text = [english: string, german: string];

/**
 * What has to be written down for one post; createPost derives or presets the rest.
 */
export interface PostLine {
  /**
   * A key of the channel table, such as "company". A key that is not in the table makes createPost
   * throw, and with it the whole createPosts call.
   */
  channel: string;
  /**
   * The English title also serves as the key for "reposts". Change it and the lines that refer to
   * it must change too; if two lines share it, the first one is found.
   */
  title: Text;
  teaser?: Text;
  /** Paragraphs, or markup that begins with "<". */
  body?: Text[];
  /**
   * A bare file name. One that begins with "portrait" is treated as square, any other as 16 to 9.
   */
  picture?: string;
  /** Further pictures in the text. */
  gallery?: string[];
  /**
   * A place in the list of people counted from 1, matching the ids that createPeople gives out.
   * Author 2 is the row at index 1, which has the editor role. Reordering the people changes who
   * wrote what.
   */
  author: number;
  /**
   * Counted back from the moment createPosts runs, so the posts keep their age however long ago
   * the list was written.
   */
  hoursAgo: number;
  /** A film in place of the picture, perhaps a stream or one of an outside service. */
  film?: true | { url: string };
  /** The title of the post that this one passes on. */
  reposts?: string;
  /**
   * Makes "published" null; "updated" still gets its time from hoursAgo.
   */
  isDraft?: true;
  /**
   * Spread over the finished record last, so it beats every default of createPost. The merge is
   * shallow: a "comments" or "links" given here replaces the whole object.
   */
  more?: Partial<Post>;
  kicker?: Text;
  /**
   * Copied to imageCaption whether or not the line has a picture.
   */
  caption?: Text;
  /** Written in one language only; the reader may have it translated. */
  only?: 'en_US' | 'de_DE';
}

/**
 * For parts without words of their own, such as a gallery, where both languages show the same
 * markup.
 */
const both = (text: string): Text => [text, text];

/**
 * The order fixes the ids, not the order in time: the second last line is 28 hours old and the one
 * before it 90. A new line at the end still renumbers the older posts that follow. The markup
 * helpers run here, at load time, and links to a channel take their id from the imported CHANNELS,
 * not from the table that createPosts may be given.
 */
const LINES: PostLine[] = [
  {
    channel: 'company',
    title: ['Our Kassel plant now heats itself', 'Unser Werk in Kassel heizt sich jetzt selbst'],
    teaser: [
      'Since Monday the waste heat of the test benches warms all four halls. Gas is needed only on the coldest days.',
      'Seit Montag wärmt die Abwärme der Prüfstände alle vier Hallen. Gas brauchen wir nur noch an den kältesten Tagen.',
    ],
    body: [
      [
        'Every heat pump that leaves Kassel runs for two hours on a test bench first. Until last week the heat it made went out through the roof. Now it flows into a 90,000-litre store below hall 3 and from there into the floor heating.',
        'Jede Wärmepumpe, die Kassel verlässt, läuft zuerst zwei Stunden auf dem Prüfstand. Bis letzte Woche ging die Wärme durchs Dach hinaus. Jetzt fließt sie in einen Speicher mit 90.000 Litern unter Halle 3 und von dort in die Fußbodenheizung.',
      ],
      [
        '<h3>What it saves</h3><ul><li>410,000 cubic metres of gas a year</li><li>820 tonnes of carbon dioxide</li><li>about 340,000 euros</li></ul>',
        '<h3>Was das spart</h3><ul><li>410.000 Kubikmeter Gas im Jahr</li><li>820 Tonnen Kohlendioxid</li><li>rund 340.000 Euro</li></ul>',
      ],
      [energyWidget('Heat from the test benches'), energyWidget('Wärme von den Prüfständen')],
      [
        '“The best part is that nobody has to do anything,” says plant manager Jonas Weidner. “The more we build, the warmer we have it.” Leeds will follow in autumn.',
        '„Das Schönste ist, dass niemand etwas tun muss“, sagt Werksleiter Jonas Weidner. „Je mehr wir bauen, desto wärmer haben wir es.“ Leeds folgt im Herbst.',
      ],
    ],
    picture: 'plant-kassel.jpg',
    caption: [
      'Hall 3 on Monday morning. The pipes under the ceiling carry the heat. Picture: Paolo Ricci',
      'Halle 3 am Montagmorgen. Die Rohre unter der Decke leiten die Wärme weiter. Bild: Paolo Ricci',
    ],
    author: 2,
    hoursAgo: 3,
    more: { highlighted: true },
  },
  {
    channel: 'company',
    kicker: ['Safety', 'Arbeitsschutz'],
    title: ['New rules for working on roofs', 'Neue Regeln für Arbeiten auf dem Dach'],
    teaser: [
      'From 1 February a second person has to be on site whenever somebody works above three metres.',
      'Ab 1. Februar muss eine zweite Person vor Ort sein, sobald jemand über drei Meter Höhe arbeitet.',
    ],
    body: [
      [
        'Last year we had two falls that ended well by luck. We do not want to rely on luck. The rule holds for our own teams and for partners who work in our name.',
        'Im letzten Jahr hatten wir zwei Stürze, die mit Glück gut ausgingen. Auf Glück wollen wir uns nicht verlassen. Die Regel gilt für unsere eigenen Teams und für Partner, die in unserem Namen arbeiten.',
      ],
      [
        'Plan the second person when you book the job. If nobody is free, the job moves. Nobody will ask you why.',
        'Planen Sie die zweite Person gleich bei der Terminvergabe ein. Ist niemand frei, wird der Termin verschoben. Niemand wird Sie fragen, warum.',
      ],
    ],
    picture: 'home-roofs.jpg',
    author: 24,
    hoursAgo: 26,
    more: { acknowledgingEnabled: true },
  },
  {
    channel: 'company',
    title: ['A good year, told in five numbers', 'Ein gutes Jahr, in fünf Zahlen erzählt'],
    teaser: [
      'More pumps, fewer complaints, and the first year in which service was faster than sales.',
      'Mehr Pumpen, weniger Reklamationen, und zum ersten Mal war der Service schneller als der Vertrieb.',
    ],
    body: [
      [
        '<table><tbody><tr><th>Heat pumps delivered</th><td>48,200</td></tr><tr><th>Colleagues</th><td>3,140</td></tr><tr><th>Days until a technician comes</th><td>2.6</td></tr><tr><th>Ideas put into practice</th><td>217</td></tr><tr><th>Complaints per 1,000 pumps</th><td>4</td></tr></tbody></table>',
        '<table><tbody><tr><th>Ausgelieferte Wärmepumpen</th><td>48.200</td></tr><tr><th>Kolleginnen und Kollegen</th><td>3.140</td></tr><tr><th>Tage bis zum Servicetermin</th><td>2,6</td></tr><tr><th>Umgesetzte Ideen</th><td>217</td></tr><tr><th>Reklamationen je 1.000 Pumpen</th><td>4</td></tr></tbody></table>',
      ],
      ['Thank you. All of this is your work.', 'Danke. All das ist Ihre Arbeit.'],
    ],
    picture: 'city-evening.jpg',
    author: 17,
    hoursAgo: 50,
    more: { externalSharingAllowed: true, externalSharingEnabled: true },
  },
  {
    channel: 'company',
    title: ['Leeds gets a second assembly line', 'Leeds bekommt eine zweite Montagelinie'],
    teaser: [
      'Sixty new jobs, a quieter hall, and lifting aids at every station.',
      'Sechzig neue Stellen, eine leisere Halle und Hebehilfen an jedem Platz.',
    ],
    body: [
      [
        'Construction begins in March. The line was planned together with the people who will work on it: they built every station out of cardboard first and moved it around until it felt right.',
        'Baubeginn ist im März. Geplant haben die Linie die Menschen, die daran arbeiten werden: Sie bauten jede Station zuerst aus Pappe und schoben so lange, bis es passte.',
      ],
    ],
    picture: 'plant-leeds.jpg',
    author: 17,
    hoursAgo: 75,
  },
  {
    channel: 'company',
    title: ['Wind from our own park', 'Wind aus dem eigenen Park'],
    teaser: [
      'Five turbines near Malmö now cover a third of the power that our plants need.',
      'Fünf Windräder bei Malmö decken jetzt ein Drittel des Stroms, den unsere Werke brauchen.',
    ],
    body: [
      [
        'Ingrid Solberg has worked on this for six years. “The hardest part was the birds,” she says. The turbines stop by themselves when a white-tailed eagle comes near. <a href="/hashtag/wind">#wind</a>',
        'Ingrid Solberg hat sechs Jahre daran gearbeitet. „Das Schwierigste waren die Vögel“, sagt sie. Die Räder halten von selbst an, wenn ein Seeadler in die Nähe kommt. <a href="/hashtag/wind">#wind</a>',
      ],
    ],
    picture: 'wind-malmo.jpg',
    author: 14,
    hoursAgo: 120,
  },
  {
    channel: 'company',
    title: ['Betriebsversammlung am 14. Januar', 'Betriebsversammlung am 14. Januar'],
    teaser: ['', 'Ab 13 Uhr in Halle 2, für alle Schichten. Wer nicht kommen kann, sieht die Aufzeichnung.'],
    body: [
      [
        '',
        'Auf der Tagesordnung stehen das neue Schichtmodell, die Wahl der Vertrauensleute und Ihre Fragen. Die Frühschicht endet an diesem Tag um 12.45 Uhr.',
      ],
    ],
    author: 19,
    hoursAgo: 140,
    only: 'de_DE',
  },
  {
    channel: 'company',
    kicker: ['Film', 'Film'],
    title: ['Fourteen seconds of wind', 'Vierzehn Sekunden Wind'],
    teaser: [
      'Our park near Malmö, and what it does when an eagle comes by.',
      'Unser Park bei Malmö, und was er tut, wenn ein Adler vorbeikommt.',
    ],
    body: [
      [
        'Filmed by Ingrid Solberg from the service road, with one hand on her hat.',
        'Gefilmt von Ingrid Solberg vom Wartungsweg aus, eine Hand am Hut.',
      ],
    ],
    film: true,
    author: 14,
    hoursAgo: 96,
  },
  {
    channel: 'product',
    title: ['Bleeding a circuit in four minutes', 'Ein Heizkreis, in vier Minuten entlüftet'],
    teaser: [
      'A lesson from our training partner, for everyone who goes out to customers.',
      'Eine Lektion unseres Schulungspartners für alle, die zu Kunden fahren.',
    ],
    body: [
      [
        'Watch it before your next visit. Most calls in autumn are about air in the pipes.',
        'Sehen Sie sie vor dem nächsten Termin an. Im Herbst geht es meistens um Luft in den Rohren.',
      ],
    ],
    film: { url: 'https://films.training.example/watch/bleeding' },
    author: 18,
    hoursAgo: 64,
  },
  {
    channel: 'company',
    title: ['Sing with the colleagues in Leeds', 'Singen mit den Leuten aus Leeds'],
    teaser: [
      'The choir is looking for voices, also by video link from Kassel.',
      'Der Chor sucht Stimmen, auch per Video aus Kassel.',
    ],
    body: [['No need to read music.', 'Noten lesen muss niemand.']],
    author: 13,
    hoursAgo: 27,
    reposts: 'Choir practice',
  },
  {
    channel: 'company',
    title: ['The new canteen, first sketches', 'Die neue Kantine, erste Skizzen'],
    teaser: ['Not yet approved.', 'Noch nicht freigegeben.'],
    picture: 'table-canteen.jpg',
    author: 2,
    hoursAgo: 1,
    isDraft: true,
  },
  {
    channel: 'product',
    title: ['A day on the test bench', 'Ein Tag auf dem Prüfstand'],
    teaser: [
      'Every pump runs for two hours before it leaves the plant. Come along, with pictures, a film and a podcast.',
      'Jede Pumpe läuft zwei Stunden, bevor sie das Werk verlässt. Kommen Sie mit: mit Bildern, Film und Podcast.',
    ],
    body: [
      [
        'Paolo Ricci starts his shift at six. By then the first forty pumps are already connected.',
        'Paolo Ricci beginnt um sechs. Dann sind die ersten vierzig Pumpen schon angeschlossen.',
      ],
      both(
        gallery('thumbnails', ['plant-bench.jpg', 'plant-gauge.jpg', 'team-shift.jpg', 'plant-store.jpg']),
      ),
      [
        '<h3>What is measured</h3><table><tbody><tr><th>Value</th><th>Limit</th></tr><tr><td>Noise at 3 m</td><td>30 dB</td></tr><tr><td>Leakage a year</td><td>2 g</td></tr><tr><td>Start-up time</td><td>90 s</td></tr></tbody></table>',
        '<h3>Was gemessen wird</h3><table><tbody><tr><th>Wert</th><th>Grenze</th></tr><tr><td>Lärm in 3 m</td><td>30 dB</td></tr><tr><td>Leckage im Jahr</td><td>2 g</td></tr><tr><td>Anlaufzeit</td><td>90 s</td></tr></tbody></table>',
      ],
      [film('The fans start'), film('Die Lüfter laufen an')],
      both(gallery('slideshow', ['home-first.jpg', 'home-second.jpg', 'home-third.jpg'])),
      [
        attachment('podcast.mp3', 'How a pump should sound'),
        attachment('podcast.mp3', 'So klingt eine gute Pumpe'),
      ],
      [attachment('shift-plan.pdf', 'Shift plan'), attachment('shift-plan.pdf', 'Schichtplan')],
      [
        `More about the sound: <a href="/content/news/archive/${CHANNELS.product?.id}/articles/0">older product news</a> and the <a href="https://acoustics.example/">Acoustics Society</a>.`,
        `Mehr über den Klang: <a href="/content/news/archive/${CHANNELS.product?.id}/articles/0">ältere Produktmeldungen</a> und die <a href="https://acoustics.example/">Akustische Gesellschaft</a>.`,
      ],
    ],
    picture: 'plant-bench.jpg',
    author: 15,
    hoursAgo: 52,
  },
  {
    channel: 'workshop',
    title: ['Listen to hall 3', 'Hören Sie Halle 3'],
    body: [
      ['The new fans are running.', 'Die neuen Lüfter laufen.'],
      [film('New fans in hall 3'), film('Neue Lüfter in Halle 3')],
    ],
    author: 5,
    hoursAgo: 33,
  },
  {
    channel: 'product',
    title: ['The quietest pump we have ever built', 'Die leiseste Pumpe, die wir je gebaut haben'],
    teaser: [
      'The H7 hums at 28 decibels: a whisper, heard from three metres away.',
      'Die H7 summt mit 28 Dezibel: ein Flüstern aus drei Metern Entfernung.',
    ],
    body: [
      [
        'Priya Raman and her team looked at owls. Their feathers have a soft fringe that breaks up the noise of the air, and the new fan blades have one too.',
        'Priya Raman und ihr Team haben sich Eulen angesehen. Deren Federn haben einen weichen Saum, der das Rauschen der Luft bricht. Die neuen Lüfterflügel haben ihn auch.',
      ],
      [
        'Orders open on 1 March. Service training begins two weeks earlier.',
        'Bestellt werden kann ab 1. März. Die Serviceschulungen beginnen zwei Wochen vorher.',
      ],
    ],
    picture: 'home-quiet.jpg',
    author: 7,
    hoursAgo: 30,
  },
  {
    channel: 'product',
    title: ['Firmware 5.2 mends the night mode', 'Firmware 5.2 repariert den Nachtmodus'],
    teaser: [
      'Pumps that woke up at three in the morning now sleep through.',
      'Pumpen, die um drei Uhr nachts aufwachten, schlafen jetzt durch.',
    ],
    body: [
      [
        'The update installs itself within a week. If a customer calls earlier, start it from the service app: Devices, the pump, Update.',
        'Das Update installiert sich innerhalb einer Woche selbst. Ruft jemand früher an, starten Sie es in der Service-App: Geräte, die Pumpe, Aktualisieren.',
      ],
    ],
    picture: 'hills-night.jpg',
    author: 18,
    hoursAgo: 98,
  },
  {
    channel: 'product',
    title: ['Test winner for the third time', 'Zum dritten Mal Testsieger'],
    teaser: [
      'Consumer testers praised the short installation and the clear display.',
      'Die Tester lobten den schnellen Einbau und die klare Anzeige.',
    ],
    body: [['The full report is in the sales folder.', 'Der ganze Bericht liegt im Vertriebsordner.']],
    picture: 'home-test.jpg',
    author: 6,
    hoursAgo: 200,
    more: {
      source: { name: 'Home & Energy', externalLink: 'https://magazine.example/heat-pumps' },
      authorID: undefined,
      externalSharingAllowed: true,
      externalSharingEnabled: true,
      sharingURLs: { default: 'https://magazine.example/heat-pumps' },
    },
  },
  {
    channel: 'people',
    title: ['Forty years, one workshop', 'Vierzig Jahre, eine Werkstatt'],
    teaser: [
      'Karl-Heinz Brandt has moved two million parts. On Friday he parks his fork-lift for the last time.',
      'Karl-Heinz Brandt hat zwei Millionen Teile bewegt. Am Freitag parkt er seinen Stapler zum letzten Mal.',
    ],
    body: [
      [
        'He began in 1986, when the store was a single shelf. “I know every bump in this floor,” he says. Come and say goodbye: Friday, 2 p.m., gate 4. There will be cake.',
        'Er fing 1986 an, als das Lager noch ein einziges Regal war. „Ich kenne jede Bodenwelle“, sagt er. Kommen Sie zum Abschied: Freitag, 14 Uhr, Tor 4. Es gibt Kuchen.',
      ],
    ],
    picture: 'portrait-8.jpg',
    author: 9,
    hoursAgo: 20,
  },
  {
    channel: 'people',
    title: ['Welcome, all 31 of you', 'Willkommen, alle 31'],
    teaser: ['Our new colleagues of January.', 'Unsere neuen Kolleginnen und Kollegen im Januar.'],
    body: [
      [
        'Say hello when you meet them in the canteen.',
        'Sagen Sie Hallo, wenn Sie sie in der Kantine treffen.',
      ],
    ],
    picture: 'team-new.jpg',
    author: 11,
    hoursAgo: 60,
  },
  {
    channel: 'people',
    title: ['Hannah wins the national apprentice award', 'Hannah gewinnt den Bundespreis der Auszubildenden'],
    teaser: ['With a robot that sorts screws.', 'Mit einem Roboter, der Schrauben sortiert.'],
    body: [
      [
        'It reads the thread with a camera and never mixes up M5 and M6. The store in Kassel has already asked for two.',
        'Er liest das Gewinde mit einer Kamera und verwechselt nie M5 und M6. Das Lager in Kassel hat schon zwei bestellt.',
      ],
    ],
    picture: 'portrait-12.jpg',
    author: 9,
    hoursAgo: 170,
  },
  {
    channel: 'workshop',
    title: ['Hall 2 is open again', 'Halle 2 ist wieder offen'],
    body: [
      [
        'The new floor is dry. Please keep the yellow lines free for the fork-lifts.',
        'Der neue Boden ist trocken. Bitte die gelben Linien für die Stapler freihalten.',
      ],
    ],
    gallery: ['plant-floor.jpg', 'plant-lines.jpg', 'team-opening.jpg'],
    author: 4,
    hoursAgo: 5,
  },
  {
    channel: 'workshop',
    title: ['Summer party', 'Sommerfest'],
    body: [
      [
        'Ten pictures, one evening. Thank you all for coming!',
        'Zehn Bilder, ein Abend. Danke, dass Sie alle da waren!',
      ],
    ],
    gallery: [
      'team-party.jpg',
      'table-party.jpg',
      'hills-party.jpg',
      'city-party.jpg',
      'team-band.jpg',
      'home-party.jpg',
      'table-cake.jpg',
      'wind-party.jpg',
      'team-dance.jpg',
      'hills-sunset.jpg',
    ],
    author: 2,
    hoursAgo: 44,
  },
  {
    channel: 'workshop',
    title: ['Lift in building C', 'Aufzug in Gebäude C'],
    body: [
      [
        'Out of service until Wednesday. The goods lift may be used.',
        'Bis Mittwoch außer Betrieb. Der Lastenaufzug darf benutzt werden.',
      ],
    ],
    author: 20,
    hoursAgo: 9,
  },
  {
    channel: 'workshop',
    title: ['Shift plan for February', 'Schichtplan für Februar'],
    body: [
      [
        'The plan is final. Swaps until 20 January with your shift lead.',
        'Der Plan steht. Tausch bis 20. Januar über die Schichtleitung.',
      ],
      [attachment('shift-plan.pdf', 'Shift plan'), attachment('shift-plan.pdf', 'Schichtplan')],
    ],
    author: 10,
    hoursAgo: 72,
  },
  {
    channel: 'pictures',
    title: ['Fog over the test field', 'Nebel über dem Testfeld'],
    picture: 'hills-fog.jpg',
    author: 15,
    hoursAgo: 12,
  },
  {
    channel: 'pictures',
    title: ['Lunch is ready', 'Das Essen ist fertig'],
    picture: 'table-lunch.jpg',
    author: 22,
    hoursAgo: 36,
  },
  {
    channel: 'pictures',
    title: ['The view from the new office in Lille', 'Der Blick aus dem neuen Büro in Lille'],
    picture: 'city-lille.jpg',
    author: 11,
    hoursAgo: 110,
  },
  {
    channel: 'kassel',
    title: ['The canteen cooks with less salt', 'Die Kantine kocht mit weniger Salz'],
    teaser: ['And with more herbs, from the roof of hall 1.', 'Und mit mehr Kräutern, vom Dach der Halle 1.'],
    body: [
      [
        'Lukas Fink asks for your verdict until the end of the month.',
        'Lukas Fink bittet bis Monatsende um Ihr Urteil.',
      ],
    ],
    picture: 'table-herbs.jpg',
    author: 22,
    hoursAgo: 15,
  },
  {
    channel: 'kassel',
    title: ['Road works at gate 1', 'Bauarbeiten an Tor 1'],
    teaser: ['Please use gate 3 until Easter.', 'Bitte bis Ostern Tor 3 benutzen.'],
    body: [['The bus stops in front of gate 3 as well.', 'Auch der Bus hält vor Tor 3.']],
    picture: 'city-road.jpg',
    author: 4,
    hoursAgo: 90,
  },
  {
    channel: 'leeds',
    title: ['Choir practice', 'Chorprobe'],
    body: [
      [
        'Thursday, 5 p.m., old reception. Beginners are welcome.',
        'Donnerstag, 17 Uhr, alter Empfang. Auch zum Ausprobieren.',
      ],
    ],
    gallery: ['team-choir.jpg'],
    author: 13,
    hoursAgo: 28,
  },
  {
    channel: 'company',
    title: ['Live from the wind park', 'Live aus dem Windpark'],
    teaser: [
      'A camera now looks after the turbines, day and night.',
      'Eine Kamera sieht jetzt nach den Windrädern, Tag und Nacht.',
    ],
    body: [
      [
        'Ingrid Solberg takes a look before she drives out. In fog she stays at her desk.',
        'Ingrid Solberg wirft einen Blick darauf, bevor sie hinausfährt. Bei Nebel bleibt sie am Schreibtisch.',
      ],
    ],
    film: { url: streamAddress() },
    author: 14,
    hoursAgo: 132,
  },
];

/** Older posts that fill the feeds, so that there is something to scroll. */
const OLDER = (
  [
    ['Quality week', 'Qualitätswoche'],
    ['Blood donation day', 'Blutspendetag'],
    ['New bike racks', 'Neue Fahrradständer'],
    ['Trade fair in Frankfurt', 'Messe in Frankfurt'],
    ['First aid course', 'Erste-Hilfe-Kurs'],
    ['Energy report', 'Energiebericht'],
    ['Tree planting', 'Bäume pflanzen'],
    ['Summer hours', 'Sommerzeiten'],
  ] as Text[]
).flatMap(([english, german], index): PostLine[] =>
  [0, 1, 2].map((year) => ({
    channel: ['company', 'product', 'kassel'][year] as string,
    title: [`${english} ${2026 - year}`, `${german} ${2026 - year}`],
    teaser: [
      'A look back, with the people who made it happen.',
      'Ein Rückblick mit den Menschen, die es möglich gemacht haben.',
    ],
    body: [['Thank you to everyone who took part.', 'Danke an alle, die dabei waren.']],
    picture: `archive-${index}-${year}.jpg`,
    author: 1 + ((index * 3 + year) % 24),
    hoursAgo: 400 + year * 8700 + index * 700,
  })),
);

/**
 * Returns the posts in list order, unsorted by date. The defaults give 29 written lines and 24
 * older ones, numbered 1 to 53. Another list starts again at 1, so its posts share ids with these.
 * Dates are computed on each call, so two calls give the same ids but different times.
 */
export function createPosts(origin: string, lines = [...LINES, ...OLDER], channels = CHANNELS): Post[] {
  // Searches the list that was passed in, so a repost and its source have to be in the same list.
  // "Choir practice" stands at index 27 and gives number 28, the same number that its own post
  // receives below. A title that is not found gives -1 and so number 0, which no post in the list
  // has.
  const idOf = (title: string) => objectId('post', lines.findIndex((line) => line.title[0] === title) + 1);
  // Adding 1 here must stay in step with idOf, or reposts would point at a neighbour. The repostId
  // is spread after the post and so wins over one from "more"; without "reposts" the key is
  // absent.
  return lines.map((line, index) => ({
    ...createPost(origin, line, index + 1, channels),
    ...(line.reposts && { repostId: idOf(line.reposts) }),
  }));
}

/**
 * Works without looking at the file: the sizes follow from its name, and the number goes into the
 * version part of the address. File plant-kassel.jpg with number 1 gets v1700001001, and its
 * compact address ends in c_limit,w_400/v1700001001/plant-kassel.jpg.
 */
export function pictureValue(origin: string, file: string, number: number): ImageValue {
  const square = file.startsWith('portrait');
  // A transformation has to bring its own trailing slash, since it is put directly before the
  // version. The empty one for the original then leaves no double slash.
  const address = (transformation: string) =>
    `${origin}/api/media/halvern/image/upload/${transformation}v${1700001000 + number}/${file}`;
  // Rounding keeps the height whole: 1600 gives 900 and 400 gives 225, but 200 gives 112.5 and
  // becomes 113.
  const size = (width: number) => ({ width, height: square ? width : Math.round((width * 9) / 16) });
  return {
    original: { url: address(''), ...size(square ? 800 : 1600) },
    compact: { url: address('c_limit,w_400/'), ...size(400) },
    thumb: { url: address('c_limit,w_200/'), ...size(200) },
  };
}

/**
 * Expects a number counted from 1. It finds the channel, writes both languages, drops one if the
 * line asks for that, and lays "more" over the defaults.
 */
function createPost(origin: string, line: PostLine, number: number, channels: Channels): Post {
  const channel = channels[line.channel];
  // Stops at a mistyped channel key at once, with the key in the message, before any of the
  // channel's fields are read.
  if (!channel) throw new Error(`No channel "${line.channel}"`);
  const id = objectId('post', number);
  // An hour has 3,600,000 milliseconds, so hoursAgo 3 goes back 10,800,000. The clock is read anew
  // for each post.
  const moment = new Date(Date.now() - line.hoursAgo * 3_600_000).toISOString();
  // Puts the origin into markup and film addresses that were written before it was known. Text
  // without the placeholder comes back unchanged. Plain paragraphs do not pass through here, so a
  // "{media}" in one of them would stay as it is.
  const withHost = (markup: string) => markup.replaceAll('{media}', `${origin}/api/media/halvern`);
  // The first character decides how a body part is treated: with "<" it goes in as it stands,
  // otherwise it is wrapped in a paragraph. Wrapped text is not escaped, which is why a sentence
  // may contain a link, and a leading space would turn markup into a paragraph. Gallery pictures
  // are numbered number * 10 + i: the ten of post 20 get 200 to 209, and an eleventh would share
  // 210 with the first of post 21.
  const localize = (position: 0 | 1): Localization => ({
    title: line.title[position],
    teaser: line.teaser?.[position] ?? '',
    content: [
      ...(line.body ?? []).map((part) =>
        part[position].startsWith('<') ? withHost(part[position]) : `<p>${part[position]}</p>`,
      ),
      ...(line.gallery ?? []).map((file, i) => imageMarkup(pictureValue(origin, file, number * 10 + i))),
    ].join(''),
    kicker: line.kicker?.[position],
    imageCaption: line.caption?.[position],
    ...(line.picture && {
      image: pictureValue(origin, line.picture, number),
      primaryMediaAltText: line.title[position],
    }),
    ...(line.film && {
      video: {
        url: withHost(line.film === true ? filmAddress() : line.film.url),
        thumbnail: { url: withHost(posterAddress()) },
        title: line.title[position],
        format: 'webm',
        duration: 14,
        width: 960,
        height: 540,
        size: 109_621,
        publicId: 'wind-film',
      },
    }),
  });
  // Both languages are built first, even for a line with "only", whose other half may hold empty
  // strings.
  const contents: Post['contents'] = { en_US: localize(0), de_DE: localize(1) };
  // Removes the language that was not written: "de_DE" deletes en_US. Readers then find no entry
  // instead of an empty one, and the translate link below is offered for the same lines.
  if (line.only) delete contents[line.only === 'en_US' ? 'de_DE' : 'en_US'];
  // The order of the spread matters: "more" comes last so that the first line can set highlighted
  // to true over the false here. An authorID of undefined also overrides the computed one, and
  // JSON.stringify then leaves the key out. The comment total is made up from the number and stays
  // between 0 and 4: post 1 gets 7 % 5 = 2, post 5 gets 0.
  return {
    id,
    entityType: 'post',
    channelID: channel.id,
    contentType: channel.contentType,
    contents,
    layout: {},
    authorID: objectId('user', line.author),
    published: line.isDraft ? null : moment,
    updated: moment,
    highlighted: false,
    highlightingAllowed: true,
    acknowledgingAllowed: true,
    acknowledgingEnabled: false,
    comments: { total: (number * 7) % 5, rights: ['CREATE'] },
    commentingAllowed: true,
    commentingEnabled: true,
    likingAllowed: true,
    likingEnabled: true,
    sharingAllowed: true,
    sharingEnabled: true,
    internalSharingAllowed: true,
    internalSharingEnabled: true,
    externalSharingAllowed: false,
    externalSharingEnabled: false,
    links: line.only ? { translate: { href: `${origin}/api/posts/${id}/translate`, method: 'POST' } } : {},
    ...line.more,
  };
}

/**
 * Used for gallery pictures, which become part of the content; the main picture travels as an
 * ImageValue instead. Width and height let a browser reserve the space before the file arrives,
 * and the empty alt marks the picture as decoration for screen readers.
 */
function imageMarkup({ original }: ImageValue): string {
  return `<p><img src="${original.url}" width="${original.width}" height="${original.height}" alt=""></p>`;
}
