/*
 * Opens the browser's file dialog through a hidden input and starts an upload for each chosen
 * file, into a collection when an id is given. While files are selected in the library the button
 * is disabled and has a tooltip.
 */
import { type ChangeEvent, useRef } from 'react';
import { defaultOnError } from '@/core/ui/forms';
import { GhostButton, Tooltip, UploadIcon } from '@/design/system';
import type { UploadManager } from '../data/uploads';
import { useFileSelectionContext } from '../state/selection';
import { t } from '../texts';

interface UploadButtonProps {
  uploadManager: UploadManager;
  /** The collection that the files join. */
  collectionId?: string;
}

/** Takes files of any kind: what the host can use decides only what is listed. */
export function UploadButton({ uploadManager, collectionId }: UploadButtonProps) {
  const { numberOfSelectedFiles } = useFileSelectionContext();
  const input = useRef<HTMLInputElement>(null);
  const upload = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // Uploads start side by side and each reports its own failure, so one that is rejected does
    // not stop the others. The input may be emptied only after this loop, since that also empties
    // its list of files.
    for (const file of target.files ?? [])
      uploadManager.startUpload(file, collectionId).catch(defaultOnError);
    // The same file may be chosen again.
    target.value = '';
  };
  const isBusy = numberOfSelectedFiles > 0;
  const button = (
    <GhostButton type="button" icon={<UploadIcon />} disabled={isBusy} onClick={() => input.current?.click()}>
      {t('upload-button.text')}
    </GhostButton>
  );
  // The tooltip hangs on the span, as a disabled button may not pass on the pointer events that
  // would open it.
  return (
    <>
      {isBusy ? (
        <Tooltip content={t('upload-button.tooltip')} placement="left-start">
          <span className="my-files-upload-button">{button}</span>
        </Tooltip>
      ) : (
        <span className="my-files-upload-button">{button}</span>
      )}
      <input ref={input} type="file" multiple hidden data-testid="upload-input" onChange={upload} />
    </>
  );
}
