import type { DragEvent } from 'react';
import type { UploadManager } from './data/uploads';

/**
 * Files dropped on the library are uploaded there. Without a target nothing takes them: neither the field that has
 * opened the library nor the browser, which would leave the page for them.
 */
export function useFileDrop({ startUpload }: UploadManager, target?: { collectionId?: string }) {
  const hold = (event: DragEvent) => {
    event.stopPropagation();
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = target ? 'copy' : 'none';
  };
  return {
    onDragEnter: hold,
    onDragOver: hold,
    onDragLeave: (event: DragEvent) => event.stopPropagation(),
    onDrop(event: DragEvent) {
      hold(event);
      if (!target) return;
      for (const file of event.dataTransfer.files) startUpload(file, target.collectionId).catch(reportError);
    },
  };
}
