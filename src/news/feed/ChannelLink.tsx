import type { ChannelModel } from '../model/ChannelModel';
import { followLink } from './PostLink';

interface ChannelLinkProps {
  channel: ChannelModel;
  /** Opens by itself, where nobody else looks after links. */
  attachClickHandler?: boolean;
}

export function ChannelLink({ channel: { link, title }, attachClickHandler }: ChannelLinkProps) {
  if (!link || !title) return null;
  const follow = attachClickHandler ? followTo(link) : undefined;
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

const followTo =
  (link: string) =>
  (event: Parameters<typeof followLink>[0]): void =>
    followLink(event, link);
