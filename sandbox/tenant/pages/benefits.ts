import { widget } from '../markup';
import { accordion, both, infobox, type PageTexts, panel, picture } from './text';

/** What Halvern adds to the pay. "Heat pumps for staff" was made with the content designer and stands apart. */
export const benefitPages: PageTexts = {
  Pension: both(
    `<p>For each euro that you put aside, Halvern adds fifty cents, up to 300 euros a month. It works from your first day on, and part-time, too.</p>
    <table><tbody><tr><th>You save</th><th>We add</th><th>After 30 years, at 3%</th></tr><tr><td>50 €</td><td>25 €</td><td>43,700 €</td></tr><tr><td>100 €</td><td>50 €</td><td>87,400 €</td></tr><tr><td>200 €</td><td>100 €</td><td>174,800 €</td></tr></tbody></table>
    ${infobox('info', 'Once a year', 'You may change the sum each January. Until the 31st a short e-mail to Noor Haddad is enough.')}
    <p>If you leave, the money is yours, ours included.</p>
    <h2>What goes into it</h2>
    ${widget('UserPayslips', '')}`,
    `<p>Für jeden Euro, den Sie zurücklegen, gibt Halvern fünfzig Cent dazu, bis 300 Euro im Monat. Das gilt ab dem ersten Tag und auch in Teilzeit.</p>
    <table><tbody><tr><th>Sie sparen</th><th>Wir geben dazu</th><th>Nach 30 Jahren, bei 3 %</th></tr><tr><td>50 €</td><td>25 €</td><td>43.700 €</td></tr><tr><td>100 €</td><td>50 €</td><td>87.400 €</td></tr><tr><td>200 €</td><td>100 €</td><td>174.800 €</td></tr></tbody></table>
    ${infobox('info', 'Einmal im Jahr', 'Jeden Januar können Sie den Betrag ändern. Bis zum 31. genügt eine kurze E-Mail an Noor Haddad.')}
    <p>Wenn Sie gehen, gehört das Geld Ihnen, auch unseres.</p>
    <h2>Was hineinfließt</h2>
    ${widget('UserPayslips', '')}`,
  ),

  Payslips: both(
    `${widget('UserPayslips', '')}
    <p>A new payslip comes on the 27th. Something is wrong with your pay, or you need a payslip on paper for the bank? Write to Noor Haddad, or call 5550 125.</p>`,
    `${widget('UserPayslips', '')}
    <p>Die neue Lohnabrechnung kommt am 27. Stimmt etwas mit dem Lohn nicht, oder braucht die Bank eine Entgeltabrechnung auf Papier? Schreiben Sie Noor Haddad, oder rufen Sie 5550 125 an.</p>`,
  ),

  'Bike leasing': both(
    `${picture('hills-bicycles.jpg', 'The cycle path to the Kassel plant')}
    <p>Choose a bicycle in any shop, ride it for three years, and keep it for a sixth of its price. The rate goes off your gross pay, so that it costs you a third less.</p>
    ${accordion(
      panel('May my partner have one, too?', '<p>Yes. Two bicycles for each colleague.</p>'),
      panel(
        'What if it is stolen?',
        '<p>It is insured, also against theft. Lock it to something that does not move.</p>',
      ),
      panel(
        'And cargo bikes?',
        '<p>Up to 7,000 euros. There are twelve covered places for them at gate 2.</p>',
      ),
    )}
    <p>Showers and lockers are below hall 1. 412 of us come by bike; in June there is breakfast for all of them.</p>`,
    `${picture('hills-bicycles.jpg', 'Der Radweg zum Werk Kassel')}
    <p>Suchen Sie sich in irgendeinem Laden ein Fahrrad aus, fahren Sie es drei Jahre, und behalten Sie es für ein Sechstel des Preises. Die Rate geht vom Bruttogehalt ab; so zahlen Sie ein Drittel weniger.</p>
    ${accordion(
      panel('Darf mein Partner auch eins haben?', '<p>Ja. Zwei Fahrräder je Kollegin oder Kollege.</p>'),
      panel(
        'Und wenn es gestohlen wird?',
        '<p>Es ist versichert, auch gegen Diebstahl. Schließen Sie es an etwas an, das sich nicht bewegt.</p>',
      ),
      panel('Und Lastenräder?', '<p>Bis 7.000 Euro. An Tor 2 gibt es zwölf überdachte Plätze dafür.</p>'),
    )}
    <p>Duschen und Spinde sind unter Halle 1. 412 von uns kommen mit dem Rad; im Juni gibt es für alle ein Frühstück.</p>`,
  ),

  Health: both(
    `<p>Fatima Zahra El Idrissi and her team are there for you, not for the company. She tells nobody what you tell her.</p>
    <ul><li>Flu vaccination: each Wednesday in October, in the canteen</li><li>Backs: ten minutes a day at the line, and a course on Mondays</li><li>Eyes: glasses for screen work, paid by us</li><li>Soul: eight hours with a therapist, without a waiting list and without a reason</li></ul>
    <p>By phone 5550 123, also at night. If it cannot wait, it is <a href="{page:Safety}">112 first</a>.</p>`,
    `<p>Fatima Zahra El Idrissi und ihr Team sind für Sie da, nicht für die Firma. Was Sie ihr sagen, sagt sie niemandem.</p>
    <ul><li>Grippeimpfung: jeden Mittwoch im Oktober, in der Kantine</li><li>Rücken: zehn Minuten am Tag am Band und montags ein Kurs</li><li>Augen: die Brille für den Bildschirm zahlen wir</li><li>Seele: acht Stunden Therapie, ohne Warteliste und ohne Begründung</li></ul>
    <p>Am Telefon 5550 123, auch nachts. Kann es nicht warten, gilt <a href="{page:Safety}">zuerst die 112</a>.</p>`,
  ),

  'Canteen menu': both(
    `<p>Warm food from 11:30 to 14:00, and for the night shift from 23:00 to 1:00. Each dish costs 3.90 euros, soup and bread 1.50.</p>
    <table><tbody><tr><th>Day</th><th>With meat or fish</th><th>Without</th></tr><tr><td>Monday</td><td>Chicken with lemon and rice</td><td>Lentil stew</td></tr><tr><td>Tuesday</td><td>Meatballs in tomato sauce</td><td>Potato pancakes with apple</td></tr><tr><td>Wednesday</td><td>Pike-perch with leek</td><td>Vegetable curry</td></tr><tr><td>Thursday</td><td>Beef goulash</td><td>Spinach dumplings</td></tr><tr><td>Friday</td><td>Fish soup</td><td>Pancakes</td></tr></tbody></table>
    <p>Lukas Fink and his team tell you what is in it. Call 5550 121 by 10:00 and your plate waits for you.</p>`,
    `<p>Warmes Essen von 11:30 bis 14 Uhr, für die Nachtschicht von 23 bis 1 Uhr. Jedes Gericht kostet 3,90 Euro, Suppe und Brot 1,50.</p>
    <table><tbody><tr><th>Tag</th><th>Mit Fleisch oder Fisch</th><th>Ohne</th></tr><tr><td>Montag</td><td>Zitronenhuhn mit Reis</td><td>Linseneintopf</td></tr><tr><td>Dienstag</td><td>Hackbällchen in Tomatensoße</td><td>Kartoffelpuffer mit Apfelmus</td></tr><tr><td>Mittwoch</td><td>Zander mit Lauch</td><td>Gemüsecurry</td></tr><tr><td>Donnerstag</td><td>Rindergulasch</td><td>Spinatknödel</td></tr><tr><td>Freitag</td><td>Fischsuppe</td><td>Pfannkuchen</td></tr></tbody></table>
    <p>Was drin ist, sagen Ihnen Lukas Fink und sein Team. Wer bis 10 Uhr unter 5550 121 anruft, dessen Teller steht bereit.</p>`,
  ),
};
