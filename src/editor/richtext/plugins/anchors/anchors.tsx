/*
 * Lets people set, edit, copy and delete ids on elements of the text, by a toolbar button, a small
 * menu below the anchor and the clipboard. No list of anchors is kept: `findAnchors` reads them
 * from the text each time, so undo and paste cannot make it stale. Button, pointer and caret all
 * ask `around` for the enclosing anchor. Button and menu lead to the same dialog in `#edit`, whose
 * result `#write` puts into the text. What changes between events is the open menu and its anchor,
 * which `#showMenu` sets together.
 */
import type { Editor } from 'hugerte';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { parseInert } from '@/core/util/dom';
import { showGrowl } from '@/design/legacy/Growl';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { fieldOf } from '../../component';
import { isClosed, placeCaret, regionOf } from '../../regions';
import { absorbIntoUndoLevel } from '../../undo';
import { openModal } from '../modal';
import { fromText } from '../toolbarButton';
import type { AnchorValues } from './AnchorForm';
import { copyToClipboard } from './copyLink';

const TEXTS = 'editor.field.rich-text.plugin.anchor';
const ICON = `<svg width="15" height="15" viewBox="0 0 15 15" fill="none" stroke="currentColor" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"><g style="fill:none"><circle cx="7.5" cy="2.8" r="1.8"/><path d="M7.5 4.6v9M1.5 8c.2 3.400 2.600 5.600 6 5.600s5.800-2.200 6-5.600M4.700 7h5.600"/></g></svg>`;

/** Ids that the administration's own pages need. */
const ADMIN_IDS = [
  ...['theme-styles', 'inline-styles', 'safe-area-styles', 'icon-font-styles', 'detectElementResize'],
  ...['u0', 'header', 'menu', 'wrapper', 'toolbar', 'mega-menu', 'content'],
];

/** Places in the text of a page that links can lead to. Their id is all that is stored of them. */
export function startAnchors(editor: Editor): undefined {
  const anchors = new Anchors(editor);
  editor.ui.registry.addIcon('anchor', ICON);
  editor.ui.registry.addToggleButton('anchor', {
    icon: 'anchor',
    tooltip: i18n.get(`${TEXTS}.button.hint`),
    onAction: fromText(editor, () => anchors.openDialog()),
    onSetup(button) {
      // Runs each time the caret reaches another element. The button can be pressed wherever an id
      // may stand, and looks pressed inside an anchor.
      const follow = () => {
        const node = editor.selection.getNode();
        button.setEnabled(isAnchorable(editor, node));
        button.setActive(anchors.around(node) !== null);
      };
      editor.on('NodeChange', follow);
      // The editor calls this when the button goes away; otherwise the listener would go on
      // addressing it.
      return () => editor.off('NodeChange', follow);
    },
  });
  keepOnClipboard(editor);
  // Before the field reads the text.
  editor.on('change', () => anchors.dropEmpty(), true);
}

/** Not the text as a whole, and no part of a widget. */
const isAnchorable = (editor: Editor, element: Element): boolean =>
  element !== editor.getBody() && !isClosed(regionOf(element));

/**
 * Leaves out the editor's own helper elements, which it marks as bogus or with a type, and
 * whatever lies inside a part that is bogus as a whole.
 */
const findAnchors = (editor: Editor): HTMLElement[] =>
  [...editor.getBody().querySelectorAll<HTMLElement>('[id]:not([data-mce-bogus], [data-mce-type])')].filter(
    (element) => isAnchorable(editor, element) && !element.closest('[data-mce-bogus="all"]'),
  );

class Anchors {
  readonly #editor: Editor;
  readonly #linkPrefix: string;
  /** Lies outside the text, below the anchor that the pointer or the caret is at. */
  #menu?: HTMLElement;
  /**
   * The anchor to which `#menu` belongs; both are set or both are absent.
   */
  #shown?: HTMLElement;

