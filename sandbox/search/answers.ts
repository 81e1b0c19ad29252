import type { Document } from './documents';
import { kinship, subjectOf, topicOf, wordsOf } from './words';

/** So much of a question has to occur in a title and the sentences below it for them to be an answer. */
const ENOUGH = 0.6;
const MOST_SOURCES = 3;

export interface Answer {
  /** Sentences from the texts; empty when none of them answers. */
  text: string;
  sources: Document[];
}

/** Answers with the company's own words: the sentences that hold most of the question. */
export function answer(question: string, documents: Document[]): Answer {
  // "Parking" is not about the wind park, unless nothing else is left.
  const exact = findPassages(subjectOf(question), documents, 1);
  return exact.sources.length > 0 ? exact : findPassages(topicOf(question), documents, ENOUGH);
}

function findPassages(topic: string[], documents: Document[], enough: number): Answer {
  const shareOf = (text: string) => (topic.length > 0 ? found(topic, text).length / topic.length : 0);
  const passages = documents
    .filter(({ searchType }) => ['post', 'installation', 'files'].includes(searchType))
    .map((document) => {
      const { title } = document;
      const text = quote(document, topic);
      const share = shareOf(`${title} ${text}`);
      // "Parking" is more about parking than "Wind from our own park".
      const rank = share + shareOf(title) + found(topic, title).length / wordsOf(title).length;
      return { document, text, share, rank };
    })
    .filter(({ share }) => share >= enough)
    .sort((one, other) => other.rank - one.rank)
    .slice(0, MOST_SOURCES);
  return { text: passages[0]?.text ?? '', sources: passages.map(({ document }) => document) };
}

const found = (topic: string[], text: string): string[] => {
  const words = wordsOf(text);
  return topic.filter((stem) => words.some((word) => kinship(stem, word) > 0));
};

/** The sentence that says most of what the title leaves open, and the next one. Without any, the text's beginning. */
function quote({ title, text }: Document, topic: string[]): string {
  const inTitle = found(topic, title);
  const open = topic.filter((stem) => !inTitle.includes(stem));
  const sentences = text.split(/(?<=[.!?])\s+/);
  const counts = sentences.map((sentence) => found(open, sentence).length);
  const start = counts.indexOf(Math.max(...counts));
  return sentences.slice(start, start + 2).join(' ');
}
