import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { isValidHashtag } from '@/pages/blocks/inline/hashtag';
import { SearchApi } from '@/search/SearchApi';
import { goOnBehind } from '../../insertion';
import { elementOf } from '../../regions';
import { repairAndroidHashtags } from './androidHashtags';
import { insertHashtag } from './insertion';
import './suggestions.css';

const NAME = 'hashtags';
const MOST_SUGGESTIONS = 5;
/** An address that somebody is typing: the sign in it names a place on that page. */
const ADDRESS = /(?::\/\/|\bwww\.)\S*$/i;

/** A "#" and a letter begin a hashtag; known ones are offered. */
export function startHashtags(editor: Editor): undefined {
  editor.on('keydown', ({ key, ctrlKey, metaKey, altKey }) => {
    // With both keys many keyboards write letters.
    if (metaKey || ctrlKey !== altKey) return;
    takeCharacter(editor, key);
  });
  // Letters outside the keyboard's layout come without a key, and on phones all do.
  editor.on('input', ({ data, isComposing }) => {
    if (!isComposing) takeCharacter(editor, data ?? '');
    if (App.isMobile) editor.dispatch('keypress');
  });
  // Whoever puts a word together would get its letters twice, if its place changed meanwhile.
  editor.on('compositionend', () => takeWord(editor));
  suggestHashtags(editor);
  if (App.isAndroid) repairAndroidHashtags(editor);
}

function takeCharacter(editor: Editor, character: string): void {
  if (!/^[\p{L}0-9]$/u.test(character)) return;
  const range = editor.selection.getRng();
  const before = readBefore(range);
  if (before.endsWith('#')) editor.undoManager.ignore(() => insertHashtag(editor, range));
  else if (before.endsWith(`#${character}`)) {
    editor.undoManager.ignore(() => insertHashtag(editor, range, character));
  }
}

function takeWord(editor: Editor): void {
  const range = editor.selection.getRng();
  const word = /#([\p{L}0-9][\p{L}0-9_]*)$/u.exec(readBefore(range))?.[1];
  if (word) editor.undoManager.ignore(() => insertHashtag(editor, range, word));
}

/** The text before the caret, where a hashtag can begin. What is selected gives way to the next letter. */
function readBefore(range: Range): string {
  const { collapsed, endContainer, endOffset } = range;
  const isPlace =
    collapsed &&
    endContainer.nodeType === Node.TEXT_NODE &&
    !endContainer.parentElement?.closest('a, hashtag-block');
  if (!isPlace) return '';
  // One may go on with an address that is a link already.
  const line = range.cloneRange();
  line.setStart(endContainer.parentElement ?? endContainer, 0);
  if (ADDRESS.test(line.toString().replaceAll('\uFEFF', ''))) return '';
  return endContainer.nodeValue?.slice(0, endOffset) ?? '';
}

const isInLink = (editor: Editor) => editor.selection.getNode().closest('a') !== null;

function suggestHashtags(editor: Editor): void {
  editor.ui.registry.addAutocompleter(NAME, {
    trigger: '#',
    minChars: 1,
    columns: 1,
    maxResults: MOST_SUGGESTIONS,
    fetch: async (word, maxResults) =>
      isInLink(editor) ? [] : (await findHashtags(word, maxResults)).map(toItem),
    onAction(menu, range, word) {
      editor.undoManager.ignore(() => {
        const begun = elementOf(editor.selection.getRng().endContainer)?.closest<HTMLElement>(
          'hashtag-block',
        );
        begun?.setAttribute('label', word);
        if (begun) begun.textContent = `#${word}`;
        goOnBehind(editor, begun ?? insertHashtag(editor, range, word));
      });
      menu.hide();
    },
  });
  // The list does not follow a text that scrolls away below it.
  const close = ({ target }: Event) => {
    if (!(target as Element).closest?.('.tox-hugerte-aux')) editor.execCommand('mceAutocompleterClose');
  };
  editor.on('AutocompleterStart', () => document.addEventListener('scroll', close, true));
  editor.on('AutocompleterEnd remove', () => document.removeEventListener('scroll', close, true));
}

async function findHashtags(word: string, limit: number): Promise<string[]> {
  if (!isValidHashtag(word)) return [];
  try {
    const { suggestions } = await new SearchApi().suggestHashtags(word);
    const titles = [...(suggestions.post ?? []), ...(suggestions.installation ?? [])].map(
      ({ title }) => title,
    );
    return [...new Set(titles)].sort((a, b) => a.localeCompare(b)).slice(0, limit);
  } catch {
    // One can write on without them.
    return [];
  }
}

const toItem = (word: string) => ({
  type: 'cardmenuitem' as const,
  value: word,
  label: `#${word}`,
  items: [
    { type: 'cardtext' as const, text: '#', classes: ['hashtag-icon'] },
    { type: 'cardtext' as const, text: word, classes: ['hashtag-label'] },
  ],
});
