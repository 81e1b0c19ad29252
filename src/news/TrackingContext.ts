import { createContext } from 'react';
import { PostReferrerSource } from '@/core/referrer';

interface TrackingOrigin {
  utm_medium: string;
  utm_campaign?: string;
}

/** Where the content below stands; links to posts carry it in their address. */
export const TrackingContext = createContext<TrackingOrigin>({ utm_medium: PostReferrerSource.DEFAULT });
