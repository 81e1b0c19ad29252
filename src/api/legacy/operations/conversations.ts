/*
 * Requests for conversations, their messages and their participants, mostly built by `send` from a
 * method and a path; a few wrappers fill in a body or choose its type.
 */
import { segment } from '../../path';
import { type ApiResult, call, JSON_BODY } from '../call';
import { type Id, send } from './send';

export const conversations = {
  listConversations: send('GET installations/{installationId}/conversations', 'params'),
  createConversation: send('POST installations/{installationId}/conversations', 'json'),
  /** `reload` goes past every cache on the way. */
  getConversation: (id: Id, reload?: boolean) =>
    send('GET conversations/{id}', 'params')(id, reload ? { when: Date.now() } : {}),
  getConversationMessages: send('GET conversations/{id}/messages', 'params'),
  // Text goes out as it is, so "Hi & bye" is neither quoted nor escaped; an object is sent as
  // JSON.
  sendMessage: (id: Id, message: string | object): ApiResult =>
    call(`conversations/${segment(id)}/messages`, message, {
      contentType: typeof message === 'string' ? 'text/plain' : JSON_BODY,
    }),
  // The type comes after the spread, so an empty one turns into "read" as well.
  sendConversationReceipt: (id: Id, receipt: { type?: string } = {}) =>
    send('POST conversations/{id}/receipts', 'json')(id, { ...receipt, type: receipt.type || 'read' }),
  // The empty object gives the request a JSON body, "{}", though there is nothing to say.
  addParticipant: (id: Id, userId: Id) =>
    send('POST conversations/{id}/participants/{userId}', 'json')(id, userId, {}),
  removeParticipant: send('DELETE conversations/{id}/participants/{userId}'),
  updateGroupMeta: send('PUT conversations/{id}/settings', 'json'),
};
