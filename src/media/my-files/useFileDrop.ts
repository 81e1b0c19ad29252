import { type DragEvent, useState } from 'react';
import { defaultOnError } from '@/core/ui/forms';
import type { UploadManager } from './data/uploads';

/**
 * Files dropped on the library are uploaded there. Without a target nothing takes them: neither the field that has
 * opened the library nor the browser, which would leave the page for them.
 */
export function useFileDrop({ startUpload }: UploadManager, target?: { collectionId?: string }) {
  const [isOver, setIsOver] = useState(false);
  const hold = (event: DragEvent) => {
    event.stopPropagation();
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = target ? 'copy' : 'none';
    setIsOver(Boolean(target));
  };
  const handlers = {
    onDragEnter: hold,
    onDragOver: hold,
    onDragLeave(event: DragEvent) {
      event.stopPropagation();
      if (!event.currentTarget.contains(event.relatedTarget as Node | null)) setIsOver(false);
    },
    onDrop(event: DragEvent) {
      hold(event);
      setIsOver(false);
      if (!target) return;
      for (const file of event.dataTransfer.files)
        startUpload(file, target.collectionId).catch(defaultOnError);
    },
  };
  return { handlers, className: isOver && 'my-files-drop' };
}
