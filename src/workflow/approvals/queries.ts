import { useMutation, useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import type { ApprovalPriority, ApprovalState } from '@/api/typed/values';
import type { PostRecord } from '@/news/model/records';
import type { ReviewDocument } from '../document/reviewDocument';
import { approvalQueryKeys } from '../queryKeys';

/** Somebody asks that a post may appear. */
export interface ApprovalRequest {
  approver: string;
  requester: string;
  state: ApprovalState;
  priority: ApprovalPriority;
  deadline?: string;
  created: string;
  requestText?: ReviewDocument;
  resolutionText?: ReviewDocument;
  /** The approver can still decide. */
  approverIsValid: boolean;
}

interface Resolution {
  state: Extract<ApprovalState, 'approved' | 'rejected' | 'cancelled'>;
  resolutionText?: ReviewDocument;
}

/** Empty for a post that nobody has asked for. */
export const useCurrentApproval = (postId: string) =>
  useQuery({
    queryKey: approvalQueryKeys.current(postId),
    queryFn: ({ signal }) =>
      AppApiClient.approvals.getCurrent<Partial<ApprovalRequest> | null>(postId, undefined, signal),
  });

/** The post as it was handed in. */
export const useApprovalContent = (postId: string) =>
  useQuery({
    queryKey: approvalQueryKeys.content(postId),
    queryFn: ({ signal }) => AppApiClient.approvals.getContent<PostRecord | null>(postId, undefined, signal),
  });

/** Decides a request, or takes it back. The reply is the request as it stands then. */
export const useUpdateCurrentApproval = (postId: string) =>
  useMutation({
    mutationKey: ['approvals', 'update'],
    mutationFn: (resolution: Resolution) =>
      AppApiClient.approvals.updateCurrent<ApprovalRequest>(postId, resolution),
    onSuccess: (request) => void appQueryClient.setQueryData(approvalQueryKeys.current(postId), request),
  });

/** After a refusal: somebody else may have decided, or taken the question back. */
export const reloadCurrentApproval = (postId: string): Promise<void> =>
  appQueryClient.invalidateQueries({ queryKey: approvalQueryKeys.current(postId) });
