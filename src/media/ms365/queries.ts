import { useQuery } from '@tanstack/react-query';
import { getIntegration } from '@/integrations/integrationHandle';
import { isMs365Url, Ms365VideoService } from './Ms365VideoService';

const KEY = ['integrations', 'ms365'];

/** The user's connection to Microsoft 365. */
export function useMs365Integration(enabled = true) {
  const query = useQuery({
    queryKey: [...KEY, 'getIntegration'],
    queryFn: () => getIntegration('ms365'),
    enabled,
    // The platform's answer is kept beneath, as long as its token lives.
    staleTime: 0,
  });
  return { ...query, isAuthenticated: Boolean(query.data?.token) };
}

/** The address of a player for a film that lies there. */
export function useMs365StreamPlayerUrl(url: string) {
  const isM365Url = isMs365Url(url);
  const query = useMs365Query(
    `getStreamPlayerUrl-${url}`,
    (token) => Ms365VideoService.getStreamPlayerUrl(url, token),
    isM365Url,
  );
  return { ...query, isM365Url };
}

/** What the picker offers before anything is searched for. */
export const useMs365RecentVideos = () =>
  useMs365Query('getDefaultVideos', Ms365VideoService.getDefaultVideos);

export const useMs365VideoSearch = (text?: string) =>
  useMs365Query(
    `listVideos-${text}`,
    (token) => Ms365VideoService.listVideos(token, text ?? ''),
    text !== undefined,
  );

/** Asks with the token of the moment: the one with which the page began may have ended. */
function useMs365Query<Answer>(key: string, ask: (token: string) => Promise<Answer>, isEnabled = true) {
  const { isAuthenticated } = useMs365Integration();
  return useQuery({
    queryKey: [...KEY, key],
    queryFn: async () => ask((await getIntegration('ms365')).token?.accessToken ?? ''),
    enabled: isEnabled && isAuthenticated,
    retry: false,
  });
}
