/*
 * Works out which of two header buttons, statistics and edit, an editor gets for a page or post,
 * and handles their presses. The hook finds the installation and post, mostly in the client store,
 * and findButtons turns their rights into a list of names. Each name becomes a button whose press
 * goes to the editor, to a separate window or to the lazily loaded statistics. Rights are read
 * anew with each render, so buttons appear once the data has arrived.
 */
import type { SyntheticEvent } from 'react';
import { selectInstallation, selectPost, useClientStore } from '@/api/store';
import { Right } from '@/auth/rights';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import { defaultOnError } from '@/core/ui/forms';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { AnalyticsIcon, Button, EditIcon } from '@/design/system';
import { openWhileHere } from '@/navigation/openWhileHere';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useInstallation } from '@/news/data/installations';
import type { ChannelRecord, PostRecord } from '@/news/model/records';
import { openEditor, takePress } from './openEditor';
import { type HeaderPlacement, placeHeaderButtons } from './placeHeaderButtons';

type EditablePost = PostRecord & { rights?: string[] | null };

interface PageAdminOptions {
  pluginId: 'page' | 'post';
  /** The page, or the channel of the post. */
  installationId?: string;
  postId?: string;
  /** Made with the content designer, which has a window of its own. */
  isCreatedWithNewEditor?: boolean;
  /** Buttons of the design system, for places other than the header. */
  useDSButtons?: boolean;
}

const BUTTONS = {
  statistics: {
    text: 'post.statistics-link',
    className: 'header-button statistics-link',
    char: '%',
    icon: <AnalyticsIcon />,
  },
  edit: {
    text: 'page.admin-link',
    className: 'header-button header-button-admin-link',
    char: 'e',
    icon: <EditIcon />,
  },
};

/** What leads editors from a page or post to where they change it, and to its figures. */
export function usePageAdminButtons(options: PageAdminOptions): HeaderPlacement {
  const texts = useTexts();
  const context = usePageContext();
  const { installation, post } = useSubject(options);
  const names = findButtons(options, installation, post);
  // Binds the name first, so that one function serves both buttons. Both get what this render
  // knows of the installation and post.
  const onClick = (name: keyof typeof BUTTONS) => (event: SyntheticEvent) => {
    if (name === 'edit') edit(options, installation, event);
    else void showStatistics(post?.id, event);
  };
  const buttons = names.map((name) => {
    // The look, class name and character, goes only to the header's own buttons. Those of the
    // design system take the icon instead.
    const { text, icon, ...look } = BUTTONS[name];
    const label = texts.get(text);
    if (options.useDSButtons) {
      return (
        <Button key={name} variant="secondary" icon={icon} onClick={onClick(name)}>
          {label}
        </Button>
      );
    }
    return (
      <FlavorButton
        key={name}
        {...look}
        label={label}
        text={App.isMobile ? undefined : label}
        onClick={onClick(name)}
      />
    );
  });
  // The plugin decides the side: buttons of a post stand on the right, those of a page may go left
  // on iOS.
  return placeHeaderButtons(buttons, context, options.pluginId);
}

/** The store knows the channel of a post only from feeds, and from posts that bring it along. */
function useSubject({ pluginId, installationId, postId }: PageAdminOptions) {
  const stored = useClientStore((state) => selectInstallation<ChannelRecord>(state, installationId));
  const post = useClientStore((state) => selectPost<EditablePost>(state, postId));
  // The stored record wins over the one that came with the post. A channel of null becomes
  // undefined here, so that it counts as not known.
  const known = stored ?? post?.channel ?? undefined;
  // Asks for the channel only once the post is there and neither the store nor the post has its
  // channel. A page relies on the store alone.
  const { data } = useInstallation(installationId, pluginId === 'post' && Boolean(post) && !known);
  return { installation: known ?? data, post };
}

function findButtons(
  { pluginId, isCreatedWithNewEditor }: PageAdminOptions,
  installation?: ChannelRecord,
  post?: EditablePost,
): Array<keyof typeof BUTTONS> {
  // Without the installation there are no rights to judge by, so nothing is offered yet. A post
  // must be there as well.
  if (!installation || (pluginId === 'post' && !post)) return [];
  const mayManage = AuthMgr.hasRight(Right.MANAGE_CONTENT, installation.rights);
  const mayModify = post !== undefined && AuthMgr.hasRight(Right.MODIFY, post.rights);
  // A page needs both the setting and the right to manage: with showAdminActions off, even a
  // manager gets no button. For a post the setting plays no part.
  if (pluginId === 'page' && !(installation.config?.showAdminActions && mayManage)) return [];
  const hasStatistics = mayManage && post !== undefined;
  // Someone with only MODIFY on a post gets edit but no statistics. On mobile, content of the new
  // editor has no edit button, whatever the rights.
  const hasEdit = (mayManage || mayModify) && !(isCreatedWithNewEditor && App.isMobile);
  return [...(hasStatistics ? ['statistics' as const] : []), ...(hasEdit ? ['edit' as const] : [])];
}

function edit(
  { pluginId, installationId, postId, isCreatedWithNewEditor }: PageAdminOptions,
  installation: ChannelRecord | undefined,
  event: SyntheticEvent,
): void {
  if (!installationId) return;
  if (isCreatedWithNewEditor) {
    // This path never reaches openEditor, which tracks its own starts, so the start is tracked
    // here.
    AnalyticsMgr.trackActivity('EditPageTolvane', {
      action: 'start',
      page: installationId,
      type: 'navigation',
    });
    // Opened during the press, with nothing awaited before it, since browsers tend to block
    // windows that open later.
    window.open(`/tolvane/content/page/${installationId}/edit`, '_blank');
    return;
  }
  // The promise can be dropped because openEditor checks the press and handles failures itself. It
  // passes the link on only to people who also have ACCESS_ADMIN.
  void openEditor({
    kind: pluginId,
    id: installationId,
    postId,
    channelData: pluginId === 'post' ? installation : undefined,
    fullEditorLink: AuthMgr.hasRight(Right.CONTENT, installation?.rights)
      ? getAdminLink(pluginId, installationId, postId)
      : undefined,
    event,
  });
}

/** The same content in the administration. */
function getAdminLink(pluginId: 'page' | 'post', installationId: string, postId?: string): string {
  // Posts live under "news": channel 12 with post 34 gives /admin/plugin/news/12/34/edit, while
  // page 7 gives /admin/plugin/page/7.
  const installation = `/admin/plugin/${pluginId === 'post' ? 'news' : pluginId}/${installationId}`;
  return postId ? `${installation}/${postId}/edit` : installation;
}

async function showStatistics(postId: string | undefined, event: SyntheticEvent): Promise<void> {
  if (!postId || !takePress(event)) return;
  const fetchCode = () => load('postStatistics');
  // The target is read before anything is awaited, because React clears currentTarget once the
  // handlers have run.
  await openWhileHere(event.currentTarget, fetchCode, ({ showPostStatistics }) =>
    showPostStatistics(postId),
  ).catch(defaultOnError);
}
