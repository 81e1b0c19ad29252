/*
 * Turns the actions of the chat into requests and decides who hears of a failure. Requests pass
 * through the overridden `call`, which forgets an endpoint's failure once it succeeds and shows
 * the notice of a lost connection; `tell` and `#report` bring failures to the host's `onError`.
 * Calls without the default error handling are either dealt with in the class, as in
 * `#changeMessage` and `markAsRead`, or left to the caller, as in `sendMessage`. Components get
 * the instance through `useChatApi`.
 */
import { createContext, useContext } from 'react';
import { showBadConnection } from '@/api/call-context';
import { type ApiErrorRecord, ApiHttpError, ApiNetworkError } from '@/api/errors';
import { segment } from '@/api/path';
import { getMediaMeta, requireContent } from '@/api/resumable-upload';
import { ApiService, type ServiceCallOptions } from '@/api/service/api-service';
import { storedRecord } from '@/api/storedRecord';
import type { User } from '@/auth/session/types';
import type { I18nAdapter } from '@/core/adapters';
import { parsed } from '@/core/util/common';
import { uploadLimitOf } from '@/media/files';
import { showUploadError } from '@/media/uploadErrors';
import type { FileHandle, RuntimeFormData } from '@/native/files';
import type { ChatContract, ChatErrorInfo } from '../contract';
import { getMessageText, isMessageDeleted } from '../format/messages';
import type { ChatTexts } from '../format/people';
import type { ChatReactionType } from './reactions';
import type {
  ChatImage,
  ChatInstallation,
  ChatListReply,
  ChatMessage,
  ChatParticipant,
  ChatUser,
  ChatUserGroup,
  Conversation,
  ConversationMeta,
  ConversationStatus,
  MessageBody,
  ReadReceipt,
} from './types';

export interface ConversationListParams {
  limit: number;
  archived: boolean;
  /** Only conversations that changed before this time. */
  before?: string;
}

/** A page of messages beside a known one: `after` gives older ones, `before` newer ones. */
export interface MessageListParams {
  after?: string;
  before?: string;
  limit: number;
  /** Whether the known message belongs to the page. */
  inclusive: boolean;
}

export interface RecipientListParams {
  limit: number;
  offset: number;
  query: string;
}

interface ParticipantListParams {
  limit?: number;
  offset?: number;
  allParticipants?: boolean;
  signal?: AbortSignal;
}

/** The other person can no longer be reached: the platform names either of two reasons. */
const NOT_ACCESSIBLE = [40408, 40308];

/**
 * Made only by `recognized`. It is still an ApiHttpError and keeps its status, so `isGone` has to
 * exclude it by name: a 404 of this kind must not count as a deleted conversation.
 */
export class PartnerNotAccessibleError extends ApiHttpError {}

/** To try again would not help: it was deleted, or one no longer takes part in it. */
export const isGone = (error: unknown): boolean =>
  error instanceof ApiHttpError && error.status === 404 && !(error instanceof PartnerNotAccessibleError);

/** The host's callbacks may be new at each rendering; they are read when they are called. */
type ChatHost = Partial<
  Pick<
    ChatContract,
    | 'basePath'
    | 'onError'
    | 'onOpenImage'
    | 'onOpenProfile'
    | 'onReadConversation'
    | 'openLinkFromEvent'
    | 'toolbarManager'
  >
>;

/**
 * Everything is optional because the default value of the context is built without any options.
 */
interface ChatApiOptions {
  userId?: string;
  installationId?: string;
  texts?: Pick<I18nAdapter, 'get' | 'contentLocale'>;
  host?: { readonly current: ChatHost };
}

const nothing = () => {};

/** All requests of the chat, and what the page around it does for it. */
export class ChatApi extends ApiService {
  readonly userId: string;
  readonly installationId: string;
  /** In which names of groups are shown. */
  readonly preferredLocale: string;
  readonly #host: { readonly current: ChatHost };
  readonly #texts?: ChatTexts;
  /** Lists that could not be loaded: they are asked for again and again, and one notice is enough. */
  readonly #failing = new Set<string>();
  /**
   * Holds a message only until it is answered, whether well or badly; `whenSent` waits for those
   * in it at that moment.
   */
  readonly #sending = new Set<Promise<unknown>>();

