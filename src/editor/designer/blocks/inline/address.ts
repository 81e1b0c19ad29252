const KNOWN_SCHEME = /^(?:\/\/|(?:https?|ftps?|mailto|tel|callto|sms|cid|xmpp):)/i;

const EMAIL = /^[^\s/:?#@]+@[^\s/:?#@]+\.[^\s/:?#@.]{2,}$/;

/** What people type for an address, as a whole one. */
export function normalizeUrl(text: string): string {
  const address = text.trim();
  if (address === '' || KNOWN_SCHEME.test(address)) return address;
  return `${EMAIL.test(address) ? 'mailto:' : 'https://'}${address}`;
}

export const findUrlInText = (text: string): string | undefined =>
  /(?:^|\s)((?:https?:\/\/|www\.)\S*)/i.exec(text)?.[1];

/** Stored texts come from others: some addresses would run code. */
export const isSafeToOpen = (address: string): boolean => /^(?:\/\/|(?:https?|mailto|tel):)/i.test(address);
