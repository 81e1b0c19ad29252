import { createHash, createPublicKey, type KeyObject, timingSafeEqual, verify } from 'node:crypto';

/** What browsers send when a passkey is made or used, checked as the standard asks of a relying party. */

const USER_PRESENT = 0x01;
const AUTHENTICATOR_DATA = Buffer.from('hauthData');
/** The fixed beginnings of an ES256 key: its kind and curve, then the two coordinates. */
const KEY_START = Buffer.from('a5010203262001215820', 'hex');
const SECOND_COORDINATE = Buffer.from('225820', 'hex');

const decode = (text: unknown) => Buffer.from(String(text ?? ''), 'base64url');

interface Expected {
  type: 'webauthn.create' | 'webauthn.get';
  challenge: string;
  origin: string;
}

/** Answers the public key of a new passkey, or nothing when a check fails. */
export function readRegistration(record: Record<string, unknown>, expected: Expected): KeyObject | undefined {
  if (!isMeant(record.clientData, expected)) return undefined;
  const attestation = decode(record.attestationObject);
  const start = attestation.indexOf(AUTHENTICATOR_DATA) + AUTHENTICATOR_DATA.length;
  // A byte string names its length in one byte (0x58) or in two (0x59).
  const data = attestation.subarray(start + (attestation[start] === 0x59 ? 3 : 2));
  if (!isFromPage(data, expected.origin)) return undefined;
  const id = data.subarray(55, 55 + data.readUInt16BE(53));
  const key = data.subarray(55 + id.length);
  const second = KEY_START.length + 32;
  const isES256 =
    key.subarray(0, KEY_START.length).equals(KEY_START) &&
    key.subarray(second, second + SECOND_COORDINATE.length).equals(SECOND_COORDINATE);
  if (!isES256 || !id.equals(decode(record.credentialId))) return undefined;
  const [x, y] = [KEY_START.length, second + SECOND_COORDINATE.length].map((at) =>
    key.subarray(at, at + 32).toString('base64url'),
  );
  return createPublicKey({ key: { kty: 'EC', crv: 'P-256', x, y }, format: 'jwk' });
}

export function isValidAssertion(
  record: Record<string, unknown>,
  key: KeyObject,
  expected: Expected,
): boolean {
  const data = decode(record.authenticatorData);
  const signed = Buffer.concat([data, sha256(decode(record.clientData))]);
  return (
    isMeant(record.clientData, expected) &&
    isFromPage(data, expected.origin) &&
    verify('sha256', signed, key, decode(record.signature))
  );
}

function isMeant(clientData: unknown, expected: Expected): boolean {
  const { type, challenge, origin } = JSON.parse(decode(clientData).toString() || '{}');
  return type === expected.type && challenge === expected.challenge && origin === expected.origin;
}

function isFromPage(data: Buffer, origin: string): boolean {
  const site = sha256(Buffer.from(new URL(origin).hostname));
  return (
    data.length >= 37 && timingSafeEqual(data.subarray(0, 32), site) && Boolean(data[32]! & USER_PRESENT)
  );
}

const sha256 = (data: Buffer) => createHash('sha256').update(data).digest();
