/*
 * Shows action sheets and confirmations in the browser and turns what the user chooses into a
 * promise. Both go through `show`, which mounts them in a fresh container and hands them a
 * `remove` callback for taking it away again. The sheet calls that callback after fading out, the
 * confirmation as soon as it is answered.
 */
import type { ReactNode } from 'react';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { getPortalContainer } from '@/core/ui/layers';
import { BrowserActionSheet } from './action-sheet';
import type { ActionSheetRequest, ConfirmOptions } from './runtime';

/** Shows the actions; a sheet that is still open goes, and its caller never hears of it. */
export function showActionSheet<Result>(request: ActionSheetRequest<Result>): Promise<Result | null> {
  return new Promise((resolve) => {
    // `resolve` may receive the promise of the chosen action: the caller then waits for that
    // action and also gets its failure. Cancelling gives null.
    show('sheet', (remove) => <BrowserActionSheet request={request} onSettled={resolve} onClosed={remove} />);
  });
}

export async function showConfirmation(options: ConfirmOptions): Promise<boolean> {
  const { ConfirmDialog } = await load('confirmDialog');
  return new Promise((resolve) => {
    show('confirmation', (remove) => {
      // The dialog is gone before the caller continues, so a confirmation asked for next does not
      // meet this one.
      const settle = (isConfirmed: boolean) => {
        remove();
        resolve(isConfirmed);
      };
      return (
        <ConfirmDialog
          isShown
          title={options.title}
          description={options.message}
          confirmButtonTitle={options.confirmButtonTitle}
          cancelButtonTitle={options.cancelButtonTitle}
          onSubmit={() => settle(true)}
          onClose={() => settle(false)}
        />
      );
    });
  });
}

/**
 * Entries stay after a dialog has closed, so `show` may unmount and remove the same container a
 * second time.
 */
const containers = new Map<string, HTMLElement>();

/** One container for each kind of dialog: showing another one removes the one that is there. */
function show(kind: string, render: (remove: () => void) => ReactNode): void {
  // `remove` is tied to this container, not to the kind: the late fade timer of a replaced sheet
  // cannot take away its successor.
  const container = document.createElement('div');
  const remove = () => {
    safeUnmount(container);
    container.remove();
  };
  const earlier = containers.get(kind);
  safeUnmount(earlier);
  earlier?.remove();
  containers.set(kind, container);
  getPortalContainer().append(container);
  void renderInto(container, render(remove));
}
