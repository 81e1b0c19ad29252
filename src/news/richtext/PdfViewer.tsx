/*
 * Shows a PDF file in a modal dialog with zoom buttons, one sheet per page. `useDocument` loads
 * the file and gives either the document or the key of a message. A `Page` waits until it comes
 * near the visible part of the scroller, then fetches itself and calls `draw`. The zoom reaches
 * the pages only as `width`, so a change of it redraws the fetched pages without loading the file
 * again. The close button closes the dialog, whose close event calls `onClose`; Escape takes the
 * same way.
 */
import {
  GlobalWorkerOptions,
  getDocument,
  type PDFDocumentProxy,
  type PDFPageProxy,
  TextLayer,
} from 'pdfjs-dist/legacy/build/pdf.mjs';
import workerAddress from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';
import { useEffect, useRef, useState } from 'react';
import { useInView } from 'react-intersection-observer';
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { focusQuietly } from '@/core/ui/focusQuietly';
import { safeAreaInsets } from '@/design/shared/theme';
import { CloseIcon, DashIcon, PlusIcon } from '@/design/system';

// The library parses files in a web worker and must know its address before the first
// `getDocument`.
GlobalWorkerOptions.workerSrc = workerAddress;

interface PdfViewerProps {
  file: { url: string };
  documentName: string;
  onClose: () => void;
}

/** The zoom counts in tenths: fifths have no exact form as fractions of two. */
const SMALLEST = 2;
/**
 * Both the zoom at the start and the divisor for the width: 10 tenths are the full width.
 */
const USUAL = 10;
const LARGEST = 20;
/**
 * From 10 in steps of 2 the zoom lands exactly on 2 and on 20. The buttons compare with `===`, so
 * a step that jumped over an end would leave its button enabled there.
 */
const STEP = 2;
const SCREEN_SHARE = 0.8;

/** A file of a text, above the whole page. */
export function PdfViewer({ file, documentName, onClose }: PdfViewerProps) {
  const dialog = useRef<HTMLDialogElement>(null);
  // State and not a ref: the pages must render again once the element exists, because their
  // observers take it as root.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [zoom, setZoom] = useState(USUAL);
  // Measured once, when the viewer opens; later only the zoom changes the width of the pages.
  const [fullWidth] = useState(() => ImageUtils.getMaxScreenContentDimensions(SCREEN_SHARE).width);
  const { pdf, message } = useDocument(file.url);
  // Only `showModal` makes the dialog modal and puts it in the top layer, and it needs the mounted
  // element, hence the effect.
  useEffect(() => {
    dialog.current?.showModal();
    focusQuietly(document.activeElement);
  }, []);

  // With a full width of 1000 px, a zoom of 12 gives 1200 px and a zoom of 2 gives 200 px.
  const width = (fullWidth * zoom) / USUAL;
  return (
    <Layer ref={dialog} aria-label={documentName} onClose={onClose}>
      <Bar>
        <BarButton
          type="button"
          data-testid="zoom-out-button"
          aria-label={i18n.get('pdf-viewer.zoom-out')}
          disabled={zoom === SMALLEST}
          onClick={() => setZoom(zoom - STEP)}
        >
          <DashIcon />
        </BarButton>
        <BarButton
          type="button"
          data-testid="zoom-in-button"
          aria-label={i18n.get('pdf-viewer.zoom-in')}
          disabled={zoom === LARGEST}
          onClick={() => setZoom(zoom + STEP)}
        >
          <PlusIcon />
        </BarButton>
        <BarButton
          type="button"
          data-testid="close-button"
          aria-label={i18n.get('close')}
          onClick={() => dialog.current?.close()}
        >
          <CloseIcon />
        </BarButton>
      </Bar>
      <Pages ref={setScroller} tabIndex={0}>
        {message && <Message role="status">{i18n.get(message)}</Message>}
        {pdf &&
          Array.from({ length: pdf.numPages }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is nothing but its number
            <Page key={index} pdf={pdf} number={index + 1} width={width} scroller={scroller} />
          ))}
      </Pages>
      <Bar>{documentName}</Bar>
    </Layer>
  );
}

/**
 * Holds either `pdf` or `message`, since each `setState` replaces the whole object. An empty
 * address stays at its first message and loads nothing.
 */
function useDocument(url: string): { pdf?: PDFDocumentProxy; message?: string } {
  const [state, setState] = useState<{ pdf?: PDFDocumentProxy; message?: string }>({
    message: url ? 'pdf-viewer.loading' : 'pdf-viewer.empty',
  });
  useEffect(() => {
    if (!url) return;
    const loading = getDocument({ url });
    loading.promise.then(
      (pdf) => setState({ pdf }),
      () => setState({ message: 'pdf-viewer.error' }),
    );
    // Destroying the task stops the download and also ends the document it gave, so pages cannot
    // be fetched from it afterwards.
    return () => void loading.destroy();
  }, [url]);
  return state;
}

interface PageProps {
  pdf: PDFDocumentProxy;
  number: number;
  width: number;
  scroller: HTMLElement | null;
}

/** Until it is known, a page is taken for an upright sheet of paper. */
const PAPER_RATIO = Math.SQRT2;