  constructor(options: ChatApiOptions = {}) {
    // The arrow function is needed: `this` may not be used before `super` has returned, and here
    // it is read only when a failure comes.
    super({ baseUrl: '', onError: (error) => this.#report(error) });
    this.userId = options.userId ?? '';
    this.installationId = options.installationId ?? '';
    this.preferredLocale = options.texts?.contentLocale ?? 'en_US';
    this.#host = options.host ?? { current: {} };
    this.#texts = options.texts;
  }

  override async call<Reply = unknown>(options: ServiceCallOptions & { method: string }): Promise<Reply> {
    const { method, endpoint, disableDefaultErrorHandling } = options;
    try {
      const reply = await super.call<Reply>(options);
      // The key leaves out the query parameters, so all pages of a list, and the inbox and the
      // archive, share one entry. It must be built as in `#isKnown`; otherwise a failure would
      // stay known for good and later ones would be kept from the user.
      this.#failing.delete(`${method} ${endpoint}`);
      return reply;
    } catch (error) {
      // Lists ask again by themselves; whoever has pressed something waits for an answer.
      const isPress = method !== 'GET' && !disableDefaultErrorHandling;
      // An HTTP error is an answer and is not shown here. `markAsRead` turns the default handling
      // off and so stays quiet though it is a POST; `#changeMessage` does the same and shows the
      // notice itself, once it knows that the change was lost.
      if (isPress && error instanceof ApiNetworkError) showBadConnection();
      throw error;
    }
  }

  /** Of the chat's page. */
  get basePath(): string {
    return this.#host.current.basePath ?? '';
  }

  openImage = (image: { src: string; w: number; h: number }) => this.#host.current.onOpenImage?.(image);
  onOpenProfile = (userId: string) => this.#host.current.onOpenProfile?.(userId);
  onReadConversation = (conversation: { ref: string }) =>
    this.#host.current.onReadConversation?.(conversation);
  /** Whether the host has followed the link, so that the browser need not. */
  openLinkFromEvent = (event: React.SyntheticEvent): boolean =>
    this.#host.current.openLinkFromEvent?.(event) ?? false;

  get toolbarManager(): ChatContract['toolbarManager'] {
    const idle = { hide: nothing, show: nothing, disableRendering: nothing, enableRendering: nothing };
    return this.#host.current.toolbarManager ?? idle;
  }

  /**
   * Without the default handling, so the caller has to deal with a failure.
   */
  getInstallation = () =>
    this.get<ChatInstallation>({ endpoint: this.#installation, disableDefaultErrorHandling: true });

  getConversations = (params: ConversationListParams, signal?: AbortSignal) =>
    this.get<ChatListReply<Conversation>>({
      endpoint: `${this.#installation}/conversations`,
      queryParams: { ...params },
      signal,
    });

  /**
   * Null when the platform answers 404; any other failure is told and thrown.
   */
  getConversation = (id: string, signal?: AbortSignal) =>
    this.#findConversation(`/api/conversations/${segment(id)}`, signal);

  getDirectConversation = (userId: string, signal?: AbortSignal) =>
    this.#findConversation(`${this.#installation}/conversations/direct/${segment(userId)}`, signal);

  createGroupConversation = (participantIDs: string[]) =>
    this.post<Conversation>({
      endpoint: `${this.#installation}/conversations`,
      body: { type: 'group', participantIDs },
    });

  /**
   * Leaving is removing a participant, with `me` in the place of the user's id.
   */
  leaveConversation = (id: string) => this.removeParticipant(id, 'me');
  deleteConversation = (id: string) => this.delete<void>({ endpoint: `/api/conversations/${segment(id)}` });

  /**
   * Each of these four sends only the field that it changes, so muting says nothing about the
   * archive.
   */
  muteConversation = (id: string) => this.#changeStatus(id, { muted: true });
  unmuteConversation = (id: string) => this.#changeStatus(id, { muted: false });
  archiveConversation = (id: string) => this.#changeStatus(id, { archived: true });
  unarchiveConversation = (id: string) => this.#changeStatus(id, { archived: false });

  updateConversationTitle = (id: string, title: string) => this.#changeSettings(id, { title });
  updateConversationImage = (id: string, image: ChatImage) => this.#changeSettings(id, { image });

  getMessages = (conversationId: string, params: MessageListParams, signal?: AbortSignal) =>
    this.get<ChatListReply<ChatMessage>>({
      endpoint: `/api/conversations/${segment(conversationId)}/messages`,
      queryParams: { ...params },
      signal,
    });

  getMessage = (conversationId: string, messageId: string, signal?: AbortSignal) =>
    this.get<ChatMessage>({ endpoint: messagePath(conversationId, messageId), signal });

  /** Whoever asks for it tells of a failure. */
  sendMessage(conversation: Conversation, body: MessageBody): Promise<ChatMessage> {
    // `recognized` comes last, so it sees what fails in the request as well as in `storedRecord`.
    // Errors it does not know pass through unchanged.
    const sent = this.#send(conversation, body)
      .then(storedRecord)
      .catch((error) => Promise.reject(recognized(error)));
    // Added before the method returns, so a `whenSent` called right afterwards already waits for
    // this message.
    this.#sending.add(sent);
    const forget = () => this.#sending.delete(sent);
    // Both outcomes are handled here. With `finally` a failed message would reject a second
    // promise that nobody catches.
    sent.then(forget, forget);
    return sent;
  }

  /** When the messages on their way have been answered. */
  whenSent = (): Promise<unknown> => Promise.allSettled(this.#sending);

  /** To a colleague one writes by their id: the first message begins the conversation. */
  async #send({ id, type, participantIDs }: Conversation, body: MessageBody): Promise<ChatMessage> {
    if (type !== 'direct') return this.sendConversationMessage(id, body);
    // The participants include the user, so the partner is the first one with another id: of
    // `['me', 'ana']` it is `ana` for the user `me`.
    const partnerId = participantIDs.find((participant) => participant !== this.userId);
    // Inside an async method this is a rejection, not a throw, so `sendMessage` still returns a
    // promise. Nothing has been requested by then.
    if (!partnerId) throw new Error('Participant not found');
    return this.sendDirectMessage(partnerId, body);
  }

  /**
   * Used directly, this and `sendDirectMessage` pass errors on as they come; only `sendMessage`
   * turns them into PartnerNotAccessibleError and is waited for by `whenSent`.
   */
  sendConversationMessage = (id: string, body: MessageBody) =>
    this.post<ChatMessage>({
      endpoint: `/api/conversations/${segment(id)}/messages`,
      body,
      disableDefaultErrorHandling: true,
    });

  sendDirectMessage = (userId: string, body: MessageBody) =>
    this.post<ChatMessage>({
      endpoint: `${this.#installation}/conversations/direct/${segment(userId)}`,
      body,
      disableDefaultErrorHandling: true,
    });

  /**
   * If the answer fails but the message read again says `at ten`, as was asked, the correction
   * counts as done and that message is returned.
   */
  updateMessage = (message: ChatMessage, text: string) =>
    this.#changeMessage(
      message,
      async (call) => storedRecord(await this.put<ChatMessage | null>({ ...call, body: { text } })),
      (current) => getMessageText(current) === text,
    );

  /**
   * Answers the deleted message instead of the reply when only the answer was lost, so callers
   * should not rely on the shape of the result.
   */
  deleteMessage = (message: ChatMessage) =>
    this.#changeMessage(message, (call) => this.delete<unknown>(call), isMessageDeleted);

  /** Answers the id of the reaction. */
  addReaction = (conversationId: string, messageId: string, type: ChatReactionType) =>
    this.post<string | null>({
      endpoint: `${messagePath(conversationId, messageId)}/reactions`,
      body: { type },
    });

  replaceReaction = (conversationId: string, messageId: string, reactionId: string, type: ChatReactionType) =>
    this.put<void>({
      endpoint: `${messagePath(conversationId, messageId)}/reactions/${segment(reactionId)}`,
      body: { type },
    });

  removeReaction = (conversationId: string, messageId: string, reactionId: string) =>
    this.delete<void>({
      endpoint: `${messagePath(conversationId, messageId)}/reactions/${segment(reactionId)}`,
    });

  listReactors = (
    conversationId: string,
    messageId: string,
    reactionType: ChatReactionType,
    signal?: AbortSignal,
  ) =>
    this.get<{ reactorIds: string[] }>({
      endpoint: `${messagePath(conversationId, messageId)}/reactors`,
      queryParams: { reactionType },
      signal,
    });

  async markAsRead(conversationId: string, messageId: string): Promise<void> {
    try {
      await this.post({
        endpoint: `/api/conversations/${segment(conversationId)}/receipts`,
        body: { type: 'READ', messageId },
        disableDefaultErrorHandling: true,
      });
    } catch (error) {
      // Tells the host and then rejects, so a caller that does not care still has to catch it.
      await this.#report(recognized(error));
    }
  }

  /** Groups have none and refuse. */
  getReadReceipts = (conversationId: string, signal?: AbortSignal) =>
    this.#getUnless<ReadReceipt[]>(403, [], {
      endpoint: `/api/conversations/${segment(conversationId)}/read-receipts`,
      signal,
    });

  /**
   * `signal` is taken out first, so that only the other fields become query parameters.
   */
  getParticipants = (conversationId: string, { signal, ...queryParams }: ParticipantListParams = {}) =>
    this.get<ChatListReply<ChatParticipant>>({
      endpoint: `/api/conversations/${segment(conversationId)}/participants`,
      queryParams,
      signal,
    });

  addParticipants = (conversationId: string, participantIDs: string[]) =>
    this.put({
      endpoint: `/api/conversations/${segment(conversationId)}/participants`,
      body: { participantIDs },
    });

  removeParticipant = (conversationId: string, userId: string) =>
    this.delete<void>({
      endpoint: `/api/conversations/${segment(conversationId)}/participants/${segment(userId)}`,
    });

  grantAdminRights = (conversationId: string, userId: string) =>
    this.post({ endpoint: `/api/conversations/${segment(conversationId)}/admins/${segment(userId)}` });

  revokeAdminRights = (conversationId: string, userId: string) =>
    this.delete({ endpoint: `/api/conversations/${segment(conversationId)}/admins/${segment(userId)}` });

  getUsers = (params: RecipientListParams, signal?: AbortSignal) =>
    this.#findRecipients<ChatUser>('users', params, signal);
  getUserGroups = (params: RecipientListParams, signal?: AbortSignal) =>
    this.#findRecipients<ChatUserGroup>('groups', params, signal);

  getUser = (id: string, signal?: AbortSignal) =>
    this.get<User & ChatUser>({ endpoint: `/api/users/${segment(id)}`, signal });

  /** The person's own choices for this chat. */
  getSettings = (installationId: string, signal?: AbortSignal) =>
    this.get<{ optOut?: boolean }>({
      endpoint: `/api/chat/${segment(installationId)}/participant-settings/me`,
      signal,
    });

  uploadImage = (body: RuntimeFormData, signal?: AbortSignal) =>
    this.post<ChatImage>({ endpoint: '/upload/images', body, signal });

  async uploadAttachment(file: FileHandle, signal?: AbortSignal): Promise<{ id: string }> {
    const mimeType = file.mimeType();
    const meta = getMediaMeta({ type: mimeType, name: file.fileName() ?? '' });
    try {
      // Stands before the request and inside the `try`: if it throws, nothing is uploaded and the
      // user is shown the failure like one of the upload.
      await requireContent(await file.toBlob());
      return await this.post({
        endpoint: '/api/media',
        body: file,
        headers: { 'Corvantel-Media-Meta': JSON.stringify(meta) },
        signal,
        disableDefaultErrorHandling: true,
      });
    } catch (error) {
      // Takes the place of the host's `onError`, which hears nothing of a failed upload. The limit
      // depends on the type of the file.
      showUploadError(error, uploadLimitOf(mimeType));
      throw error;
    }
  }

  /** Where the platform pushes what is new. The address names the company as the app's header does. */
  webSocketsUrl(): string {
    // Nothing is sent: the request is only built, to get the same base address and headers as the
    // other calls.
    const { url, headers } = this.requestBuilder.buildRequest({
      method: 'GET',
      baseUrl: this.apiOpts.baseUrl,
      endpoint: '/ws/chat',
    });
    const address = new URL(url);
    // `Headers` finds the name in upper or lower case. Without the header no `appName` is added to
    // the address.
    const appName = appNameOf(new Headers(headers).get('corvantel-app') ?? '');
    if (appName) address.searchParams.append('appName', appName);
    // Replaces only the first `http`, so `https:` becomes `wss:` and `http:` becomes `ws:`.
    address.protocol = address.protocol.replace('http', 'ws');
    return address.href;
  }

  get #installation(): string {
    return `/api/installations/${segment(this.installationId)}`;
  }

