/*
 * Leads from the upload sheet through the preview to the final form, and hands the film over for
 * publishing. The picked film decides whether the flow is on screen, and step decides which of its
 * two screens shows. The draft lives here rather than in the form, so it outlasts a return to the
 * preview. The status banner does not depend on the film and can still show after the flow has
 * closed.
 */
import { FloatingPortal } from '@floating-ui/react';
import { useEffect, useState } from 'react';
import { Logger } from '@/core/logger';
import type { FileHandle } from '@/native/files';
import { useRuntimeAdapter } from '@/native/runtime';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { FinaliseShort, NEW_DRAFT } from './FinaliseShort';
import { publishShort, type ShortsPostData, showShortsFailure, useShortsStatus } from './publishShort';
import { ShortPreview } from './ShortPreview';
import { ShortsStatusBanner } from './ShortsStatusBanner';
import { ShortUploadSheet } from './ShortUploadSheet';

interface CreateShortProps {
  source: ShortsSource;
  /** The sheet that asks for a film. */
  isSheetOpen: boolean;
  onSheetChange: (isOpen: boolean) => void;
}

interface PickedFilm {
  file: FileHandle;
  /** Plays the film on this device. */
  url: string;
}

/** From the choice of a film to its post. */
export function CreateShort({ source, isSheetOpen, onSheetChange }: CreateShortProps) {
  const runtime = useRuntimeAdapter();
  const status = useShortsStatus();
  const [film, setFilm] = useState<PickedFilm>();
  const [step, setStep] = useState<'PREVIEW' | 'FINALISE'>('PREVIEW');
  // Whoever looks at the film again finds what was written about it.
  const [draft, setDraft] = useState(NEW_DRAFT);
  // All screens play the film: its address ends with the flow.
  useEffect(() => film && (() => URL.revokeObjectURL(film.url)), [film]);

  const pick = (from: 'GALLERY' | 'CAMERA') =>
    runtime.requestFile({ type: 'video', forceSingleVideoPick: true, source: from }, async (file) => {
      try {
        const url = await file.previewUri();
        // Without an address there is nothing to play: the sheet stays open and an earlier draft
        // is untouched.
        if (!url) return;
        // A new film must not inherit the caption or channel of the one before.
        setDraft(NEW_DRAFT);
        setFilm({ file, url });
        // The last flow may have ended on the final form, and step keeps that value after a
        // submit.
        setStep('PREVIEW');
        onSheetChange(false);
      } catch (error) {
        Logger.error('An error occurred:', error);
        showShortsFailure();
      }
    });
  const submit = (data: ShortsPostData) => {
    if (!film) return;
    // Takes the screens away at once, which also revokes the address. Publishing works from the
    // file handle, which this render still holds in film, and its promise is not awaited here.
    setFilm(undefined);
    void publishShort(film.file, data);
  };
  return (
    <>
      {status && <ShortsStatusBanner status={status} />}
      {film && (
        <FloatingPortal>
          {step === 'PREVIEW' ? (
            <ShortPreview
              videoUrl={film.url}
              source={source}
              onFinalizeShort={() => setStep('FINALISE')}
              onClose={() => {
                // Leaving the preview drops the film and returns to the choice of one; the next
                // successful pick clears the draft.
                setFilm(undefined);
                onSheetChange(true);
              }}
            />
          ) : (
            <FinaliseShort
              videoUrl={film.url}
              source={source}
              draft={draft}
              onDraftChange={setDraft}
              handleShortSubmit={submit}
              onBackClick={() => setStep('PREVIEW')}
            />
          )}
        </FloatingPortal>
      )}
      <ShortUploadSheet
        showShortUploadModal={isSheetOpen}
        onUpload={pick}
        onToggleShortModal={() => onSheetChange(!isSheetOpen)}
      />
    </>
  );
}
