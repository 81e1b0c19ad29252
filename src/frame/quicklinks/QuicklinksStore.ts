import { RestApiBase } from '@/api/service/rest-api-base';
import { Emitter } from '@/core/emitter';
import { MenuItem, type MenuNodeRecord } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';

class QuicklinksApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/quicklinks' });
  }

  getQuicklinks(signal?: AbortSignal): Promise<{ data?: MenuNodeRecord[] } | null> {
    return this.get({ endpoint: '/', signal });
  }
}

const api = new QuicklinksApi();

/** The older quick links, which are entries of the menu and change with it. */
class QuicklinkItems extends Emitter<{ quicklinksChanged: [] }> {
  #quicklinks?: MenuItem[];
  /** The latest request; whoever needs the first list shares it. */
  #call?: Promise<void>;
  #requests = 0;
  #shownRequest = 0;

  constructor() {
    super();
    // The service has told of the failure; the next change of the menu asks again.
    MenuStore.on('menuChanged', () => void this.fetchQuicklinks(true).catch(() => {}));
  }

  getQuicklinks(): MenuItem[] | undefined {
    return this.#quicklinks;
  }

  fetchQuicklinks(force = false): Promise<void> {
    if (force || !this.#call) this.#call = this.#load();
    return this.#call;
  }

  async #load(): Promise<void> {
    const request = ++this.#requests;
    const reply = await api.getQuicklinks();
    if (request < this.#shownRequest) return;
    this.#shownRequest = request;
    this.#quicklinks = (reply?.data ?? []).map(MenuItem.fromResponseItem);
    // Those who wait for the first list hear of it from its request.
    if (request > 1) this.emit('quicklinksChanged');
  }
}

export const QuicklinksStore = new QuicklinkItems();
