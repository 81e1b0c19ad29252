import { attachment, film } from '../markup';
import { both, infobox, type PageTexts, picture } from './text';

/** The service handbook, which technicians read on site. */
export const servicePages: PageTexts = {
  Commissioning: both(
    `<p>This chapter leads you from the delivered pump to a warm house. Plan four hours, or five in an old building. Read the part about water first: nine out of ten faults in the first winter begin there.</p>
    <ul><li><a href="#place">The right place</a></li><li><a href="#water">Water</a></li><li><a href="#power">Power</a></li><li><a href="#first-start">The first start</a></li><li><a href="#curve">The heating curve</a></li><li><a href="#handover">Handing over</a></li></ul>
    <h2 id="place">The right place</h2>
    <p>A heat pump breathes. In front of it there have to be two metres of free air, behind it thirty centimetres, beside it half a metre. Do not put it into a corner: the cold air that it blows out would come back, and the pump would cool its own breath.</p>
    <p>Think of the neighbours. At full power the pump is as loud as a conversation at three metres. A wall opposite doubles that, a hedge does not. If a bedroom window is closer than five metres, turn the pump, or choose another place. Nobody has ever regretted the extra pipe.</p>
    <p>The base has to be level and must not touch the house, or the bedroom wall will hum. Let the melted ice run into gravel, not over a path. In January a path becomes a slide.</p>
    <h2 id="water">Water</h2>
    <p>Flush the circuit before you connect the pump, even if the house is new. Welders leave beads, plumbers leave hemp, and both end up in the heat exchanger. Flush until the water that comes out looks like the water that goes in.</p>
    <p>Then measure the hardness. Above 8 degrees fill with softened water. Hard water leaves lime on the hottest place, and the hottest place is the one that you can reach least.</p>
    <ol><li>Open all valves of the heating circuit, also those in rooms that nobody uses.</li><li>Fill slowly, up to 1.6 bar.</li><li>Bleed from the cellar to the attic. Air rises, and so do you.</li><li>Fill up again to 1.6 bar.</li><li>Wait for ten minutes. If the pressure falls, look for the drop before you go on.</li></ol>
    ${film('Bleeding a circuit')}
    ${infobox('warning', 'Never with antifreeze', 'It eats the seals of the expansion vessel. In holiday homes set the frost protection to 6 degrees instead.')}
    <h2 id="power">Power</h2>
    <p>The pump has a circuit of its own, with a 16 ampere fuse and a residual current device of type B. Type A looks the same and does not see the current that our inverter would leak. Check the label, also if the electrician has checked it.</p>
    <p>Turn the phases the right way round. The display says “phases” when they are wrong; swap any two of them. Old firmware does not say it and turns the fan backwards, which sounds like a sigh.</p>
    <h2 id="first-start">The first start</h2>
    <p>Switch the pump on and do nothing. For twelve hours it should have been connected to power, so that the oil is warm; if it was not, the display shows a cup and a time. Let it have that time. A cold start in winter costs the compressor a year of its life.</p>
    <p>After the start, listen. You should hear the valve click, then the fan, then, half a minute later, the compressor. A rattle is a screw, a whistle is air, a hum is the base. Water under the pump is fine. Oil is not.</p>
    <table><tbody><tr><th>After ten minutes</th><th>Good</th><th>Look again</th></tr><tr><td>Flow</td><td>18 to 24 litres a minute</td><td>below 15: a closed valve, a full filter</td></tr><tr><td>Spread</td><td>4 to 6 degrees</td><td>above 8: too little water moves</td></tr><tr><td>Pressure</td><td>1.5 to 1.8 bar</td><td>falling: bleed again</td></tr></tbody></table>
    <h2 id="curve">The heating curve</h2>
    <p>The curve says how warm the water is on a cold day. Most curves are too steep, because somebody once was cold and nobody ever turned it back. Begin low: 0.4 for floor heating, 0.8 for radiators. Each degree less saves two and a half per cent of the power.</p>
    <p>Tell the people who live there that it takes two days until a change can be felt. Ask them to write down which room is too cold, and at what time. One cold room is a valve. All cold rooms are the curve.</p>
    <h2 id="handover">Handing over</h2>
    <p>Do not leave before somebody else can do these three things: read the temperature, set the holiday mode, and find the filter. Let them do it themselves, with your hands in your pockets.</p>
    <p>Stick your name and number inside the door of the pump. People call a person sooner than a company, and they call earlier. An early call is a phone call; a late one is a drive through the snow.</p>
    ${attachment('commissioning-record.pdf', 'Commissioning record')}`,
    `<p>Dieses Kapitel führt Sie von der gelieferten Pumpe zum warmen Haus. Planen Sie vier Stunden ein, im Altbau fünf. Lesen Sie zuerst den Teil über das Wasser: Neun von zehn Störungen im ersten Winter beginnen dort.</p>
    <ul><li><a href="#place">Der richtige Platz</a></li><li><a href="#water">Wasser</a></li><li><a href="#power">Strom</a></li><li><a href="#first-start">Der erste Start</a></li><li><a href="#curve">Die Heizkurve</a></li><li><a href="#handover">Die Übergabe</a></li></ul>
    <h2 id="place">Der richtige Platz</h2>
    <p>Eine Wärmepumpe atmet. Vor ihr müssen zwei Meter frei sein, hinter ihr dreißig Zentimeter, neben ihr ein halber Meter. Stellen Sie sie nicht in eine Ecke: Die kalte Luft, die sie ausbläst, käme zurück, und die Pumpe würde ihren eigenen Atem kühlen.</p>
    <p>Denken Sie an die Nachbarn. Unter Volllast ist die Pumpe in drei Metern Abstand so laut wie ein Gespräch. Eine Wand gegenüber verdoppelt das, eine Hecke nicht. Liegt ein Schlafzimmerfenster näher als fünf Meter, drehen Sie die Pumpe, oder suchen Sie einen anderen Platz. Das längere Rohr hat noch niemand bereut.</p>
    <p>Das Fundament muss eben sein und darf das Haus nicht berühren, sonst brummt die Schlafzimmerwand. Lassen Sie das Tauwasser in Kies laufen, nicht über einen Weg. Im Januar wird aus dem Weg eine Rutschbahn.</p>
    <h2 id="water">Wasser</h2>
    <p>Spülen Sie den Heizkreis, bevor Sie die Pumpe anschließen, auch im Neubau. Schweißer hinterlassen Perlen, Installateure Hanf, und beides landet im Wärmetauscher. Spülen Sie, bis das Wasser herauskommt, wie es hineingeht.</p>
    <p>Messen Sie dann die Härte. Über 8 Grad füllen Sie mit enthärtetem Wasser. Hartes Wasser lässt Kalk an der heißesten Stelle zurück, und an die heißeste Stelle kommen Sie am schlechtesten heran.</p>
    <ol><li>Öffnen Sie alle Ventile des Heizkreises, auch in Räumen, die niemand benutzt.</li><li>Füllen Sie langsam, bis 1,6 bar.</li><li>Entlüften Sie vom Keller bis zum Dachboden. Luft steigt, und Sie auch.</li><li>Füllen Sie wieder auf 1,6 bar auf.</li><li>Warten Sie zehn Minuten. Fällt der Druck, suchen Sie den Tropfen, bevor Sie weitermachen.</li></ol>
    ${film('Einen Heizkreis entlüften')}
    ${infobox('warning', 'Niemals mit Frostschutzmittel', 'Es frisst die Dichtungen des Ausdehnungsgefäßes. Stellen Sie in Ferienhäusern lieber den Frostschutz auf 6 Grad.')}
    <h2 id="power">Strom</h2>
    <p>Die Pumpe hat einen eigenen Stromkreis, mit einer Sicherung für 16 Ampere und einem Fehlerstromschutzschalter vom Typ B. Typ A sieht genauso aus und erkennt den Strom nicht, den unser Wechselrichter verlieren könnte. Schauen Sie auf das Schild, auch wenn der Elektriker schon geschaut hat.</p>
    <p>Die Phasen müssen richtig herum liegen. Sind sie vertauscht, zeigt die Anzeige „Phasen“; tauschen Sie dann zwei beliebige. Alte Firmware sagt nichts und dreht den Lüfter rückwärts. Das klingt wie ein Seufzen.</p>
    <h2 id="first-start">Der erste Start</h2>
    <p>Schalten Sie die Pumpe ein, und tun Sie nichts. Zwölf Stunden lang sollte sie Strom gehabt haben, damit das Öl warm ist; wenn nicht, zeigt die Anzeige eine Tasse und eine Uhrzeit. Lassen Sie ihr diese Zeit. Ein Kaltstart im Winter kostet den Verdichter ein Jahr seines Lebens.</p>
    <p>Hören Sie nach dem Start hin. Erst klickt das Ventil, dann kommt der Lüfter, eine halbe Minute später der Verdichter. Ein Klappern ist eine Schraube, ein Pfeifen ist Luft, ein Brummen ist das Fundament. Wasser unter der Pumpe ist in Ordnung. Öl nicht.</p>
    <table><tbody><tr><th>Nach zehn Minuten</th><th>Gut</th><th>Noch einmal hinschauen</th></tr><tr><td>Durchfluss</td><td>18 bis 24 Liter je Minute</td><td>unter 15: ein Ventil ist zu, ein Filter voll</td></tr><tr><td>Spreizung</td><td>4 bis 6 Grad</td><td>über 8: zu wenig Wasser bewegt sich</td></tr><tr><td>Druck</td><td>1,5 bis 1,8 bar</td><td>er fällt: noch einmal entlüften</td></tr></tbody></table>
    <h2 id="curve">Die Heizkurve</h2>
    <p>Die Heizkurve sagt, wie warm das Wasser an einem kalten Tag ist. Die meisten Kurven sind zu steil, weil einmal jemand gefroren und sie danach niemand zurückgestellt hat. Fangen Sie niedrig an: 0,4 bei Fußbodenheizung, 0,8 bei Heizkörpern. Jedes Grad weniger spart zweieinhalb Prozent Strom.</p>
    <p>Sagen Sie den Menschen im Haus, dass man eine Änderung erst nach zwei Tagen spürt. Bitten Sie sie, aufzuschreiben, welcher Raum wann zu kalt ist. Ein kalter Raum ist ein Ventil. Lauter kalte Räume sind die Heizkurve.</p>
    <h2 id="handover">Die Übergabe</h2>
    <p>Gehen Sie erst, wenn jemand im Haus drei Dinge kann: die Temperatur ablesen, den Urlaubsbetrieb einstellen und den Filter finden. Lassen Sie es die Leute selbst tun, mit Ihren Händen in den Hosentaschen.</p>
    <p>Kleben Sie Ihren Namen und Ihre Nummer innen an die Tür der Pumpe. Menschen rufen lieber einen Menschen an als eine Firma, und sie rufen früher an. Ein früher Anruf ist ein Telefonat, ein später eine Fahrt durch den Schnee.</p>
    ${attachment('commissioning-record.pdf', 'Inbetriebnahmeprotokoll')}`,
  ),

  'Refrigerant handling': both(
    `<p>Our pumps run on propane (R290). It does the climate no harm, and it burns. Only people with the yellow card may open the circuit.</p>
    ${infobox('warning', 'Before you open anything', 'Switch off, air the room, put up the sign, switch on the gas detector. Your phone stays in the car.')}
    <ul><li>No more than 150 grams of refrigerant in a cellar without a window.</li><li>Three metres around the pump: no flames, no drill, no vacuum cleaner.</li><li>Bottles travel upright and in the open part of the van.</li></ul>
    <p>The card is valid for three years. The next course is in Kassel on 11 February; write to Priya Raman.</p>`,
    `<p>Unsere Pumpen laufen mit Propan (R290). Es schadet dem Klima nicht, und es brennt. Nur wer die gelbe Karte hat, darf den Kreislauf öffnen.</p>
    ${infobox('warning', 'Bevor Sie etwas öffnen', 'Ausschalten, lüften, Schild aufstellen, Gaswarner einschalten. Ihr Telefon bleibt im Auto.')}
    <ul><li>In einem Keller ohne Fenster höchstens 150 Gramm Kältemittel.</li><li>Drei Meter um die Pumpe: keine Flamme, keine Bohrmaschine, kein Staubsauger.</li><li>Flaschen fahren stehend und im offenen Teil des Transporters.</li></ul>
    <p>Die Karte gilt drei Jahre. Der nächste Kurs ist am 11. Februar in Kassel; schreiben Sie Priya Raman.</p>`,
  ),

  'Fault codes': both(
    `<p>What the display says, and what it means. If two codes take turns, the one with the smaller number came first.</p>
    <table><tbody>
      <tr><th>Code</th><th>What it means</th><th>What to do</th></tr>
      <tr><td>E01</td><td>No flow</td><td>Open the valves, clean the filter</td></tr>
      <tr><td>E02</td><td>Pressure too low</td><td>Fill up to 1.6 bar and look for the leak</td></tr>
      <tr><td>E07</td><td>Outdoor sensor lost</td><td>Check the plug; snow gets in there</td></tr>
      <tr><td>E11</td><td>Fan blocked</td><td>Ice or leaves. Never free it with a screwdriver</td></tr>
      <tr><td>E15</td><td>Phases swapped</td><td>Swap two of them</td></tr>
      <tr><td>E23</td><td>Compressor too hot</td><td>Wait for an hour, then check the refrigerant</td></tr>
      <tr><td>E31</td><td>Refrigerant in the air</td><td>Leave, air the room, call 5550 112</td></tr>
      <tr><td>E40</td><td>Clock not set</td><td>Set the clock. Yes, really</td></tr>
    </tbody></table>
    <p>A code that is not here? Take a picture and send it to Oliver Stein. He answers until nine in the evening.</p>`,
    `<p>Was die Anzeige sagt, und was sie meint. Wechseln sich zwei Codes ab, war der mit der kleineren Zahl zuerst da.</p>
    <table><tbody>
      <tr><th>Code</th><th>Was er bedeutet</th><th>Was Sie tun</th></tr>
      <tr><td>E01</td><td>Kein Durchfluss</td><td>Ventile öffnen, Filter reinigen</td></tr>
      <tr><td>E02</td><td>Druck zu niedrig</td><td>Auf 1,6 bar auffüllen und das Leck suchen</td></tr>
      <tr><td>E07</td><td>Außenfühler fehlt</td><td>Stecker prüfen; dort kommt Schnee hinein</td></tr>
      <tr><td>E11</td><td>Lüfter blockiert</td><td>Eis oder Laub. Nie mit dem Schraubendreher lösen</td></tr>
      <tr><td>E15</td><td>Phasen vertauscht</td><td>Zwei davon tauschen</td></tr>
      <tr><td>E23</td><td>Verdichter zu heiß</td><td>Eine Stunde warten, dann das Kältemittel prüfen</td></tr>
      <tr><td>E31</td><td>Kältemittel in der Luft</td><td>Hinausgehen, lüften, 5550 112 anrufen</td></tr>
      <tr><td>E40</td><td>Uhr nicht gestellt</td><td>Uhr stellen. Ja, wirklich</td></tr>
    </tbody></table>
    <p>Ein Code fehlt? Machen Sie ein Foto, und schicken Sie es Oliver Stein. Er antwortet bis neun Uhr abends.</p>`,
  ),

  'Spare parts': both(
    `${picture('plant-store.jpg', 'The store for spare parts in Kassel')}
    <p>Ordered before 4 p.m., in your van at 7 the next morning. You need the number on the silver label inside the door; it begins with HV.</p>
    <p>Always carry with you: two seals of each size, a fan, an outdoor sensor, and a control board. With these five things you solve four visits out of five.</p>`,
    `${picture('plant-store.jpg', 'Das Ersatzteillager in Kassel')}
    <p>Bis 16 Uhr bestellt, am nächsten Morgen um 7 in Ihrem Transporter. Sie brauchen die Nummer auf dem silbernen Schild innen an der Tür; sie beginnt mit HV.</p>
    <p>Immer dabei: zwei Dichtungen jeder Größe, ein Lüfter, ein Außenfühler und eine Steuerplatine. Mit diesen fünf Dingen lösen Sie vier von fünf Einsätzen.</p>`,
  ),

  'Warranty cases': both(
    `<p>Five years on the pump, ten on the compressor. In doubt, we pay. An argument about 80 euros costs us a customer and you an evening.</p>
    <p>We need three things: the number of the pump, a picture of the damage, and one sentence about what happened. Send them before you leave the house; the answer is there before you reach the next one.</p>`,
    `<p>Fünf Jahre auf die Pumpe, zehn auf den Verdichter. Im Zweifel zahlen wir. Ein Streit um 80 Euro kostet uns einen Kunden und Sie einen Abend.</p>
    <p>Wir brauchen drei Dinge: die Nummer der Pumpe, ein Bild vom Schaden und einen Satz dazu, was passiert ist. Schicken Sie alles, bevor Sie das Haus verlassen; die Antwort ist da, bevor Sie am nächsten sind.</p>`,
  ),
};
