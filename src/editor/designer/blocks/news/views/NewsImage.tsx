import styled from 'styled-components';
import { ImageUtils } from '@/core/images';
import type { ImageVariant } from '@/media/values';
import { designerText } from '../../../texts';
import type { NewsItem } from '../items';

const WIDTH_STEPS = [10, 200, 350, 500, 750, 1000, 1400, 1900, 2500, 3000];

interface NewsImageProps {
  image: NewsItem['image'];
  altText?: string;
}

/** The picture of a post in the size that its box needs. */
export function NewsImage({ image, altText }: NewsImageProps) {
  if (!image?.original) return <div className="designer-news-image" data-testid="fallback-image" />;
  const renditions = renditionsOf(image.crop ?? image.original);
  return (
    <div className="designer-news-image">
      {renditions.map(({ url, from, below }) => (
        <Picture
          key={url}
          src={url}
          alt={altText || designerText('extensions.news.image')}
          loading="lazy"
          draggable="false"
          data-testid="image"
          $from={from}
          $below={below}
        />
      ))}
    </div>
  );
}

interface Rendition {
  url: string;
  /** The widths of the box that it is for. */
  from?: number;
  below?: number;
}

const Picture = styled.img<{ $from?: number; $below?: number }>`
  ${({ $from }) => $from && `@container (width < ${$from}px) { display: none; }`}
  ${({ $below }) => $below && `@container (width >= ${$below}px) { display: none; }`}
`;

/** The smallest that is larger than the box is shown, and the largest in all boxes beyond. */
export function renditionsOf(image: ImageVariant): Rendition[] {
  const { width = 0, height = 0 } = image;
  const steps = ImageUtils.imgIsTransformable(image.url) ? WIDTH_STEPS.filter((step) => step <= width) : [];
  // Nobody knows the size of some pictures.
  if (steps.length === 0 || !height) return [{ url: image.url }];
  const source = { url: image.url.replace(/\?.*/, ''), width, height };
  return steps.map((step, index) => ({
    url: ImageUtils.fitImage(source, ImageUtils.getDimensionsFor(step), true).url,
    from: steps[index - 1],
    below: index < steps.length - 1 ? step : undefined,
  }));
}
