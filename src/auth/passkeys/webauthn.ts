/*
 * Turns a challenge of the platform into the answer of a passkey, through the native plugin in the
 * app and through `navigator.credentials` in a browser. Both ways return the same record, with the
 * token handed back unchanged beside the answer, so callers need not know which one ran. The
 * plugin exchanges text, whereas the browser wants and gives bytes; the helpers at the end convert
 * between bytes and unpadded base64url. Registration and sign-in share one relying party, without
 * which a passkey would not be found again.
 */
import { App } from '@/core/app';
import { fullName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import {
  getBranch,
  getBranchConfig,
  getPrimaryEmailAddress,
  getUserName,
  getWebURL,
} from '../session/record';
import type { User } from '../session/types';

export interface Challenge {
  challenge: string;
  /** The platform's signed token for the challenge. */
  jwt: string;
}

interface PasskeyRecord {
  challengeJwt: string;
  credentialId: string;
  clientData: string;
  /** JSON text. */
  clientExtensionResults: string;
}

export interface Registration extends PasskeyRecord {
  attestationObject: string;
  transports: string[];
}

export interface Assertion extends PasskeyRecord {
  authenticatorData: string;
  signature: string;
}

const ES256 = { type: 'public-key', alg: -7 } as const;
const RS256 = { type: 'public-key', alg: -257 } as const;
/**
 * Sign-in names no credential, so the device must be able to find the passkey by itself;
 * `residentKey` demands one that is stored in this way.
 */
const SELECTION = { residentKey: 'required', userVerification: 'required' } as const;
const NO_EXTENSIONS = '{}';

/** Lets the device make a passkey for the person. Fails when they cancel or the device refuses. */
export const registerPasskey = (user: User, challenge: Challenge): Promise<Registration> =>
  App.isNative ? registerPasskeyNative(user, challenge) : registerPasskeyBrowser(user, challenge);

/** Lets the person choose a passkey and prove that it is theirs. */
export const assertPasskey = (challenge: Challenge): Promise<Assertion> =>
  App.isNative ? assertPasskeyNative(challenge) : assertPasskeyBrowser(challenge);

export async function registerPasskeyNative(
  user: User,
  { challenge, jwt }: Challenge,
): Promise<Registration> {
  // Loaded on demand, so the plugins are not fetched on the browser's path.
  const { WebAuthn } = await import('@/native/plugins');
  // Challenge and user id go in as the text they are; `registerPasskeyBrowser` has to decode both
  // first.
  const { id, response } = await WebAuthn.startRegistration({
    challenge,
    rp: relyingParty(),
    user: { id: user.id, ...namesOf(user) },
    attestation: 'direct',
    excludeCredentials: [],
    authenticatorSelection: SELECTION,
    pubKeyCredParams: [ES256, RS256],
  });
  // Only the attestation object is converted to the URL alphabet, which changes nothing if it is
  // in it already. A missing list of transports becomes an empty one, as `Registration` requires
  // an array.
  return {
    challengeJwt: jwt,
    credentialId: id,
    clientData: response.clientDataJSON,
    clientExtensionResults: NO_EXTENSIONS,
    attestationObject: toUrlAlphabet(response.attestationObject),
    transports: response.transports ?? [],
  };
}

export async function registerPasskeyBrowser(
  user: User,
  { challenge, jwt }: Challenge,
): Promise<Registration> {
  // Rejects when the person cancels or the browser refuses; the error passes through to the
  // caller, which shows the message.
  const credential = await navigator.credentials.create({
    publicKey: {
      challenge: decodeBase64Url(challenge),
      rp: relyingParty(),
      authenticatorSelection: SELECTION,
      user: { id: decodeBase64Url(user.id), ...namesOf(user) },
      pubKeyCredParams: [ES256],
    },
  });
  // The declared type is the general credential; the cast gives access to the fields of a
  // registration. `id` is base64url text already, so only the buffers are encoded below.
  const { id, response } = credential as PublicKeyCredential & { response: AuthenticatorAttestationResponse };
  return {
    challengeJwt: jwt,
    credentialId: id,
    clientData: encodeBase64Url(response.clientDataJSON),
    clientExtensionResults: NO_EXTENSIONS,
    attestationObject: encodeBase64Url(response.attestationObject),
    transports: response.getTransports(),
  };
}

export async function assertPasskeyNative({ challenge, jwt }: Challenge): Promise<Assertion> {
  const { WebAuthn } = await import('@/native/plugins');
  const { id, response } = await WebAuthn.startAuthentication({
    challenge,
    rpId: relyingParty().id,
    userVerification: 'required',
    extensions: { credProps: true },
  });
  return {
    challengeJwt: jwt,
    credentialId: id,
    clientData: response.clientDataJSON,
    clientExtensionResults: NO_EXTENSIONS,
    authenticatorData: response.authenticatorData,
    signature: response.signature,
  };
}

/** No credentials are named: the device offers those that it keeps for the branch. */
export async function assertPasskeyBrowser({ challenge, jwt }: Challenge): Promise<Assertion> {
  const credential = await navigator.credentials.get({
    publicKey: { challenge: decodeBase64Url(challenge), rpId: relyingParty().id },
  });
  const { id, response } = credential as PublicKeyCredential & { response: AuthenticatorAssertionResponse };
  return {
    challengeJwt: jwt,
    credentialId: id,
    clientData: encodeBase64Url(response.clientDataJSON),
    clientExtensionResults: NO_EXTENSIONS,
    authenticatorData: encodeBase64Url(response.authenticatorData),
    signature: encodeBase64Url(response.signature),
  };
}

/** Passkeys belong to the branch's web address, also those of the native app. */
function relyingParty(): { name: string; id: string } {
  // Empty names are skipped like missing ones: first the display name from the configuration, then
  // the branch's name, then the fixed one.
  const name = getBranchConfig()?.displayName || getBranch()?.name || 'corvantel';
  // The id has to be a bare domain, so `hostname` is taken, without scheme, port or path. Passkeys
  // are bound to this id: if it changes, those made before are no longer offered.
  return { name: decodeHTML(name), id: new URL(getWebURL()).hostname };
}

/**
 * Without an email address the user name serves, and failing that an empty string, because the
 * field must be text.
 */
function namesOf(user: User): { name: string; displayName: string } {
  return {
    name: getPrimaryEmailAddress(user) || getUserName(user) || '',
    displayName: decodeHTML(fullName(user)),
  };
}

function decodeBase64Url(text: string): Uint8Array<ArrayBuffer> {
  // `atob` works on groups of four, so the omitted padding is put back: 43 characters are filled
  // up to 44 with one "=", 6 up to 8 with two.
  const padded = text.padEnd(Math.ceil(text.length / 4) * 4, '=');
  const bytes = atob(padded.replaceAll('-', '+').replaceAll('_', '/'));
  // `atob` returns one character per byte, with codes from 0 to 255, so each code is the byte
  // itself.
  return Uint8Array.from(bytes, (character) => character.charCodeAt(0));
}

function encodeBase64Url(bytes: ArrayBuffer): string {
  return toUrlAlphabet(btoa(String.fromCharCode(...new Uint8Array(bytes))));
}

function toUrlAlphabet(base64: string): string {
  // "ab+/cQ==" becomes "ab-_cQ". Text already in this form passes unchanged.
  return base64.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}
