/*
 * Renders the approval buttons of posts and of review comments in a real browser and checks two
 * things: which buttons a reader gets, and what is sent when one is pressed. The reader is the
 * session user "me", so each fixture decides by its ids who that reader is to the request. API
 * methods are replaced by spies, and the assertions look at the arguments of the last call.
 */
import type { ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppProviders } from '@/design/shared/AppProviders';
import { ApprovalActions } from './approvals/ApprovalActions';
import type { ApprovalRequest } from './approvals/queries';
import { type ReviewComment, reviewApi } from './reviews/ReviewApi';
import { ApprovalButtons } from './reviews/statusHeaders';

beforeEach(() => {
  vi.restoreAllMocks();
  // The query client is shared by the whole module graph, so answers cached by one test would
  // otherwise reach the next.
  appQueryClient.clear();
  AuthMgr.setSessionInfo({ user: { id: 'me' } });
});

const show = (children: ReactNode) => render(<AppProviders>{children}</AppProviders>);
/**
 * Reduces each button to the last part of its text key, in page order: a label ending in ".reject"
 * becomes "reject". An empty list means that no button is there.
 */
const offered = () =>
  page
    .getByRole('button')
    .elements()
    .map(({ textContent }) => textContent?.split('.').at(-1));

test.each([
  [
    'the one who is asked',
    { approver: 'me', requester: 'ada', approverIsValid: true },
    ['reject', 'approve'],
  ],
  ['one who may no longer decide', { approver: 'me', requester: 'ada', approverIsValid: false }, []],
  ['the one who has asked', { approver: 'ada', requester: 'me', approverIsValid: true }, ['cancel']],
  ['anybody else', { approver: 'ada', requester: 'bob', approverIsValid: true }, []],
])('%s can do with a request what is theirs', async (_, request, actions) => {
  await show(<ApprovalActions request={request as ApprovalRequest} postId="p" title="Wind" />);
  expect(offered()).toEqual(actions);
});

test('a request that could not be taken back can be taken back again', async () => {
  const request = { approver: 'ada', requester: 'me' } as ApprovalRequest;
  const update = vi.spyOn(AppApiClient.approvals, 'updateCurrent').mockRejectedValue({});
  await show(<ApprovalActions request={request} postId="p" title="Wind" />);
  await page.getByRole('button').click();
  // The update is rejected each time. The first pass makes one call, which is not more than one,
  // so the expectation throws and waitFor presses the same button again. It passes only if the
  // button still works after a failure.
  await vi.waitFor(async () => {
    await page.getByRole('button', { name: 'approvals.cancel.confirm' }).click();
    expect(update.mock.calls.length).toBeGreaterThan(1);
  });
  expect(update.mock.lastCall).toEqual(['p', { state: 'cancelled' }]);
});

/**
 * Meets all three conditions for being asked: pending, an approval, and assigned to the reader.
 * The last table breaks one of them at a time.
 */
const question = {
  id: 'c',
  sourceId: 'p',
  taskType: 'APPROVAL',
  status: 'PENDING',
  assignedUser: 'me',
} as ReviewComment;

test.each([
  ['approve', 'APPROVED'],
  ['reject', 'REJECTED'],
])('whoever presses "%s" below a comment has %s', async (answer, status) => {
  const send = vi.spyOn(reviewApi, 'updateReviewCommentStatus').mockResolvedValue(null);
  await show(<ApprovalButtons comment={question} />);
  const name = `content-reviews.comment.${answer}.approval.request`;
  await page.getByRole('button', { name }).click();
  // The button in the dialog bears the same name as the one that opened it, so the search has to
  // be narrowed to the dialog.
  await page.getByRole('dialog').getByRole('button', { name }).click();
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce());
  expect(send.mock.lastCall).toEqual(['p', 'c', { status, assignedUser: 'me', taskType: 'APPROVAL' }]);
});

test.each([{ assignedUser: 'ada' }, { status: 'APPROVED' }, { taskType: 'TASK' }])(
  'a comment with %o asks nothing of its reader',
  async (change) => {
    await show(<ApprovalButtons comment={{ ...question, ...change } as ReviewComment} />);
    expect(offered()).toEqual([]);
  },
);
