import { PostReferrerMgr, type PostReferrerSource } from '@/core/referrer';

/** An internal link tells where it stands. A place on the same page stays one. */
export const withOrigin = (address: string, medium: PostReferrerSource): string =>
  address.startsWith('#') ? address : PostReferrerMgr.addUTMToInternalURL(address, { utm_medium: medium });
