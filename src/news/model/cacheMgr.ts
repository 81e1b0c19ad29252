/*
 * Keeps users, groups, posts, views, channels and image addresses in maps and a set, shared by all
 * importers through one registered instance. Saving a user, group or post that is already known
 * writes the new contents into the known object and returns that object, so its holders see the
 * change. Posts are also dispatched to the client's store, which is asked first when one is read.
 */
import { clearPostCache, clientStore, removePost, selectPost, updatePost } from '@/api/store';
import type { User } from '@/auth/session/types';
import { Emitter } from '@/core/emitter';
import { register } from '@/core/registry';
import type { Group } from '@/core/ui/people';
import { copy, replaceObject } from '@/core/util/common';
import type { ChannelRecord, PostRecord } from './records';

interface CacheEvents {
  postsChanged: [change: unknown];
}

/**
 * What the older views have loaded, for the life of the page. Posts live in the client's store as well; both
 * always hear of a change.
 */
class CacheMgr extends Emitter<CacheEvents> {
  #users = new Map<string, User>();
  #groups = new Map<string, Group & { id: string }>();
  /** Under the post's id and its id in an outside source. */
  #posts = new Map<string, PostRecord>();
  #views = new Map<string, object>();
  #channels = new Map<string, ChannelRecord>();
  #images = new Set<string>();
  /**
   * Refers to the same collections as the fields above, so clearing one here empties the field.
   * Giving a field a new map would break that link.
   */
  #kinds = new Map<string, { clear(): void }>([
    ['users', this.#users],
    ['groups', this.#groups],
    ['posts', this.#posts],
    ['views', this.#views],
    ['channels', this.#channels],
    ['images', this.#images],
  ]);

  /** Whoever holds the record that is known already sees the change in it. */
  saveUser(user?: User | null): User | null {
    // The first save keeps a copy but returns the caller's own object; later saves return the kept
    // one.
    return save(this.#users, user, copy);
  }

  getUser(id: string): User | null {
    return this.#users.get(id) ?? null;
  }

  saveGroup(group?: (Group & { id: string }) | null): Group | null {
    // Unlike a user, a group is kept uncopied, so a later save writes into the object that was
    // first passed in.
    return save(this.#groups, group, (record) => record);
  }

  getGroup(id: string): Group | null {
    return this.#groups.get(id) ?? null;
  }

  savePost(post?: PostRecord | null): PostRecord | null {
    if (!post?.id && !post?.externalID) return null;
    // Must come before the dispatch: afterwards the store answers with the new post itself, and
    // the earlier record would miss the change.
    const known = this.#findPost(post);
    clientStore.dispatch(updatePost(post));
    if (known) return takeOver(known, post);
    // A post with both ids is entered twice, as the same object, so either id finds it.
    for (const key of keysOf(post)) this.#posts.set(key, post);
    return post;
  }

  getPost(id?: string | null): PostRecord | null {
    // A missing id becomes an empty key, which finds nothing in the map because `keysOf` drops
    // empty ids.
    return selectPost<PostRecord>(clientStore.getState(), id) ?? this.#posts.get(id ?? '') ?? null;
  }

  removePost(post?: PostRecord | null): true | null {
    const known = post && this.#findPost(post);
    if (!known) return null;
    clientStore.dispatch(removePost(known));
    for (const key of keysOf(post)) this.#posts.delete(key);
    return true;
  }

  cleanPosts(): void {
    clientStore.dispatch(clearPostCache());
    this.#posts.clear();
  }

  dispatchPostsChanged(change?: unknown): void {
    // Saving or removing a post does not emit this; callers announce it themselves.
    this.emitAsync('postsChanged', change);
  }

  saveView<View extends object>(first?: string, second?: string, view?: View | null): View | null {
    if (!first || !second || !view) return null;
    this.#views.set(`${first}-${second}`, view);
    return view;
  }

  getView(first: string, second: string): object | null {
    return this.#views.get(`${first}-${second}`) ?? null;
  }

  /** Keeps a copy without the channel's posts, which would be copied with every drawing of a feed. */
  saveChannel(id?: string, channel?: ChannelRecord | null): ChannelRecord | null {
    if (!id || !channel) return null;
    const { articles: _articles, ...others } = channel;
    const saved = copy(others) as ChannelRecord;
    // Replaces the earlier copy instead of writing into it, so whoever holds that one keeps the
    // old state.
    this.#channels.set(id, saved);
    return saved;
  }

  getChannel(id: string): ChannelRecord | null {
    return this.#channels.get(id) ?? null;
  }

  imageCached(address?: string | null): boolean {
    return this.#images.has(address ?? '');
  }

  cacheImage(address: string): string | null {
    // The address comes back only the first time, which tells the caller that it was new.
    if (this.imageCached(address)) return null;
    this.#images.add(address);
    return address;
  }

  /** "users", "groups", "posts", "views", "channels" or "images". */
  cleanCache(kind?: string): void {
    // An unknown kind does nothing. For posts this clears the map alone, whereas `cleanPosts`
    // empties the store as well.
    this.#kinds.get(kind ?? '')?.clear();
  }

  #findPost({ id, externalID }: PostRecord): PostRecord | null {
    return this.getPost(id) ?? this.getPost(externalID);
  }
}

const keysOf = ({ id, externalID }: PostRecord): string[] =>
  [id, externalID].filter((key) => key) as string[];

function save<Record extends { id: string }>(
  kind: Map<string, Record>,
  record: Record | null | undefined,
  prepare: (record: Record) => Record,
): Record | null {
  if (!record?.id) return null;
  const known = kind.get(record.id);
  if (known) return takeOver(known, record);
  kind.set(record.id, prepare(record));
  return record;
}

function takeOver<Record extends object>(known: Record, newer: Record): Record {
  // Replaces rather than merges: a field that the newer record lacks is gone from the known one
  // afterwards.
  if (known !== newer) replaceObject(known, newer);
  return known;
}

export const cacheMgr = register('we.cacheMgr', new CacheMgr());
