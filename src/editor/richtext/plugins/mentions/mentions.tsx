import type { Editor } from 'hugerte';
import { createRef } from 'react';
import type { HypermediaLink } from '@/api/links';
import { ObservableStore } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { renderInto, safeUnmount } from '@/core/react/render';
import { isComposing } from '@/core/ui/composing';
import { name, type Person } from '@/core/ui/people';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { AppThemeScope } from '@/design/shared/theme';
import { blocksStand } from '@/pages/blocks/drawings';
import { isNewsPost } from '../../ContentMode';
import { fieldOf } from '../../component';
import { goOnBehind } from '../../insertion';
import { absorbIntoUndoLevel } from '../../undo';
import { MentionList, type MentionListHandle } from './MentionList';
import './mentions.css';

const INPUT = 'plugin-mentions-input';
const CANCELLING = ['ArrowRight', 'Right', 'ArrowLeft', 'Left', 'Delete', 'Del', 'Escape', 'Esc'];
/** A press on somebody in the list takes the focus first. */
const BLUR_DELAY = 200;

/** An "@" begins the name of a colleague. Without somebody to ask for them it is a letter like any other. */
export function startMentions(editor: Editor): undefined {
  const link = fieldOf(editor)?.options.accessor;
  if (!link) return;
  const mention = new Mention(editor, link);
  // Before the editor makes a link of the word in front of the sign.
  editor.on('keydown', (event) => mention.takeKey(event), true);
  editor.on('input', ({ data }) => mention.takeInput(data ?? ''));
  editor.on('blur', () => setTimeout(() => mention.cancel(), BLUR_DELAY));
  editor.on('BeforeSetContent', ({ selection }) => {
    if (!selection) mention.close();
  });
  // A step back may lead to where a name was being typed.
  editor.on('Undo Redo', () => {
    mention.cancel();
    absorbIntoUndoLevel(editor);
  });
  editor.on('remove', () => mention.close());
  const follow = () => mention.place();
  document.addEventListener('scroll', follow, true);
  editor.on('remove', () => document.removeEventListener('scroll', follow, true));
}

/** The name that somebody types, and the list of colleagues that it may mean. */
class Mention {
  readonly #editor: Editor;
  readonly #link: HypermediaLink;
  readonly #term = new ObservableStore('');
  readonly #list = createRef<MentionListHandle>();
  #container?: HTMLElement;

  constructor(editor: Editor, link: HypermediaLink) {
    this.#editor = editor;
    this.#link = link;
  }

