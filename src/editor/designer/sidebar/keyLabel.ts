/** The name of a key as the platform writes it. */
export function keyLabel(key: string, isMac: boolean): string {
  if (key === '{cmd}') return isMac ? '⌘' : 'CTRL';
  if (key === '{alt}') return isMac ? '⌥' : 'ALT';
  return key;
}

export const isMacPlatform = ({ userAgent } = navigator): boolean =>
  userAgent.includes('Mac') && !userAgent.includes('Windows');
