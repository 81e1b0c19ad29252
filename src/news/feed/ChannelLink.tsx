import type { ChannelModel } from '../model/ChannelModel';
import { followLink, type LinkEvent } from './PostLink';

interface ChannelLinkProps {
  channel: ChannelModel;
  /** Opens by itself, where nobody else looks after links. */
  attachClickHandler?: boolean;
}

export function ChannelLink({ channel: { link, title }, attachClickHandler }: ChannelLinkProps) {
  if (!link || !title) return null;
  const follow = attachClickHandler ? (event: LinkEvent) => followLink(event, link) : undefined;
  return (
    <a
      className="internal-link feed-post-channel-link clickable"
      href={link}
      onClick={follow}
      onKeyDown={follow}
    >
      {title}
    </a>
  );
}
