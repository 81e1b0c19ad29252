/*
 * Composes one sample page, in English and German, from a fixed sequence of content blocks. The
 * write function holds the order, markup and settings of the blocks, and each language brings its
 * own words, so both versions share one layout. Everything is worked out while the module loads:
 * first the "Work" folder is looked up in a menu built for the purpose, then write runs once for
 * each language and uses the id of that folder. Names in double braces and links to pages in
 * single braces pass through unchanged, to be filled in later.
 */
import { objectId } from '../../ids';
import { CHANNELS, NEWS_PAGES } from '../channels';
import { createMenu } from '../menu';
import { energyWidget, pluginInstallation } from '../plugins';
import { block, file, type PageText, panel, picture } from './text';

/**
 * This menu serves just to find the id, which follows from the place of the line and not from the
 * origin, so it matches that of other menus built from the default lines. The search covers the
 * top level and goes by the English title: if the folder is renamed, nothing is found and the
 * navigation block gets an empty root id. It has to stand above blocksPage, because write reads it
 * while that page is being built.
 */
const workFolder = createMenu('https://halvern.example').nodes.find(
  ({ config }) => config.localization.en_US?.title === 'Work',
);

/** A page with everything that can stand in one: whoever looks for a template finds it here. */
export const blocksPage: PageText = {
  contents: {
    en_US: write({
      intro:
        'Hello {{user.profile.firstName}}, here is everything that makes {{branch.name}} look like {{branch.name}}. Take what you need, and ask before you invent something new. The story behind the sign is on <a href="{page:Trade fairs}">the page about our trade fairs</a>.',
      before: 'Before you begin',
      rules:
        '<p>The sign keeps its green, and a hand’s breadth of air around it.</p><p>On pictures with people, {{user.profile.firstName}}, everyone has agreed to be shown.</p>',
      idea: 'Something missing?',
      ideaText: 'Tell us what you would like to have.\nWe add a template every month.',
      warning: 'The old green is retired',
      warningText: 'Please throw away templates from before 2025.',
      order: 'Order business cards',
      write: 'Write to the studio',
      files: 'Templates',
      about: 'With notes for the speaker, and a slide for every situation we could think of',
      questions: 'Questions that we hear every week',
      panels: [
        panel(
          'May I use the sign on a cake?',
          `<p>Yes. Send us a picture.</p>${picture('team-studio.jpg', '')}`,
        ),
        panel(
          'Which font do I take?',
          '<p>Inter for everything on a screen. For letters the template has it already.</p><ul><li>Headings: semi-bold</li><li>Text: regular, never below 10 points</li></ul>',
        ),
        panel('Who pays for printing?', '<p>Your cost centre. Small jobs are free.</p>'),
      ],
      people: 'Who helps you',
      poll: 'The yearbook',
      energy: 'Numbers for your slides',
      news: 'New products to show',
      more: 'More about work',
    }),
    de_DE: write({
      intro:
        'Hallo {{user.profile.firstName}}, hier liegt alles, was {{branch.name}} nach {{branch.name}} aussehen lässt. Nehmen Sie, was Sie brauchen, und fragen Sie, bevor Sie etwas Neues erfinden. Die Geschichte des Zeichens steht auf <a href="{page:Trade fairs}">der Seite über unsere Messen</a>.',
      before: 'Bevor Sie anfangen',
      rules:
        '<p>Das Zeichen behält sein Grün, und eine Handbreit Luft ringsum.</p><p>Auf Bildern mit Menschen, {{user.profile.firstName}}, sind alle einverstanden.</p>',
      idea: 'Fehlt etwas?',
      ideaText: 'Sagen Sie uns, was Sie gern hätten.\nJeden Monat kommt eine Vorlage dazu.',
      warning: 'Das alte Grün ist in Rente',
      warningText: 'Bitte werfen Sie Vorlagen aus der Zeit vor 2025 weg.',
      order: 'Visitenkarten bestellen',
      write: 'Dem Studio schreiben',
      files: 'Vorlagen',
      about: 'Mit Notizen für den Vortrag und einer Folie für jede Lage, die uns eingefallen ist',
      questions: 'Was wir jede Woche gefragt werden',
      panels: [
        panel(
          'Darf das Zeichen auf eine Torte?',
          `<p>Ja. Schicken Sie uns ein Bild.</p>${picture('team-studio.jpg', '')}`,
        ),
        panel(
          'Welche Schrift nehme ich?',
          '<p>Inter für alles auf dem Bildschirm. In den Briefvorlagen ist sie schon.</p><ul><li>Überschriften: halbfett</li><li>Text: normal, nie unter 10 Punkt</li></ul>',
        ),
        panel('Wer bezahlt den Druck?', '<p>Ihre Kostenstelle. Kleine Aufträge sind frei.</p>'),
      ],
      people: 'Wer Ihnen hilft',
      poll: 'Das Jahrbuch',
      energy: 'Zahlen für Ihre Folien',
      news: 'Neue Produkte zum Zeigen',
      more: 'Mehr über die Arbeit',
    }),
  },
};

