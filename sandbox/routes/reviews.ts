/*
 * Serves the talk about a post before it appears: comments with replies and tasks, invited
 * reviewers, and approvals. A middleware runs mayReview for the review paths of a post, so the
 * handlers behind it check only what is special to them, such as who wrote a comment. The approval
 * paths lie outside that guard and rely on findApproval or isEditor instead. The state is the
 * tenant's reviews object, with one flat list of comments and with reviewers and approvals keyed
 * by post id.
 */
import { randomUUID } from 'node:crypto';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { Approval, ReviewComment, ReviewText } from '../tenant/reviews';
import { findPost, postRecord } from './news';

/** Posts that are talked about before they appear, and those that wait for somebody's yes. */
export const reviews = router();

const stateOf = (c: SandboxContext) => c.get('visit').tenant.reviews;
const isEditor = (c: SandboxContext): boolean => signedIn(c)?.rights.includes('ACCESS_ADMIN') ?? false;
/**
 * Comments on all posts share one list. Because of this filter, a comment id that belongs to
 * another post is not found under this one.
 */
const commentsOf = (c: SandboxContext): ReviewComment[] =>
  stateOf(c).comments.filter(({ sourceId }) => sourceId === c.req.param('id'));

/** Editors, those who are invited, and who is asked or asks for an approval. */
function mayReview(c: SandboxContext, userId?: string): boolean {
  const { tenant } = c.get('visit');
  const person = tenant.people.find(({ id }) => id === userId);
  const { reviewers, approvals } = tenant.reviews;
  const postId = c.req.param('id') ?? '';
  const { approver, requester } = approvals[postId] ?? {};
  const involved = [...(reviewers[postId] ?? []), approver, requester];
  // An unknown or missing user fails before the list is searched. That matters because approver
  // and requester are undefined when the post has no approval. The check also serves for people
  // other than the visitor, such as the one a task is assigned to.
  return person !== undefined && (person.rights.includes('ACCESS_ADMIN') || involved.includes(person.id));
}

reviews.use('/api/review/POST/:id/*', async (c, next) => {
  if (!findPost(c)) return refuse(c, 404, 'NotFoundException');
  return mayReview(c, signedIn(c)?.id) ? next() : refuse(c, 403, 'AccessDeniedException');
});

reviews.get('/api/review/POST/:id', (c) => {
  const post = findPost(c);
  return post ? c.json(postRecord(c, post)) : refuse(c, 404, 'NotFoundException');
});

/** One page of a list. Where the next one begins says a name that differs between the lists. */
function pageOf<Entry>(c: SandboxContext, entries: Entry[], cursorName: 'cursor' | 'nextCursor') {
  // The cursor is simply an index written as text. With 25 entries and the default limit, the
  // first page answers "10"; cursor "20" gives start 20 and end 30, so the last five entries and
  // null. A limit that is 0 or not a number counts as 10.
  const start = Number(c.req.query('cursor')) || 0;
  const end = start + (Number(c.req.query('limit')) || 10);
  return c.json({
    entries: entries.slice(start, end),
    [cursorName]: end < entries.length ? String(end) : null,
  });
}

function sorted(c: SandboxContext, comments: ReviewComment[]) {
  const sign = c.req.query('sort') === 'created_DESC' ? -1 : 1;
  // Replies are counted among all comments on the post, since the list passed in holds only
  // threads or only replies.
  const all = commentsOf(c);
  // Sorting in place is fine because both callers pass a freshly filtered array. ISO times sort as
  // text in the order of time. Deleted comments stay listed with an empty text but are not
  // counted: a thread with three replies, one of them deleted, says 2 and still lists three.
  return comments
    .sort((a, b) => sign * a.createdAt.localeCompare(b.createdAt))
    .map((comment) => ({
      ...comment,
      ...(comment.isDeleted && { astContent: { blocks: {}, content: [] } }),
      numberOfReplies: all.filter(({ parentId, isDeleted }) => parentId === comment.id && !isDeleted).length,
    }));
}

reviews.get('/api/review/POST/:id/comments', (c) => {
  const threads = commentsOf(c).filter(({ parentId }) => !parentId);
  return pageOf(c, sorted(c, threads), 'nextCursor');
});

