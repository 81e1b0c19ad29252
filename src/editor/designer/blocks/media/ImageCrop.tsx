/*
 * Wraps a picture in a cropper with a toolbar of fixed ratios. The region stays in percent of the
 * whole picture from the initial crop to the confirmed one; pixels matter only inside
 * largestRegion, because a ratio cannot be worked out from percentages alone. Dragging and the
 * toolbar both change the same local region, and the caller learns of it only through the button
 * that calls onConfirm.
 */
import { type ReactNode, useState } from 'react';
import { type PercentCrop, ReactCrop } from 'react-image-crop';
import type { Size } from '@/core/images';
import { Button, RestoreIcon } from '@/design/system';
import { keepSelection, ToolbarDivider, ToolbarItemButton, ToolbarWrapper } from '../../frames/tools';
import { designerText } from '../../texts';
import type { CropRegion } from './medium';
import 'react-image-crop/dist/ReactCrop.css';

interface ImageCropProps {
  initialCrop: CropRegion | undefined;
  /** Of the whole picture. */
  size: Size;
  onConfirm: (crop: CropRegion) => void;
  /** The picture. */
  children: ReactNode;
}

const TEXTS = 'extensions.image.cropper-toolbar';
/**
 * All four numbers are percentages, so this fits a picture of any size.
 */
const WHOLE: CropRegion = { x: 0, y: 0, width: 100, height: 100 };
const RATIOS = { '1:1': 1, '3:4': 3 / 4, '4:3': 4 / 3, '16:9': 16 / 9 };

/** Lets people choose the part of a picture that shows. */
export function ImageCrop({ initialCrop = WHOLE, size, onConfirm, children }: ImageCropProps) {
  const [region, setRegion] = useState(initialCrop);
  // Undefined means freeform. A saved crop carries no ratio, so the cropper starts freeform even
  // when its region happens to match one.
  const [ratio, setRatio] = useState<number>();
  return (
    <div ref={keepSelection} className="designer-crop">
      <ToolbarWrapper aria-label={designerText('extensions.image.media-toolbar.crop')}>
        <RatioButton isCurrent={ratio === undefined} onClick={() => setRatio(undefined)}>
          {designerText(`${TEXTS}.freeform`)}
        </RatioButton>
        {Object.entries(RATIOS).map(([name, value]) => (
          <RatioButton
            key={name}
            isCurrent={ratio === value}
            onClick={() => {
              // Both change together, so the region on show already has the ratio that later
              // dragging keeps.
              setRatio(value);
              setRegion(largestRegion(size, value));
            }}
          >
            {name}
          </RatioButton>
        ))}
        <ToolbarItemButton
          icon={<RestoreIcon />}
          title={`${TEXTS}.restore`}
          onClick={() => {
            // The ratio has to go too, since the whole picture need not have the chosen one.
            setRatio(undefined);
            setRegion(WHOLE);
          }}
        />
        <Button type="button" onClick={() => onConfirm(region)}>
          {designerText(`${TEXTS}.done`)}
        </Button>
      </ToolbarWrapper>
      <ReactCrop
        crop={{ unit: '%', ...region }}
        aspect={ratio}
        minWidth={16}
        minHeight={16}
        keepSelection
        ariaLabels={handleLabels()}
        onChange={(_pixels, { x, y, width, height }: PercentCrop) => setRegion({ x, y, width, height })}
      >
        {children}
      </ReactCrop>
    </div>
  );
}

/** The handles lie towards the points of the compass. */
const handleLabels = () => ({
  cropArea: handleLabel('area'),
  nwDragHandle: handleLabel('nw'),
  nDragHandle: handleLabel('n'),
  neDragHandle: handleLabel('ne'),
  eDragHandle: handleLabel('e'),
  seDragHandle: handleLabel('se'),
  sDragHandle: handleLabel('s'),
  swDragHandle: handleLabel('sw'),
  wDragHandle: handleLabel('w'),
});

const handleLabel = (name: string) => designerText(`extensions.image.cropper-handles.${name}`);

interface RatioButtonProps {
  isCurrent: boolean;
  onClick: () => void;
  children: ReactNode;
}

const RatioButton = ({ isCurrent, ...props }: RatioButtonProps) => (
  <>
    <Button type="button" variant={isCurrent ? 'primary' : 'secondary'} aria-pressed={isCurrent} {...props} />
    <ToolbarDivider />
  </>
);

/** The middle of the picture in a ratio, as large as it can be. */
export function largestRegion({ width, height }: Size, ratio: number): CropRegion {
  // Works in pixels; one side fills the picture and the other is centred. For 1000 by 600 at 1:1,
  // x is (1000 - 600) / 2 = 200, y would be negative and becomes 0, and both sides are 600. The
  // result is x 20, y 0, width 60 and height 100 percent.
  const region = roundRegion({
    x: Math.max(0, (width - height * ratio) / 2),
    y: Math.max(0, (height - width / ratio) / 2),
    width: Math.min(width, height * ratio),
    height: Math.min(height, width / ratio),
  });
  // Rounding came first, so the percentages stand for whole pixels: 1000 by 600 at 16:9 has a
  // height of 562.5, which becomes 563 and then about 93.8 percent.
  return {
    x: percentOf(region.x, width, 0),
    y: percentOf(region.y, height, 0),
    width: percentOf(region.width, width, 100),
    height: percentOf(region.height, height, 100),
  };
}

const roundRegion = ({ x, y, width, height }: CropRegion): CropRegion => ({
  x: Math.round(x),
  y: Math.round(y),
  width: Math.round(width),
  height: Math.round(height),
});

/**
 * The fallback avoids a division by zero. With both sides 0, largestRegion returns the same values
 * as WHOLE.
 */
const percentOf = (value: number, total: number, fallback: number): number =>
  total === 0 ? fallback : (100 * value) / total;
