import { type RefObject, useRef, useState } from 'react';
import Cropper, { type Area, type MediaSize } from 'react-easy-crop';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils, SECURE_MEDIA_URL_REGEX, type Size } from '@/core/images';
import { getMaxMobileCroppingDimensions } from '@/core/ui/content-images';
import { LoadingSpinner } from '@/design/system';
import { useElementSize } from '../useElementSize';

export interface PictureOptions {
  src: string;
  /** The size of the picture, where it is known: phones then load a smaller rendition. */
  width?: number;
  height?: number;
  type?: 'square' | 'circle';
  /** Width by height of the first selection. */
  ratio?: number;
  /** The first selection, in pixels of the picture. */
  cropArea?: { pos: { x: number; y: number }; size: Size };
  /** The frame over the picture. */
  viewport?: Size;
  /** The room in which the picture moves; it fills the page by itself. */
  boundary?: Size;
  /** False takes the zoom control away. */
  showZoomer?: boolean;
  /** The picture could not be shown. */
  onError?: () => void;
}

const DEFAULT_SHARE = 0.8;
const MOST_ZOOM = 20;
/** The zoom control stands below the picture: on a phone that is turned it would lie over the frame. */
const ZOOM_HEIGHT = 44;

interface PictureProps {
  options: PictureOptions;
  onChange: (area: Area, picture: Size) => void;
}

/** A picture that fingers push and stretch below a frame that stands still. */
export function PictureBelowFrame({ options, onChange }: PictureProps) {
  const { boundary, onError } = options;
  const box = useRef<HTMLDivElement>(null);
  const room = useElementSize(box);
  const area = useRef<Area>(undefined);
  const [hasFailed, setFailed] = useState(false);
  const fail = () => {
    setFailed(true);
    onError?.();
  };
  if (hasFailed) return <p className="crop-failure">{i18n.get('media.viewer.error')}</p>;
  const viewport = room && fitInto(aboveZoom(room, options), options.viewport ?? defaultViewport());
  return (
    <div ref={box} className="crop-box" style={boundary && { ...boundary, flex: 'none' }}>
      {/* A phone that is turned has less room: another frame begins with the same part of the picture. */}
      {viewport && (
        <Frame
          key={viewport.width}
          viewport={viewport}
          area={area}
          options={options}
          onChange={onChange}
          onFail={fail}
        />
      )}
    </div>
  );
}

interface FrameProps extends PictureProps {
  viewport: Size;
  /** What lies below the frame, in per cent of the picture. */
  area: RefObject<Area | undefined>;
  onFail: () => void;
}

function Frame({ viewport, area, options, onChange, onFail }: FrameProps) {
  const { src, type, showZoomer = true } = options;
  const [address] = useState(() => addressFor(options));
  const [crop, setCrop] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(1);
  const [media, setMedia] = useState<MediaSize>();
  const leastZoom = media ? zoomToCover(media, viewport) : 1;

  const place = (shown: MediaSize) => {
    if (!(shown.width > 0 && shown.height > 0)) return;
    const { x, y, width } = (area.current ??= firstArea(options, shown));
    const least = zoomToCover(shown, viewport);
    const wanted = (viewport.width / shown.width) * (100 / width);
    const next = Math.min(Math.max(wanted, least), least * MOST_ZOOM);
    setMedia(shown);
    setZoom(next);
    setCrop({
      x: next * shown.width * (0.5 - x / 100) - viewport.width / 2,
      y: next * shown.height * (0.5 - y / 100) - viewport.height / 2,
    });
  };
  const note = (chosen: Area) => {
    if (!media) return;
    area.current = chosen;
    const width = options.width || media.naturalWidth;
    const height = options.height || media.naturalHeight;
    // The cropper rounds: a square shall be one.
    const chosenHeight = (chosen.width * width * viewport.height) / (viewport.width * height);
    onChange({ ...chosen, height: chosenHeight }, { width, height });
  };
  const zoomTo = (next: number) => {
    setZoom(next);
    // What is in the middle of the frame stays there.
    setCrop({ x: (crop.x * next) / zoom, y: (crop.y * next) / zoom });
  };

  return (
    <>
      <Cropper
        image={address}
        mediaProps={{
          crossOrigin: SECURE_MEDIA_URL_REGEX.test(src) ? 'use-credentials' : 'anonymous',
          onError: onFail,
        }}
        cropShape={type === 'circle' ? 'round' : 'rect'}
        cropSize={viewport}
        showGrid={false}
        style={{ containerStyle: { bottom: zoomHeight(options) } }}
        crop={crop}
        zoom={zoom}
        minZoom={leastZoom}
        maxZoom={leastZoom * MOST_ZOOM}
        zoomWithScroll={!App.isTouchDevice}
        cropperProps={{ 'aria-label': i18n.get('Cropbox.selection') }}
        setMediaSize={place}
        onCropChange={setCrop}
        onZoomChange={setZoom}
        onCropAreaChange={note}
      />
      {!media && <LoadingSpinner a11yDescription={i18n.get('CropView.loading')} />}
      {media && showZoomer && (
        <input
          className="crop-zoom"
          type="range"
          aria-label={i18n.get('CropView.zoom')}
          min={0}
          max={1}
          step={0.01}
          value={Math.log(zoom / leastZoom) / Math.log(MOST_ZOOM)}
          onChange={({ target }) => zoomTo(leastZoom * MOST_ZOOM ** Number(target.value))}
        />
      )}
    </>
  );
}

/** Phones need no more of a large picture than their screen can show. */
function addressFor({ src, width, height }: PictureOptions): string {
  if (!App.isMobile || !width || !height) return src;
  const most = getMaxMobileCroppingDimensions();
  return ImageUtils.resizeImage(src, ImageUtils.getPreviewSize(width, height, most.width, most.height));
}

const zoomHeight = ({ showZoomer }: PictureOptions): number => (showZoomer === false ? 0 : ZOOM_HEIGHT);

const aboveZoom = ({ width, height }: Size, options: PictureOptions): Size => ({
  width,
  height: height - zoomHeight(options),
});

/** Smaller in the same form, with some room left around it. */
function fitInto(room: Size, viewport: Size): Size {
  const scale = Math.min(1, (0.95 * room.width) / viewport.width, (0.95 * room.height) / viewport.height);
  return { width: viewport.width * scale, height: viewport.height * scale };
}

function defaultViewport(): Size {
  const side = DEFAULT_SHARE * Math.min(window.innerWidth, window.innerHeight);
  return { width: side, height: side };
}

const zoomToCover = (media: Size, viewport: Size): number =>
  Math.max(viewport.width / media.width, viewport.height / media.height);

/** In per cent of the picture. */
function firstArea({ cropArea, ratio = 1, width, height }: PictureOptions, media: MediaSize): Area {
  const picture = { width: width || media.naturalWidth, height: height || media.naturalHeight };
  const { pos, size } = cropArea ?? { pos: { x: 0, y: 0 }, size: firstSize(picture, ratio) };
  return {
    x: (100 * pos.x) / picture.width,
    y: (100 * pos.y) / picture.height,
    width: (100 * size.width) / picture.width,
    height: (100 * size.height) / picture.height,
  };
}

function firstSize({ width, height }: Size, ratio: number): Size {
  return width > height
    ? { width: height * DEFAULT_SHARE * ratio, height: height * DEFAULT_SHARE }
    : { width: width * DEFAULT_SHARE, height: (width * DEFAULT_SHARE) / ratio };
}
