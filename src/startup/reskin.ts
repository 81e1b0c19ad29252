/*
 * Applies the styles of the renewed look according to two checks: typography is written at once,
 * while page and widget styles are loaded on demand, so they arrive later.
 */
import { isKivGlobalReskin, isKivTypography } from '@/auth/frameChecks';
import { load } from '@/core/on-demand';
import { writeKivTypography } from '@/design/shared/theme';
import { bridge } from '@/native/bridge';

/** Dresses the page in the renewed look, or only in its typography. */
export function initializeKivStyles(): void {
  writeTypography();
  if (isKivGlobalReskin()) void writeReskinStyles();
}

export function writeTypography(): void {
  // Either check is enough, as the full look includes the typography.
  if (isKivGlobalReskin() || isKivTypography()) writeKivTypography();
}

export function addKivGlobalReskinStyles(): void {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = bridge.getMutableStaticFilePath('/css/kiv-reskin.css');
  document.head.append(link);
}

/**
 * The page styles are mounted before the widget styles are requested, so they do not wait for
 * them.
 */
async function writeReskinStyles(): Promise<void> {
  const { mountReskinPageStyles } = await import('./reskin-page-styles');
  mountReskinPageStyles();
  const { writeKivWidgetStyles } = await load('reskinWidgets');
  writeKivWidgetStyles();
}
