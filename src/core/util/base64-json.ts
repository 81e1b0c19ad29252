const DATA_URL_PREFIX = 'data:text/plain;base64,';

/** Structured values in HTML attributes: the value's JSON text in Base64. */
export function encodeBase64Json(value: unknown): string {
  const bytes = new TextEncoder().encode(JSON.stringify(value));
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}

export function decodeBase64Json<Value = unknown>(text: string): Value {
  const characters = atob(text);
  const bytes = Uint8Array.from(characters, (character) => character.charCodeAt(0));
  return JSON.parse(decodeUtf8(bytes) ?? characters) as Value;
}

export function toBase64JsonDataUrl(value: unknown): string {
  return DATA_URL_PREFIX + encodeBase64Json(value);
}

/** Any text that is no such data URL comes back unchanged. */
export function fromBase64JsonDataUrl<Value = unknown>(text: string): Value {
  if (!text.startsWith(DATA_URL_PREFIX)) return text as Value;
  return decodeBase64Json(text.slice(DATA_URL_PREFIX.length));
}

/** Older content holds one byte for each character. */
function decodeUtf8(bytes: Uint8Array): string | null {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return null;
  }
}
