import type { Editor } from 'hugerte';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { FrameStyles } from '@/design/shared/theme/FrameStyles';
import { StyledRichText } from '@/news/richtext/styles';
import { addNamedSheets } from './contentStyle';

/** Gives a ready editor the names and marks by which forms, sheets and screen readers know it. */
export function dressEditor(editor: Editor, group: HTMLElement | null, applicationId: string): void {
  const container = editor.getContainer();
  container.classList.add('editor-field-richtext');
  container.id = applicationId;
  const body = editor.getBody();
  const tabIndex = editor.getElement().getAttribute('tabindex');
  if (tabIndex && tabIndex !== '-1') {
    editor.iframeElement?.setAttribute('tabindex', tabIndex);
    body.dir = isInterfaceRtl() ? 'rtl' : 'ltr';
  }
  editor.iframeElement?.setAttribute('title', body.getAttribute('aria-label') ?? '');
  // Only then it has its buttons.
  editor.once('SkinLoaded', () => nameButtons(editor, group));
  // The focus may leave a dialog for them.
  for (const layer of document.querySelectorAll('.tox-hugerte-aux')) {
    layer.classList.add('rich-text-editor-popups');
  }
  if (!App.isNative) container.classList.add('with-sticky-toolbar');
  // There the bar of the page stands above.
  if (AuthMgr.isAdminPanel()) container.style.setProperty('--toolbar-offset', '50px');
  addNamedSheets(editor.getDoc());
  void dressText(body);
}

/** Sheets and scripts of a company find a button by its icon. */
function nameButtons(editor: Editor, group: HTMLElement | null): void {
  const { buttons } = editor.ui.registry.getAll();
  for (const button of group?.querySelectorAll('.tox-editor-header [data-mce-name]') ?? []) {
    const name = button.getAttribute('data-mce-name') ?? '';
    button.setAttribute('data-type', (buttons[name] as { icon?: string } | undefined)?.icon ?? name);
  }
}

/** Whoever writes sees the text as its readers do. */
async function dressText(body: HTMLElement): Promise<void> {
  const sample = document.createElement('div');
  await renderInto(
    sample,
    <FrameStyles head={body.ownerDocument.head}>
      <StyledRichText />
    </FrameStyles>,
  );
  body.classList.add(...(sample.firstElementChild?.classList ?? []));
  safeUnmount(sample);
}
