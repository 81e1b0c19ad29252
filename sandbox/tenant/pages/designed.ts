/*
 * Builds the markup of one designed page, in English and in German. Each language fills a Texts
 * object, and draw pours it into one fixed layout, so both versions have the same sections in the
 * same order and differ only in their words. Every drawn string brings its own copy of the style
 * sheet. The two strings then go to both, together with the page's settings. Marks such as {media}
 * and {page:Commissioning} pass through here as plain text.
 */
import { accordion, both, type PageTexts, panel } from './text';

/** The sheet that the content designer writes in front of what it has drawn. */
const STYLES = `<style>
  .kx-designer-content { color: #1d2b29; font-size: 17px; line-height: 1.6; }
  .kx-designer-content .kx-hero { display: grid; align-items: end; box-sizing: border-box; min-height: 260px; padding: 48px 6%; background: #08403a; color: #fff; }
  .kx-designer-content h2 { margin: 0 0 12px; font-size: clamp(28px, 5vw, 46px); font-weight: 600; line-height: 1.15; }
  .kx-designer-content h3 { margin: 0 0 8px; font-size: 20px; }
  .kx-designer-content p { margin: 0; max-width: 60ch; }
  .kx-designer-content .kx-row { display: grid; grid-template-columns: repeat(auto-fit, minmax(min(240px, 100%), 1fr)); gap: 24px; padding: 48px 6%; }
  .kx-designer-content .kx-card { padding: 28px; border-radius: 16px; background: #e9f3f1; }
  .kx-designer-content .kx-card strong { display: block; font-size: 34px; line-height: 1.2; }
  .kx-designer-content img { display: block; width: 100%; height: 100%; min-height: 240px; object-fit: cover; border-radius: 16px; }
  .kx-designer-content a { color: #0b5e55; font-weight: 600; }
  .desktop .is-content-document-page { background: linear-gradient(var(--breadcrumbs-background) 0 0) no-repeat 0 var(--background-top-offset) / 100% calc(var(--frame-height) + 80px); }
  .desktop .has-light-breadcrumbs #breadcrumbs :is(a, span) { color: #fff; }
</style>`;

/**
 * The words of one language version. draw inserts them as they stand, without escaping, so body
 * texts may hold markup.
 */
interface Texts {
  title: string;
  intro: string;
  /**
   * Strings rather than numbers, because they carry a unit and the separators of their language:
   * '6,900 €' in English is '6.900 €' in German.
   */
  figures: Array<[figure: string, text: string]>;
  /**
   * Lands inside a double-quoted alt attribute, so a double quote in it would end the attribute
   * early.
   */
  alt: string;
  steps: Array<[title: string, text: string]>;
  /**
   * The answers bring their own paragraph tags, since draw passes them to panel unchanged. That
   * also lets an answer carry an id, such as leaving, which has to be the same in both languages
   * if a link to it is to work in either.
   */
  questions: Array<[question: string, answer: string]>;
  /**
   * Is wrapped in a paragraph by draw, so it may hold inline markup such as links, but no
   * paragraph of its own.
   */
  end: string;
}

/**
 * Each list becomes a run of elements joined with an empty string; without the join, the template
 * would print commas between them. The pair ['1 day', 'from the old boiler to the new warmth']
 * becomes a card with '1 day' in strong, which the style sheet puts on a line of its own. The br
 * after each step makes the gap to the next one, as paragraphs have no margin here. An empty list
 * leaves its section standing, only without entries.
 */
const draw = ({ title, intro, figures, alt, steps, questions, end }: Texts): string => `${STYLES}
  <div class="kx-designer-content">
    <section class="kx-hero"><div><h2>${title}</h2><p>${intro}</p></div></section>
    <section class="kx-row">${figures.map(([figure, text]) => `<div class="kx-card"><strong>${figure}</strong> ${text}</div>`).join('')}</section>
    <section class="kx-row">
      <img src="{media}/image/upload/v1700002000/home-garden.jpg" alt="${alt}">
      <div>${steps.map(([name, text]) => `<h3>${name}</h3><p>${text}</p><br>`).join('')}</div>
    </section>
    <section class="kx-row">${accordion(...questions.map(([question, answer]) => panel(question, answer)))}</section>
    <section class="kx-row"><p>${end}</p></section>
  </div>`;

/**
 * The key is the page's name, and the English text comes before the German one. The third argument
 * holds for the page as a whole, not for one language.
 */
export const designedPages: PageTexts = {
  'Heat pumps for staff': both(
    draw({
      title: 'The pump that you build, in your own garden',
      intro: 'At cost price, fitted by colleagues on a Saturday, with the coffee on us.',
      figures: [
        ['6,900 €', 'instead of 14,500 €, everything included'],
        ['1 day', 'from the old boiler to the new warmth'],
        ['412', 'colleagues already have one'],
      ],
      alt: 'A house with a heat pump in its garden',
      steps: [
        [
          'Ask',
          'Samuel Osei looks at your house with you, on the spot or in a video call. It takes half an hour.',
        ],
        [
          'Choose a Saturday',
          'There are eight of them each spring and autumn. Renting? We talk to your landlord.',
        ],
        ['Be warm', 'You pay in 36 rates with your salary, without interest.'],
      ],
      questions: [
        ['Is it loud?', '<p>As loud as a conversation three metres away. At night it whispers.</p>'],
        ['What if I leave?', '<p id="leaving">The pump stays yours. You pay the rest in one sum.</p>'],
      ],
      end: 'Write to <a href="mailto:samuel.osei@halvern.example">Samuel Osei</a>, or read how we <a href="{page:Commissioning}">put a pump into operation</a>.',
    }),
    draw({
      title: 'Die Pumpe, die Sie bauen, im eigenen Garten',
      intro:
        'Zum Selbstkostenpreis, an einem Samstag von Kolleginnen und Kollegen eingebaut. Der Kaffee geht auf uns.',
      figures: [
        ['6.900 €', 'statt 14.500 €, alles inbegriffen'],
        ['1 Tag', 'vom alten Kessel bis zur neuen Wärme'],
        ['412', 'Kolleginnen und Kollegen haben schon eine'],
      ],
      alt: 'Ein Haus mit einer Wärmepumpe im Garten',
      steps: [
        [
          'Fragen',
          'Samuel Osei schaut mit Ihnen auf Ihr Haus, vor Ort oder im Videogespräch. Das dauert eine halbe Stunde.',
        ],
        [
          'Einen Samstag aussuchen',
          'Acht davon gibt es jedes Frühjahr und jeden Herbst. Sie wohnen zur Miete? Wir sprechen mit Ihrer Vermieterin oder Ihrem Vermieter.',
        ],
        ['Warm haben', 'Sie zahlen in 36 Raten mit dem Gehalt, ohne Zinsen.'],
      ],
      questions: [
        ['Ist sie laut?', '<p>So laut wie ein Gespräch in drei Metern Entfernung. Nachts flüstert sie.</p>'],
        [
          'Was ist, wenn ich gehe?',
          '<p id="leaving">Die Pumpe bleibt Ihre. Den Rest zahlen Sie auf einmal.</p>',
        ],
      ],
      end: 'Schreiben Sie <a href="mailto:samuel.osei@halvern.example">Samuel Osei</a>, oder lesen Sie, wie wir <a href="{page:Commissioning}">eine Pumpe in Betrieb nehmen</a>.',
    }),
    { config: { wideMode: true, showPageBackground: false }, isDesigned: true },
  ),
};
