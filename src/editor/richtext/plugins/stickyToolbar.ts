import type { Editor } from 'hugerte';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import './stickyToolbar.css';

/** Keeps the toolbar in view while a long text scrolls below it. */
export function startStickyToolbar(editor: Editor): undefined {
  if (App.isNative) return;
  editor.on('init', () => {
    const container = editor.getContainer();
    container.classList.add('with-sticky-toolbar');
    // There the bar of the page stands above.
    if (AuthMgr.isAdminPanel()) container.style.setProperty('--toolbar-offset', '50px');
  });
}
