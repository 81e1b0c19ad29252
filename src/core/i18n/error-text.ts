import { App } from '../app';
import { reach } from '../registry';
import { formatBytes } from '../util/bytes';
import { get } from './dictionary';

interface PasswordPolicy {
  minimumLength?: number;
  minimumComplexity?: number;
}

/** What the platform or the client tells of a failure; only what the texts need. */
export interface ErrorRecord {
  type?: string;
  identifier?: number;
  message?: string;
  /** The values for the placeholders of the text. */
  input?: unknown;
  extended?: {
    conflictingProperty?: string;
    domain?: string;
    passwordPolicy?: PasswordPolicy;
    parameterName?: string;
    constraint?: string;
    limit?: number;
    supplied?: number;
    [detail: string]: unknown;
  } | null;
  cause?: ErrorRecord | null;
  /** The connection was still missing when the app came back to the foreground. */
  afterAppResume?: boolean;
  fileFormat?: string;
}

const CONFLICTING_PROPERTIES = ['userName', 'emails', 'externalID'];
/** Causes that tell the user more than the error around them. */
const TELLING_CAUSES = [
  'SSOCanceledException',
  'SSOUserCreationNotAllowedException',
  'UserCSVImportException',
];

export function getErrorMessage(error: ErrorRecord): string {
  const cause = error.cause && _getErrorType(error.cause);
  const type = cause && TELLING_CAUSES.includes(cause) ? cause : _getErrorType(error);
  const suffix = _getErrorSuffix(error, type);
  return (
    get(`error.${type}${suffix}`, error.input, null) ||
    (error.identifier && get(`error.api.${error.identifier}${suffix}`, error.input, null)) ||
    error.message ||
    get('error.unknown-error')
  );
}

export function _getErrorType(error: ErrorRecord): string {
  return (error.type || 'unknown-error').replace(/^OpenID/, 'SSO');
}

/** The variant of the text that fits the details of the error; may set the values of its placeholders. */
export function _getErrorSuffix(error: ErrorRecord | null | undefined, type: string): string {
  if (!error) return '';
  const { identifier, extended } = error;
  const property = extended?.conflictingProperty;
  if (identifier === 40007 && property && CONFLICTING_PROPERTIES.includes(property)) {
    return `.${property.toLowerCase()}`;
  }
  if (identifier === 40105 && extended?.domain) error.input ||= extended.domain;
  if (App.isNative && App.isIOS) {
    if (type === 'BranchDoesNotExistException' || type === 'UnknownDomainException') return '.ios';
    if (identifier === 40003 && error.fileFormat === 'heic') return '.heic';
  }
  if (error.afterAppResume) return '.resume';
  if (identifier === 40002) {
    const policy: PasswordPolicy | undefined =
      extended?.passwordPolicy ?? reach('we.authMgr').getBranchConfig()?.passwordPolicy;
    if (policy) {
      error.input = [policy.minimumLength ?? 6, policy.minimumComplexity ?? 1];
      return '.custom';
    }
  }
  if (!extended) return '';
  const { parameterName, constraint, limit, supplied } = extended;
  if (parameterName) return `.${parameterName}`;
  if (type === 'MenuConstraintViolationException' && constraint) return `.${constraint}`;
  if (limit && supplied && (identifier === 4130071 || identifier === 4000073)) {
    error.input = identifier === 4130071 ? [formatBytes(limit), formatBytes(supplied)] : [limit, supplied];
    return '.detailed';
  }
  return '';
}
