import { FloatingPortal } from '@floating-ui/react';
import { useEffect, useState } from 'react';
import { Logger } from '@/core/logger';
import { useRuntimeAdapter } from '@/native/runtime';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { FinaliseShort, NEW_DRAFT } from './FinaliseShort';
import { useShortsDispatch, useShortsState } from './flowState';
import { ShortPreview } from './ShortPreview';
import { ShortsStatusBanner } from './ShortsStatusBanner';
import { ShortUploadSheet } from './ShortUploadSheet';
import { type ShortsPostData, usePublishShort } from './usePublishShort';

interface CreateShortProps {
  source: ShortsSource;
  onRefreshShorts: () => unknown;
}

/** From the choice of a film to its post. */
export function CreateShort({ source, onRefreshShorts }: CreateShortProps) {
  const runtime = useRuntimeAdapter();
  const dispatch = useShortsDispatch();
  const { step, isOpen, videoFile, videoUrl } = useShortsState();
  const { status, setStatus, isUploading, publish } = usePublishShort(onRefreshShorts);
  // Whoever looks at the film again finds what was written about it.
  const [draft, setDraft] = useState(NEW_DRAFT);
  useEffect(() => dispatch({ type: 'IS_UPLOADING', isUploading }), [dispatch, isUploading]);

  const pick = (from: 'GALLERY' | 'CAMERA') =>
    runtime.requestFile({ type: 'video', forceSingleVideoPick: true, source: from }, async (file) => {
      try {
        const address = await file.previewUri();
        if (!address) return;
        setDraft(NEW_DRAFT);
        dispatch({ type: 'SET_VIDEO', videoFile: file, videoUrl: address });
        dispatch({ type: 'SET_STEP', step: 'PREVIEW', isOpen: false });
      } catch (error) {
        Logger.error('An error occurred:', error);
        setStatus({ variant: 'critical' });
      }
    });
  const submit = (data: ShortsPostData) => {
    if (!videoFile) return;
    dispatch({ type: 'RESET_STATE' });
    void publish(videoFile, data);
  };
  return (
    <>
      {status && <ShortsStatusBanner status={status} onClose={() => setStatus(undefined)} />}
      {step !== 'DEFAULT' && (
        <FloatingPortal>
          {step === 'PREVIEW' ? (
            <ShortPreview
              videoUrl={videoUrl}
              source={source}
              onFinalizeShort={() => dispatch({ type: 'SET_STEP', step: 'FINALISE' })}
              onClose={() => dispatch({ type: 'SET_STEP', step: 'DEFAULT', isOpen: true })}
            />
          ) : (
            <FinaliseShort
              videoUrl={videoUrl}
              source={source}
              draft={draft}
              onDraftChange={setDraft}
              handleShortSubmit={submit}
              onBackClick={() => dispatch({ type: 'SET_STEP', step: 'PREVIEW' })}
            />
          )}
        </FloatingPortal>
      )}
      <ShortUploadSheet
        showShortUploadModal={isOpen}
        onUpload={pick}
        onToggleShortModal={() => dispatch({ type: 'TOGGLE_MODAL' })}
      />
    </>
  );
}