reviews.get('/api/review/POST/:id/comments/:comment/replies', (c) => {
  const replies = commentsOf(c).filter(({ parentId }) => parentId === c.req.param('comment'));
  return pageOf(c, sorted(c, replies), 'nextCursor');
});

/** A text that says something. Tasks need somebody who may see the post. */
function readComment(c: SandboxContext, record: Record<string, unknown> = {}) {
  // Undefined means that the record is not acceptable, and callers answer 400. Only the fields
  // picked here are passed on, so a request cannot set the author or the deleted mark.
  const { astContent, taskType, assignedUser } = record as Partial<ReviewComment>;
  const isTask = taskType === 'TASK' || taskType === 'APPROVAL';
  if (!hasText(astContent) || (taskType && !isTask)) return undefined;
  // A task without an assigned user fails here too, because mayReview is false for nobody.
  if (isTask && !mayReview(c, assignedUser)) return undefined;
  if (!isTask && assignedUser) return undefined;
  // Only an approval starts with a status. A plain task has none, so the status route refuses it.
  return {
    astContent,
    ...(isTask && { taskType, assignedUser }),
    ...(taskType === 'APPROVAL' && { status: 'PENDING' as const }),
  };
}

function hasText(text?: ReviewText): text is ReviewText {
  // The content names the top blocks, and only their direct children are looked at. One mention,
  // or one child with a value, is enough; a paragraph with neither says nothing.
  const children = text?.content?.flatMap((id) => text.blocks[id]?.children ?? []) ?? [];
  return children.some((id) => text?.blocks[id]?.type === 'mention' || text?.blocks[id]?.config?.value);
}

