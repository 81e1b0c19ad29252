/*
 * Replaces the galleries of a text with drawn ones and gives back a function that restores the
 * originals. `replaceGalleries` does this for both kinds: it reads the pictures, swaps each
 * gallery for a host element and waits until React has rendered into all hosts. Slideshows become
 * a placeholder for the widget manager, so they must be shown before the widgets are rendered;
 * thumbnails are drawn directly.
 */
import type { ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { AppThemeScope } from '@/design/shared/theme';
import { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
import { GridGallery } from '../media/GridGallery';
import { pictureRatio } from '../media/galleryRows';

/**
 * `width` and `height` are `NaN` where the figure has no readable size.
 */
interface Picture {
  title: string;
  alt: string;
  url: string;
  width: number;
  height: number;
}

/** A slideshow is a widget, which the widget manager then finds. */
export const showSlideshows = (section: Element): Promise<() => void> =>
  replaceGalleries(section, 'slideshow', (pictures) => (
    <div
      data-widget-src="internal://corvantel.content.widgets.PictureGallery"
      data-widget-type="PictureGallery"
      data-widget-version="1.0.0"
      data-widget-conf-disable-preview="true"
      data-widget-conf-data={JSON.stringify(pictures)}
      data-widget-conf-autoplay="false"
    />
  ));

/**
 * The size goes along only if both numbers are there: `NaN` or 0 makes the condition falsy, and
 * spreading that adds nothing.
 */
export const showThumbnails = (section: Element, collapsed: boolean): Promise<() => void> =>
  replaceGalleries(section, 'thumbnails', (pictures) => (
    <GridGallery
      collapsible
      collapsed={collapsed}
      data={pictures.map(({ url, width, height, ...picture }) => ({
        ...picture,
        type: 'image',
        filename: url,
        ...(width && height && { width, height }),
        aspectRatio: pictureRatio(width, height),
      }))}
    />
  ));

async function replaceGalleries(
  section: Element,
  type: string,
  draw: (pictures: Picture[]) => ReactNode,
): Promise<() => void> {
  const replaced = [...section.querySelectorAll(`.picture-gallery[data-type="${type}"]`)].flatMap(
    (gallery) => {
      const pictures = readPictures(gallery);
      // A gallery without usable pictures stays in the text as it is, and the undo does not touch
      // it.
      if (pictures.length === 0) return [];
      const host = document.createElement('div');
      host.className = 'picture-gallery-wrapper';
      // The original leaves the page but is kept whole in the list, to be put back later.
      gallery.replaceWith(host);
      return [{ gallery, host, pictures }];
    },
  );
  // Callers search the section for what was drawn, so the promise settles only when all hosts are
  // rendered.
  await Promise.all(
    replaced.map(({ host, pictures }) =>
      renderInto(
        host,
        <AppThemeScope>
          <FullscreenPreviewWrapper>{draw(pictures)}</FullscreenPreviewWrapper>
        </AppThemeScope>,
      ),
    ),
  );
  return () => {
    for (const { gallery, host } of replaced) {
      // React lets go of the host before it leaves the page, so that the components inside can
      // clean up.
      safeUnmount(host);
      host.replaceWith(gallery);
    }
  };
}

function readPictures(gallery: Element): Picture[] {
  // A missing attribute reads as an empty string, which `parseInt` turns into `NaN`; `1600px`
  // would give 1600.
  const pictures = [...gallery.querySelectorAll('figure')].map((figure) => {
    const read = (name: string) => figure.getAttribute(name) ?? '';
    return {
      // Editors once got the name of the file as a title.
      title: read('title') === read('data-label') ? '' : read('title'),
      alt: read('alt'),
      url: read('data-src').replace(/\s/g, ''),
      width: Number.parseInt(read('width'), 10),
      height: Number.parseInt(read('height'), 10),
    };
  });
  // Without an address there is nothing to show, so such figures drop out and do not count as
  // pictures.
  return pictures.filter(({ url }) => url);
}
