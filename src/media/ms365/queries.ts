import { useQuery } from '@tanstack/react-query';
import { getIntegration } from '@/integrations/integrationHandle';
import { isMs365Url, type Ms365Video, Ms365VideoService } from './Ms365VideoService';

const KEY = ['integrations', 'ms365'];
const QUARTER_OF_AN_HOUR = 15 * 60 * 1000;

/** The user's connection to Microsoft 365, as fresh as its token has to be. */
export function useMs365Integration(enabled = true) {
  const query = useQuery({
    queryKey: [...KEY, 'getIntegration'],
    queryFn: () => getIntegration('ms365'),
    enabled,
    staleTime: QUARTER_OF_AN_HOUR,
  });
  return { ...query, isAuthenticated: Boolean(query.data?.token) };
}

/** The address of a player for a film that lies there. */
export function useMs365StreamPlayerUrl(url: string) {
  const { data: integration } = useMs365Integration();
  const token = integration?.token?.accessToken;
  const isM365Url = isMs365Url(url);
  const query = useQuery({
    queryKey: [...KEY, `getStreamPlayerUrl-${url}`],
    queryFn: () => Ms365VideoService.getStreamPlayerUrl(url, token ?? ''),
    enabled: isM365Url && token !== undefined,
    retry: false,
  });
  return { ...query, isM365Url };
}

/** What the picker offers before anything is searched for. */
export function useMs365RecentVideos() {
  return useVideos('getDefaultVideos', (token) => Ms365VideoService.getDefaultVideos(token));
}

export function useMs365VideoSearch(text?: string) {
  return useVideos(
    `listVideos-${text}`,
    (token) => Ms365VideoService.listVideos(token, text ?? ''),
    text !== undefined,
  );
}

function useVideos(key: string, find: (token: string) => Promise<Ms365Video[]>, isEnabled = true) {
  const { data: integration } = useMs365Integration();
  const token = integration?.token?.accessToken;
  return useQuery({
    queryKey: [...KEY, key],
    queryFn: () => find(token ?? ''),
    enabled: isEnabled && token !== undefined,
    retry: false,
  });
}
