import type { Editor } from 'hugerte';
import { isInterfaceRtl } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { FrameStyles } from '@/design/shared/theme/FrameStyles';
import { StyledRichText } from '@/news/richtext/styles';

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
  for (const button of group?.querySelectorAll('.tox-toolbar button') ?? []) {
    button.setAttribute('data-type', button.getAttribute('data-mce-name') ?? '');
  }
  // The focus may leave a dialog for them.
  for (const layer of document.querySelectorAll('.tox-hugerte-aux')) {
    layer.classList.add('rich-text-editor-popups');
  }
  void dressText(body);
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
