import type { Editor } from 'hugerte';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { tryReach } from '@/core/registry';
import {
  getTopMostDialog,
  ModalCounter,
  trapDialogFocus,
  untrapDialogFocus,
} from '@/design/legacy/openDialogs';
import { setKeyboardOpen } from '@/frame/mobile/toolbarVisibility';
import { blocksStand } from '@/pages/blocks/drawings';
import { settleHashtags } from '@/pages/blocks/inline/editableHashtag';
import { scrollToSelection } from '../utilities/scroll';
import { handlePaste } from './clipboard';
import { guardCommands } from './commands';
import { withStoredBlocks } from './content';
import { handleDrops } from './drops';
import { keepFocus } from './focus';
import { handleKeys } from './keys';
import type { RichTextField } from './RichTextField';
import { isClosed } from './regions';
import { absorbIntoUndoLevel, followUndoLevels } from './undo';
import { followPlace } from './writingPlace';

/** All that a field does when something happens in its editor. The order counts. */
export function listenToEditor(field: RichTextField, editor: Editor): void {
  const { onKeyPress, onNodeChange, onFocus, onBlur, enableTypingUndoListener } = field.options;
  followUndoLevels(editor);
  editor.on('change Undo Redo', () => field._registerChange());
  // A letter counts at once, also where it comes without a key: from a dictation, or from the spelling aid.
  editor.on('input', () => editor.setDirty(true));
  editor.on('input', ({ inputType }) => {
    if (/^insert(?:LineBreak|Paragraph)$/.test(inputType)) settleHashtags(editor.getBody());
  });
  editor.on('dirty', () => field.noteEdit());
  followPlace(editor);
  keepFocus(editor);
  handleKeys(field, editor);
  if (enableTypingUndoListener) editor.on('TypingUndo', () => field._registerChange());
  editor.on('keypress', () => onKeyPress?.());
  keepInView(editor);
  editor.on('NodeChange', ({ element }) => {
    onNodeChange?.();
    fillQuote(editor, element);
  });
  editor.on('focus', () => onFocus?.());
  editor.on('blur', () => onBlur?.());
  showWhole(editor);
  letDialogsOpen(editor);
  makeRoomForKeyboard(editor);
  handleDrops(field, editor);
  editor.on('click', (event) => {
    const target = event.target as Element;
    const cell = target.matches('td, th') && editor.dom.isEmpty(target);
    if (cell) editor.selection.setCursorLocation(target, 0);
    // The component does so for other browsers than Firefox.
    if (target.matches('img, hr') && editor.dom.isEditable(target)) editor.selection.select(target);
    if (selectsPart(editor, target)) event.stopImmediatePropagation();
  });
  editor.on('GetContent', (event) => {
    if (event.format === 'html') event.content = withStoredBlocks(event.content as string);
  });
  guardCommands(editor);
  handlePaste(field, editor);
  editor.on('SetContent', () => {
    void blocksStand(editor.getBody()).then(() => absorbIntoUndoLevel(editor));
  });
  if (App.isIOS) editor.on('PostRender', () => followTouches(editor));
  // What has drawn in the frame hears of its end.
  editor.on('detach', () => editor.getDoc()?.documentElement?.remove());
}

/** Whoever writes sees where. Whoever presses something sees it already. */
function keepInView(editor: Editor): void {
  editor.on('input', () => scrollToSelection(editor));
  editor.on('keyup', ({ key }) => {
    // A new line has its height only by then. Turning a page scrolls by itself.
    if (/^(?:Enter|Arrow|Home|End)/.test(key)) scrollToSelection(editor);
  });
  editor.on('ExecCommand', ({ command }) => {
    if (command.toLowerCase() !== 'mcefocus') scrollToSelection(editor);
  });
}

/** Widgets and pictures get their height when they can. The editor itself grows only with what somebody writes. */
function showWhole(editor: Editor): void {
  const observer = new ResizeObserver(() => editor.dispatch('ResizeContent'));
  editor.on('init', () => observer.observe(editor.getBody()));
  editor.on('remove', () => observer.disconnect());
}

/** An empty quote has no place for the caret. */
function fillQuote(editor: Editor, node: Element): void {
  if (!node.matches('blockquote') || node.hasChildNodes()) return;
  node.innerHTML = '<p><br data-mce-bogus="1"></p>';
  absorbIntoUndoLevel(editor);
}

/** Inside a widget with texts, a press on one of its other parts is for the widget alone. */
function selectsPart(editor: Editor, target: Element): boolean {
  const node = editor.selection.getNode();
  return (
    isClosed(node) &&
    Boolean(node.parentElement?.closest('.has-nested-editables')) &&
    !node.closest('[data-helper-paragraph]') &&
    !target.closest('.content-block-context-menu, .ui-commons__widget-overlay-menu')
  );
}

/** The component opens its windows at the end of the page, outside the dialog that holds the focus. */
function letDialogsOpen(editor: Editor): void {
  let openCount = 0;
  const close = () => {
    if (openCount === 0) return;
    openCount -= 1;
    ModalCounter.unregisterModal();
    if (ModalCounter.modalCount === 0) trapDialogFocus(getTopMostDialog());
  };
  editor.on('OpenWindow', () => {
    openCount += 1;
    ModalCounter.registerModal();
    if (ModalCounter.modalCount === 1) untrapDialogFocus(getTopMostDialog());
  });
  editor.on('CloseWindow', close);
  editor.on('remove', () => {
    while (openCount > 0) close();
  });
}

/** One for all editors: the next one may have the keyboard already. */
let barReturn: ReturnType<typeof setTimeout> | undefined;

/** Where the keyboard takes half the screen, the bar at the bottom gives way. */
function makeRoomForKeyboard(editor: Editor): void {
  const isNeeded = App.isWeb && App.os === 'android' && FlagMgr.has('MOBILE_TOOLBAR_VISIBILITY');
  if (!isNeeded || !AuthMgr.isClient() || !tryReach('NavigationMgr')?.hasToolbar) return;
  let hasFocus = false;
  editor.on('focus', () => {
    hasFocus = true;
    clearTimeout(barReturn);
    setKeyboardOpen(true);
  });
  editor.on('blur remove', () => {
    // Back at once, the bar would push away the button that is just being pressed.
    if (hasFocus) barReturn = setTimeout(() => setKeyboardOpen(false));
    hasFocus = false;
  });
}

/** Otherwise the keyboard opens there without a caret. */
function followTouches(editor: Editor): void {
  for (const type of ['keydown', 'touchstart', 'touchend']) {
    editor.getDoc()?.addEventListener(type, () => editor.getWin().focus());
  }
}
