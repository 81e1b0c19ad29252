/*
 * Answers paths that begin with "content" and passes on the others. The cases go from the
 * particular to the general: types and web component plugins of the route table, then lists of
 * likes, posts of journeys, and at last whatever plugin the type names, so their order matters.
 * Beside the answer, the first visit of somebody not signed in on the web starts a request that
 * may store the path for after the sign-in.
 */
import { isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { stripDialogAndPhoto } from '../navigationUrlUtil';
import type { NavigationData } from '../types';
import { rememberPath } from './afterSignin';
import { getPageObjects } from './pageObjects';
import { type Answer, older, routed, type Visit } from './rule';

/**
 * These types go to the route table unless the visit carries `preventRoutedNavigation`; then the
 * cases further down get them.
 */
const ROUTED_TYPES = ['news', 'page', 'menu', 'embed', 'surveys'];
const POST_TYPES = ['article', 'update', 'picture', 'post'];
const POST_LIKES_TYPES = [...POST_TYPES, 'collection'];
/**
 * Tells an id from a kind of post: in "content/news/post/…" the third segment is "post", too short
 * to match, so no `menuItemID` is set.
 */
const OBJECT_ID = /[a-z0-9]{24}/i;

/** "/content/<type>/<id>/…": news, pages, folders and everything that plugins show. */
export async function content(visit: Visit, isInitial: boolean): Promise<Answer> {
  const { segments, data } = visit;
  const [area, type, id, third, fourth] = segments;
  if (area !== 'content') return undefined;
  // Not awaited: the page need not wait for the menu request.
  if (isInitial && App.isWeb && !AuthMgr.getUser()) void rememberUnlessOpen(visit);

  const plugin = type ? AuthMgr.getPlugin(type) : null;
  const isRoutedType = ROUTED_TYPES.includes(type ?? '');
  if ((isRoutedType && !data.preventRoutedNavigation) || plugin?.webcomponentPlugin) {
    // For a post the third segment is its kind. When neither this nor the visit asks for an
    // overlay, the option stays undefined instead of false.
    const isPost = App.isMobile && POST_TYPES.includes(id ?? '');
    const hidePage =
      App.isNative && (plugin?.nativeViewTargets as string[] | undefined)?.includes(App.platform);
    return routed(visit, {
      target: `/${stripDialogAndPhoto(segments.join('/'))}`,
      overlay: data.forceOverlay || isPost || undefined,
      data: {
        menuItemID: isRoutedType && id && OBJECT_ID.test(id) ? id : undefined,
        config: { ...data.config, hidePage: Boolean(hidePage) },
      },
    });
  }
  // Only news with `preventRoutedNavigation` gets this far. Without an answer from `likesOf` it
  // goes on to `installation`.
  if (type === 'news') {
    const likes = await likesOf(visit);
    if (likes) return likes;
  }
  if (type === 'journeys' && id === 'posts') {
    const isPreview = fourth === 'preview';
    const target = `/content/journeys/posts/${third}${isPreview ? '/preview' : ''}`;
    return older(visit, (await getPageObjects()).JourneyPostView, target, { postID: third, isPreview });
  }
  return type && id ? installation(visit, type, id) : undefined;
}

/** Who likes a post, or a comment on it. */
async function likesOf(visit: Visit): Promise<Answer> {
  // "content/news/post/p1/comments/c1/likes" gives the post "p1", the list "comments", the comment
  // "c1" and the inner list "likes".
  const [, , postType = '', postID, list, commentID, commentList] = visit.segments;
  if (!AuthMgr.getUser() || !App.isMobile || !POST_LIKES_TYPES.includes(postType) || !postID)
    return undefined;
  const { UserList } = await getPageObjects();
  const target = `/content/news/${postType}/${postID}`;
  // Here `postID` is the post itself; for a comment, below, the same field carries the id of the
  // comment.
  if (list === 'likes') return older(visit, UserList, `${target}/likes`, { postID, type: 'likes' });
  if (list !== 'comments' || commentList !== 'likes') return undefined;
  const data = { postID: commentID, type: 'commentLikes' };
  return older(visit, UserList, `${target}/comments/${commentID}/likes`, data);
}

/** What plugins show; "/i" after the id means that it names an installation instead of a menu item. */
async function installation(visit: Visit, type: string, id: string): Promise<Answer> {
  const { segments, data } = visit;
  const isInstallation = segments[3] === 'i';
  const suffix = isInstallation ? '/i' : '';
  const subject: NavigationData = isInstallation ? { installationID: id } : { menuItemID: id };
  // Without a user these three types also open in the plugin page at the end.
  if (AuthMgr.getUser()) {
    const overlay = data.forceOverlay;
    if (type === 'network') {
      return routed(visit, {
        overlay: isKivMobileMenu() ? overlay : false,
        data: { ...subject, className: 'page network' },
        id: 'network',
      });
    }
    if (type === 'chat') {
      const conversation = segments[4] ? `/${stripDialogAndPhoto(segments.slice(3).join('/'))}` : '';
      const target = `/content/chat/${id}${suffix}${conversation}`;
      return routed(visit, { target, overlay, data: subject, id: 'chat' });
    }
    if (type === 'tasks')
      return routed(visit, { target: `/content/tasks/${id}`, overlay, data: subject, id: 'tasks' });
  }
  const { PluginPage } = await getPageObjects();
  // The address keeps the place inside the plugin: the page may be loaded anew, or left and come back to.
  const target = stripDialogAndPhoto(`/${segments.join('/')}`);
  // The leading slash makes the first part empty: "/content/forms/a1/x/y" splits into six parts,
  // and from index 4 on "x/y" is left. With "/i" after the id, the place begins one part later.
  const place = target.split('/').slice(isInstallation ? 5 : 4);
  const deepLink = place.join('/') + location.search;
  return older(visit, PluginPage, target, { ...subject, pluginID: type, deepLink });
}

/** A visitor who came for a page that needs a sign-in finds it after signing in. */
async function rememberUnlessOpen({ path, segments: [, type, id], data }: Visit): Promise<void> {
  try {
    // Thrown only to reach the catch below: what is no page is remembered just like a page whose
    // request fails. A request that succeeds stores nothing.
    if (type !== 'page' || !id) throw new Error('Only pages open without a sign-in.');
    const { MenuApi } = await load('menuApi');
    await new MenuApi().getMenuItem(id, undefined, true);
  } catch {
    rememberPath(path, data.search);
  }
}