  takeKey(event: KeyboardEvent): void {
    // It is meant for the word that is being put together.
    if (event.key === 'Enter' && isComposing(event)) return;
    const { key, ctrlKey, altKey, shiftKey } = event;
    if (!this.#container) {
      // Some keyboards write the sign so.
      const isSign = key.toLowerCase() === 'q' && ctrlKey && altKey && !shiftKey;
      if (!isSign || this.#isInLink()) return;
      event.preventDefault();
      this.#editor.insertContent('@');
      this.#begin();
      return;
    }
    const direction = { ArrowUp: -1, Up: -1, ArrowDown: 1, Down: 1 }[key];
    const selected = this.#list.current?.getSelected();
    if (CANCELLING.includes(key) || (key === 'Backspace' && !this.#readTerm())) this.cancel();
    else if (direction) {
      stop(event);
      this.#list.current?.move(direction);
    } else if (key === 'Enter' && selected) {
      stop(event);
      this.#insert(selected);
    } else if (key === 'Enter' && this.#list.current) this.cancel();
  }

  /** Also what comes without a key, as everything does on phones. */
  takeInput(data: string): void {
    if (!this.#container) {
      if (data === '@' && !this.#isInLink()) this.#begin();
      return;
    }
    const term = this.#readTerm();
    if (term === undefined || this.#isOver(term, data)) {
      this.cancel();
      return;
    }
    const trimmed = term.trim();
    // That system writes the sign twice.
    const isDoubled = App.isIOS && trimmed.startsWith('@');
    if (isDoubled) this.#write(trimmed.slice(1));
    this.#term.set(isDoubled ? trimmed.slice(1) : trimmed);
    this.place();
  }

  /** What was typed stays as text. */
  cancel(): void {
    this.close();
    for (const input of this.#inputs) this.#editor.dom.remove(input, true);
  }

  close(): void {
    safeUnmount(this.#container);
    this.#container?.remove();
    this.#container = undefined;
    this.#term.set('');
  }

  /** Above or below, wherever there is more room: in news of the line, in comments of the whole field. */
  place(): void {
    const container = this.#container;
    const parent = container?.offsetParent;
    const box = parent?.getBoundingClientRect();
    const [input] = this.#inputs;
    if (!container || !parent || !box || !input) return;
    const frame = this.#editor.iframeElement?.getBoundingClientRect();
    const field = this.#editor.getContainer().getBoundingClientRect();
    const line = input.getBoundingClientRect();
    const isInNews = FlagMgr.has('AT_MENTIONS_FOR_NEWS') && isNewsPost(fieldOf(this.#editor)?.options);
    const offset = frame?.top ?? 0;
    const { top, bottom } = isInNews ? { top: offset + line.top, bottom: offset + line.bottom } : field;
    const header = this.#editor.getContainer().querySelector('.tox-editor-header')?.getBoundingClientRect();
    const above = top - (isInNews ? Math.max(header?.bottom ?? 0, 0) : 0);
    // Phones lay their keyboard over the page.
    const view = window.visualViewport;
    const below = (view ? view.offsetTop + view.height : window.innerHeight) - bottom;
    const { scrollTop } = parent;
    const isAbove = above >= below;
    Object.assign(container.style, {
      top: isAbove ? '' : `${bottom - box.top + scrollTop}px`,
      bottom: isAbove ? `${box.bottom - top - scrollTop}px` : '',
      left: `${field.left - box.left}px`,
      width: `${field.width}px`,
    });
    container.style.setProperty('--room', `${Math.max(above, below) - 8}px`);
  }

  /** The sign stands before the caret. */
  #begin(): void {
    const { endContainer, endOffset } = this.#editor.selection.getRng();
    if (endContainer.nodeType !== Node.TEXT_NODE) return;
    const sign = this.#editor.dom.createRng();
    sign.setStart(endContainer, endOffset - 1);
    sign.setEnd(endContainer, endOffset);
    // Its text is stored, the element is not.
    const input = this.#editor.dom.create('span', { class: INPUT, 'data-mce-bogus': '1' });
    sign.surroundContents(input);
    this.#write('');
    this.#container = DomUtil.createEl('div', 'plugin-mentions-dropdown-container');
    this.#editor.getContainer().parentElement?.append(this.#container);
    void renderInto(
      this.#container,
      <AppThemeScope>
        <MentionList
          ref={this.#list}
          term={this.#term}
          link={this.#link}
          onSelect={(person) => this.#insert(person)}
          onResize={() => {
            this.place();
            this.#container?.scrollIntoView({ block: 'nearest' });
          }}
        />
      </AppThemeScope>,
    );
    this.place();
  }

  #insert(person: Person): void {
    const [input] = this.#inputs;
    this.close();
    if (!input) return;
    const label = `@${plainText(name(person))}`;
    const editor = this.#editor;
    editor.undoManager.transact(() => {
      const mention = editor.dom.create('mention-block', {
        class: 'mceNonEditable',
        contenteditable: 'false',
        'user-id': person.id ?? '',
        label,
      });
      mention.textContent = label;
      input.replaceWith(mention);
      editor.focus();
      goOnBehind(editor, mention);
    });
    void blocksStand(editor.getBody()).then(() => absorbIntoUndoLevel(editor));
  }

  get #inputs(): HTMLElement[] {
    return [...(this.#editor.getBody()?.querySelectorAll<HTMLElement>(`.${INPUT}`) ?? [])];
  }

  /** Nothing when the place of the name has gone, or there are two of them. */
  #readTerm(): string | undefined {
    const [input, other] = this.#inputs;
    const text = input?.textContent?.replaceAll('\uFEFF', '');
    return !other && text?.startsWith('@') ? text.slice(1) : undefined;
  }

  #write(term: string): void {
    const [input] = this.#inputs;
    if (!input) return;
    input.textContent = `@${term}`;
    this.#editor.selection.setCursorLocation(input.firstChild as Node, term.length + 1);
  }

  /** A blank may stand between two names, but not where nobody is left, and never twice. */
  #isOver(term: string, typed: string): boolean {
    const isBlank = /^\s$/.test(typed) && /\s$/.test(term);
    return /\s\s$/.test(term) || /^\s$/.test(term) || (isBlank && !this.#list.current?.getSelected());
  }

  #isInLink = (): boolean => this.#editor.selection.getNode().closest('a') !== null;
}

function stop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
