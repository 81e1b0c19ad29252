import { isKivGlobalReskin } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { renderInto, safeUnmount } from '@/core/react/render';
import { HELD_CONTENT } from '@/core/util/html';
import { AppThemeScope } from '@/design/shared/theme';
import { FrameStyles } from '@/design/shared/theme/FrameStyles';
import { provideBlockView } from './BlockElement';
import { AUDIENCE_ATTRIBUTES, isInline } from './definitions';
import { heldContent, NON_EDITABLE } from './editing';
import { type BlockKind, kindOf, type ViewProps } from './kinds';
import { cardOf } from './markup/content';
import { isInEditor, isLegacyWrapped, shouldRender } from './surroundings';
import { WidgetFrame } from './WidgetFrame';
import { isVisible } from './widgetRules';
import './blocks.css';

const DRAWN = 'connected';

/** Draws a block in the place of what it holds, and puts that back when the block goes. */
export class BlockView {
  readonly #block: HTMLElement;
  readonly #kind: BlockKind;
  /** What the block held when it was first drawn, and the same as it is stored. */
  #held?: { content: unknown; html: string };
  /** The drawn parts: the block itself, or in an editor an element that is none of the text. */
  #canvas: HTMLElement;

  constructor(block: HTMLElement) {
    this.#block = block;
    this.#canvas = block;
    this.#kind = kindOf(block.localName);
  }

  async connect(): Promise<void> {
    const block = this.#block;
    if (!shouldRender(block)) return;
    const { isInEditor, isLegacyWrapped } = this.#surroundings;
    if (!isInEditor && !isLegacyWrapped && !this.#isMeantForReader) {
      block.remove();
      return;
    }
    if (!isInEditor || !this.#kind.isText) {
      await this.#draw();
      // It may have gone meanwhile.
      if (!this.#held) return;
    }
    block.hidden = false;
    block.classList.add(DRAWN);
    // The sheet of the renewed look knows it by this class.
    if (this.#kind.coloursCard && isKivGlobalReskin()) block.classList.add(block.localName);
    if (!isInEditor || isLegacyWrapped) return;
    // The editor takes it for one thing, in which only some places can be written in.
    block.classList.add(...this.#editorMarks);
    block.contentEditable = 'false';
  }

  update(name: string): void {
    // For whom a block is was decided when it came.
    const isSettled = AUDIENCE_ATTRIBUTES.includes(name) && !this.#surroundings.isInEditor;
    if (!this.#held || isSettled) return;
    if (shouldRender(this.#block)) void this.#draw();
    else this.unmount();
  }

  disconnect(): void {
    // A block that stands somewhere else by then was only moved.
    queueMicrotask(() => {
      if (!this.#block.isConnected) this.unmount();
    });
  }

  unmount(): void {
    const block = this.#block;
    if (!this.#held && !block.classList.contains(DRAWN)) return;
    // What people write in an editor stands in the drawn parts.
    const isWrittenIn = this.#surroundings.isInEditor && this.#canvas === block;
    const stored = (!isWrittenIn && this.#held?.html) || storedContentOf(block, this.#kind);
    this.#held = undefined;
    block.removeAttribute(HELD_CONTENT);
    block.classList.remove(DRAWN, ...this.#editorMarks);
    if (block.classList.length === 0) block.removeAttribute('class');
    const putBack = () => {
      block.innerHTML = stored;
    };
    // The tree ends a moment later, and would miss its elements.
    if (safeUnmount(this.#canvas)) queueMicrotask(putBack);
    else putBack();
    this.#canvas = block;
  }

  async #draw(): Promise<void> {
    const block = this.#block;
    const kind = this.#kind;
    // From now on the drawn parts stand in its place, with widgets that have come to life.
    this.#held ??= this.#takeContent();
    const props = { block, ...this.#surroundings };
    const view = <kind.View {...props} content={this.#held.content} />;
    const framed = (
      <WidgetFrame {...props} kind={kind}>
        {view}
      </WidgetFrame>
    );
    const tree = <AppThemeScope>{kind.isPlain ? view : framed}</AppThemeScope>;
    const { head } = block.ownerDocument;
    // A frame has style sheets of its own.
    const styled = head === document.head ? tree : <FrameStyles head={head}>{tree}</FrameStyles>;
    await renderInto(this.#canvas, styled);
  }

  #takeContent(): { content: unknown; html: string } {
    const block = this.#block;
    const kind = this.#kind;
    const held = this.#surroundings.isInEditor ? heldContent(block) : null;
    if (held !== null) block.innerHTML = held;
    const content = { content: kind.content?.read(block), html: storedContentOf(block, kind) };
    if (this.#surroundings.isInEditor && !kind.hasNestedEditables) {
      block.setAttribute(HELD_CONTENT, content.html);
      this.#canvas = block.ownerDocument.createElement(isInline(block.localName) ? 'span' : 'div');
      this.#canvas.setAttribute('data-mce-bogus', 'all');
      block.replaceChildren(this.#canvas);
    }
    return content;
  }

  get #isMeantForReader(): boolean {
    const { isPlain, isForMembers } = this.#kind;
    return isPlain === true || (isVisible(this.#block) && !(isForMembers && App.isPublic));
  }

  get #surroundings(): Omit<ViewProps, 'block'> {
    return {
      isInEditor: isInEditor(this.#block),
      isLegacyWrapped: isLegacyWrapped(this.#block),
    };
  }

  get #editorMarks(): string[] {
    const { hasNestedEditables, canAlign } = this.#kind;
    const marks = [this.#block.localName, NON_EDITABLE];
    if (hasNestedEditables) marks.push('has-nested-editables');
    if (canAlign) marks.push('allow-align');
    return marks;
  }
}

provideBlockView(BlockView);

/** Markup that was copied from the page may hold a block in its drawn form. */
function storedContentOf(block: Element, { content }: BlockKind): string {
  if (!content) return '';
  return cardOf(block) ? content.write(content.read(block)) : block.innerHTML;
}
