import type { ApiResult } from '@/api/legacy/call';
import { api } from '@/api/legacy/operations';
import { appQueryClient } from '@/api/query/client';
import { withoutTranslations } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { copy } from '@/core/util/common';
import type { NavigationData } from '@/navigation/types';
import { keepChannel } from '@/news/data/installations';
import { invalidateNewsFeeds, keepPosts, showPost } from '@/news/data/posts';
import { cacheMgr } from '@/news/model/cacheMgr';
import { ChannelContentType } from '@/news/model/records';
import { approvalQueryKeys, contentReviewQueryKeys } from '@/workflow/queryKeys';
import type { EditorParameters } from '../entrances/openEditor';
import type { ContentEditorFormOptions } from './form/options';
import type { EditedChannel, EditedPage, EditedPost, EditedRecords } from './records';

/** Sends a request for the editor, which may stop it; fails when the answer holds no record. */
export type Ask = <Reply>(call: ApiResult<Reply>) => Promise<NonNullable<Reply>>;

export interface SavedRecord {
  id: string;
  contents?: EditedPost['contents'];
  deleted?: true;
}

/** What is to be edited. Only the channel of a new post need not be loaded when it is there. */
export type EditorData = NavigationData &
  Partial<Omit<EditorParameters, 'channelData'>> & {
    channelData?: EditedChannel;
    postType?: EditedRecords['_postType'];
  };

interface Subject {
  /** Where the record itself stands. There is none of a new post. */
  record: '_postData' | '_installationData';
  /** Where it stands, from what the client knows already. The texts come from the platform: others write, too. */
  take(data: EditorData): EditedRecords;
  /** Something that exists is edited, not something new. */
  isStored(records: EditedRecords): boolean;
  load(records: EditedRecords, ask: Ask): Promise<EditedRecords>;
  /** As the platform has it now, whatever the client knows. */
  loadLatest(records: EditedRecords, ask: Ask): Promise<EditedRecords>;
  /** What the form has to know beside the texts. */
  describeForm(records: EditedRecords): Partial<ContentEditorFormOptions>;
  save(records: EditedRecords, body: object): ApiResult<SavedRecord>;
  /** Lets every view know of a change. */
  announce(record: SavedRecord): void;
  /** Where readers find something new. */
  pathTo?(record: SavedRecord): string;
}

const post: Subject = {
  record: '_postData',
  take({ postID, channelID, postType, channelData }) {
    const known = cacheMgr.getPost(postID) as EditedPost | null;
    const channel = channelData ?? known?.channel;
    return {
      _postID: postID,
      _channelID: channelID,
      _channelData: channel,
      _postType: postType ?? channel?.contentType,
    };
  },
  isStored: ({ _postID }) => Boolean(_postID),
  async load(records, ask) {
    if (records._postID) {
      const latest = await post.loadLatest(records, ask);
      return {
        ...latest,
        _channelData: { ...records._channelData, ...latest._channelData } as EditedChannel,
      };
    }
    const channel = await ask(api.getInstallation<EditedChannel>(records._channelID ?? ''));
    return { _channelData: channel, _postType: channel.contentType ?? ChannelContentType.Articles };
  },
  async loadLatest({ _postID = '' }, ask) {
    const record = await ask(api.getArticle<EditedPost>(_postID));
    const { id, channel } = record;
    const _postType = channel?.contentType ?? ChannelContentType.Articles;
    return { _postID: id, _postType, _postData: record, _channelData: channel };
  },
  describeForm: ({ _postID, _postData, _postType }) => ({
    contentType: `${(_postType ?? 'articles').replace(/s$/, '')}_post`,
    contentMetadata: { spaceId: _postData?.channel?.spaceID, postId: _postID },
  }),
  save: ({ _postID, _channelID = '' }, body) =>
    _postID ? api.updateArticle(_postID, body) : api.createArticle(_channelID, body),
  announce(record) {
    // Of a deleted one it stays known that it is gone.
    if (record.deleted) showPost(record);
    else keepPosts([record]);
    void invalidateNewsFeeds();
    for (const queryKey of [
      approvalQueryKeys.content(record.id),
      contentReviewQueryKeys.reviewedArticle(record.id),
    ])
      void appQueryClient.invalidateQueries({ queryKey });
  },
  pathTo: ({ id }) => `/content/news/article/${id}`,
};

const page: Subject = {
  record: '_installationData',
  take: ({ menuItemID, installationID }) => ({
    _menuItemID: menuItemID,
    _installationID: installationID ?? AuthMgr.getMenuItem(menuItemID ?? '')?.installationID,
  }),
  isStored: ({ _installationID }) => Boolean(_installationID),
  load: (records, ask) => page.loadLatest(records, ask),
  async loadLatest({ _menuItemID = '', _installationID }, ask) {
    const id = _installationID ?? (await ask(api.getMenuItem<MenuNode>(_menuItemID))).installationID ?? '';
    return { _installationID: id, _installationData: await ask(api.getInstallation<EditedPage>(id)) };
  },
  describeForm({ _installationData }) {
    const { spaceID, links, config } = _installationData ?? {};
    const preview = links?.preview?.href;
    return {
      contentType: 'static_page',
      contentMetadata: { spaceId: spaceID },
      contentPageLink: preview ? new URL(preview, location.origin).pathname : '',
      installationConfig: { showPageBackground: config?.showPageBackground ?? undefined },
    };
  },
  save: ({ _installationID = '' }, body) => api.updateInstallation(_installationID, body),
  announce: keepChannel,
};

export const SUBJECTS = { post, page };

/**
 * The texts as they were written, without what a reader had translated. A copy: views share the record, and some
 * write to it.
 */
export function asWritten<Item extends EditedPost | EditedPage>(record: Item): Item {
  const written = withoutTranslations(record) ?? record;
  return { ...written, contents: copy(written.contents) };
}