/**
 * Every field is required, so a language that lacks one does not compile. Some fields take plain
 * words and others HTML, depending on where write puts them.
 */
interface Texts {
  /**
   * Goes inside a paragraph, so it may hold links but no paragraphs of its own.
   */
  intro: string;
  before: string;
  /**
   * HTML with its own paragraphs, handed over as the text setting of an infobox and not as its
   * body.
   */
  rules: string;
  idea: string;
  /**
   * Also a setting of an infobox, but plain text: the line break is a newline character here, not
   * a tag.
   */
  ideaText: string;
  warning: string;
  /**
   * Set into a paragraph below a heading in the body of its infobox, unlike the texts of the other
   * two boxes.
   */
  warningText: string;
  order: string;
  write: string;
  files: string;
  /**
   * Describes the presentation, the first of the three files. The other two are listed without a
   * description.
   */
  about: string;
  questions: string;
  /**
   * Finished panels, joined in this order with nothing between them. The first one matters most,
   * as the block is set to open it by default.
   */
  panels: string[];
  people: string;
  poll: string;
  energy: string;
  news: string;
  more: string;
}

/**
 * Has to remain a function declaration: blocksPage calls it further up while the module loads,
 * when a constant defined here would not be ready yet.
 */
function write(texts: Texts): string {
  // The order here is the order on the page, one block after the other with a line break between.
  // An id that cannot be found becomes an empty string, so its setting is still passed. The
  // settings with several values are written as JSON, because a block takes them as one string;
  // there, a missing channel for the short videos would drop out and leave an empty object.
  // Headings between blocks are plain HTML and belong to no block.
  return [
    block('static-content-block', { 'background-color': '#eef6f3' }, `<p>${texts.intro}</p>`),
    block('infobox-block', { type: 'info', title: texts.before, text: texts.rules }),
    block('button-block', { link: 'https://cards.halvern.example/' }, texts.order),
    block(
      'button-block',
      { link: 'mailto:studio@halvern.example', 'background-color': '#ffffff', 'text-color': '#0b5e55' },
      texts.write,
    ),
    block(
      'file-list-block',
      { 'widget-title': texts.files, 'show-heading': 'true' },
      `<ul>${[
        file('presentation.pptx', 'pptx', '2026-11-03T09:00:00', texts.about),
        file('letter.docx', 'docx', '2026-09-21T09:00:00'),
        file('shift-plan.pdf', 'pdf', '2025-01-15'),
      ].join('')}</ul>`,
    ),
    block(
      'accordion-block',
      { 'widget-title': texts.questions, 'expand-first-by-default': 'true', 'auto-collapse': 'true' },
      texts.panels.join(''),
    ),
    block('infobox-block', { type: 'idea', title: texts.idea, text: texts.ideaText }),
    block('infobox-block', { type: 'warning' }, `<h1>${texts.warning}</h1><p>${texts.warningText}</p>`),
    `<h2>${texts.people}</h2>`,
    block('user-profile-block', { 'user-id': objectId('user', 2) }),
    block('user-profile-block', { 'user-id': objectId('user', 8) }),
    energyWidget(texts.energy),
    block('plugin-block', {
      'widget-title': texts.poll,
      'installation-id': pluginInstallation('poll'),
      height: 260,
      'height-mobile': 280,
    }),
    block('plugin-block', {
      'installation-id': pluginInstallation('printshop'),
      height: 80,
      'height-mobile': 100,
    }),
    `<h2>${texts.news}</h2>`,
    block('news-slider-block', { 'source-id': CHANNELS.product?.id ?? '', 'source-type': 'channel' }),
    block('navigation-block', { 'widget-title': texts.more, 'root-id': workFolder?.id ?? '' }),
    block('user-payslips-block', {}),
    block('user-absence-block', {}),
    block('user-tasks-block', {
      'tasks-data-source': JSON.stringify({
        selectedLinkedAccountId: 'workshop-board',
        selectedCollectionId: 'hall-2',
      }),
    }),
    block('service-now-block', {}),
    block('short-videos-block', { 'shorts-source': JSON.stringify({ channelId: CHANNELS.pictures?.id }) }),
    block('create-post-block', { type: 'fab', 'newspage-id': NEWS_PAGES.company?.id ?? '' }),
  ].join('\n');
}