  /** Only the answer may have been lost, not the change: then there is nothing to tell. */
  async #changeMessage<Reply>(
    { conversationID, id }: ChatMessage,
    change: (call: ServiceCallOptions) => Promise<Reply>,
    isChanged: (current: ChatMessage) => boolean,
  ): Promise<Reply | ChatMessage> {
    // Changing and reading again share this call, because the path of a message is the same for
    // PUT, DELETE and GET. The default handling is off for both, or a failure would be told before
    // it is known whether the change arrived.
    const call = { endpoint: messagePath(conversationID, id), disableDefaultErrorHandling: true };
    try {
      return await change(call);
    } catch (error) {
      // Any failure of the change leads here, not only a lost connection: a 504 leaves it just as
      // open. If reading fails too, that error is dropped and the first one is told.
      const current = await this.get<ChatMessage | null>(call).catch(() => null);
      if (current && isChanged(current)) return current;
      if (error instanceof ApiNetworkError) showBadConnection();
      // Rejects in any case; the `return` only satisfies the type of the result.
      return this.#report(error);
    }
  }

  #findConversation = (endpoint: string, signal?: AbortSignal) =>
    this.#getUnless<Conversation | null>(404, null, { endpoint, signal });

  #changeStatus = (id: string, body: ConversationStatus) =>
    this.put<ConversationStatus>({ endpoint: `/api/conversations/${segment(id)}/status`, body });

  #changeSettings = (id: string, body: ConversationMeta) =>
    this.put<ConversationMeta>({ endpoint: `/api/conversations/${segment(id)}/settings`, body });

  #findRecipients = <Entry>(type: 'users' | 'groups', params: RecipientListParams, signal?: AbortSignal) =>
    this.get<ChatListReply<Entry>>({
      endpoint: `${this.#installation}/conversations/new/participants`,
      queryParams: { type, ...params },
      signal,
    });

  /** One status is an answer, too. */
  async #getUnless<Reply>(status: number, answer: Reply, call: ServiceCallOptions): Promise<Reply> {
    try {
      // The default handling is off so that the expected status is not told as a failure. With 404
      // and null, a missing conversation resolves to null, while a 500 is reported and rejects.
      return await this.get<Reply>({ ...call, disableDefaultErrorHandling: true });
    } catch (error) {
      if (error instanceof ApiHttpError && error.status === status) return answer;
      return this.#report(error);
    }
  }

  /** Tells the user about a failure. */
  tell(error: unknown): void {
    // Asking `#isKnown` also remembers the failure, so telling the same failed GET twice reaches
    // the host once.
    if (!this.#isKnown(error)) this.#host.current.onError?.(error, this.#describe(error));
  }

  /** The same, and fails with it. */
  async #report(error: unknown): Promise<never> {
    this.tell(error);
    throw error;
  }

  #isKnown(error: unknown): boolean {
    // Only HTTP errors of a GET can be held back. A failed press is told each time, even if the
    // same one has failed before.
    if (!(error instanceof ApiHttpError) || error.method !== 'GET') return false;
    const request = `${error.method} ${error.endpoint}`;
    // Looked up before it is added; the other way round even the first failure would count as
    // known.
    const isKnown = this.#failing.has(request);
    this.#failing.add(request);
    return isKnown;
  }

  #describe(error: unknown): ChatErrorInfo {
    // Has no message of its own, only the type, so the host has to word it.
    if (error instanceof ApiNetworkError) return { type: 'req-abort-bad-connection' };
    let key = 'error.generic';
    if (error instanceof PartnerNotAccessibleError) key = 'error.conversation.not.accessible';
    else if (isGone(error)) key = 'error.NotFoundException';
    return { type: 'error', message: this.#texts?.get(key) ?? 'error' };
  }
}

