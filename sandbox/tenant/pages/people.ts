/*
 * Holds the pages about the people of the company as ready markup, keyed by page name. Most pages
 * hand an English and a German text to both, while one spells out its languages itself. The
 * templates call helpers such as gallery, accordion and picture as they are evaluated, which
 * happens once, when the module loads. Nothing is computed from shared data, so every fact stands
 * in the text of each language separately.
 */
import { gallery } from '../markup';
import { accordion, both, button, type PageTexts, panel, picture } from './text';

/**
 * Calls of both take the English text first and the German one second; swapping them would put
 * each text under the wrong language. 'Works council' is written out because there the German text
 * is the content and the English one its translation. A change of fact has to be made in both
 * texts, in the notation of each: 3,140 people in English are 3.140 in German. File names given to
 * gallery and picture stay the same across languages, while captions and button labels are
 * translated. Other pages refer to a key by name, as {page:Learning} does on the sports club page,
 * so renaming one means changing those marks too.
 */
export const peoplePages: PageTexts = {
  Organisation: both(
    `<p>3,140 people at five places. Three levels lie between the line and George Whitfield, and his door has no lock.</p>
    <table><tbody><tr><th>What</th><th>Who</th><th>Where</th></tr><tr><td>Management</td><td>George Whitfield</td><td>Leeds</td></tr><tr><td>People</td><td>Sofia Lindqvist</td><td>Malmö</td></tr><tr><td>Production</td><td>Jonas Weidner</td><td>Kassel</td></tr><tr><td>Engineering</td><td>Priya Raman</td><td>Leeds</td></tr><tr><td>Digital workplace</td><td>Mira Santos</td><td>Kassel</td></tr><tr><td>Sustainability</td><td>Ingrid Solberg</td><td>Malmö</td></tr></tbody></table>
    <p>On the first Monday of the month anyone may ask the management anything, at 11 in the canteen and on screen. Questions can be sent in without a name.</p>`,
    `<p>3.140 Menschen an fünf Orten. Zwischen dem Band und George Whitfield liegen drei Stufen, und seine Tür hat kein Schloss.</p>
    <table><tbody><tr><th>Was</th><th>Wer</th><th>Wo</th></tr><tr><td>Vorstand</td><td>George Whitfield</td><td>Leeds</td></tr><tr><td>Personal</td><td>Sofia Lindqvist</td><td>Malmö</td></tr><tr><td>Produktion</td><td>Jonas Weidner</td><td>Kassel</td></tr><tr><td>Entwicklung</td><td>Priya Raman</td><td>Leeds</td></tr><tr><td>Digitaler Arbeitsplatz</td><td>Mira Santos</td><td>Kassel</td></tr><tr><td>Nachhaltigkeit</td><td>Ingrid Solberg</td><td>Malmö</td></tr></tbody></table>
    <p>Am ersten Montag im Monat dürfen alle den Vorstand alles fragen, um 11 Uhr in der Kantine und am Bildschirm. Fragen können Sie auch ohne Namen einreichen.</p>`,
  ),

  'Works council': {
    contents: {
      de_DE: `<p>Wir sind elf Kolleginnen und Kollegen, die Sie gewählt haben. Kommen Sie vorbei, bevor aus einem Ärger ein Streit wird. Was Sie uns sagen, bleibt bei uns.</p>
      <h2>Sprechstunde</h2>
      <p>Dienstags von 13 bis 15 Uhr im Büro neben der Kantine, und für die Nachtschicht am letzten Donnerstag im Monat ab 22 Uhr. Am Telefon: Beate Krüger, 5550 118.</p>
      <h2>Woran wir gerade arbeiten</h2>
      <ul><li>ein Schichtmodell mit vier Tagen, das im Frühjahr in Halle 2 ausprobiert wird</li><li>Ruheräume für die Nachtschicht</li><li>die Frage, wer Kameras im Lager auswerten darf (unsere Antwort: niemand allein)</li></ul>
      <h2>Was Ihnen zusteht</h2>
      <p>30 Tage Urlaub, zwei freie Tage für einen Umzug, einer für jedes kranke Kind mehr, als das Gesetz verlangt. Wer nach langer Krankheit zurückkommt, fängt mit halben Tagen an und bekommt ganze bezahlt.</p>`,
    },
    translation: {
      en_US: `<p>We are eleven colleagues whom you have elected. Come by before an annoyance becomes a quarrel. What you tell us stays with us.</p>
      <h2>Office hours</h2>
      <p>Tuesdays from 1 to 3 p.m. in the office next to the canteen, and for the night shift on the last Thursday of the month from 10 p.m. on. By phone: Beate Krüger, 5550 118.</p>
      <h2>What we are working on</h2>
      <ul><li>a shift model with four days, which will be tried out in hall 2 in spring</li><li>quiet rooms for the night shift</li><li>the question of who may look at the cameras in the warehouse (our answer: nobody alone)</li></ul>
      <h2>What you are entitled to</h2>
      <p>30 days of holiday, two days off for moving house, and one more for each sick child than the law asks for. Those who return after a long illness begin with half days and are paid whole ones.</p>`,
    },
  },

  Apprentices: both(
    `${gallery('thumbnails', ['team-workshop.jpg', 'plant-training.jpg', 'team-lunch.jpg'])}
    <p>64 young people learn a trade with us: mechatronics, refrigeration, logistics, office and kitchen. Eight out of ten stay.</p>
    <h2>Your first year</h2>
    <ul><li>September: two weeks of getting to know everybody, with a night in the mountains</li><li>October to June: the training workshop, and school on two days</li><li>July: your first customer, together with somebody who has done it a thousand times</li></ul>
    <p>Do you know somebody who would fit in? Hannah Vogt answers their questions, at eye level and by voice message.</p>`,
    `${gallery('thumbnails', ['team-workshop.jpg', 'plant-training.jpg', 'team-lunch.jpg'])}
    <p>64 junge Menschen lernen bei uns einen Beruf: Mechatronik, Kältetechnik, Logistik, Büro und Küche. Acht von zehn bleiben.</p>
    <h2>Das erste Jahr</h2>
    <ul><li>September: zwei Wochen Kennenlernen, mit einer Nacht in den Bergen</li><li>Oktober bis Juni: die Lehrwerkstatt und an zwei Tagen Schule</li><li>Juli: der erste Kunde, zusammen mit jemandem, der es tausendmal getan hat</li></ul>
    <p>Sie kennen jemanden, der zu uns passt? Hannah Vogt beantwortet Fragen, auf Augenhöhe und per Sprachnachricht.</p>`,
  ),

  Learning: both(
    `<p>Five days a year belong to your learning. What you learn is up to you, as long as you can say in one sentence what it is good for.</p>
    ${accordion(
      panel(
        'Languages',
        '<p>German, English, Polish and French, each Wednesday at 4 p.m. Beginners sit with beginners.</p>',
      ),
      panel(
        'Technology',
        '<p>Refrigerant card, electrical safety, welding. The training workshop in Kassel lends you the tools.</p>',
      ),
      panel(
        'Leading',
        '<p>Before you lead a team for the first time, you accompany somebody else for a month.</p>',
      ),
    )}
    <p>Longer plans, such as a master’s certificate? We pay half of it at once, and the other half when you have passed.</p>`,
    `<p>Fünf Tage im Jahr gehören Ihrem Lernen. Was Sie lernen, entscheiden Sie, solange Sie in einem Satz sagen können, wozu es gut ist.</p>
    ${accordion(
      panel(
        'Sprachen',
        '<p>Deutsch, Englisch, Polnisch und Französisch, jeden Mittwoch um 16 Uhr. Wer anfängt, sitzt bei denen, die auch anfangen.</p>',
      ),
      panel(
        'Technik',
        '<p>Kältemittelschein, elektrische Sicherheit, Schweißen. Die Lehrwerkstatt in Kassel leiht Ihnen das Werkzeug.</p>',
      ),
      panel(
        'Führen',
        '<p>Bevor Sie zum ersten Mal ein Team leiten, begleiten Sie einen Monat lang jemand anderen.</p>',
      ),
    )}
    <p>Längere Pläne, etwa der Meisterbrief? Die Hälfte zahlen wir sofort, die andere, wenn Sie bestanden haben.</p>`,
  ),

  'Open positions': both(
    `${picture('team-kassel.jpg', 'Colleagues in front of hall 3')}
    <p>Positions are shown here for two weeks before the rest of the world sees them. If you recommend somebody who stays, we thank you with 1,000 euros.</p>
    <table><tbody><tr><th>Position</th><th>Where</th><th>Since</th></tr><tr><td>Service technician</td><td>Kassel, Göttingen</td><td>4 January</td></tr><tr><td>Assembly, second line (60 positions)</td><td>Leeds</td><td>4 January</td></tr><tr><td>Firmware developer</td><td>Leeds or at home</td><td>28 December</td></tr><tr><td>Cook, early shift</td><td>Kassel</td><td>21 December</td></tr></tbody></table>
    ${button('Write to Élodie Caron', 'mailto:elodie.caron@halvern.example')}`,
    `${picture('team-kassel.jpg', 'Kolleginnen und Kollegen vor Halle 3')}
    <p>Stellen stehen hier zwei Wochen, bevor der Rest der Welt sie sieht. Wenn Sie jemanden empfehlen, der bleibt, danken wir Ihnen mit 1.000 Euro.</p>
    <table><tbody><tr><th>Stelle</th><th>Wo</th><th>Seit</th></tr><tr><td>Servicetechnik</td><td>Kassel, Göttingen</td><td>4. Januar</td></tr><tr><td>Montage, zweite Linie (60 Stellen)</td><td>Leeds</td><td>4. Januar</td></tr><tr><td>Firmware-Entwicklung</td><td>Leeds oder zu Hause</td><td>28. Dezember</td></tr><tr><td>Küche, Frühschicht</td><td>Kassel</td><td>21. Dezember</td></tr></tbody></table>
    ${button('Élodie Caron schreiben', 'mailto:elodie.caron@halvern.example')}`,
  ),
};
