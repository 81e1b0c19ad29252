/*
 * Draws a channel's title as a link to the channel, or nothing if either the title or the link is
 * missing.
 */
import type { ChannelModel } from '../model/ChannelModel';
import { type LinkEvent, openAddress } from './PostLink';

interface ChannelLinkProps {
  channel: ChannelModel;
  /** Opens by itself, where nobody else looks after links. */
  attachClickHandler?: boolean;
}

export function ChannelLink({ channel: { link, title }, attachClickHandler }: ChannelLinkProps) {
  if (!link || !title) return null;
  // Serves clicks and keys alike, since openAddress ignores events that don't count as a trigger.
  const follow = attachClickHandler ? (event: LinkEvent) => openAddress(event, link) : undefined;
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
