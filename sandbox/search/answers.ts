import type { Document } from './documents';
import { likeness, wordsOf } from './words';

/** Words that say nothing about what a question is about. */
const SMALL_WORDS = new Set(
  wordsOf(`a about all am an and any are as at be by can could did do does for from get give go had has have how i if in
    into is it its know like long make many may me much must my need new of on one or our out please should so some tell
    than that the their them there these they this to up us was we were what when where which who whom why will with
    would you your
    ab aber alle als am an auch auf aus bei bekomme bekommt bin bis bitte brauche da damit dann das dass dem den der des
    die dies doch du durch ein eine einem einen einer es für gibt habe haben hat ich ihr im in ist ja kann können lange
    man mehr mein meine mich mir mit muss nach nicht noch nur oder ohne sich sie sind so soll über um und uns unser
    viel vom von vor wann warum was welche wenn wer werden wie wird wir wo zu zum zur`),
);
/** So much of a question has to occur in a text for it to be an answer. */
const ENOUGH = 0.6;
const MOST_SOURCES = 3;

export interface Answer {
  /** Sentences from the texts; empty when none of them answers. */
  text: string;
  sources: Document[];
}

/** Answers with the company's own words: the sentences that hold most of the question. */
export function answer(question: string, documents: Document[]): Answer {
  const wanted = [...new Set(wordsOf(question))].filter((word) => word.length > 1 && !SMALL_WORDS.has(word));
  const share = (text: string) => {
    const words = wordsOf(text);
    const found = wanted.filter((word) => words.some((each) => likeness(word, each) === 1));
    return wanted.length > 0 ? found.length / wanted.length : 0;
  };
  const sources = documents
    .filter(({ searchType }) => ['post', 'installation', 'files'].includes(searchType))
    .map((document) => ({
      document,
      share: share(`${document.title} ${document.text}`),
      title: share(document.title),
    }))
    .filter((each) => each.share >= ENOUGH)
    .sort((a, b) => b.share + b.title - a.share - a.title)
    .slice(0, MOST_SOURCES)
    .map(({ document }) => document);
  const sentences = sources.slice(0, 2).map(({ text }) => {
    const all = text.split(/(?<=[.!?])\s+/);
    const first = all.indexOf([...all].sort((a, b) => share(b) - share(a))[0] ?? '');
    return all.slice(first, first + 2).join(' ');
  });
  return { text: sentences.join(' '), sources };
}
