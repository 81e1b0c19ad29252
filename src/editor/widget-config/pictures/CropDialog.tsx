/*
 * Lets people choose which part of a picture shows, in a dialog that the calling form renders. The
 * hook first settles the crop to begin with, either the stored one or one derived from the
 * picture's size, and opening the dialog means setting that value. Inside, the cropper reports
 * each finished change to the dialog, which holds it until it is confirmed. Only then does the
 * crop reach the form; cancelling drops it.
 */
import { useState } from 'react';
import Cropper from 'react-easy-crop';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { mediaAddress } from '@/core/ui/picture-elements';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { IconGhostButton, PlusIcon } from '@/design/system';
import { accent, BaseActionButton, BaseConfigFooter, BaseConfigWrapper } from '../frame';
import { type CropInfo, getCropInfo, isCropInfo, loadSize } from './crop';

interface Cropping {
  imageUrl?: string | null;
  /** What shows of the picture so far. */
  cropInfo?: CropInfo | null;
  /**
   * Width divided by height, as the cropper takes it for its aspect.
   */
  ratio: number;
  onSave: (crop: CropInfo) => void;
}

/** Lets people cut a picture of a form, which shows `cropDialog`. */
export function useCropDialog({ cropInfo, ratio, onSave, ...picture }: Cropping) {
  const imageUrl = mediaAddress(picture.imageUrl);
  /** What the dialog begins with, while it is open. */
  const [start, setStart] = useState<CropInfo>();
  // A usable stored crop opens the dialog at once. Otherwise the picture has to be loaded for its
  // size first, so the dialog appears with a delay, and not at all if loading fails.
  const startCrop = async (url: string) =>
    setStart(isCropInfo(cropInfo) ? cropInfo : getCropInfo(await loadSize(url), ratio));
  return {
    // Does nothing without a picture. A failure is passed to the browser's global error reporting,
    // since the caller gets no promise to wait for.
    startCrop: () => imageUrl && void startCrop(imageUrl).catch(reportError),
    cropDialog: imageUrl && start && (
      <CropDialog {...{ imageUrl, ratio, onSave }} cropInfo={start} onClosed={() => setStart(undefined)} />
    ),
  };
}

interface CropDialogProps {
  imageUrl: string;
  cropInfo: CropInfo;
  ratio: number;
  onSave: (crop: CropInfo) => void;
  /** It has faded. */
  onClosed: () => void;
}

const TEXTS = 'widgets.config.common';

/** Chooses the part of a picture that shows. */
function CropDialog({ imageUrl, cropInfo, ratio, onSave, onClosed }: CropDialogProps) {
  const texts = useTexts();
  // The address contains the current time, so it is made once and kept. Making it in every render
  // would load the picture again each time.
  const [address] = useState(() => freshAddress(imageUrl));
  // Stays undefined until the cropper reports usable numbers. A report within one pixel of the
  // starting crop on all four sides is replaced by that crop: with x at 10.4 and a report of 10,
  // the 10.4 is kept. Opening and confirming therefore changes nothing.
  const [area, setArea] = useState<CropInfo>();
  return (
    <ModalContainer
      aria-label={texts.get('CropView.title')}
      onAfterClose={onClosed}
      render={(close) => (
        <Panel>
          <ZoomableCropper
            imageUrl={address}
            cropInfo={cropInfo}
            ratio={ratio}
            // What leaves, or has no size yet, has no numbers.
            onCrop={(next) => isCropInfo(next) && setArea(isNearly(next, cropInfo) ? cropInfo : next)}
          />
          <BaseConfigFooter>
            <BaseActionButton type="button" onClick={close}>
              {texts.get(`${TEXTS}.cancel-button`)}
            </BaseActionButton>
            <BaseActionButton
              type="button"
              $primary
              onClick={() => {
                // Before the cropper has reported, for example when the picture failed to load,
                // the button has no effect and the dialog stays open.
                if (!area) return;
                onSave(area);
                close();
              }}
            >
              {texts.get(`${TEXTS}.ok-button`)}
            </BaseActionButton>
          </BaseConfigFooter>
        </Panel>
      )}
    />
  );
}

