import { Component, createRef, type HTMLAttributes } from 'react';
import styled from 'styled-components';
import { getLastVisibleChild, scrollWithoutMomentum } from '../scrolling';

interface Snapshot {
  /** The lowest child in sight. */
  anchor?: HTMLElement;
  top: number;
  last: Element | null;
  isAtEnd: boolean;
}

/** Scrolls messages; those in sight stay where they are while others are put above them or change. */
export class ScrollManager extends Component<HTMLAttributes<HTMLDivElement>> {
  readonly #container = createRef<HTMLDivElement>();
  #observer?: ResizeObserver;
  /** The lowest child in sight since the log was last scrolled. */
  #lastVisible?: HTMLElement;
  #rest?: ReturnType<typeof setTimeout>;
  #isAtEnd = false;
  #size = '';
  /** A finger has moved the log, which may go on by itself. */
  #hasMomentum = false;

  get element(): HTMLDivElement {
    return this.#container.current as HTMLDivElement;
  }

  /** Distance (px) from the end. */
  get scrollBottom(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.element;
    return scrollHeight - scrollTop - clientHeight;
  }

  scrollToBottom(): void {
    this.#isAtEnd = true;
    this.#scrollTo(this.element.scrollHeight);
  }

  /** Brings a child to the upper edge, as far as there is enough below it; answers whether there is. */
  scrollToChild(child: HTMLElement): boolean {
    this.#moveBy(distanceBetween(this.element, child) - EDGE);
    return distanceBetween(this.element, child) <= EDGE + 1;
  }

  override componentDidMount(): void {
    this.#size = sizeOf(this.element);
    this.#observer = new ResizeObserver(() => this.#keepLowerEdge());
    this.#observer.observe(this.element);
  }

  override componentWillUnmount(): void {
    this.#observer?.disconnect();
    clearTimeout(this.#rest);
  }

  override getSnapshotBeforeUpdate(): Snapshot {
    const anchor = getLastVisibleChild(this.element);
    return {
      anchor,
      top: anchor ? distanceBetween(this.element, anchor) : 0,
      last: this.element.lastElementChild,
      isAtEnd: this.scrollBottom <= 1,
    };
  }

  override componentDidUpdate(_props: unknown, _state: unknown, before: Snapshot): void {
    // A line that is added below the last message shall be seen.
    if (before.isAtEnd && before.last === this.element.lastElementChild) this.scrollToBottom();
    else if (before.anchor?.isConnected)
      this.#moveBy(distanceBetween(this.element, before.anchor) - before.top);
  }

  override render() {
    const { onScroll, onTouchMove, ...attributes } = this.props;
    return (
      <MessagesLogStyled
        ref={this.#container}
        data-testid="messages-log"
        className="messages-log"
        onScroll={(event) => {
          onScroll?.(event);
          // It has grown beyond its end, and is put right in a moment.
          if (this.#size !== sizeOf(this.element)) return;
          this.#isAtEnd = this.scrollBottom <= 1;
          this.#waitForRest();
        }}
        onTouchMove={(event) => {
          onTouchMove?.(event);
          this.#hasMomentum = true;
          this.#waitForRest();
        }}
        // A message that takes long to send says so below it.
        onAnimationEnd={() => this.#isAtEnd && this.scrollToBottom()}
        {...attributes}
      />
    );
  }

  #waitForRest(): void {
    clearTimeout(this.#rest);
    this.#rest = setTimeout(() => {
      this.#hasMomentum = false;
      this.#lastVisible = getLastVisibleChild(this.element);
    }, REST);
  }

  #moveBy(distance: number): void {
    if (!distance) return;
    this.#scrollTo(this.element.scrollTop + distance);
    this.#isAtEnd = this.scrollBottom <= 1;
  }

  /** Safari's engine paints the whole chat anew when momentum is ended: for seconds, slow machines show nothing. */
  #scrollTo(top: number): void {
    if (this.#hasMomentum) scrollWithoutMomentum(this.element, { top });
    else this.element.scrollTo({ top, behavior: 'instant' });
  }

  /** The keyboard, the composer or the window take or leave room: what was lowest stays lowest. */
  #keepLowerEdge(): void {
    this.#size = sizeOf(this.element);
    const child = this.#lastVisible;
    if (this.#isAtEnd) this.scrollToBottom();
    else if (child?.isConnected) {
      const { bottom } = child.getBoundingClientRect();
      this.#moveBy(bottom - this.element.getBoundingClientRect().bottom);
    }
  }
}

/** To look for it at each step would be felt among a thousand messages. */
const REST = 100;
/** What a child that was scrolled to keeps above it. */
const EDGE = 12;

const sizeOf = ({ offsetWidth, offsetHeight }: HTMLElement): string => `${offsetWidth} ${offsetHeight}`;

const distanceBetween = (container: Element, child: Element): number =>
  child.getBoundingClientRect().top - container.getBoundingClientRect().top;

const MessagesLogStyled = styled.div`
  position: absolute;
  inset: 0;
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  padding: 8px 8px 0;
  overflow: hidden auto;
  overscroll-behavior: contain;
  /* Texts would wrap anew whenever the scroll bar goes for a moment. */
  scrollbar-gutter: stable;
  /* Some browsers keep the place by themselves: it would be moved twice. */
  overflow-anchor: none;

  > * {
    flex: none;
  }

  /* A few messages stand above the field for the next one. */
  > :first-child {
    margin-top: auto;
  }
`;
