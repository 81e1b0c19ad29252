/*
 * Compares the session as it was with the record now in force, and turns each difference found
 * into an event, a class on the root element, a new theme or a reload. The earlier state has to be
 * noted before the record is replaced, because the checks read the present one through the same
 * getters. The check of the rights comes first: its answer tells the caller whether to go on
 * applying the record.
 */
import { getGrowlAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { loadAppTheme } from '@/core/theme/app-theme';
import { updateUserPics } from '@/core/ui/people';
import { applyTheming } from '@/core/ui/theme';
import { diffArrays } from '@/core/util/common';
import { sessionEvents } from './events';
import { getPlugins } from './plugins';
import { getSystemBranchProfileFields } from './profileFields';
import {
  getBranch,
  getBranchConfig,
  getRights,
  getSessionInfo,
  getToken,
  getUser,
  isAdminPanel,
} from './record';
import type { Branch, BranchConfig, Plugin, PublicAreaToken, User } from './types';

/** What the session was before a record replaced it. */
export interface SessionState {
  user: User | null;
  /**
   * Null whenever there is a user, so the two are not set together.
   */
  token: PublicAreaToken | null;
  plugins: Plugin[];
  branch: Branch | null;
  branchConfig: BranchConfig | null;
  rights: string[];
}

const RELOAD_DELAY = 3000;
const LOCATION_CLASS = 'location';

let locations: string[] = [];

export function noteSessionState(): SessionState | null {
  if (!getSessionInfo()) return null;
  return {
    user: getUser(),
    token: getUser() ? null : getToken(),
    plugins: getPlugins(),
    branch: getBranch(true),
    branchConfig: getBranchConfig(true),
    rights: getRights(),
  };
}

/** Answers false when the changed rights end the page: the admin panel is built from them. */
export function _checkChangedRights(previous: string[]): boolean {
  if (isEqual(previous, getRights())) return true;
  if (!isAdminPanel() || !getUser()) {
    sessionEvents.emitAsync('rightsChanged');
    return true;
  }
  getGrowlAdapter().show({ type: 'rights-changed' }, { type: 'warning', sticky: true });
  setTimeout(() => App.reload(), RELOAD_DELAY);
  return false;
}

export function _checkChangedBranch(previous: Branch | null, previousConfig: BranchConfig | null): void {
  const branch = getBranch(true);
  // A branch that appears or vanishes is not announced as a change. The config is compared only
  // once the branches differ.
  if (!previous || !branch || isEqual(previous, branch)) return;
  sessionEvents.emitAsync('branchChanged', branch);
  void showBranchTheme(branch);
  const config = getBranchConfig(true);
  if (previousConfig && config && !isEqual(previousConfig, config)) {
    sessionEvents.emitAsync('branchConfigChanged', config);
  }
}

/**
 * Nothing is compared here: each call announces the config if there is one.
 */
export function _checkChangedBranchLocales(): void {
  const config = getBranchConfig(true);
  if (config) sessionEvents.emitAsync('branchLocalesChanged', config);
}

export function _checkChangedUserInfo(previous: User, user: User): void {
  const isSame =
    previous.firstName === user.firstName &&
    previous.lastName === user.lastName &&
    isEqual(previous.avatar ?? {}, user.avatar ?? {});
  if (isSame) return;
  sessionEvents.emitAsync('userInfoChanged', user);
  updateUserPics(user);
}

export function _checkChangedUserSystemFields(previous: User, user: User): void {
  // Only strings and null take part. From "x" to null is a change, from "x" to undefined is not,
  // so a record that leaves a field out announces nothing.
  const isValue = (value: unknown) => typeof value === 'string' || value === null;
  const hasChanged = getSystemBranchProfileFields().some(
    (slug) => isValue(previous[slug]) && isValue(user[slug]) && previous[slug] !== user[slug],
  );
  if (hasChanged) sessionEvents.emitAsync('userSystemProfileFieldChanged', user);
}

export function _checkChangedUserLocale(previous: User, user: User): void {
  if (previous.config?.locale !== user.config?.locale) sessionEvents.emitAsync('userLocaleChanged', user);
}

/**
 * Without an earlier list nothing is announced; `overwritePlugins` passes null to stay silent.
 */
export function _checkChangedPlugins(previous?: Plugin[] | null, plugins = getPlugins()): void {
  if (previous && !isEqual(previous, plugins)) sessionEvents.emitAsync('pluginsChanged', plugins);
}

/** Style sheets select on where a person works and on the groups they belong to. */
export function updateUserGroupClasses(previous?: string[] | null, groups?: string[] | null): void {
  toggleClasses('group', previous ?? [], groups ?? []);
}

export function updateLocationClasses(next: string[]): void {
  toggleClasses(LOCATION_CLASS, locations, next);
  // Must follow the toggling: set earlier, the list would be compared with itself and old classes
  // would stay.
  locations = next;
}

function toggleClasses(prefix: string, previous: string[], next: string[]): void {
  // The location "New York" becomes "location-new-york", while the group "Team A" keeps its case
  // as "group-Team-A".
  for (const name of diffArrays(previous, next)) {
    // A class cannot hold a blank, and the name of a place often does.
    const className = `${prefix}-${prefix === LOCATION_CLASS ? name.toLowerCase() : name}`.replace(
      /\s+/g,
      '-',
    );
    document.documentElement.classList.toggle(className, next.includes(name));
  }
}

async function showBranchTheme(branch: Branch): Promise<void> {
  await loadAppTheme();
  applyTheming(branch);
}

/**
 * Compares JSON text, so order counts: ["a","b"] differs from ["b","a"]. Properties that are
 * undefined drop out, which makes { a: undefined } equal to {}.
 */
const isEqual = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
