import { useRef, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { pressedElement } from '@/core/ui/lastPress';
import { ChevronDownIcon, ChevronUpIcon } from '@/design/system';
import { getRuntimeAdapter } from '@/native/runtime';
import { openWhileHere } from '@/navigation/openWhileHere';
import { usePostAuthor } from '@/news/data/authors';
import type { PostModel } from '@/news/model/PostModel';
import { ChannelContentType } from '@/news/model/records';
import { ActionIcon } from '../footer/ActionIcon';
import { SocialButton } from '../footer/SocialButton';
import { onPress } from '../onPress';
import { tellFailure } from '../tellFailure';
import { shareArrowIcon } from './icons';
import { sharePost } from './shareActions';

const ShareMenu = onPress(
  async () => (await import('./ShareMenu')).ShareMenu,
  ({ onClose }) => onClose(),
);
const ShareSheet = onPress(
  async () => (await import('./ShareSheet')).ShareSheet,
  ({ onClose }) => onClose(),
);

interface PostShareButtonProps {
  post: PostModel;
  /** For the older form; the newer one always has its label. */
  showLabel?: boolean;
}

/** Passes a post on, to colleagues or to everybody. */
export function PostShareButton(props: PostShareButtonProps) {
  if (!props.post.isShareable) return null;
  return FlagMgr.has('NEWS_SHARING') ? <MenuButton {...props} /> : <OlderButton {...props} />;
}

function MenuButton({ post }: PostShareButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => {
    setIsOpen(false);
    // A press elsewhere meets what was there when it began.
    button.current?.focus({ preventScroll: true });
  };
  const Chevron = isOpen ? ChevronUpIcon : ChevronDownIcon;
  return (
    <Place>
      <SocialButton
        ref={button}
        className="action-share flex items-center justify-center gap-8"
        icon={shareArrowIcon}
        label={i18n.get('post.share.action')}
        aria-haspopup={App.isMobile ? 'dialog' : 'true'}
        aria-expanded={isOpen}
        // The code of the sheet may still be on its way when the second of two quick taps comes.
        onClick={() => setIsOpen(App.isMobile || !isOpen)}
      >
        {!App.isMobile && <Chevron width={12} height={12} style={{ marginInlineStart: 6 }} />}
      </SocialButton>
      {isOpen && !App.isMobile && button.current && (
        <ShareMenu post={post} trigger={button.current} onClose={close} />
      )}
      {isOpen && App.isMobile && post.shareUrl && <ShareSheet post={post} onClose={close} />}
    </Place>
  );
}

/** The device's own sheet, or a list of the networks. */
function OlderButton({ post, showLabel }: PostShareButtonProps) {
  const { fullName } = usePostAuthor(post.id, post.contentType === ChannelContentType.Updates);
  const share = async () => {
    if (getRuntimeAdapter().isShareAvailable()) {
      await sharePost(post, fullName);
      return;
    }
    await openWhileHere(
      pressedElement(),
      () => import('./openShareDialog'),
      ({ openShareDialog }) => openShareDialog(post, fullName),
    ).catch(tellFailure);
  };
  return (
    <SocialButton
      className="action-share"
      icon={<ActionIcon name="share" />}
      label={i18n.get('post.share.action')}
      showLabel={showLabel}
      onClick={share}
    />
  );
}

/** What floats belongs to the button; the bar lays out the button alone. */
const Place = styled.div`
  display: contents;
`;
