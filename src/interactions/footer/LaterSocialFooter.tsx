import { onDemand } from '@/core/react/onDemand';
import type { PostSocialFooterProps } from './PostSocialFooter';
import { socialFooterHeight } from './socialFooterHeight';

/** The footer of a post whose card stands first: what is below stays where it is. */
export const LaterSocialFooter = onDemand<PostSocialFooterProps>(
  async () => {
    await cardsToBeSeen();
    return (await import('./PostSocialFooter')).PostSocialFooter;
  },
  (footer) => <div style={{ height: socialFooterHeight(footer), marginTop: 5 }} />,
);

/** The first frame belongs to the cards and their pictures. */
const cardsToBeSeen = () => new Promise<void>((goOn) => requestAnimationFrame(() => setTimeout(goOn)));
