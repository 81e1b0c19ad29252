/*
 * Adds writing help to a HugeRTE editor: a toolbar button and two menus, one for a typed slash and
 * one for selected text. A slash or the button sets `startOffset`, where the query begins; key
 * releases and node changes then read the text from there to the caret and draw the slash menu, or
 * take it away if no option matches. Both menus are kept in one map by kind, and being in it means
 * being open. `loadInEditorAi` comes first, since the plugin registers its button with the icon
 * markup made there.
 */
import type { Editor } from 'hugerte';
import { createRef, type ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { isComposing } from '@/core/ui/composing';
import { DomUtil } from '@/core/util/dom';
import { AiIcon } from '@/design/system';
import { fieldOf } from '../richtext/component';
import { addToolbarButton } from '../richtext/plugins/toolbarButton';
import { SlashCommandMenu, type SlashMenuHandle } from './SlashCommandMenu';
import { matchSlashOptions } from './slashOptions';
import { TextHighlightMenu } from './TextHighlightMenu';
import { trackerFor } from './tracking';
import './assistant.css';

export const AiMenuKind = { TextHighlight: 'text-highlight', SlashCommand: 'slash-command' } as const;
export type AiMenuKind = (typeof AiMenuKind)[keyof typeof AiMenuKind];

/**
 * Taken from the editor while the slash menu is open. Other keys still reach the text and so
 * change the query.
 */
const MENU_KEYS = ['ArrowDown', 'ArrowUp', 'Tab', 'Enter', 'Escape'];
const MENUS = '#editor-quillmate-slash-command, #editor-quillmate-text-highlight';
/**
 * Stands in for the measured line when the selection starts directly in the body, whose own box
 * would span the whole text.
 */
const LINE = { top: 15, height: 20 };
const TOOLBAR_HEIGHT = 45;
/**
 * Also used where the left edge rounds to 0, as `||` counts 0 as missing.
 */
const MARGIN = 15;
/** Between a line and the menu for what is selected in it. */
const GAP = 8;

/** The drawing of the button belongs to the component's own registry, as markup. */
export async function loadInEditorAi(): Promise<(editor: Editor) => undefined> {
  const place = document.createElement('span');
  await renderInto(place, <AiIcon style={{ fontSize: 18 }} />);
  // Read only after the awaited render. As a string it outlasts the unmounting that follows.
  const icon = place.innerHTML;
  safeUnmount(place);
  return (editor) => void new InEditorAiPlugin(editor).initPluginHandler(icon);
}

/** Helps with writing where one writes: below the line, by a slash or for what is selected. */
class InEditorAiPlugin {
  readonly editor: Editor;
  /** Where the query begins in the text around the caret. */
  startOffset?: number;
  /** Then the query needs no slash. */
  triggeredViaButton = false;
  /** What is typed takes the place of a selected text. */
  #isReplacing = false;
  readonly #menus = new Map<AiMenuKind, HTMLElement>();
  readonly #slashMenu = createRef<SlashMenuHandle>();

  constructor(editor: Editor) {
    this.editor = editor;
  }

  /**
   * A selection without text, such as an image alone, does not count.
   */
  get isTextHighlighted(): boolean {
    const range = this.editor.selection.getRng();
    return !range.collapsed && range.cloneContents().textContent !== '';
  }

  /**
   * True when the focus has gone into one of the menus, for typing a prompt perhaps. Closing on
   * that blur would take away the menu in use.
   */
  get shouldIgnoreBlur(): boolean {
    return document.activeElement?.closest(MENUS) != null;
  }

  initPluginHandler(icon: string): void {
    const { editor } = this;
    addToolbarButton(editor, {
      name: 'ai-assistant-button',
      icon,
      iconName: 'ai-assistant-icon',
      tooltip: 'editor.field.rich-text.plugin.ai-assistant',
      press: () => this.handleButtonClick(),
    });
    editor.on('input', (event) => this.handleInput(event));
    editor.on('keyup', () => this.handleKeyUp());
    // The last argument puts this handler in front of those already registered, so an open menu
    // gets Enter or Tab before they act on it.
    editor.on('keydown', (event) => this.handleKeyDown(event), true);
    editor.on('blur', () => {
      if (!this.shouldIgnoreBlur) this.dispose();
    });
    editor.on('SelectionChange', () => this.handleSelectionChange());
    editor.on('NodeChange', () => this.handleNodeChange());
    editor.on('remove', () => this.dispose());
  }

  handleButtonClick(): void {
    const { editor } = this;
    this.triggeredViaButton = true;
    if (!editor.hasFocus()) editor.focus();
    trackerFor(this.#contentId)('AI_Magic_Wand');
    if (this.isTextHighlighted) {
      this.renderTextHighlight(true);
      return;
    }
    // The query begins at the caret itself. With the caret at 5, typing three letters makes them
    // the query, read from 5 to 8.
    this.startOffset = editor.selection.getRng().startOffset;
    this.renderSlashCommand();
  }

  /** The letter itself tells: when its key comes up it may have another name, and the next letter may be there. */
  handleInput({ data }: InputEvent): void {
    if (data !== '/' || this.#isReplacing || this.#menus.has(AiMenuKind.SlashCommand)) return;
    // `input` fires after the text has changed, so the slash already lies before the caret: with
    // the caret at 4 the query begins at 3.
    this.startOffset = this.editor.selection.getRng().startOffset - 1;
    this.triggeredViaButton = false;
    trackerFor(this.#contentId)('TriggerAIQuillmate');
  }

  handleKeyUp(): void {
    // Also runs after arrow keys, so a caret moved in front of the slash closes the menu.
    if (this.startOffset !== undefined && !this.isTextHighlighted) this.renderSlashCommand();
  }

  handleKeyDown(event: KeyboardEvent): void {
    // Noted while the selection still exists; by the time `input` fires, the typed letter has
    // taken its place.
    this.#isReplacing = this.isTextHighlighted;
    if (!this.#menus.has(AiMenuKind.SlashCommand) || !MENU_KEYS.includes(event.key)) return;
    // During composition Enter and the arrows belong to the input method, not to the menu.
    if (isComposing(event)) return;
    // Neither the browser nor the editor's later handlers may act on the key as well: Enter would
    // break the line that holds the query.
    event.preventDefault();
    event.stopImmediatePropagation();
    this.#slashMenu.current?.press(event.key === 'Tab' && event.shiftKey ? 'ShiftTab' : event.key);
  }

  /**
   * An open slash menu is left alone here; it is `handleNodeChange` that swaps it for the other
   * menu once text is selected.
   */
  handleSelectionChange(): void {
    if (!this.isTextHighlighted) this.disposeTextHighlight();
    else if (!this.#menus.has(AiMenuKind.SlashCommand)) this.renderTextHighlight();
  }

  handleNodeChange(): void {
    if (this.startOffset === undefined) return;
    if (this.isTextHighlighted) {
      this.disposeSlashCommand();
      this.renderTextHighlight();
    } else this.renderSlashCommand();
  }

  /** What was typed behind the slash, with it. */
  getFilteringQuery(): string | undefined {
    const { startOffset: caret, endOffset, startContainer } = this.editor.selection.getRng();
    // No query if the caret stands before its beginning or the two ends of the selection differ.
    if (this.startOffset === undefined || caret < this.startOffset || endOffset !== caret) return undefined;
    const isText = startContainer.nodeType === Node.TEXT_NODE;
    // Outside a text node offsets count children, not letters, so the query is empty there. In 'Hi
    // /su' with the beginning at 3 and the caret at 6 it is '/su'.
    const text = isText ? (startContainer.textContent ?? '').slice(this.startOffset, caret) : '';
    // Editors often write a typed blank as a no-break space, which would not match the plain blank
    // in a label.
    const query = text.replace(/\s/g, ' ');
    return query.startsWith('/') || this.triggeredViaButton ? query : undefined;
  }

  /**
   * When nothing matches the menu goes but `startOffset` stays, so deleting a mistyped letter can
   * bring it back.
   */
  renderSlashCommand(): void {
    const query = this.getFilteringQuery();
    const matchedOptions = query === undefined ? [] : matchSlashOptions(query);
    if (query === undefined || matchedOptions.length === 0) {
      this.disposeSlashCommand();
      return;
    }
    this.#draw(
      AiMenuKind.SlashCommand,
      <SlashCommandMenu
        {...this.getRenderCoordinates()}
        ref={this.#slashMenu}
        onEscape={() => this.dispose()}
        editorQuery={query}
        matchedOptions={matchedOptions}
        replaceQueryInEditor={(markup) => this.replaceQueryInEditor(markup)}
        contentId={this.#contentId}
        currentLocale={this.#locale}
      />,
    );
  }

  renderTextHighlight(skipButtonClick = false): void {
    const { x, y, width } = this.getRenderCoordinates();
    this.#draw(
      AiMenuKind.TextHighlight,
      <TextHighlightMenu
        x={x}
        y={y + GAP}
        width={width}
        highlightedText={this.editor.selection.getContent({ format: 'text' })}
        onReplaceSelection={(markup) => this.replaceSelectionInEditor(markup)}
        onInsertBelow={(markup) => this.insertBelowInEditor(markup)}
        onClose={() => this.close()}
        onBlur={() => this.disposeTextHighlight()}
        skipButtonClick={skipButtonClick}
        contentId={this.#contentId}
        currentLocale={this.#locale}
      />,
    );
  }

  /** Below the line with the caret, as seen from the editor's container. */
  getRenderCoordinates(): { x: number; y: number; width: number; lineHeight: number } {
    const { editor } = this;
    const container = editor.getContainer();
    const range = editor.selection.getRng();
    const node = editor.selection.getNode();
    // A word in bold, or a cell, would leave the menu no room.
    const x = Math.round((node.closest('body > *') ?? node).getBoundingClientRect().left) || MARGIN;
    const { startContainer } = range;
    // A range has no box in an empty line.
    const line = startContainer.nodeType === Node.TEXT_NODE ? range : (startContainer as Element);
    const { top, height } = startContainer === editor.getBody() ? LINE : line.getBoundingClientRect();
    const toolbar = container.querySelector<HTMLElement>('.tox-editor-header');
    // The line is measured without the header above the text, whose height is therefore added. A
    // line at 100 with a height of 20 under a header of 45 gives 165, its lower edge.
    const y = Math.round(top + height + (toolbar?.offsetHeight ?? TOOLBAR_HEIGHT));
    // Leaves the same space on the right as on the left: a container of 800 with x at 30 gives
    // 740.
    return { x, y, width: container.offsetWidth - 2 * x, lineHeight: height };
  }

  replaceQueryInEditor(markup: string): void {
    const { editor, startOffset } = this;
    const { startContainer, endOffset } = editor.selection.getRng();
    if (startOffset === undefined || endOffset < startOffset) return;
    const range = editor.dom.createRng();
    range.setStart(startContainer, startOffset);
    range.setEnd(startContainer, endOffset);
    // One transaction makes one undo level, so a single undo brings the typed query back.
    editor.undoManager.transact(() => {
      editor.selection.setRng(range);
      if (markup) editor.selection.setContent(markup);
      // As a key does it: the blank before the slash stays one.
      else if (!range.collapsed) editor.execCommand('Delete');
    });
    // After the button any text behind the old beginning would count as a query, and the next key
    // release would open the menu again. After a slash this is not needed, as the query has to
    // start with one.
    if (this.triggeredViaButton) {
      this.startOffset = undefined;
      this.triggeredViaButton = markup !== '';
    }
    this.dispose();
    // The focus may have been in the menu that was just removed.
    editor.focus();
  }

  /**
   * Goes through the field that owns the editor; without one nothing is inserted.
   */
  replaceSelectionInEditor(markup: string): void {
    fieldOf(this.editor)?.insertHTML(markup);
    this.editor.focus();
  }

  insertBelowInEditor(markup: string): void {
    fieldOf(this.editor)?.insertHTML(`<p>${markup}</p>`);
  }

  close(): void {
    this.disposeTextHighlight();
    this.editor.focus();
  }

  dispose(): void {
    this.disposeTextHighlight();
    this.disposeSlashCommand();
  }

  disposeTextHighlight(): void {
    this.#end(AiMenuKind.TextHighlight);
  }

  disposeSlashCommand(): void {
    this.#end(AiMenuKind.SlashCommand);
  }

  /**
   * The post comes first; the draft serves while there is no post.
   */
  get #contentId(): string | undefined {
    const { postId, draftId } = fieldOf(this.editor)?.options.contentMetadata ?? {};
    return (postId ?? draftId) as string | undefined;
  }

  get #locale(): string {
    return fieldOf(this.editor)?._currentLocale ?? '';
  }

  /**
   * Draws into the element already there for this kind, or makes one beside the container. The
   * element is moved to the container's corner at each drawing, because the coordinates given to
   * the menus count from there.
   */
  #draw(kind: AiMenuKind, menu: ReactNode): void {
    const container = this.editor.getContainer();
    const root =
      this.#menus.get(kind) ?? DomUtil.createEl('div', `${kind}-root`, null, null, container.parentElement);
    this.#menus.set(kind, root);
    root.style.cssText = `position: absolute; top: ${container.offsetTop}px; left: ${container.offsetLeft}px`;
    void renderInto(root, menu);
  }

  #end(kind: AiMenuKind): void {
    const root = this.#menus.get(kind);
    // Deleted before the unmounting, so whatever that sets off already finds the menu closed.
    // `dispose` asks for both kinds without checking, so `root` may be undefined.
    this.#menus.delete(kind);
    safeUnmount(root);
    root?.remove();
  }
}
