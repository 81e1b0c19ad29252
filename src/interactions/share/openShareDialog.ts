/*
 * Offers the links of a post in a select dialog, in the order in which shareLinks names them, and
 * opens the chosen one. Without links no dialog appears.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { openLink } from '@/core/ui/open-link';
import { Dialog } from '@/design/legacy/Dialog';
import type { PostModel } from '@/news/model/PostModel';
import { trackShare } from './shareActions';
import { teamsLink } from './shareItems';
import { openShareWindow, shareLinks } from './shareLinks';

/** Lists the networks where the device has no share sheet of its own. */
export function openShareDialog(post: PostModel, authorName?: string): void {
  const links = shareLinks(post, authorName);
  if (!links) return;
  const items = Object.entries(links).map(([id, link]) => ({
    id,
    text: i18n.get(`post.share.provider.${id}`),
    link: id === 'ms-teams' ? teamsLink(link) : link,
  }));
  // The choice is tracked before anything opens. On mobile, and for mail, openLink gets the event;
  // other networks get a small window, and preventDefault keeps the entry's own link from opening
  // as well.
  const choose = (event: MouseEvent, id: string) => {
    trackShare(post, id);
    const link = items.find((item) => item.id === id)?.link;
    if (App.isMobile || !link) {
      openLink({ useDefault: true }, event);
    } else if (id === 'email') {
      openLink(null, event);
    } else {
      event.preventDefault();
      openShareWindow(id, link);
    }
  };
  new Dialog({ type: 'select', headline: i18n.get('post.share.action'), items }, choose);
}
