/*
 * Decides whether a reader gets to see a widget, from rules about the device or app and about
 * group membership. Both kinds of rule go through `holds` and both must be met. The registered
 * loader utility wraps the same decision in a Deferred that resolves for a visible widget and
 * rejects for a hidden one.
 */
import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { we } from '@/core/device';
import { register } from '@/core/registry';

interface Conditions {
  onlyif?: string | null;
  unless?: string | null;
}

export interface VisibilityRules {
  environment?: Conditions;
  groups?: Conditions;
}

interface Question {
  opts?: VisibilityRules;
  variables: { user?: { groupIDs?: string[] } };
  /** The editor shows everything. */
  isEditor?: boolean;
  /** What the configuration dialogs write: "desktop", "mobile", "both" or "none". */
  deviceVisibility?: unknown;
}

const ENVIRONMENTS: Record<string, () => boolean> = {
  android: () => App.isAndroid,
  ios: () => App.isIOS,
  web: () => App.isWeb || App.tabletDesktopRendering,
  compact: () => we.compact === true,
  wide: () => we.compact === false,
  mobile: () => App.isMobile && !App.tabletDesktopRendering,
  native: () => App.isNative,
  production: () => App.isProduction,
};

/**
 * "both" and unknown values are absent and so set no condition. "never" is not among the
 * environments, so its test fails everywhere and hides the widget.
 */
const DEVICES: Record<string, string> = { desktop: 'web', mobile: 'mobile', none: 'never' };

export function isWidgetVisible({ opts = {}, variables, isEditor, deviceVisibility }: Question): boolean {
  if (isEditor) return true;
  const { environment = {}, groups = {} } = opts;
  // A rule in the markup about the environment replaces the device setting completely; the two are
  // not combined.
  const isExplicit = environment.onlyif || environment.unless;
  const device = isExplicit ? environment : { onlyif: DEVICES[String(deviceVisibility)] };
  const memberships = variables.user?.groupIDs ?? [];
  return (
    holds(device, (name) => ENVIRONMENTS[name]?.() ?? false) &&
    holds(groups, (list) => list.split(',').some((id) => memberships.includes(id)))
  );
}

/**
 * An empty condition is met. With both given, `wanted` must apply and `unwanted` must not.
 */
function holds({ onlyif, unless }: Conditions, test: (condition: string) => boolean): boolean {
  const [wanted, unwanted] = [onlyif, unless].map((condition) => (condition ?? '').trim().toLowerCase());
  return !(wanted && !test(wanted)) && !(unwanted && test(unwanted));
}

const loaderUtil = {
  checkWidgetVisibility(question: Question): DeferredResult {
    const result = new Deferred();
    if (isWidgetVisible(question)) return result.resolve();
    return result.reject(new Error('visibility conditions not matched'));
  },
};

register('corvantel.content.loader.util', loaderUtil);
