/*
 * Holds three sets of feature flags and decides which of them answer a query. `setDeployedFlags`
 * fills the set that counts at first, `parseFromSessionInfo` switches to those of user and branch,
 * and `reset` switches back. Listeners hear `FLAGS_CHANGED` when a session brings flags that
 * differ from those held. On native clients the lists also go to a store, from which `has` starts
 * a read while the device is offline.
 */
import { we } from './device';
import { Emitter } from './emitter';
import type { FlagName } from './feature-flags';
import { load } from './on-demand';
import { setsEqual } from './util/lists';

export const FLAGS_CHANGED = 'flagsChanged';

/** Which of the two lists in the native key-value store a write replaces. */
export const PersistedFlagSet = { DeployedFlags: 'deployedFlags', BranchFlags: 'branchFlags' } as const;
export type PersistedFlagSet = (typeof PersistedFlagSet)[keyof typeof PersistedFlagSet];

interface FlagHolder {
  config?: { flags?: string[] | null };
}

/** The part of a session record that carries flags. */
interface FlagSession {
  user?: (FlagHolder & { branch?: FlagHolder }) | null;
  token?: { branch?: FlagHolder } | null;
}

/**
 * Answers whether a feature is switched on: from the flags deployed with the tenant until a session is known,
 * from those of the user and the branch afterwards. Names are compared in lower case.
 */
class FlagManager extends Emitter<{ flagsChanged: [] }> {
  useDeployedFlags = true;
  #deployed = new Set<string>();
  #user = new Set<string>();
  #branch = new Set<string>();
  /**
   * `has` may be called many times in a row; this keeps the calls from starting parallel reads of
   * the store.
   */
  #isLoadingPersisted = false;

  has(flag: FlagName, ignoreDeployed = false): boolean {
    // The read runs in the background: this call still answers from the sets as they are, and
    // later ones can see what was loaded.
    if (we.native && !navigator.onLine) void this.#loadPersisted();
    const name = flag.toLowerCase();
    if (this.useDeployedFlags && !ignoreDeployed) return this.#deployed.has(name);
    return this.#user.has(name) || this.#branch.has(name);
  }

  hasOne(flags: FlagName[], ignoreDeployed = false): boolean {
    return flags.some((flag) => this.has(flag, ignoreDeployed));
  }

  hasAll(flags: FlagName[], ignoreDeployed = false): boolean {
    return flags.every((flag) => this.has(flag, ignoreDeployed));
  }

  get currentFlags(): Set<string> {
    // Before a session this is the manager's own set and not a copy, so callers must only read it.
    return this.useDeployedFlags ? this.#deployed : new Set([...this.#user, ...this.#branch]);
  }

  setDeployedFlags(list?: string[] | null): void {
    // Cleared first, so a missing list leaves no deployed flags; nothing is persisted in that
    // case.
    this.#deployed.clear();
    if (!Array.isArray(list)) return;
    this.#deployed = lowerCased(list);
    persist(list, PersistedFlagSet.DeployedFlags);
  }

  setBranchFlags(list?: string[] | null): void {
    if (list) this.#branch = lowerCased(list);
  }

  setUserFlags(list?: string[] | null): void {
    if (list) this.#user = lowerCased(list);
  }

  addUserFlag(flag: string): void {
    this.#user.add(flag.toLowerCase());
  }

  removeUserFlag(flag: string): boolean {
    return this.#user.delete(flag.toLowerCase());
  }

  parseFromSessionInfo(session?: FlagSession | null): void {
    if (!session?.user && !session?.token) {
      this.reset();
      return;
    }
    this.useDeployedFlags = false;
    // The branch of a token counts only where there is no user, as for a visitor of the public
    // area.
    const branchFlags = (session.user ?? session.token)?.branch?.config?.flags;
    const userFlags = session.user?.config?.flags;
    // Has to be worked out before the setters run, since they replace the sets it compares.
    const changed =
      !setsEqual(this.#branch, lowerCased(branchFlags)) || !setsEqual(this.#user, lowerCased(userFlags));
    this.setBranchFlags(branchFlags);
    this.setUserFlags(userFlags);
    // Both lists are stored as one: `['TASKS']` and `['hashtags']` become `['TASKS', 'hashtags']`.
    persist([...(userFlags ?? []), ...(branchFlags ?? [])], PersistedFlagSet.BranchFlags);
    if (changed) this.emit(FLAGS_CHANGED);
  }

  reset(): void {
    this.#user.clear();
    this.#branch.clear();
    this.useDeployedFlags = true;
  }

  /** A start without a connection knows no session: the flags of the last one still count. */
  async #loadPersisted(): Promise<void> {
    if (this.#user.size > 0 || this.#isLoadingPersisted) return;
    this.#isLoadingPersisted = true;
    const { getOfflineFlags } = await load('offlineStore');
    const flags = await getOfflineFlags();
    this.#isLoadingPersisted = false;
    // The size is checked again because a session may have arrived during the two waits, and its
    // flags must not be overwritten.
    if (!flags?.length || this.#user.size > 0) return;
    this.setUserFlags(flags);
    // Until a session is known `has` asks the deployed set, so the loaded flags have to be there
    // as well.
    this.setDeployedFlags(flags);
  }
}

export const FlagMgr = new FlagManager();

declare global {
  interface Window {
    FlagMgr: FlagManager;
    FlagMan: FlagManager;
  }
}

window.FlagMgr = window.FlagMan = FlagMgr;

function persist(flags: string[], set: PersistedFlagSet): void {
  if (!we.native) return;
  void load('offlineStore').then((store) => store.persistFlagsOnNative(flags, set));
}

function lowerCased(list?: string[] | null): Set<string> {
  // `new Set(undefined)` is empty, so a missing list counts as one without flags.
  return new Set(list?.map((flag) => flag.toLowerCase()));
}
