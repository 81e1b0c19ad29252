import { createElement, useEffect } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { loadMicroFrontend } from '@/core/loadMicroFrontend';

/** Asks readers what they think of a post. The element behind it is served by the platform. */
export function AlignmentSurvey({ refId }: { refId: string }) {
  useEffect(() => void loadBundle(), []);
  return createElement('alignment-survey', {
    'ref-id': refId,
    'data-app-base-url': App.system.baseURL,
    'data-app-branch-slug': App.branchSlug,
    'data-app-distribution-type': App.distributionType,
    'data-app-is-native': String(App.isNative),
    'data-app-platform': App.platform,
    'data-app-version': App.version,
    'data-content-type': 'post',
    'data-is-preview': String(App.isInSimulationMode),
    'data-locale': i18n.getPreferredContentLocale(),
    'data-ref-id': refId,
    dir: i18n.getClientLanguage()?.direction || 'ltr',
  });
}

/** A failure is for the error reporter: readers miss nothing that they came for. */
async function loadBundle(): Promise<void> {
  const bundle = `${AuthMgr.getWebURL()}/widgets/alignment-survey/alignment-survey.mjs`;
  try {
    await loadMicroFrontend(bundle);
  } catch (error) {
    throw new Error(
      `Loading the bundle of the alignment survey failed. Bundle: "${bundle}"\nError: ${error}`,
    );
  }
}
