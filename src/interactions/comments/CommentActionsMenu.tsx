import type { MouseEvent } from 'react';
import { clientStore, setCommentEditable } from '@/api/store';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { setBtnLoading } from '@/core/ui/buttons';
import { wait } from '@/core/util/common';
import { Dialog } from '@/design/legacy/Dialog';
import { ButtonFlavor, FlavorButton } from '@/design/shared/controls/FlavorButton';
import { renewComment } from '@/news/data/comments';
import { askAndCarryOut } from './CommentDialog';
import type { CommentModel } from './CommentModel';
import { CommentAction, getMenuEntries } from './commentMenu';
import { setCommentPublication } from './commentOperations';

const TEXTS = 'rendering.comments.actions';

/** The button that opens what the reader may do with a comment. */
export function CommentActionsMenu({ comment }: { comment: CommentModel }) {
  const texts = useTexts();
  if (getMenuEntries(comment).length === 0) return null;
  const open = (event: MouseEvent<HTMLButtonElement>) => {
    event.preventDefault();
    openMenu(comment, event.currentTarget);
  };
  return (
    <FlavorButton
      type="button"
      className="comment-actions"
      flavor={ButtonFlavor.NEUTRAL}
      flavorLight
      char="d"
      label={texts.get(TEXTS)}
      aria-haspopup="dialog"
      data-testid="comment-actions-button"
      onClick={open}
    />
  );
}

function openMenu(comment: CommentModel, button: HTMLElement): void {
  // Its writer may have changed it on another device. The form opens with the press, as phones want it.
  if (comment.allowsEditing) void renewComment(comment.id);
  const entries = getMenuEntries(comment).map(({ id, text, isNegative }) => ({
    id,
    text: i18n.get(text),
    classes: isNegative ? ['negative'] : [],
  }));
  const menu = new Dialog(
    {
      type: 'select',
      ariaLabel: i18n.get(TEXTS),
      items: [...entries, { id: CommentAction.Cancel, text: i18n.get(`${TEXTS}.cancel`) }],
      autoHide: false,
    },
    ({ target }: Event, id: CommentAction) => {
      void choose(id, comment, { menu, button, item: (target as Element).closest<HTMLElement>('.item') });
    },
    () => menu.hide(),
  );
}

interface OpenMenu {
  menu: Dialog;
  /** The pressed entry. */
  item: HTMLElement | null;
  /** What opened the menu. */
  button: HTMLElement;
}

async function choose(
  id: CommentAction,
  comment: CommentModel,
  { menu, item, button }: OpenMenu,
): Promise<void> {
  if (id === CommentAction.Publish || id === CommentAction.Unpublish) {
    setBtnLoading(item, true, item?.innerHTML, true);
    try {
      await setCommentPublication(id, comment);
      menu.hide();
    } catch {
      setBtnLoading(item, false);
    }
    return;
  }
  // First, since it gives the focus back and takes its step out of the history.
  menu.hide();
  if (id === CommentAction.Cancel) return;
  if (id === CommentAction.Edit) {
    clientStore.dispatch(setCommentEditable(comment.id, true));
    return;
  }
  const section = button.closest<HTMLElement>('.comments-section');
  const comments = [...(section?.querySelectorAll<HTMLElement>('.comment') ?? [])];
  const position = comments.findLastIndex((element) => element.contains(button));
  const nearby = [0, 1, -1].map((step) => comments[position + step]);
  await askAndCarryOut(id, comment);
  // Once the change is drawn: a comment that is gone for good has taken its button along.
  await wait(0);
  [button, ...nearby, section].find((element) => element?.isConnected)?.focus({ preventScroll: true });
}
