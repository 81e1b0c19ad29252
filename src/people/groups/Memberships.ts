import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { ObservableStore } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { type Group, groupName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';

interface GroupRecord extends Group {
  id: string;
  /** What the person may do with the group. */
  rights?: string[];
}

export interface ListedGroup {
  id: string;
  title: string;
  /** Unknown for groups whose members are nobody's business. */
  isMember?: boolean;
  /** A member who cannot leave. */
  isForced?: boolean;
}

interface State {
  groups: ListedGroup[];
  /** The search that led to these groups. */
  term: string;
  isLoading: boolean;
  /** False until the first groups are there. */
  isReady: boolean;
  isSaving: boolean;
}

/** The groups that a person sees, joins and leaves while the list is shown. Each change is saved at once. */
export class Memberships {
  readonly state = new ObservableStore<State>({
    groups: [],
    term: '',
    isLoading: true,
    isReady: false,
    isSaving: false,
  });
  /** Whether a change was saved. */
  hasChanged = false;
  /** Settles when no change is on its way. */
  saved: Promise<unknown> = Promise.resolve();
  #term = '';
  #running?: ReturnType<typeof api.getGroups>;
  /** What is being saved, by the group's id. */
  #wishes = new Map<string, boolean>();
  #needsRefresh = false;
  #isOver = false;

  constructor(
    readonly user: User | null | undefined,
    readonly filter: Record<string, string> = {},
    /** Called when all changes have been answered and at least one was saved. */
    readonly onSaved: () => void,
  ) {}

  /** Asks for the groups, or for those that match a term. A change leaves the list as it is until the reply. */
  async load(term = this.#term, isQuiet = false): Promise<void> {
    api.abortCall(this.#running);
    this.#term = term;
    if (!isQuiet) this.#update({ isLoading: true });
    // Newcomers are not yet the session's user, and would be taken for visitors of the public area.
    const query = { ...this.filter, ...(term && { query: term }), public: true, skipToken: true };
    const running = api.getGroups<{ data?: GroupRecord[] }>(query);
    this.#running = running;
    try {
      const { data = [] } = await running;
      if (running === this.#running) this.#show(data, term);
    } catch (error) {
      if (running !== this.#running) return;
      this.#update({ isLoading: false });
      defaultOnError(error);
    }
  }

  toggle({ id, isMember, isForced }: ListedGroup): void {
    if (isMember === undefined || isForced || this.#wishes.has(id)) return;
    const change = this.#save(id, !isMember);
    this.saved = Promise.all([this.saved, change]);
  }

  /** The list is gone: what still comes in changes nothing there. */
  end(): void {
    this.#isOver = true;
    const running = this.#running;
    this.#running = undefined;
    api.abortCall(running);
  }

  async #save(id: string, isMember: boolean): Promise<void> {
    this.#wishes.set(id, isMember);
    this.#setMember(id, isMember);
    this.#update({ isSaving: true });
    const send = isMember ? api.addGroupUsers : api.removeGroupUsers;
    try {
      await send(id, this.user?.id ?? '', { skipToken: true });
      this.hasChanged = true;
      this.#needsRefresh = true;
    } catch (error) {
      this.#setMember(id, !isMember);
      if (!this.#isOver) defaultOnError(error);
    }
    this.#wishes.delete(id);
    if (this.#isOver || this.#wishes.size > 0) return;
    this.#update({ isSaving: false });
    if (!this.#needsRefresh) return;
    this.#needsRefresh = false;
    this.onSaved();
  }

  #show(records: GroupRecord[], term: string): void {
    const groups = new Map(records.map((record) => [record.id, toListed(record)]));
    const sorted = [...groups.values()].sort((a, b) => a.title.localeCompare(b.title));
    this.#update({ groups: sorted, term, isLoading: false, isReady: true });
    // The reply may be older than what the person has chosen since.
    for (const [id, isMember] of this.#wishes) this.#setMember(id, isMember);
  }

  #setMember(id: string, isMember: boolean): void {
    const { groups } = this.state.get();
    this.#update({ groups: groups.map((group) => (group.id === id ? { ...group, isMember } : group)) });
  }

  #update(changes: Partial<State>): void {
    this.state.set({ ...this.state.get(), ...changes });
  }
}

function toListed(record: GroupRecord): ListedGroup {
  const title = decodeHTML(groupName(record, true, 'flat'));
  return { id: record.id, title, ...membershipOf(record.rights) };
}

function membershipOf(rights: string[] = []): Pick<ListedGroup, 'isMember' | 'isForced'> {
  const may = (right: string) => AuthMgr.hasRight(right, rights);
  if (!may('VIEW_SUBSCRIPTION')) return {};
  return may('SUBSCRIBE') ? { isMember: false } : { isMember: true, isForced: !may('UNSUBSCRIBE') };
}
