import { App, type BuildInfo } from '@/core/app';
import { i18n } from '@/core/i18n';
import { isGivenUp, isMissingCode, LONGEST_WAIT } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { timeSince } from '@/core/util/common';
import { DomUtil } from '@/core/util/dom';
import { showGrowl } from '@/design/legacy/Growl';
import { bridge } from '@/native/bridge';
import { browserHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';

const MINUTE = 60_000;

let question: Promise<boolean> | undefined;
let isLeaving = false;
let notice: HTMLElement | undefined;

/**
 * Pages stay open for days, and the server keeps the files of its newest version only: what a page has not fetched by
 * then never comes. Whatever it is, a window, a menu or an icon, people hear of it once, and again when they press.
 */
export function watchForNewVersion(): void {
  window.addEventListener('vite:preloadError', async () => {
    if (notice && !navigator.userActivation?.isActive) return;
    if (await hasNewVersion()) setTimeout(() => askForReload('new-version'));
  });
}

/** Says why code did not come. Answers the notice that holds until it does. */
export async function tellMissingCode(error: unknown): Promise<HTMLElement | undefined> {
  if (await hasNewVersion()) askForReload('new-version');
  else if (await isGivenUp(error)) return askForReload('missing-code');
  else showGrowl({ type: 'req-abort-bad-connection' });
  return undefined;
}

/** A page whose code has gone comes with the new version, or when all is loaded anew. Answers whether it does. */
export async function openInNewVersion(error: unknown, place?: string): Promise<boolean> {
  // While a new version spreads, servers disagree: nobody is led round in a circle.
  const hasJustCome = timeSince(AppStorage.getItem<number>(StorageKey.LastReload) ?? 0) < MINUTE;
  if (!isMissingCode(error) || hasJustCome) return false;
  if (!(await hasNewVersion()) && !(await isGivenUp(error))) return false;
  isLeaving = true;
  renew(place);
  return true;
}

function renew(place = NavigationMgr.places.getPlace()): void {
  // On phones the address does not tell which page is open.
  if (App.isMobile) browserHistory.amend(place);
  App.reload();
}

/** Many pieces may be missing at once. */
function hasNewVersion(): Promise<boolean> {
  question ??= askForVersion().finally(() => {
    question = undefined;
  });
  return question;
}

async function askForVersion(): Promise<boolean> {
  try {
    const signal = AbortSignal.timeout(LONGEST_WAIT);
    const reply = await fetch(bridge.getMutableStaticFilePath('build.json'), { cache: 'no-store', signal });
    const { rev, buildNumber }: BuildInfo = await reply.json();
    return rev !== App.commitHash || buildNumber !== App.buildNumber;
  } catch {
    return false;
  }
}

function askForReload(reason: 'new-version' | 'missing-code'): HTMLElement | undefined {
  if (isLeaving || notice?.isConnected) return undefined;
  notice = showGrowl({ type: reason }, { type: 'warning', sticky: true });
  const button = DomUtil.createEl('button', 'default', i18n.get('error.new-version.reload'), null, notice);
  button.style.marginInlineStart = '12px';
  button.onclick = () => renew();
  return notice;
}
