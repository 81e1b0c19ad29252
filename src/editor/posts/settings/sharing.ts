import { hasProtocol, isURL } from '@/core/text/addresses';
import type { PostSettings } from '../records';

/** Where a shared post leads: to where it comes from, to itself, or to an address of the editor's choice. */
type SharingKind = 'source' | 'direct' | 'url';

export interface Sharing {
  enabled: boolean;
  url: string;
  /** Empty: none chosen. */
  type: SharingKind | '';
  /** The editor's own address, while another kind is chosen. */
  oldURL: string;
}

export const storedAddress = (post: PostSettings): string => post.sharingURLs?.default ?? '';

/** The kinds that a post can be shared as, and which of them it is. */
export function sharingKindsOf(post: PostSettings): { kinds: SharingKind[]; chosen: SharingKind } {
  const address = storedAddress(post);
  const source = post.source?.externalLink;
  const isSource = address ? address === source : Boolean(source);
  const own = new RegExp(`/openlink/content/news/(?:post|article|update|picture)/${post.id}(?!\\w)`);
  // A post has no address before it is published: until the next save its own one is stored as an empty text.
  const isOwn = address ? Boolean(post.id) && own.test(address) : post.sharingURLs?.default === '';
  const kinds: SharingKind[] = [
    ...(post.source?.type === 'feed' ? ['source' as const] : []),
    ...(post.channel?.visibleInPublicArea ? ['direct' as const] : []),
    'url',
  ];
  const wanted = isSource ? 'source' : isOwn ? 'direct' : 'url';
  return { kinds, chosen: kinds.includes(wanted) ? wanted : 'url' };
}

export const startSharing = (post: PostSettings, enabled: boolean): Sharing => ({
  enabled,
  url: storedAddress(post),
  type: sharingKindsOf(post).chosen,
  oldURL: storedAddress(post),
});

/** Each kind has its own address; that of the editor is kept for the way back. */
export function chooseKind(sharing: Sharing, type: SharingKind, ownAddress = ''): Sharing {
  const oldURL = sharing.type === 'url' ? sharing.url : sharing.oldURL;
  const url = { source: sharing.url, direct: ownAddress, url: sharing.type === 'url' ? sharing.url : oldURL };
  return { ...sharing, type, oldURL, url: url[type] };
}

export const isShareAddress = (address: string): boolean => isURL(address) && hasProtocol(address);

export const lacksAddress = ({ enabled, type, url }: Sharing): boolean =>
  enabled && type === 'url' && !isShareAddress(url);

/** Whether readers can share it, and where it then leads; nothing when all is as it was stored. */
export function sharingResult(
  sharing: Sharing,
  wasEnabled: boolean,
  post: PostSettings,
): { enabled: boolean; url?: string } | undefined {
  const { enabled, type, url } = sharing;
  const stored = startSharing(post, wasEnabled);
  const isAsStored = enabled === stored.enabled && type === stored.type && url === stored.url;
  // What a stored post lacks is not for everybody to complete who corrects its text.
  if (post.updated && isAsStored) return undefined;
  if (!enabled || (type === 'url' && url === '')) return { enabled: false };
  return { enabled, url: type === 'source' ? (post.source?.externalLink ?? '') : url };
}