/** The picture may have been exchanged at its address since the browser has kept it. */
function freshAddress(imageUrl: string): string {
  // The base lets relative addresses work too. Setting the parameter replaces an existing one of
  // the same name and leaves the rest of the query alone.
  const address = new URL(imageUrl, location.href);
  address.searchParams.set('t', String(Date.now()));
  return address.href;
}

/** The cropper answers in whole pixels: what was not moved keeps its fractions. */
const isNearly = (one: CropInfo, other: CropInfo): boolean =>
  (['x', 'y', 'width', 'height'] as const).every((side) => Math.abs(one[side] - other[side]) <= 1);

interface ZoomableCropperProps extends Pick<CropDialogProps, 'imageUrl' | 'cropInfo' | 'ratio'> {
  onCrop: (area: CropInfo) => void;
}

/**
 * These limits hold for the cropper, the slider and the buttons alike.
 */
const [LEAST_ZOOM, MOST_ZOOM] = [1, 3];
const ZOOM_SPEED = 0.2;

function ZoomableCropper({ imageUrl, cropInfo, ratio, onCrop }: ZoomableCropperProps) {
  const texts = useTexts();
  const [crop, setCrop] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(LEAST_ZOOM);
  const [hasFailed, setFailed] = useState(false);
  // The buttons step by 0.4, twice the step of the slider, and the result is kept within the
  // limits: 2.8 + 0.4 gives 3, not 3.2.
  const zoomBy = (step: number) => setZoom(Math.min(Math.max(zoom + step, LEAST_ZOOM), MOST_ZOOM));
  // The message takes the place of the cropper and its controls, while the buttons of the dialog
  // remain, so it can still be closed.
  if (hasFailed) return <Failure role="alert">{texts.get('media.viewer.error')}</Failure>;
  return (
    <>
      <CropArea>
        <Cropper
          image={imageUrl}
          aspect={ratio}
          showGrid={false}
          crop={crop}
          zoom={zoom}
          minZoom={LEAST_ZOOM}
          maxZoom={MOST_ZOOM}
          zoomSpeed={ZOOM_SPEED}
          initialCroppedAreaPixels={cropInfo}
          mediaProps={{ onError: () => setFailed(true) }}
          cropperProps={{ 'aria-label': texts.get('Cropbox.selection') }}
          onCropChange={setCrop}
          onZoomChange={setZoom}
          onCropComplete={(_, pixels) => onCrop(pixels)}
        />
      </CropArea>
      <ZoomControls>
        <IconGhostButton
          type="button"
          variant="secondary"
          icon={<Minus aria-hidden="true" />}
          title={texts.get('widgets.config.crop.zoom-out')}
          onClick={() => zoomBy(-2 * ZOOM_SPEED)}
        />
        <input
          type="range"
          aria-label={texts.get('CropView.zoom')}
          min={LEAST_ZOOM}
          max={MOST_ZOOM}
          step={ZOOM_SPEED}
          value={zoom}
          onChange={({ target }) => setZoom(Number(target.value))}
        />
        <IconGhostButton
          type="button"
          variant="secondary"
          icon={<PlusIcon />}
          title={texts.get('widgets.config.crop.zoom-in')}
          onClick={() => zoomBy(2 * ZOOM_SPEED)}
        />
      </ZoomControls>
    </>
  );
}

/**
 * The height never falls below 260px: in a window 300px high, 70dvh would be just 210px. The
 * picture then takes the room that the controls and the footer leave.
 */
const Panel = styled(BaseConfigWrapper)`
  display: flex;
  flex-direction: column;
  width: 70vw;
  height: max(70dvh, 260px);

  @media (max-width: 900px) {
    width: calc(100vw - 32px);
    padding: 16px;
  }

  ${BaseConfigFooter} {
    margin-top: 12px;
  }
`;

/**
 * The cropper is positioned absolutely, so it needs this box as its frame. Without the minimum
 * height of 0, the box could refuse to shrink in a low window.
 */
const CropArea = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
  overflow: hidden;
`;

const Failure = styled.p`
  flex: 1;
  text-align: center;
`;

const ZoomControls = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: flex-end;
  margin-top: 8px;

  input {
    width: 150px;
    accent-color: ${accent};
    touch-action: none;
  }
`;

/**
 * A plain bar in the colour of the button's text, so it follows the states of the button.
 */
const Minus = styled.span`
  width: 14px;
  height: 2px;
  border-radius: 1px;
  background: currentColor;
`;
