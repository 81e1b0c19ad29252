/*
 * Asks in a dialog before posts are published, withdrawn or deleted, then sends one request per
 * post. The exported functions pick the posts and the texts and describe the rest as an Operation
 * for askAndSend. That function keeps the list of what is still to be sent and reports the outcome
 * through callbacks and a growl. The notification switch is a React root inside plain DOM, so its
 * state is read through a closure and it has to be unmounted when the dialog goes.
 */
import { createElement } from 'react';
import { isNotFound } from '@/api/errors';
import { api } from '@/api/legacy/operations';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { confirmAction } from '@/design/legacy/confirmAction';
import { showGrowl } from '@/design/legacy/Growl';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import './postLists.css';

/**
 * Only whether published is truthy counts here, so a date serves as well as true.
 */
export interface PostEntry {
  id: string;
  published?: unknown;
}

/**
 * Lists may have empty places. They are not sent, but they count in the length that textFor
 * compares.
 */
type Posts = Array<PostEntry | null | undefined>;
type OnDone = (error?: unknown) => void;

/** Publishes the drafts of a list, after a question that also offers to tell the readers. */
export function publishPosts(
  posts: Posts | null | undefined,
  settings: { notificationChannelsAllowed?: string[] } | null | undefined,
  onDone?: OnDone,
): void {
  // Without posts or settings nothing opens and onDone is not called. An empty list goes on to the
  // growl below.
  if (!posts || !settings) return;
  const drafts = present(posts).filter(({ published }) => !published);
  if (drafts.length === 0) {
    showGrowl(i18n.get('posts.publish.no-drafts'));
    return;
  }
  // Filtering the fixed list sets the order and drops unknown names: ['email', 'sms', 'push']
  // becomes ['push', 'email'].
  const allowed = ['push', 'email'].filter((name) => settings.notificationChannelsAllowed?.includes(name));
  const content = DomUtil.createEl('div');
  DomUtil.createEl('p', null, textFor('posts.publish.text', drafts, posts), null, content);
  // Stays undefined when no channel is allowed; the request then leaves notificationChannels out
  // altogether.
  const notification = allowed.length > 0 ? addNotificationSwitch(content, allowed) : undefined;
  askAndSend({
    posts: drafts,
    content,
    cssClass: 'post-push',
    headline: `posts.publish.headline${drafts.length === 1 ? '.single' : ''}`,
    okText: 'posts.publish',
    cancelText: 'posts.publish.cancel',
    progress: 'posts.publish',
    okButtonClass: 'positive',
    // The switch is read when a request is made, so a further try follows its position at that
    // time. With both channels allowed, on sends 'push, email' and off sends null.
    send: ({ id }) =>
      api.updateArticle(id, {
        published: true,
        ...(notification && { notificationChannels: notification.isOn() ? allowed.join(', ') : null }),
      }),
    onDone,
    onHide: notification?.end,
  });
}

/** Withdraws what is published of a list. */
export function unpublishPosts(posts: Posts | null | undefined, onDone?: OnDone): void {
  // An empty list ends silently, while a list with nothing published gets a growl.
  if (!posts?.length) return;
  const published = present(posts).filter((post) => post.published);
  if (published.length === 0) {
    showGrowl(i18n.get('posts.unpublish.no-publish'));
    return;
  }
  // The caller's onDone also serves as onError: it gets the reason after a failed attempt, and is
  // called again without one if a later attempt succeeds. publishPosts reports success alone.
  askAndSend({
    posts: published,
    content: textFor('posts.unpublish.text', published, posts),
    headline: `posts.unpublish.headline${published.length === 1 ? '.single' : ''}`,
    okText: 'posts.unpublish',
    cancelText: 'posts.unpublish.cancel',
    progress: 'posts.unpublish',
    send: ({ id }) => api.updateArticle(id, { published: false }),
    onDone,
    onError: onDone,
  });
}

/**
 * Takes drafts and published posts alike. The caller hears of failures through onDone, as with
 * unpublishPosts.
 */
export function deletePosts(posts: Posts | null | undefined, onDone?: OnDone): void {
  if (!posts?.length) return;
  const isSingle = posts.length === 1;
  askAndSend({
    posts: present(posts),
    content: i18n.get(`posts.trash.text.${isSingle ? 'single' : 'all'}`),
    headline: `posts.trash.headline${isSingle ? '' : '.all'}`,
    okText: 'posts.trash.ok',
    cancelText: 'posts.trash.cancel',
    progress: 'trash',
    // Somebody else may have deleted it.
    send: async ({ id }) => {
      try {
        // The await brings a rejection into the catch; a promise returned without it would reject
        // past this block.
        await api.deleteArticle(id);
      } catch (error) {
        // Swallowing this one error lets the post count as done, so it is not sent again on a
        // further try. Other errors go on and keep the post in the list.
        if (!isNotFound(error)) throw error;
      }
    },
    onDone,
    onError: onDone,
  });
}

