/**
 * The parameters of a query text, by default those of the page's query and fragment. A parameter without a
 * value reads "true".
 */
export function parseURLParams(query?: string): Record<string, string> {
  const text = query ?? [location.search, location.hash].map((part) => part.slice(1)).join('&');
  const parameters: Record<string, string> = {};
  for (const pair of text.split('&')) {
    const [name = '', ...value] = pair.replace(/^\//, '').split('=');
    if (name) parameters[name] = decode(value.join('=')) || 'true';
  }
  return parameters;
}

/** A value with a stray percent sign stays as written: anybody may type an address. */
export function decode(value: string): string {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}

const SIGN_IN_ACTIONS = ['signin', 'use-invitation', 'recovery', 'restart-SSO', 'verify-email'];

/** Whether the parameter `action` of an address asks something of the sign-in page. */
export const isSigninAction = (action?: string | null): boolean => SIGN_IN_ACTIONS.includes(action ?? '');