reviews.post('/api/review/POST/:id/comments', async (c) => {
  const record = await readRecord(c);
  const written = readComment(c, record);
  const parent = commentsOf(c).find(({ id }) => id === record?.parentId);
  // Threads are one level deep: a reply needs a parent on the same post that is neither a reply
  // itself nor deleted.
  if (!written || (record?.parentId && (!parent || parent.parentId || parent.isDeleted))) {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  // The id is the first 24 of the 32 hex digits of a UUID. The parentId is left out for a thread,
  // which is how the list of threads recognises it.
  const comment: ReviewComment = {
    id: randomUUID().replaceAll('-', '').slice(0, 24),
    actorId: signedIn(c)?.id ?? '',
    ...written,
    createdAt: new Date().toISOString(),
    sourceId: c.req.param('id'),
    ...(parent && { parentId: parent.id }),
    isDeleted: false,
  };
  stateOf(c).comments.push(comment);
  return c.json({ ...comment, numberOfReplies: 0 }, 201);
});

const findComment = (c: SandboxContext) => commentsOf(c).find(({ id }) => id === c.req.param('comment'));

reviews.on(['PUT', 'DELETE'], '/api/review/POST/:id/comments/:comment', async (c) => {
  const comment = findComment(c);
  if (!comment || comment.isDeleted) return refuse(c, 404, 'NotFoundException');
  // Only the author may change or delete a comment; being an editor does not help here.
  if (comment.actorId !== signedIn(c)?.id) return refuse(c, 403, 'AccessDeniedException');
  // The comment is marked and not removed, so its replies keep their parent.
  if (c.req.method === 'DELETE') comment.isDeleted = true;
  else {
    const written = readComment(c, await readRecord(c));
    // A comment that is already a task cannot be rewritten, only deleted. A plain one can, and
    // becomes a task if the new record says so.
    if (!written || comment.taskType) return refuse(c, 400, 'InvalidParameterException', 4003);
    Object.assign(comment, written, { contentLastUpdatedAt: new Date().toISOString() });
  }
  return c.body(null, 204);
});

reviews.put('/api/review/POST/:id/comments/:comment/status', async (c) => {
  const comment = findComment(c);
  const { status } = (await readRecord(c)) ?? {};
  if (!comment || comment.isDeleted) return refuse(c, 404, 'NotFoundException');
  if (comment.assignedUser !== signedIn(c)?.id) return refuse(c, 403, 'AccessDeniedException');
  // A decision is final: only PENDING can change, and only to one of these two. The approval
  // record of the post is not touched by it.
  if (comment.status !== 'PENDING' || (status !== 'APPROVED' && status !== 'REJECTED')) {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  comment.status = status;
  return c.body(null, 204);
});

reviews.get('/api/review/POST/:id/approvalstate', (c) =>
  c.json(stateOf(c).approvals[c.req.param('id')]?.state ?? 'none'),
);

reviews.get('/api/review/POST/:id/users', (c) => {
  const ids = stateOf(c).reviewers[c.req.param('id')] ?? [];
  return pageOf(
    c,
    ids.map((reviewerId) => ({ reviewerId })),
    'cursor',
  );
});

reviews.post('/api/review/POST/:id/users', async (c) => {
  const { reviewerIds } = (await readRecord(c)) ?? {};
  const { people, reviews: state } = c.get('visit').tenant;
  // One unknown id refuses the whole list, so nobody is invited by half.
  const areKnown =
    Array.isArray(reviewerIds) && reviewerIds.every((id) => people.some((person) => person.id === id));
  if (!areKnown || reviewerIds.length === 0) return refuse(c, 400, 'InvalidParameterException', 4003);
  const invited = state.reviewers[c.req.param('id')] ?? [];
  // New people come first and the Set drops repeats: inviting c and a when a and b are there gives
  // c, a, b.
  state.reviewers[c.req.param('id')] = [...new Set([...reviewerIds, ...invited])];
  return c.body(null, 204);
});

reviews.delete('/api/review/POST/:id/users/:user', (c) => {
  const { reviewers } = stateOf(c);
  reviewers[c.req.param('id')] = (reviewers[c.req.param('id')] ?? []).filter(
    (id) => id !== c.req.param('user'),
  );
  return c.body(null, 204);
});

reviews.get('/api/review/POST/:id/accessors/:user', (c) => c.json(mayReview(c, c.req.param('user'))));

/** Who decides, who asked, and other editors. */
function findApproval(c: SandboxContext): Approval | undefined {
  const approval = stateOf(c).approvals[c.req.param('id') ?? ''];
  const userId = signedIn(c)?.id;
  // Without an approval, a signed-out visitor passes these comparisons as undefined against
  // undefined, but the result is then undefined all the same.
  return isEditor(c) || approval?.requester === userId || approval?.approver === userId
    ? approval
    : undefined;
}

const approvalRecord = (c: SandboxContext, approval: Approval) => {
  const approver = c.get('visit').tenant.people.find(({ id }) => id === approval.approver);
  return { ...approval, approverIsValid: approver?.status === 'activated' };
};

reviews.get('/api/approval/POST/:id/content', (c) => {
  const post = findPost(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  // The second check is needed for posts without an approval, where findApproval gives undefined
  // even to an editor.
  return findApproval(c) || isEditor(c)
    ? c.json(postRecord(c, post))
    : refuse(c, 403, 'AccessDeniedException');
});

reviews.get('/api/approval/POST/:id/requests/current', (c) => {
  const approval = findApproval(c);
  // No approval and one that the visitor may not see both give an empty object.
  return c.json(approval ? approvalRecord(c, approval) : {});
});

reviews.put('/api/approval/POST/:id/requests/current', async (c) => {
  const approval = findApproval(c);
  const { state, resolutionText } = ((await readRecord(c)) ?? {}) as Partial<Approval>;
  if (!approval) return refuse(c, 404, 'NotFoundException');
  const isDecision = state === 'approved' || state === 'rejected';
  // The approver decides and the requester withdraws. Any state other than the two decisions is
  // measured against the requester, and then only "cancelled" passes.
  const decider = isDecision ? approval.approver : approval.requester;
  if (decider !== signedIn(c)?.id) return refuse(c, 403, 'AccessDeniedException');
  // A rejection needs a reason with some text in it, while an approval does not. An approver who
  // sends "rejected" alone gets a 400.
  const isValid = isDecision ? state === 'approved' || hasText(resolutionText) : state === 'cancelled';
  if (!isValid || approval.state !== 'pending') return refuse(c, 400, 'InvalidParameterException', 4003);
  Object.assign(approval, { state, ...(resolutionText && { resolutionText }) });
  return c.json(approvalRecord(c, approval));
});
