import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { AnalyticsMgr, TrackingEvent } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { copyText } from '@/core/util/clipboard';
import { showGrowl } from '@/design/legacy/Growl';
import { getRuntimeAdapter } from '@/native/runtime';
import type { PostModel } from '@/news/model/PostModel';
import { createShareUrl, shareInfoNative } from './shareLinks';

/** Counts the post as shared. The device's own sheet does not tell where to. */
export function trackShare({ id, channelId }: PostModel, provider?: string): void {
  AnalyticsMgr.trackActivity(TrackingEvent.ShareArticle, { article: id, channel: channelId, provider });
}

/** Opens the share sheet of the device. */
export async function shareWithDevice(data: ShareData): Promise<void> {
  try {
    await getRuntimeAdapter().share(data);
  } catch (error) {
    const { name, message } = error as Error;
    // Whoever closes the sheet knows that nothing was shared.
    if (name !== 'AbortError' && message !== 'Share canceled') defaultOnError(error);
  }
}

/** The older way: the post's texts go along. */
export async function sharePost(post: PostModel, authorName?: string): Promise<void> {
  const info = shareInfoNative(post, authorName);
  if (!info) return;
  trackShare(post);
  await shareWithDevice({ url: info.url, title: info.subject, text: info.text });
}

/** Answers whether there was anything to copy. */
export async function copyPostLink(post: PostModel, address = ''): Promise<boolean> {
  const link = createShareUrl(address, PostReferrerSource.COPY_LINK).trim();
  try {
    if (!link) throw new Error('Nothing can be copied');
    await copyText(link);
  } catch {
    showGrowl(i18n.get('link.copied-to-clipboard.error'), { type: 'error' });
    return link !== '';
  }
  showGrowl(i18n.get('link.copied-to-clipboard'), { type: 'success' });
  trackShare(post, 'copyLink');
  return true;
}
