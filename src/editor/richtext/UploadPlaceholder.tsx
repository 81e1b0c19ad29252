import type { UploadProgress } from '@/api/upload-progress';
import { type ObservableStore, useObservableStore, useTexts } from '@/core/adapters';
import { FrameStyles } from '@/design/shared/theme/FrameStyles';
import { LoadingSpinner } from '@/design/system';
import { UploadProgressCircle } from '@/media/upload/UploadProgressCircle';

export type UploadState = Pick<UploadProgress, 'progress' | 'processing'>;
export type ProgressStore = ObservableStore<UploadState>;

/** Stands where a file will be. An editor's frame has style sheets of its own: the head is theirs. */
export function UploadPlaceholder({ store, head }: { store: ProgressStore; head: HTMLElement }) {
  const texts = useTexts();
  const [{ progress, processing }] = useObservableStore(store);
  return (
    <FrameStyles head={head}>
      {processing ? (
        <LoadingSpinner a11yDescription={texts.get('editor.field.rich-text.processing')} />
      ) : (
        <UploadProgressCircle progress={progress} />
      )}
    </FrameStyles>
  );
}