/** The first piece without a value, or the one that bears this name. */
function appNameOf(header: string): string | undefined {
  const pieces = header.split(';').map((piece) => piece.trim());
  // `halvern; version=1; platform=web` gives `halvern`. In `version=1; appName=x` no piece is
  // bare, so the next line takes `x` from behind the equals sign. Empty pieces, as after a
  // trailing semicolon, are skipped.
  const bare = pieces.find((piece) => piece && !piece.includes('='));
  return bare ?? pieces.find((piece) => piece.includes('appName='))?.split('=')[1];
}

const messagePath = (conversationId: string, messageId: string): string =>
  `/api/conversations/${segment(conversationId)}/messages/${segment(messageId)}`;

function recognized(error: unknown): unknown {
  // A body without an identifier yields NaN, which is not in the list, so the error is returned as
  // it was.
  if (!(error instanceof ApiHttpError) || !NOT_ACCESSIBLE.includes(identifierOf(error.body))) return error;
  const { status, body } = error;
  return new PartnerNotAccessibleError({ method: '', endpoint: '', status, body: textOf(body) });
}

const textOf = (body: unknown): string => (typeof body === 'string' ? body : JSON.stringify(body));

function identifierOf(body: unknown): number {
  // The body may be text or already an object; text is parsed first.
  const record = typeof body === 'string' ? parsed(body) : body;
  return Number((record as ApiErrorRecord | null)?.identifier);
}

/**
 * Outside a provider `useChatApi` still returns an instance, but one without a host: its failures
 * are told to nobody through `onError`.
 */
export const ChatApiContext = createContext(new ChatApi());
export const useChatApi = (): ChatApi => useContext(ChatApiContext);
