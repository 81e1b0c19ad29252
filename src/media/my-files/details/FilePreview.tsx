/*
 * Draws a file in the library according to its type, as a picture, a film or a PDF. One map from
 * type to component serves both the question whether a preview exists and the drawing itself, so
 * the two cannot disagree. A picture can also be handed on to the full-screen gallery of the
 * native bridge.
 */
import { type ComponentType, useState } from 'react';
import { LoadingSpinner } from '@/design/system';
import { bridge } from '@/native/bridge';
import type { PhotoViewerItem } from '../../photo-viewer/PhotoViewer';
import type { MediaEntry } from '../../values';
import { t } from '../texts';

interface PreviewProps {
  medium: MediaEntry;
}

/** The kinds of files that can be looked at in the library. */
const PREVIEWS = new Map<string, ComponentType<PreviewProps>>([
  ['image', PicturePreview],
  ['video', FilmPreview],
  ['pdf', PdfPreview],
]);

/**
 * Lets callers ask before they offer a preview. A type added to the map is offered and drawn
 * without a change here.
 */
export const canPreview = ({ type }: MediaEntry): boolean => PREVIEWS.has(type);

/** The file itself. */
export function FilePreview({ medium }: PreviewProps) {
  // A type without an entry gives `undefined`, and then nothing is drawn.
  const Preview = PREVIEWS.get(medium.type);
  return Preview && <Preview medium={medium} />;
}

/** A press shows the picture in full screen. */
function PicturePreview({ medium }: PreviewProps) {
  const { fileName, original } = medium;
  // While this is true the image is hidden and the button disabled. A failed load ends it as well,
  // or the spinner would turn for ever.
  const [isLoading, setIsLoading] = useState(true);
  const endLoading = () => setIsLoading(false);
  return (
    <div className="my-files-preview my-files-preview--picture">
      <button
        type="button"
        aria-label={t('file-preview-modal.full-screen')}
        disabled={isLoading}
        onClick={({ currentTarget }) => {
          const picture = currentTarget.querySelector('img');
          // Stored dimensions win, and each missing one is taken from the image itself: no stored
          // width and a natural width of 800 give 800. The natural size is known here, since the
          // button is disabled until loading has ended.
          const w = original.width ?? picture?.naturalWidth;
          const h = original.height ?? picture?.naturalHeight;
          const slide: PhotoViewerItem = { src: original.url, w, h, alt: fileName };
          void bridge.openGallery([slide]);
        }}
      >
        {isLoading && <LoadingSpinner a11yDescription={t('file-preview-modal.spinner')} />}
        <img
          src={original.url}
          alt={fileName}
          draggable={false}
          hidden={isLoading}
          onLoad={endLoading}
          onError={endLoading}
        />
      </button>
    </div>
  );
}

function FilmPreview({ medium: { playbackUrl = '', thumbnail } }: PreviewProps) {
  return (
    <div className="my-files-preview">
      {/* biome-ignore lint/a11y/useMediaCaption: the library stores files without captions */}
      <video controls playsInline src={playbackUrl} poster={thumbnail?.url ?? ''} />
    </div>
  );
}

/**
 * The paragraph inside `object` is fallback content: a browser shows it only when it cannot
 * display the PDF in place, and the link then opens the file in a new tab.
 */
function PdfPreview({ medium: { original, fileName } }: PreviewProps) {
  return (
    <div className="my-files-preview">
      <object type="application/pdf" data={original.url} aria-label={fileName} data-testid="pdf-preview">
        <p>
          {t('file-preview.pdf-error')}{' '}
          <a href={original.url} target="_blank" rel="noopener noreferrer">
            {t('file-preview.pdf-print')}
          </a>
        </p>
      </object>
    </div>
  );
}
