import { Keyboard, KeyboardResize } from './plugins';

/** What the handling shares with the bridge, whose resize mode waits for the keyboard to hide. */
interface KeyboardState {
  isKeyboardVisible: boolean;
  storedKeyboardResizeMode?: string;
}

const keyboardAnimationConfig = {
  /** Milliseconds; shorter once the keyboard has changed its height while shown. */
  ANIMATION_OPEN_DURATION: 250,
  ANIMATION_CLOSE_DURATION: 150,
  SAFE_AREA_BOTTOM: 50,
  TOOLBAR_HEIGHT: 56,
};
const CHANGE_DURATION = 50;
const MOST_FOOTER_PADDING = 16;

/**
 * iOS lays the keyboard over the page. The page of the focused field is made shorter by the keyboard's height
 * and scrolled until the field is seen; it gets its height back when the keyboard goes.
 */
export async function addKeyboardListenersForIos(state: KeyboardState): Promise<void> {
  const config = keyboardAnimationConfig;
  let lastHeight = 0;
  let page: HTMLElement | null = null;
  let hideTimer: ReturnType<typeof setTimeout> | undefined;

  await Keyboard.setResizeMode({ mode: KeyboardResize.None });

  void Keyboard.addListener('keyboardWillShow', ({ keyboardHeight }) => {
    clearTimeout(hideTimer);
    const needsScroll = needsScrollAdjust(keyboardHeight);
    const hasChanged = keyboardHeight !== lastHeight;
    if (state.isKeyboardVisible && !hasChanged && !needsScroll) return;
    if (hasChanged && lastHeight !== 0) config.ANIMATION_OPEN_DURATION = CHANGE_DURATION;
    state.isKeyboardVisible = true;

    const focusedPage = document.activeElement?.closest<HTMLElement>('.page');
    if (!focusedPage) return;
    if (page && page !== focusedPage) release(page);
    page = focusedPage;
    makeRoom(page, hasChanged ? lastHeight : 0, keyboardHeight, needsScroll);
    lastHeight = keyboardHeight;
  });

  void Keyboard.addListener('keyboardWillHide', () => {
    state.isKeyboardVisible = false;
    const adjusted = page;
    if (!adjusted) return;
    adjusted.style.transition = `height ${config.ANIMATION_CLOSE_DURATION / 1000}s ease-out`;
    clearTimeout(hideTimer);
    hideTimer = setTimeout(() => {
      stopAnimation();
      if (isChat(adjusted)) setChatPadding(adjusted, 0);
      adjusted.style.height = `calc(${window.innerHeight}px - ${bottomReserve(adjusted)})`;
    });
  });

  void Keyboard.addListener('keyboardDidHide', () => {
    clearTimeout(hideTimer);
    if (page) release(page);
    page = null;
    lastHeight = 0;
    const mode = state.storedKeyboardResizeMode;
    state.storedKeyboardResizeMode = undefined;
    if (mode) void Keyboard.setResizeMode({ mode: mode as KeyboardResize });
  });
}

/** Whether the keyboard would cover the focused field. */
export function needsScrollAdjust(keyboardHeight: number): boolean {
  const field = document.activeElement;
  if (!field || field === document.body) return false;
  return neededBottom(field, keyboardHeight) > window.innerHeight - keyboardHeight;
}

/** Down to where one has to see while typing: the end of a small form, with its button, or else the field's start. */
function neededBottom(field: Element, keyboardHeight: number): number {
  const form = field.closest('form')?.getBoundingClientRect();
  if (form && form.height < (window.innerHeight - keyboardHeight) / 2) return form.bottom;
  const { top, height } = field.getBoundingClientRect();
  return top + Math.min(height, keyboardAnimationConfig.SAFE_AREA_BOTTOM);
}

/** Shrinks the page from one height of the keyboard to another, and scrolls the focused field above it. */
function makeRoom(page: HTMLElement, from: number, to: number, needsScroll: boolean): void {
  const { SAFE_AREA_BOTTOM } = keyboardAnimationConfig;
  const { innerHeight } = window;
  Object.assign(page.style, {
    transition: '',
    height: `${innerHeight}px`,
    // Pages such as the sign-in are at least as high as the screen.
    minHeight: '0',
    // The padding lies beneath the keyboard: it takes nothing from what is seen.
    boxSizing: 'content-box',
    paddingBottom: `${SAFE_AREA_BOTTOM}px`,
  });
  if (isChat(page)) setChatPadding(page, Math.min(MOST_FOOTER_PADDING, to * 0.05));

  const content = needsScroll ? page.querySelector('.page-content') : null;
  const field = document.activeElement;
  const fieldTop = field?.getBoundingClientRect().top ?? 0;
  const bottom = Math.max(fieldTop + SAFE_AREA_BOTTOM, field ? neededBottom(field, to) : 0);
  const distance = to - (innerHeight - bottom);
  const scrolled = content?.scrollTop ?? 0;
  animate((progress) => {
    page.style.height = `${innerHeight - (from + (to - from) * progress)}px`;
    if (content) content.scrollTop = scrolled + distance * progress;
  });
}

function release(page: HTMLElement): void {
  stopAnimation();
  Object.assign(page.style, { transition: '', height: '', minHeight: '', boxSizing: '', paddingBottom: '' });
}

const isChat = (page: HTMLElement): boolean => page.classList.contains('chat');

function setChatPadding(page: HTMLElement, footerPadding: number): void {
  page.style.paddingBottom = '0px';
  const footer = page.querySelector<HTMLElement>('.conversation-footer');
  if (footer) footer.style.paddingBottom = `${footerPadding}px`;
}

/** The toolbar comes back with the keyboard gone, except on pages that have none. */
function bottomReserve(page: HTMLElement): string {
  const hasToolbar = document.getElementById('toolbar') && !page.matches('.editor, .chat');
  if (!hasToolbar) return '0px';
  return `calc(env(safe-area-inset-bottom, 0px) + ${keyboardAnimationConfig.TOOLBAR_HEIGHT}px)`;
}

let frame = 0;

/** Goes from 0 to 1, fast at first. One animation runs at a time: a late frame would undo what came after it. */
function animate(onFrame: (progress: number) => void): void {
  const duration = keyboardAnimationConfig.ANIMATION_OPEN_DURATION;
  const start = performance.now();
  const step = (now: number) => {
    const elapsed = Math.min(Math.max((now - start) / duration, 0), 1);
    if (elapsed < 1) frame = requestAnimationFrame(step);
    onFrame(1 - (1 - elapsed) ** 3);
  };
  stopAnimation();
  frame = requestAnimationFrame(step);
}

function stopAnimation(): void {
  cancelAnimationFrame(frame);
}
