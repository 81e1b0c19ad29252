import { createElement, useEffect } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { appAttributes, loadMicroFrontend } from '@/core/loadMicroFrontend';

/** Asks readers what they think of a post. The element behind it is served by the platform. */
export function AlignmentSurvey({ refId }: { refId: string }) {
  useEffect(() => void loadBundle(), []);
  return createElement('alignment-survey', {
    'ref-id': refId,
    ...appAttributes(),
    'data-content-type': 'post',
    'data-ref-id': refId,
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
