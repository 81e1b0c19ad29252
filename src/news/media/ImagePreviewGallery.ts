import { FlagMgr } from '@/core/flags';
import { AnalyticsMgr, TrackingEvent } from '@/core/tracking';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';

export interface PreviewImage {
  /** Names the picture within its list. */
  src: string;
  w: number;
  h: number;
  title: string;
  alt: string;
}

/**
 * A list of pictures that opens in the full-screen viewer of the device. The chat of another maker gets it and may go
 * on with it, so all that is public here stays.
 */
export class ImagePreviewGallery {
  imageData: PreviewImage[];
  imagesBySrc = new Map<string, PreviewImage>();

  constructor(images: PreviewImage[] = []) {
    this.imageData = images;
    this.indexImageData();
  }

  addImage = (image: PreviewImage): void => {
    this.imageData.push(image);
    this.indexImageData();
  };

  removeImage = (src: string): void => {
    this.imageData = this.imageData.filter((known) => known.src !== src);
    this.indexImageData();
  };

  /** Takes the place of the picture with the same source; a new one comes last. */
  updateImage = (image: PreviewImage): void => {
    const isKnown = this.imagesBySrc.has(image.src);
    if (isKnown) this.imageData = this.imageData.map((known) => (known.src === image.src ? image : known));
    else this.imageData.push(image);
    this.indexImageData();
  };

  cleanCache = (): void => {
    this.imageData = [];
    this.indexImageData();
  };

  indexImageData = (): void => {
    this.imagesBySrc = new Map(this.imageData.map((image) => [image.src, image]));
  };

  show = (src?: string, onClose?: () => void): Promise<void> => {
    this.#track(src);
    const index = src ? this.imageData.findIndex((image) => image.src === src) : 0;
    return bridge.openGallery(this.imageData, Math.max(0, index), {
      downloadEnabled: FlagMgr.has('NATIVE_GALLERY_IMAGE_DOWNLOAD'),
      shareEnabled: FlagMgr.has('NATIVE_GALLERY_MEDIA_SHARE'),
      onClose,
    });
  };

  #track(src?: string): void {
    const page = NavigationMgr.getPage();
    if (page?.id !== 'staticPage') return;
    const image = this.imagesBySrc.get(src ?? '');
    AnalyticsMgr.trackActivity(TrackingEvent.PageClick, {
      path: page.url,
      targetType: 'image',
      targetTitle: image?.title || image?.alt,
      targetURL: src,
    });
  }
}
