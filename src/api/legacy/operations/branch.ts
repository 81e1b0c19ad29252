/*
 * Reads and changes the branch's settings and its profile fields, and passes what the platform
 * answers on to the session, so that both agree without another request. Replies that hold a whole
 * schema replace the session's, while a single field is merged into it.
 */
import type {
  Branch,
  BranchConfig,
  LegalConfig,
  ProfileField,
  ProfileFieldSchema,
} from '@/auth/session/types';
import { reach } from '@/core/registry';
import type { ApiResult } from '../call';
import { send } from './send';

/**
 * Looked up at each use, so loading this module does not need the session to be registered yet.
 */
const session = () => reach('we.authMgr');

/**
 * A reply without a schema leaves the session's fields as they are.
 */
const keepSchema = (reply: { schema?: ProfileFieldSchema } | null) => {
  if (reply?.schema) session().updateBranchProfileFields(reply.schema);
};
/**
 * Builds a new object; a field with a known slug takes the place of the old one.
 */
const keepField = (field: ProfileField) => {
  const schema = { ...session().getBranchProfileFields(), [field.slug ?? '']: field };
  session().updateBranchProfileFields(schema);
};

export const branch = {
  updateBranch: send('POST branches/{branchId}', 'json', (reply: Branch) => session().updateBranch(reply)),
  updateBranchConfig: send('POST branches/{branchId}/config', 'json', (reply: BranchConfig) =>
    session().updateBranchConfig(reply),
  ),
  // Goes through updateBranchConfig, so the session learns of the reply here, too.
  updateBranchLegalConfig: (legal: LegalConfig): ApiResult =>
    branch.updateBranchConfig({ whitelabelConfig: { legal } }),
  updateBranchAnalyticsOptInConfig: (enabled = false): ApiResult =>
    branch.updateBranchConfig({ whitelabelConfig: { analyticsOptInConfig: { enabled } } }),

  getBranchProfileFields: send('GET branches/{branchId}/profilefields'),
  getBranchProfileFieldTypes: send('GET branches/{branchId}/profilefields/types', 'nothing', keepSchema),
  createBranchProfileField: send('POST branches/{branchId}/profilefields', 'json', keepField),
  updateBranchProfileField: send('PUT branches/{branchId}/profilefields/{slug}', 'json', keepField),
  setBranchProfileFields: send('PUT branches/{branchId}/profilefields', 'json', keepSchema),
  deleteBranchProfileField: (slug: string): ApiResult =>
    send('DELETE branches/{branchId}/profilefields/{slug}')(slug).done(() => {
      // Copies the schema without the deleted slug: { email, phone } less "phone" leaves { email
      // }.
      const { [slug]: _deleted, ...schema } = session().getBranchProfileFields() ?? {};
      session().updateBranchProfileFields(schema);
    }),

  getBranchTokens: send('GET tokens', 'params'),
  // Sends nothing: it reads the session, and an unknown slug gives an empty list.
  getTargetingGroups: (slug: string): string[] => session().getBranchLegalDocuments()[slug]?.groupIDs ?? [],
};
