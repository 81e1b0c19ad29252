/** How the company's search reads words: without accents, and with a slip of the finger forgiven. */

const UMLAUTS: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss', ø: 'o', ł: 'l' };
/** Shorter words are other words with a letter changed. */
const SHORTEST_WITH_SLIP = 5;

const fold = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[äöüßøł]/g, (letter) => UMLAUTS[letter] ?? letter)
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');

/** "R&D" and "50%" are words, too. */
const WORD = /[\p{L}\p{N}&%]+/gu;

export const wordsOf = (text: string): string[] => fold(text).match(WORD) ?? [];

/** 1 for a word that begins like the wanted one, less for one that nearly does, 0 for any other. */
export function likeness(wanted: string, word: string): number {
  if (word.startsWith(wanted)) return 1;
  if (wanted.length < SHORTEST_WITH_SLIP) return 0;
  const beginnings = [-1, 0, 1].map((more) => word.slice(0, wanted.length + more));
  return beginnings.some((beginning) => differByOne(wanted, beginning)) ? 0.4 : 0;
}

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
/** What a word keeps in most of its forms: "leas" of "lease", "leased" and "leasing". */
const STEM = /^(.{4,}?)(?:ing|ed|es|en|e|s|n)$/;

/** The words of a question that say what it is about. */
export const subjectOf = (question: string): string[] => [
  ...new Set(wordsOf(question).filter((word) => word.length > 1 && !SMALL_WORDS.has(word))),
];

/** The same without their endings. */
export const topicOf = (question: string): string[] => [
  ...new Set(subjectOf(question).map((word) => word.replace(STEM, '$1'))),
];

/**
 * 1 for a word of the topic, also as a later part of a longer word: "Fahrradleasing" is about "leas", too.
 * Short words have to stand there as they are.
 */
export function kinship(stem: string, word: string): number {
  if (stem.length < 4) return word === stem || word === `${stem}s` ? 1 : 0;
  return word.startsWith(stem) || word.indexOf(stem, 4) > 0 ? 1 : 0;
}

/** One letter more, less, other, or two changed places. */
function differByOne(one: string, other: string): boolean {
  if (Math.abs(one.length - other.length) > 1) return false;
  let start = 0;
  while (start < one.length && one[start] === other[start]) start++;
  const [a, b] = [one.slice(start), other.slice(start)];
  const isSwapped = a[0] === b[1] && a[1] === b[0] && a.slice(2) === b.slice(2);
  return isSwapped || a.slice(1) === b.slice(1) || a.slice(1) === b || a === b.slice(1);
}

/** The part of a text around its first hit, as markup with the hits emphasised. */
export function excerpt(text: string, wanted: string[], length = 240): string {
  const isHit = (word: string) => wanted.some((each) => likeness(each, fold(word)) > 0);
  const first = [...text.matchAll(WORD)].find(([word]) => isHit(word))?.index ?? 0;
  const start = first < length / 2 ? 0 : text.indexOf(' ', first - length / 3) + 1;
  const part = text.slice(start, start + length);
  const end = start + length < text.length ? part.lastIndexOf(' ') : part.length;
  const shown = part.slice(0, end).replace(/[\p{L}\p{N}&%]+|[<>]/gu, (word) => {
    const safe = asMarkup(word);
    return isHit(word) ? `<em>${safe}</em>` : safe;
  });
  return `${start > 0 ? '… ' : ''}${shown}${start + end < text.length ? ' …' : ''}`;
}

const CHARACTERS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** Titles and excerpts travel as markup. */
export const asMarkup = (text: string): string =>
  text.replace(/[&<>]/g, (character) => CHARACTERS[character] ?? '');