const present = (posts: Posts): PostEntry[] => posts.filter((post) => post !== null && post !== undefined);

/** All posts of the list, the only one, or some. */
function textFor(key: string, chosen: PostEntry[], posts: Posts): string {
  // One post of one gives '.single', three of three '.all', two of three no suffix. The single
  // case has to be tested first, as one of one would match '.all' too.
  const kind = posts.length === 1 ? '.single' : chosen.length === posts.length ? '.all' : '';
  return i18n.get(`${key}${kind}`, [chosen.length, posts.length]);
}

/**
 * What askAndSend needs to know of one kind of change. The texts are keys, except content, which
 * is handed over ready to show.
 */
interface Operation {
  posts: PostEntry[];
  content: string | HTMLElement;
  cssClass?: string;
  headline: string;
  okText: string;
  cancelText: string;
  okButtonClass?: string;
  /** The texts for the time meanwhile, and for the end, begin so. */
  progress: string;
  /**
   * Has to reject when the post was not changed: whatever resolves is taken as done and not sent
   * again.
   */
  send: (post: PostEntry) => PromiseLike<unknown>;
  onDone?: OnDone;
  /**
   * Called after each attempt in which something failed, with the first reason only.
   */
  onError?: OnDone;
  /** The dialog is gone. */
  onHide?: () => void;
}

/** The dialog stays while something has failed: a further try sends that alone, so that nobody is told twice. */
function askAndSend(operation: Operation): void {
  const { progress, send, onDone, onError } = operation;
  // Lives as long as the dialog and shrinks with each attempt; the action below closes over it.
  let remaining = operation.posts;
  const options = {
    cssClass: operation.cssClass,
    headline: i18n.get(operation.headline),
    content: operation.content,
    okButtonText: i18n.get(operation.okText),
    okButtonClass: operation.okButtonClass ?? 'negative',
    cancelButtonText: i18n.get(operation.cancelText),
    nativeUI: false,
    onHide: operation.onHide,
  };
  confirmAction(options, i18n.get(`${progress}.loading`), async () => {
    // Waits for every request, even after one has failed. Promise.all would reject at the first
    // failure and leave open which posts had gone through.
    const results = await Promise.allSettled(remaining.map((post) => send(post)));
    const failures = results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : []));
    // Results stand in the order of the posts, so the index pairs them. With a done and b
    // rejected, [a, b] becomes [b]. This must happen before the throw, or a further try would send
    // a again.
    remaining = remaining.filter((_, index) => results[index]?.status === 'rejected');
    if (failures.length > 0) {
      onError?.(failures[0]);
      // The rejection tells confirmAction that the attempt failed. Its caller gets here with the
      // list already reduced.
      throw failures[0];
    }
    // Reached once nothing is left, possibly after several attempts; posts done in earlier ones
    // are not reported separately.
    onDone?.();
    showGrowl(i18n.get(`${progress}.done`), { type: 'success' });
  });
}

function addNotificationSwitch(content: HTMLElement, allowed: string[]) {
  // Completes a text key: 'both' for two channels, otherwise the name of the only one. The list
  // must not be empty.
  const kind = allowed.length === 2 ? 'both' : allowed[0];
  const text = i18n.get('posts.publish.text.notify', i18n.get(`posts.publish.text.notify.${kind}`));
  const hint = DomUtil.createEl('p', 'notification-hint', text, null, content);
  const group = DomUtil.createEl('div', 'input-group notification-switch', null, null, content);
  const label = DomUtil.createEl('label', null, null, null, group);
  const place = DomUtil.createEl('div', null, null, null, group);
  // Kept outside React, because the label and the hint are plain elements and the sender asks for
  // the value later.
  let isOn = true;
  const onToggle = (next: boolean) => {
    isOn = next;
    label.textContent = i18n.get(`posts.publish.text.notify.${isOn ? 'send' : 'no-notifications'}`);
    hint.classList.toggle('hide-hint', !isOn);
  };
  // Fills the still empty label before the switch is drawn. The value has to agree with the status
  // the switch starts with.
  onToggle(true);
  // The switch keeps this name in both positions; only the visible label changes with it.
  const name = i18n.get('posts.publish.text.notify.send');
  void renderInto(place, createElement(SwitchToggle, { label: name, status: true, onToggle }));
  // The caller must run end once the dialog is gone, or the React root in it stays mounted.
  return { isOn: () => isOn, end: () => safeUnmount(place) };
}
