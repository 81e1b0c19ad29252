/*
 * Answers questions about the sign-in views from the onboarding part of the current session
 * record. The checks build on `getOnboardingView`, which looks a view up in a fresh copy of the
 * config, or search that copy themselves.
 */
import { copy } from '@/core/util/common';
import { getSessionInfo, getUser } from './record';
import type { OnboardingConfig, OnboardingView } from './types';

export const getOnboardingConfig = (): OnboardingConfig => copy(getSessionInfo()?.app?.onboarding ?? {});

export const hasOnboardingConfig = () =>
  Boolean(getSessionInfo()?.app?.onboarding?.views || getSessionInfo()?.hasOnboardingConfig);

export function setHasOnboardingConfig(): void {
  const record = getSessionInfo();
  // Changes the record in force directly; the flag lasts only as long as that record.
  if (record) record.hasOnboardingConfig = true;
}

/** Finds a view by its id; "signin.recovery" names the recovery of the view "signin". */
export function getOnboardingView(spec?: string): OnboardingView | undefined {
  // "signin" gives the view itself and "signin.recovery" its recovery; "signin.other" and "a.b.c"
  // give undefined.
  const [id, part, ...rest] = spec?.split('.') ?? [];
  if (!id || rest.length > 0) return undefined;
  const view = getOnboardingConfig().views?.find((candidate) => candidate.id === id);
  if (part === undefined) return view;
  return part === 'recovery' ? view?.recovery : undefined;
}

/** Whether a view exists and has all the fields, each given as "id" or "id:format". */
export function hasOnboardingView(spec: string, fieldSpecs: string[] = []): boolean {
  const view = getOnboardingView(spec);
  if (!view) return false;
  if (fieldSpecs.length === 0) return true;
  const fields = Object.values(view.links ?? {})
    .flatMap((link) => link.form ?? [])
    .filter((field) => field.id);
  if (fields.length === 0) return false;
  // "identifier:text" asks for a field "identifier" of format "text", in whichever link's form it
  // stands. Only the field's id is lowercased, so specs must be written in lower case.
  return fieldSpecs.filter(Boolean).every((fieldSpec) => {
    const [id, format] = fieldSpec.split(':');
    return fields.some((field) => field.id.toLowerCase() === id && (!format || field.format === format));
  });
}

export const canUseRecovery = () =>
  Boolean(
    getOnboardingConfig().views?.some(
      (view) => view.id === 'signin' && view.enabled && view.recovery?.enabled,
    ),
  );
export const supportsUsernameSignin = () =>
  hasOnboardingView('signin', ['username']) || hasOnboardingView('signin', ['identifier:text']);
export const hasSsoOnboardingView = () => hasOnboardingView('sso');
/**
 * Also true while nobody is signed in, since a missing user has no secret.
 */
export const isSSOUserOnly = () => hasSsoOnboardingView() && !getUser()?.secret;