  constructor(editor: Editor) {
    this.#editor = editor;
    // Worked out once for each editor. The dialog and the copied links share it, so both show the
    // same address.
    this.#linkPrefix = `${AuthMgr.getWebURL()}${fieldOf(editor)?.options.contentPageLink ?? ''}`;
    editor.on('dblclick', ({ target }) => {
      const element = target as HTMLElement;
      if (findAnchors(editor).includes(element)) this.#copyLink(element);
    });
    editor.on('mouseover', ({ target }) => {
      // On its way to a button the pointer leaves the anchor. Without this check the menu would
      // vanish as soon as it is reached.
      if (!this.#menu?.contains(target as Node)) this.#showMenu(this.around(target as Element));
    });
    editor.on('NodeChange', ({ element }) => this.#showMenu(this.around(element)));
    // After these the anchor may have moved or gone, and the menu would stand at its old position.
    editor.on('input SetContent Undo Redo blur', () => this.#showMenu(null));
  }

  /**
   * The nearest anchor, the node itself included. With the caret in a bold word of a heading with
   * an id it climbs from `strong` to the heading; past the root it ends with `null`.
   */
  around(node: Element): HTMLElement | null {
    const anchors = findAnchors(this.#editor);
    let element: Element | null = node;
    while (element && !anchors.includes(element as HTMLElement)) element = element.parentElement;
    return element as HTMLElement | null;
  }

  async openDialog(): Promise<void> {
    const node = this.#editor.selection.getNode();
    // An id on the picture itself is not wanted here: the paragraph around it becomes the anchor.
    const isPicture = node.localName === 'img' && node.parentElement?.localName === 'p';
    const element = isPicture ? node.parentElement : node;
    if (element && isAnchorable(this.#editor, element)) {
      // An anchor further out is edited rather than a second one begun inside it. If there is
      // none, the selected element itself gets the id.
      const anchor = this.around(element);
      await this.#edit((anchor ?? element) as HTMLElement, anchor !== null);
    } else if (node === this.#editor.getBody()) await this.#edit(null, false);
  }

  /** Whoever deletes all that an anchor says has no anchor any more. */
  dropEmpty(): void {
    // Only the element at the caret is looked at, and only if it is an anchor itself.
    const node = this.#editor.selection.getNode();
    if (!findAnchors(this.#editor).includes(node as HTMLElement) || !this.#editor.dom.isEmpty(node)) return;
    node.removeAttribute('id');
    absorbIntoUndoLevel(this.#editor);
  }

  async #edit(element: HTMLElement | null, isEdit: boolean): Promise<void> {
    const editor = this.#editor;
    const { AnchorForm } = await import('./AnchorForm');
    // The text is trimmed here, and `#write` later compares against this trimmed form to see
    // whether it was changed.
    const former = { id: element?.id ?? '', text: element?.textContent?.trim() ?? '' };
    // Wider than `findAnchors`: ids inside widgets count as taken too. The anchor's own id is left
    // out, or else it could not be kept while its text is edited.
    const usedIds = [...editor.getBody().querySelectorAll('[id]')].flatMap(({ id }) =>
      id === former.id ? [] : id,
    );
    // Before the form is there: it has ids of its own.
    const reservedIds = findReservedIds();
    openModal({
      onClosed: () => {
        editor.focus();
        // Selected as a whole it would give way to what is typed or inserted next.
        const isInside = element?.contains(editor.selection.getNode());
        if (element?.isConnected && !isInside) placeCaret(editor, element, false);
      },
      render: (close) => (
        <AnchorForm
          isEdit={isEdit}
          values={former}
          usedIds={usedIds}
          reservedIds={reservedIds}
          linkPrefix={this.#linkPrefix}
          onCancel={close}
          onSubmit={(next) => {
            close();
            this.#write(element, former, next);
          }}
        />
      ),
    });
  }

  #write(element: HTMLElement | null, former: AnchorValues, next: AnchorValues): void {
    const editor = this.#editor;
    // Without an element the whole text was selected, so a new paragraph is inserted.
    if (!element) {
      const paragraph = editor.dom.create('p', { id: next.id });
      paragraph.textContent = next.text;
      fieldOf(editor)?.insertHTML(paragraph);
      return;
    }
    // Leaves before the transaction, so that pressing save without a change adds no undo step.
    if (former.id === next.id && former.text === next.text) return;
    // Id and text change together, and one undo takes back both.
    editor.undoManager.transact(() => {
      element.id = next.id;
      // With the same text the children stay untouched, and so does their formatting.
      if (former.text === next.text) return;
      // New text replaces everything but pictures that are direct children.
      // `<h2><img><b>Plan</b></h2>` with the text `Goals` becomes `<h2><img>Goals</h2>`. As a
      // string it is inserted as text, not as markup.
      const pictures = [...element.children].filter(({ localName }) => localName === 'img');
      element.replaceChildren(...pictures, next.text);
    });
  }

  #copyLink({ id }: HTMLElement): void {
    void copyToClipboard(`${this.#linkPrefix}#${id}`);
  }

  #showMenu(anchor: HTMLElement | null): void {
    // The pointer reports each element it crosses; within one anchor the menu stays as it is.
    if (anchor === (this.#shown ?? null)) return;
    this.#menu?.remove();
    this.#menu = undefined;
    this.#shown = anchor ?? undefined;
    if (!anchor) return;
    // The rectangle counts from the visible area, the menu from the start of the document. With a
    // bottom of 120 and 300 scrolled, it stands at 420px.
    const { left, bottom } = anchor.getBoundingClientRect();
    const view = this.#editor.getWin();
    const menu = this.#editor.dom.create('div', {
      class: 'anchor-overlay-menu-wrapper',
      style: `left: ${left + view.scrollX}px; top: ${bottom + view.scrollY}px`,
    });
    // The name serves both as part of the class and as the key of the title. The glyph is inserted
    // as HTML.
    const add = (name: string, glyph: string, press: () => void) => {
      const button = this.#editor.dom.create('button', {
        type: 'button',
        class: `anchor-overlay-menu-wrapper-${name}-button`,
        title: i18n.get(`${TEXTS}.${name}`),
      });
      button.innerHTML = `<span class="we-icon" aria-hidden="true">${glyph}</span>`;
      button.addEventListener('click', press);
      menu.append(button);
    };
    add('copy', ICON_GLYPHS.link, () => this.#copyLink(anchor));
    add(
      'edit',
      ICON_GLYPHS.edit,
      fromText(this.#editor, () => this.#edit(anchor, true)),
    );
    add('delete', ICON_GLYPHS.trash, () => {
      // The menu goes first, since the element is no anchor afterwards. Element and text stay;
      // only the id is removed, and undo brings it back.
      this.#showMenu(null);
      this.#editor.undoManager.transact(() => anchor.removeAttribute('id'));
    });
    // It is none of the text, and takes no selection from it.
    for (const type of ['mousedown', 'mouseup', 'click', 'dblclick']) {
      // The buttons' own listeners have run by the time an event bubbles up to here. Preventing
      // `mousedown` keeps the browser from moving focus and selection.
      menu.addEventListener(type, (event) => {
        event.stopPropagation();
        event.preventDefault();
      });
    }
    // Beside the body instead of in it, so the menu is not part of the content.
    this.#editor.getDoc().documentElement.append(menu);
    this.#menu = menu;
  }
}

function findReservedIds(): string[] {
  if (AuthMgr.isAdminPanel()) return ADMIN_IDS;
  // `closest` also matches the element itself, so `#content` drops out along with all inside it
  // and is added again by name below.
  const own = [...document.querySelectorAll('[id]')].filter((element) => !element.closest('#content'));
  return ['content', ...own.map(({ id }) => id)];
}

/** An anchor that is cut as a whole keeps its name where it is pasted; a name never stands twice in a text. */
function keepOnClipboard(editor: Editor): void {
  editor.on('GetContent', (event) => {
    // Only HTML taken from a selection is changed; reading the whole text passes through as it is.
    if (!event.selection || event.format !== 'html') return;
    const body = parseInert(event.content as string);
    const text = body.textContent?.trim();
    const anchor = editor.selection.getNode();
    const isWhole =
      findAnchors(editor).includes(anchor as HTMLElement) && text === anchor.textContent?.trim();
    if (isWhole && text) {
      // The copied markup already has the anchor around it, and wrapping it again would double the
      // id.
      if (body.querySelector(`[id="${CSS.escape(anchor.id)}"]`)) return;
      // Selecting all the words of an element may give its inside alone. The new wrapper has the
      // same tag and the id, but no other attributes.
      const copy = editor.dom.create(anchor.localName, { id: anchor.id });
      copy.innerHTML = event.content as string;
      event.content = copy.outerHTML;
      return;
    }
    // Of a heading the clipboard gets name and kind also for a single word.
    for (const part of body.querySelectorAll('[id]')) {
      // From `<h2 id="plan">Big plan</h2>` a copy of `Big` loses the id, since its words differ
      // from those of the heading in the text.
      if (editor.dom.get(part.id)?.textContent?.trim() !== part.textContent?.trim())
        part.removeAttribute('id');
    }
    event.content = body.innerHTML;
  });
  editor.on(
    'PastePreProcess',
    (event) => {
      const body = parseInert(event.content);
      // Asked at the moment of pasting: a cut anchor is gone from the text and keeps its id, while
      // the copy of one that still stands there loses it.
      const known = new Set(findAnchors(editor).map(({ id }) => id));
      const doubled = [...body.querySelectorAll('[id]')].filter(({ id }) => known.has(id));
      // Without doubled ids the markup is not written anew and nobody is warned.
      if (doubled.length === 0) return;
      const ids = doubled.map(({ id }) => id).join(', ');
      showGrowl(i18n.get(`${TEXTS}.growl.removedId`, ids), { type: 'warning' });
      for (const element of doubled) element.removeAttribute('id');
      event.content = body.innerHTML;
    },
    true,
  );
}