/** Long documents draw only what comes near. */
function Page({ pdf, number, width, scroller }: PageProps) {
  // The margin adds one height of the scroller above and below: at 800 px, a page starts to load
  // 800 px before it shows. With `triggerOnce` it stays drawn after it has left.
  const { ref, inView } = useInView({ root: scroller, rootMargin: '100% 0px', triggerOnce: true });
  const canvas = useRef<HTMLCanvasElement>(null);
  const text = useRef<HTMLDivElement>(null);
  const [page, setPage] = useState<PDFPageProxy>();
  const size = page?.getViewport({ scale: 1 });
  // A page of 600 by 900 at a width of 1000 gets a height of 1500. Before its size is known the
  // sheet takes about 1414, so that the pages below already stand far enough away not to load at
  // once.
  const height = size ? (width * size.height) / size.width : width * PAPER_RATIO;

  useEffect(() => {
    if (!inView) return;
    // The viewer may have been closed meanwhile.
    pdf.getPage(number).then(setPage, () => {});
  }, [pdf, number, inView]);

  // Runs when the page arrives and on each new width. React calls the function that `draw`
  // returned before it draws again, which matters because the library refuses two renderings on
  // one canvas at a time.
  useEffect(() => {
    if (!page || !canvas.current || !text.current) return;
    return draw(page, width, canvas.current, text.current);
  }, [page, width]);

  return (
    <Sheet ref={ref} style={{ width, height }}>
      <canvas ref={canvas} />
      <TextOnTop ref={text} />
    </Sheet>
  );
}

/** Draws the page and lays its words over it, to be selected and read aloud. */
function draw(page: PDFPageProxy, width: number, canvas: HTMLCanvasElement, text: HTMLElement): () => void {
  // The size at scale 1 is the page's own: 500 wide in a sheet of 1000 makes a scale of 2.
  const scale = width / page.getViewport({ scale: 1 }).width;
  const viewport = page.getViewport({ scale });
  const density = window.devicePixelRatio;
  // The bitmap counts device pixels, while CSS keeps the canvas as large as its sheet. At a
  // density of 2, a sheet 1000 wide gets 2000 pixels and stays sharp. Setting the size also clears
  // the former picture.
  canvas.width = Math.floor(viewport.width * density);
  canvas.height = Math.floor(viewport.height * density);
  // The viewport stays in CSS pixels, as the text layer needs it; the transform alone enlarges the
  // drawing to fill the bitmap.
  const drawing = page.render({ canvas, viewport, transform: [density, 0, 0, density, 0, 0] });
  // The styles of `TextOnTop` multiply the font sizes by this, so it must match the scale of the
  // viewport or the words drift from the picture.
  text.style.setProperty('--total-scale-factor', String(scale));
  const words = new TextLayer({ textContentSource: page.streamTextContent(), container: text, viewport });
  // Both fail when they are cancelled.
  drawing.promise.catch(() => {});
  words.render().catch(() => {});
  return () => {
    drawing.cancel();
    words.cancel();
    // The text layer appends its words to the container, so those of the former width would remain
    // under the new ones.
    text.replaceChildren();
  };
}

const Layer = styled.dialog`
  position: fixed;
  inset: 0;
  z-index: 1000;
  display: grid;
  grid-template-rows: 44px minmax(0, 1fr) 44px;
  width: 100%;
  max-width: none;
  height: 100%;
  max-height: none;
  box-sizing: border-box;
  padding: ${safeAreaInsets.top} env(safe-area-inset-right, 0px) ${safeAreaInsets.bottom} env(safe-area-inset-left, 0px);
  border: 0;
  background: ${({ theme }) => theme.colors.backgroundTertiary};
  color: ${({ theme }) => theme.colors.textPrimary};
`;

/**
 * Its position makes it the frame for the close button, which stands outside the flow and leaves
 * the zoom buttons centred.
 */
const Bar = styled.div`
  position: relative;
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  padding: 0 16px;
  background: ${({ theme }) => theme.colors.backgroundBase};
  box-shadow: 0 0 4px rgb(0 0 0 / 15%);
`;

const BarButton = styled.button`
  display: grid;
  place-items: center;
  width: 36px;
  height: 36px;
  padding: 0;
  border: 0;
  border-radius: 6px;
  background: none;
  color: inherit;
  font-size: 20px;
  cursor: pointer;

  &:hover:enabled {
    background: ${({ theme }) => theme.colors.backgroundTertiary};
  }

  &:disabled {
    opacity: 0.3;
    cursor: default;
  }

  &[data-testid='close-button'] {
    position: absolute;
    inset-inline-end: 12px;
  }
`;

/**
 * The one scrolling element, and the root that the pages measure their nearness against. It takes
 * focus for the arrow keys, so its outline is drawn inside the edge.
 */
const Pages = styled.div`
  overflow: auto;
  padding: 16px;
  outline-offset: -2px;
`;

const Message = styled.p`
  margin: 64px 0;
  text-align: center;
`;

/**
 * The frame for the text layer. The canvas fills it whatever the size of its bitmap, so the sheet
 * keeps its place before anything is drawn.
 */
const Sheet = styled.div`
  position: relative;
  margin: 0 auto 16px;
  background: #fff;
  box-shadow: 0 1px 6px rgb(0 0 0 / 20%);

  canvas {
    display: block;
    width: 100%;
    height: 100%;
  }
`;

/** The places and sizes of the words come as variables from the library that lays them out. */
const TextOnTop = styled.div`
  position: absolute;
  inset: 0;
  overflow: clip;
  line-height: 1;
  text-align: initial;
  text-size-adjust: none;
  transform-origin: 0 0;

  span,
  br {
    position: absolute;
    color: transparent;
    white-space: pre;
    cursor: text;
    transform-origin: 0 0;
  }

  > :not(.markedContent),
  .markedContent span:not(.markedContent) {
    font-size: calc(var(--total-scale-factor) * var(--font-height, 0));
    transform: rotate(var(--rotate, 0deg)) scaleX(var(--scale-x, 1));
  }

  .markedContent {
    display: contents;
  }
`;
