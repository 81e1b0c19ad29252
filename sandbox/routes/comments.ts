/*
 * Stores comments in the tenant as one flat list, in which parentID and rootID tie each to its
 * parent and its post. What a reader gets is worked out anew for every answer: mayRead decides
 * whether a comment exists for them, recordOf what they see of it, and actionsOn what they may do.
 * The same list of actions makes the links and guards the route they lead to, so both change
 * together.
 */
import { randomUUID } from 'node:crypto';
import { userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { Comment, CommentStatus } from '../tenant/comments';
import type { ImageValue } from '../tenant/posts';
import { listOf } from './news';

/** What people write below posts, their answers to each other, and what moderators make of it. */
export const comments = router();

/**
 * Read from the tenant each time, because remove puts a new array in its place.
 */
const allOf = (c: SandboxContext): Comment[] => c.get('visit').tenant.comments;

/** Where somebody may read. What is offline exists for moderators and its author alone. */
const find = (c: SandboxContext): Comment | undefined =>
  allOf(c).find((comment) => comment.id === c.req.param('id') && mayRead(c, comment));

const isOwn = (c: SandboxContext, { authorID }: Comment): boolean => authorID === c.get('visit').personId;
/**
 * Visitors are no moderators: without a person the answer is false.
 */
const isModerator = (c: SandboxContext): boolean => signedIn(c)?.rights.includes('ACCESS_ADMIN') ?? false;
const mayRead = (c: SandboxContext, comment: Comment): boolean =>
  comment.status !== 'UNPUBLISHED' || isModerator(c) || isOwn(c, comment);

/** The newest first. */
const listFor = (c: SandboxContext, test: (comment: Comment) => boolean) =>
  listOf(
    c,
    allOf(c)
      .filter((comment) => test(comment) && mayRead(c, comment))
      .sort((a, b) => b.created.localeCompare(a.created))
      .map((comment) => recordOf(c, comment)),
  );

/**
 * These keep their place in the list, so that answers below them still have a parent, but other
 * readers get them without text and picture.
 */
const WITHDRAWN: CommentStatus[] = ['HIDDEN_FOR_MODERATION', 'REMOVED', 'REMOVED_BY_AUTHOR'];

/** A comment as this reader gets to see it. */
function recordOf(c: SandboxContext, comment: Comment) {
  // Takes out what must not reach the reader as it is stored, such as who liked or reported the
  // comment. A new private field of Comment has to be named here too, or the rest carries it out.
  const { language, translation, likerIDs, reporterIDs, text, image, ...record } = comment;
  const { origin, posts } = c.get('visit').tenant;
  const personId = c.get('visit').personId ?? '';
  const isWithdrawn = WITHDRAWN.includes(comment.status);
  const isReadable = !isWithdrawn || isModerator(c) || isOwn(c, comment);
  // Answers are open while the post allows comments and this one is not withdrawn.
  const isOpen =
    !isWithdrawn && posts.some(({ id, commentingEnabled }) => id === comment.rootID && commentingEnabled);
  const link = (action: string) => [
    action,
    { href: `${origin}/api/comments/${comment.id}/${action}`, method: 'POST' },
  ];
  return {
    ...record,
    entityType: 'comment',
    text: isReadable ? text : '',
    image: isReadable ? image : null,
    likes: { total: likerIDs.length, isLiked: likerIDs.includes(personId) },
    comments: { total: answersTo(c, comment).length, rights: isOpen ? ['CREATE'] : [] },
    rights: isOwn(c, comment) && !isWithdrawn ? ['MODIFY'] : [],
    ...(isModerator(c) && { reportsCount: reporterIDs.length }),
    links: Object.fromEntries(actionsOn(c, comment).map(link)),
  };
}

/**
 * Counts for the reader at hand: an unpublished answer is missing for others but there for its
 * author and for moderators.
 */
const answersTo = (c: SandboxContext, { id }: Comment): Comment[] =>
  allOf(c).filter((comment) => comment.parentID === id && mayRead(c, comment));

const FOR_MODERATORS: Record<CommentStatus, string[]> = {
  PUBLISHED: ['hideformoderation', 'remove', 'delete'],
  APPROVED: ['hideformoderation', 'remove', 'delete'],
  HIDDEN_FOR_MODERATION: ['approve', 'remove', 'delete'],
  REMOVED: ['approve', 'delete'],
  REMOVED_BY_AUTHOR: ['deleteremovedbyauthor'],
  UNPUBLISHED: ['publish', 'delete'],
};

/** What this reader may do with a comment, besides liking and answering it. */
function actionsOn(c: SandboxContext, comment: Comment): string[] {
  const { status, reporterIDs, language = '', translation } = comment;
  const personId = c.get('visit').personId ?? '';
  const isVisible = status === 'PUBLISHED' || status === 'APPROVED';
  // Foreign means that a translation exists and the reader's locale does not begin with the
  // comment's language: for "en" a reader with "en_US" gets no translate link, one with "de_DE"
  // does. Visitors have no locale and count as foreign.
  const isForeign = translation && !signedIn(c)?.config.locale.startsWith(language);
  const actions = isForeign && isVisible ? ['translate'] : [];
  // Comes before the moderator's part, so moderators are treated as authors with their own
  // comments and cannot approve them.
  if (isOwn(c, comment)) {
    if (!isVisible) return actions;
    // With answers below it, the comment is only marked as removed and the answers stay; without
    // them it can go altogether.
    return [...actions, answersTo(c, comment).length > 0 ? 'removebyauthor' : 'delete'];
  }
  if (isModerator(c)) {
    // Approving is offered for a published comment only once somebody has reported it.
    const isReported = status === 'PUBLISHED' && reporterIDs.length > 0;
    // Emptying a comment removed by its author makes sense once: when its text is gone, the action
    // is no longer offered.
    const further = FOR_MODERATORS[status].filter(
      (action) => action !== 'deleteremovedbyauthor' || comment.text,
    );
    return [...actions, ...further, ...(isReported ? ['approve'] : [])];
  }
  return isVisible && !reporterIDs.includes(personId) ? [...actions, 'report'] : actions;
}

// Both paths share their handlers, as parentID holds the id of a post or of a comment alike.
for (const path of ['/api/articles/:id/comments', '/api/comments/:id/comments']) {
  comments.get(path, (c) => listFor(c, ({ parentID }) => parentID === c.req.param('id')));

  comments.post(path, async (c) => {
    const { posts } = c.get('visit').tenant;
    const parent = find(c);
    const parentID = c.req.param('id') as string;
    // If the id belongs to a readable comment, its rootID leads to the post; otherwise the id
    // itself must be that of a post. An answer to a comment the reader may not see therefore ends
    // in 404.
    const post = posts.find(({ id }) => id === (parent?.rootID ?? parentID));
    const author = signedIn(c);
    const written = await readComment(c);
    if (!post) return refuse(c, 404, 'NotFoundException');
    // Answers go one level deep: a comment that is itself an answer takes none. remove relies on
    // this.
    if (!author || !post.commentingEnabled || parent?.parentType === 'comment') {
      return refuse(c, 403, 'ForbiddenException');
    }
    if (!written) return refuse(c, 400, 'InvalidParameterException', 4003);
    const comment: Comment = {
      id: randomUUID().replaceAll('-', '').slice(0, 24),
      parentID,
      parentType: parent ? 'comment' : 'post',
      rootID: post.id,
      authorID: author.id,
      ...written,
      created: new Date().toISOString(),
      status: 'PUBLISHED',
      likerIDs: [],
      reporterIDs: [],
    };
    allOf(c).push(comment);
    // The post counts the comments directly below it. Answers are counted by recordOf.
    if (!parent) post.comments.total++;
    return c.json(recordOf(c, comment), 201);
  });
}

comments.get('/api/users/:id/comments', (c) => listFor(c, ({ authorID }) => authorID === c.req.param('id')));

comments.get('/api/comments/:id', (c) => {
  const comment = find(c);
  return comment ? c.json(recordOf(c, comment)) : refuse(c, 404, 'NotFoundException');
});

comments.post('/api/comments/:id', async (c) => {
  const comment = find(c);
  const written = await readComment(c);
  if (!comment) return refuse(c, 404, 'NotFoundException');
  if (!isOwn(c, comment)) return refuse(c, 403, 'ForbiddenException');
  if (!written) return refuse(c, 400, 'InvalidParameterException', 4003);
  // The old translation belongs to the old text, so it goes. Status, likes and reports stay.
  Object.assign(comment, written, { translation: undefined });
  return c.json(recordOf(c, comment));
});

/** A comment needs a text; a picture may stand beside it. */
async function readComment(c: SandboxContext): Promise<Pick<Comment, 'text' | 'image'> | undefined> {
  const record = await readRecord(c);
  // Trimming serves the test alone; the text is kept as it was typed.
  if (typeof record?.text !== 'string' || !record.text.trim()) return undefined;
  return { text: record.text, image: (record.image ?? null) as ImageValue | null };
}

/** POST likes, DELETE takes it back. */
comments.on(['POST', 'DELETE'], '/api/comments/:id/likes', (c) => {
  const comment = find(c);
  const person = signedIn(c);
  if (!comment) return refuse(c, 404, 'NotFoundException');
  if (!person) return refuse(c, 403, 'ForbiddenException');
  // Taking the person out first keeps each id single, so liking twice counts once and taking back
  // a like that was never given changes nothing.
  const others = comment.likerIDs.filter((id) => id !== person.id);
  comment.likerIDs = c.req.method === 'POST' ? [...others, person.id] : others;
  return c.json(recordOf(c, comment).likes);
});

comments.get('/api/comments/:id/likes', (c) => {
  const comment = find(c);
  if (!comment) return refuse(c, 404, 'NotFoundException');
  const { tenant } = c.get('visit');
  // In the order of the people, not of the likes. Likers whose account is gone are left out here,
  // though their ids still count in the total.
  const likers = tenant.people.filter(({ id }) => comment.likerIDs.includes(id));
  return listOf(
    c,
    likers.map((person) => ({ user: userRecord(tenant, person) })),
  );
});

const STATUS_AFTER: Record<string, CommentStatus> = {
  approve: 'APPROVED',
  hideformoderation: 'HIDDEN_FOR_MODERATION',
  publish: 'PUBLISHED',
  remove: 'REMOVED',
  removebyauthor: 'REMOVED_BY_AUTHOR',
};

/** The links of a comment lead here. */
comments.post('/api/comments/:id/:action', (c) => {
  // Registered after the routes for comments and likes, which would otherwise be taken for
  // actions.
  const comment = find(c);
  const action = c.req.param('action');
  if (!comment) return refuse(c, 404, 'NotFoundException');
  // Only gives back the comment as it is stored, and is no entry of actionsOn, so it has to be
  // answered before the next check.
  if (action === 'retranslate') return c.json(recordOf(c, comment));
  if (!actionsOn(c, comment).includes(action)) return refuse(c, 403, 'ForbiddenException');
  // Nothing is stored: the translation stands in this answer alone.
  if (action === 'translate') return c.json(translated(recordOf(c, comment), comment.translation));
  if (action === 'delete') return c.json(remove(c, comment));
  if (action === 'report') comment.reporterIDs.push(c.get('visit').personId ?? '');
  if (action === 'deleteremovedbyauthor') Object.assign(comment, { text: '', image: null });
  // Clears the reports, so an approved comment starts afresh and earlier reporters may report it
  // again.
  if (action === 'approve') comment.reporterIDs = [];
  // Actions without an entry, such as report, leave the status alone.
  comment.status = STATUS_AFTER[action] ?? comment.status;
  return c.json(recordOf(c, comment));
});

/** The reader's own copy, with the way back to what was written. */
function translated({ links, ...record }: ReturnType<typeof recordOf>, text = '') {
  const { translate, ...others } = links;
  // Turns /api/comments/7/translate into /api/comments/7/retranslate and keeps the method.
  const retranslate = { ...translate, href: translate?.href.replace('translate', 'retranslate') };
  return { ...record, text, links: { ...others, retranslate } };
}

/** Answers go with the comment they belong to. */
function remove(c: SandboxContext, { id, rootID, parentType }: Comment) {
  const { tenant } = c.get('visit');
  // One pass is enough, because answers have no answers of their own.
  tenant.comments = tenant.comments.filter((comment) => comment.id !== id && comment.parentID !== id);
  const post = tenant.posts.find((candidate) => candidate.id === rootID);
  // The counterpart of the increment on writing: an answer was not counted there and is not taken
  // off here.
  if (post && parentType === 'post') post.comments.total--;
  return null;
}
