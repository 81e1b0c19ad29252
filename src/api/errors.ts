import { parsed } from '@/core/util/common';
import type { RuntimeRequest } from '@/native/files';

/** Failures that the client itself names; their texts stand under these words. */
type ApiErrorKind =
  | 'req-abort-by-user'
  | 'req-abort-bad-connection'
  | 'req-abort-server-down'
  | 'req-abort-cf-challenged'
  | 'req-blocked'
  | 'unknown-error'
  | 'too-big'
  | 'callNotAllowedInPublicMode';

/** How the platform describes a failure, or the client with `type` alone. */
export interface ApiErrorRecord {
  type?: ApiErrorKind | (string & {});
  identifier?: number;
  message?: string;
  extended?: unknown;
  csrfToken?: string;
  [field: string]: unknown;
}

export const ApiErrorIdentifier = {
  INVALID_PARAMETER: 4003,
  LOGIN_REQUIRED: 40102,
  INVALID_RECOVERY_CODE: 40106,
  INPUT_REQUIRED: 403010,
} as const;

/** A reply of the typed client whose status is no success. Its body is still unread. */
export class HTTPError extends Error {
  override readonly name = 'HTTPError';

  constructor(
    readonly response: Response,
    readonly request: Request,
  ) {
    super(`Request failed with status code ${response.status} ${response.statusText}`.trim());
  }
}

class InvalidParameterError extends HTTPError {}
class LoginRequiredError extends HTTPError {}
class InvalidRecoveryCodeError extends HTTPError {}
class InputRequiredError extends HTTPError {
  readonly links: unknown;
  readonly csrfToken?: string;

  constructor(response: Response, request: Request, body: ApiErrorRecord) {
    super(response, request);
    this.links = body.links;
    if (typeof body.csrfToken === 'string') this.csrfToken = body.csrfToken;
  }
}

/** The error for a failed reply; the identifier in its body chooses the class. */
export async function httpErrorOf(response: Response, request: Request): Promise<HTTPError> {
  const body = await readErrorRecord(response);
  switch (body?.identifier) {
    case ApiErrorIdentifier.INVALID_PARAMETER:
      return new InvalidParameterError(response, request);
    case ApiErrorIdentifier.LOGIN_REQUIRED:
      return new LoginRequiredError(response, request);
    case ApiErrorIdentifier.INVALID_RECOVERY_CODE:
      return new InvalidRecoveryCodeError(response, request);
    case ApiErrorIdentifier.INPUT_REQUIRED:
      if ('links' in body) return new InputRequiredError(response, request, body);
  }
  return new HTTPError(response, request);
}

/** The JSON record in a reply, or null. Only a copy is read, so that others can still read the reply. */
export async function readErrorRecord(response: Response): Promise<ApiErrorRecord | null> {
  try {
    const body: unknown = await response.clone().json();
    return typeof body === 'object' ? (body as ApiErrorRecord | null) : null;
  } catch {
    return null;
  }
}

/** A reply that a REST service cannot use. */
export class ApiHttpError extends Error {
  override readonly name = 'ApiHttpError';
  readonly method: string;
  readonly endpoint: string;
  readonly status: number;
  /** The platform's error record when the reply is JSON, otherwise the text. */
  readonly body: unknown;
  readonly contentType?: string;
  /** Absent when a successful reply could not be parsed. */
  readonly request?: RuntimeRequest;

  constructor(details: Omit<ApiHttpError, keyof Error | 'record'>) {
    super(`${details.method} ${details.endpoint} failed with status ${details.status}`);
    this.method = details.method;
    this.endpoint = details.endpoint;
    this.status = details.status;
    this.body = isJsonType(details.contentType) ? parsed(details.body as string) : details.body;
    this.contentType = details.contentType;
    this.request = details.request;
  }

  /** What the platform says. Anything else is the page of some server on the way, or nothing at all. */
  get record(): ApiErrorRecord {
    const isRecord = this.body !== null && typeof this.body === 'object';
    if (isRecord) return this.body as ApiErrorRecord;
    return { type: this.status === 413 ? 'too-big' : 'unknown-error' };
  }
}

/** "application/json", and vendor types such as "application/vnd.corvantel.theming.theme+json". */
export const isJsonType = (contentType = ''): boolean => /application\/(.*\+)?json/.test(contentType);

/** The page of some server on the way, such as the sign-in of a guest network: nothing has reached the platform. */
export const isWebPage = (text: string): boolean => /^\s*<(!doctype|html)/i.test(text);

/** A request of a REST service that got no reply; `cause` holds the transport's error. */
export class ApiNetworkError extends Error {
  override readonly name = 'ApiNetworkError';
  /** Under this word stands the text for the user. */
  readonly type = 'req-abort-bad-connection' satisfies ApiErrorKind;

  constructor(cause: unknown) {
    super('The request got no reply', { cause });
  }
}

/** Somebody may have deleted it. */
export const isNotFound = (error: unknown): boolean =>
  (error as ApiErrorRecord | null)?.type === 'NotFoundException';

/** A server that is down, a line that is cut and a guest network's sign-in say nothing about what was asked for. */
export function isOutage(error: unknown): boolean {
  if (error instanceof HTTPError) return error.response.ok || error.response.status >= 500;
  const { type = '' } = (error ?? {}) as ApiErrorRecord;
  return error instanceof Error || /^(req-|unknown-error|InternalServerError)/.test(type);
}
