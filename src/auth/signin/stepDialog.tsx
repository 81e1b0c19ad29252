import type { ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { Dialog, type DialogOptions } from '@/design/legacy/Dialog';

/** Shows a step of the sign-in above everything else. Only the step itself can close it. */
export async function openStepDialog(
  draw: (close: () => void) => ReactNode,
  options: DialogOptions,
): Promise<void> {
  const content = DomUtil.createEl('div');
  const step = draw(() => dialog.hide());
  await renderInto(content, step);
  const dialog = new Dialog({
    type: 'alert',
    content,
    okButton: false,
    nativeUI: false,
    autoHide: false,
    preventHide: true,
    submitByButton: true,
    skipNavigation: true,
    // Until then it fades.
    onHide: () => safeUnmount(content),
    ...options,
  });
}
