/*
 * Holds the ShareSections in a popover that is open for as long as it is mounted. It has no state
 * of its own: the popover's wish to close, the focus moving out and the sections themselves all
 * end in onClose, and the parent then takes it away.
 */
import type { FocusEvent } from 'react';
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { Popover } from '@/design/system';
import type { PostModel } from '@/news/model/PostModel';
import { ShareSections } from './ShareSections';

interface ShareMenuProps {
  post: PostModel;
  /** The button that it belongs to. */
  trigger: HTMLElement;
  onClose: () => void;
}

/** The ways to share a post, below their button. */
export function ShareMenu({ post, trigger, onClose }: ShareMenuProps) {
  // The trigger is left out because its own click toggles the menu: closed on blur, it would be
  // opened again by that click. Without a relatedTarget, as when the window loses focus, the menu
  // stays.
  const closeWhenLeft = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (relatedTarget && relatedTarget !== trigger && !currentTarget.contains(relatedTarget as Node))
      onClose();
  };
  return (
    <Popover.Root open trigger={trigger} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Content
        aria-label={i18n.get('post.share.action')}
        align="start"
        collisionPadding={8}
        style={{ minWidth: trigger.offsetWidth }}
        onClick={(event) => event.stopPropagation()}
        onBlur={closeWhenLeft}
      >
        <ShareSections post={post} close={onClose} />
      </Content>
    </Popover.Root>
  );
}

const Content = styled(Popover.Content)`
  && {
    display: flex;
    flex-direction: column;
    gap: 24px;
    width: 380px;
    padding: 16px;
  }
`;
