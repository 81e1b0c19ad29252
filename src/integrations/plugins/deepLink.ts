import { withoutCredentials } from '@/navigation/navigationUrlUtil';

/**
 * Where inside a plugin a link leads: the rest of the path with its query. What the address says goes before what
 * the path says, and parameters without a value are bare names. What signs people in here is not for the plugin.
 */
export function getDeepLink(deepLink = '', search = ''): string {
  const [path = '', query] = deepLink.split(/\?(.*)/s);
  const parameters = new URLSearchParams(query);
  for (const [name, value] of new URLSearchParams(search)) parameters.set(name, value);
  // The plugin's own address says where it comes from.
  if (path) parameters.delete('redirect');
  const written = withoutCredentials(String(parameters)).replace(/^\?|=(?=&|$)/g, '');
  return written ? `${path}?${written}` : path;
}
