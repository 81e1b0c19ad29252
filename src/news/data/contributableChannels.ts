/*
 * Joins the paged query to the client store: pages of channels arrive by next links and go there
 * in bulk, without filling the entries of single channels.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { keepListedChannels } from './installations';
import { newsKey } from './keys';
import { newsApi } from './NewsApi';
import { pagedQuery } from './pagedQuery';

/** The channels in which the user may write. */
export const useContributableChannels = (newsPageId: string, enabled = true) =>
  useInfiniteQuery(
    pagedQuery({
      queryKey: newsKey('CONTRIBUTABLE_CHANNELS', newsPageId),
      firstPage: (signal) => newsApi.getContributableNewsPageChannels(newsPageId, signal),
      onPage: ({ data }) => keepListedChannels(data),
      enabled,
    }),
  );
