/*
 * Splits a path into area, type and id, turns down whatever is no content page without sending a
 * request, and lets the menu item request decide the rest: fulfilled means available, any
 * rejection means not.
 */
import { load } from '@/core/on-demand';

const CONTENT_PATH = /([a-z]+)\/([a-z]+)\/([a-z0-9]+)/;

/** Whether a path shows content that opens without a sign-in. */
export const ContentAvailability = {
  async isAvailable(path: string): Promise<boolean> {
    const [, area, type, id] = path.match(CONTENT_PATH) ?? [];
    return area === 'content' && ContentAvailability.isContentAvailable(type ?? '', id ?? '');
  },

  async isContentAvailable(type: string, id: string): Promise<boolean> {
    if (type !== 'page') return false;
    const { MenuApi } = await load('menuApi');
    return ContentAvailability.isSuccessfulCall(new MenuApi().getMenuItem(id, undefined, true));
  },

  isSuccessfulCall: (call: PromiseLike<unknown>): Promise<boolean> =>
    Promise.resolve(call).then(
      () => true,
      () => false,
    ),
};
