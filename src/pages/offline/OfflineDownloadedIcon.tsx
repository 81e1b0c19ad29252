/*
 * Draws a labelled inline icon that scales to `size` and takes its colour from the surrounding
 * text through `currentColor`.
 */
import { useTexts } from '@/core/adapters';

/** A tray with a check mark. */
export function OfflineDownloadedIcon({ size = 22 }: { size?: number }) {
  const label = useTexts().get('offline.downloaded.icon');
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" role="img" aria-label={label}>
      <path
        d="M7 9l4 4 7-9M4 14v6h16v-6"
        fill="none"
        stroke="currentColor"
        strokeWidth={2}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  );
}
