/*
 * Edits a banner's picture, its cut, the point kept in view on phones and the colour laid over it.
 * Whether there is a picture address decides the view: without one the upload box appears, with
 * one the slider and its buttons. Upload and crop dialog both write to the form state, and the
 * watched values feed the preview. The full picture's address stays untouched by cropping, which
 * changes only the crop data.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { BinIcon, CropIcon } from '@/design/system';
import { MediaContextMenuStyles } from '@/media/upload/contextMenu';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import { ColorPickerField } from '../ColorField';
import { ConfigSection } from '../ConfigForm';
import { ConfigHint, ConfigInputOption } from '../ConfigInputOption';
import { FormErrorMessage } from '../fields';
import { useCropDialog } from '../pictures/CropDialog';
import { type CropInfo, previewOf } from '../pictures/crop';
import { ImageSliderField } from '../pictures/ImageSlider';
import { usePictureUpload } from '../pictures/usePictureUpload';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface HeroImageForm extends CommonConfig {
  /** The whole picture; what shows of it is cut out. */
  fileUrl?: string | null;
  /**
   * Belongs to the picture in fileUrl and has to be replaced along with it.
   */
  cropInfo?: CropInfo | null;
  /** The point that stays in view on phones, from the left edge of what shows. */
  mobileZonePercentage: number;
  overlayColor?: string;
}

const TEXTS = 'widgets.config.hero-image';
const CLASS = 'ui-commons__hero-image-widget-config';
/**
 * Shared by the upload and the crop dialog, so that a first cut and a later one have the same
 * proportions.
 */
const RATIO = 3;
/**
 * The zone is checked only when there is a picture, since its slider is not shown without one.
 */
const RULES: FieldRules<HeroImageForm> = {
  fileUrl: { emptyMessage: `${TEXTS}.image.error` },
  mobileZonePercentage: { label: `${TEXTS}.mobile-zone`, applies: ({ fileUrl }) => Boolean(fileUrl) },
};

/** Configures a banner: its picture, what shows of it, and the colour over it. */
export function HeroImageWidgetConfig(props: WidgetConfigProps<HeroImageForm>) {
  const texts = useTexts();
  // A new banner keeps its middle in view.
  const form = useWidgetForm<HeroImageForm>({ mobileZonePercentage: 50, ...props.initialValues }, RULES);
  const { fileUrl, cropInfo, overlayColor } = form.watch();
  // The crop is set before the address, so the new picture is never previewed with the cut of an
  // earlier one. Validating along with the address removes the message about a missing picture as
  // soon as one arrives.
  const upload = usePictureUpload(RATIO, ({ url, cropInfo: crop }) => {
    form.setValue('cropInfo', crop);
    form.setValue('fileUrl', url, { shouldValidate: true });
  });
  // Starts from the whole picture and the current cut, so an editor can widen the cut again later.
  const { startCrop, cropDialog } = useCropDialog({
    imageUrl: fileUrl,
    cropInfo,
    ratio: RATIO,
    onSave: (crop) => form.setValue('cropInfo', crop),
  });
  const sizeHint = texts.get(`${TEXTS}.image.size.hint`);
  const zone = `${TEXTS}.mobile-zone`;
  // Deleting sets only the address to null, which brings back the upload box; the old crop data
  // remains until the next upload overwrites it. The buttons are of type button because they would
  // otherwise submit a surrounding form.
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="hero-image" form={form}>
      <ConfigSection
        title={
          <>
            {texts.get(`${TEXTS}.image`)}
            <ConfigHint content={sizeHint} ariaLabel={sizeHint} />
          </>
        }
      >
        {fileUrl ? (
          <ConfigInputOption
            wrapContent
            label={texts.get(zone)}
            hint={{ content: texts.get(`${zone}.label`), ariaLabel: texts.get(`${zone}.aria-label`) }}
          >
            <ImageSliderWrapper className={`${CLASS}__image-slider-wrapper`}>
              <ImageSliderField
                name="mobileZonePercentage"
                imageUrl={previewOf(fileUrl, cropInfo)}
                overlayColor={overlayColor}
              />
              <ImageActions className={`${CLASS}__image-actions`}>
                <MediaContextMenuStyles.Button
                  type="button"
                  aria-label={texts.get('media-upload-component.edit')}
                  onClick={startCrop}
                >
                  <CropIcon />
                </MediaContextMenuStyles.Button>
                <MediaContextMenuStyles.Button
                  type="button"
                  aria-label={texts.get('media-upload-component.delete')}
                  onClick={() => form.setValue('fileUrl', null)}
                >
                  <BinIcon />
                </MediaContextMenuStyles.Button>
              </ImageActions>
            </ImageSliderWrapper>
          </ConfigInputOption>
        ) : (
          <FileUploadWrapper>
            <MediaUploadComponent {...upload} myFilesRenderEnvironment="widget hero-image" />
            <FormErrorMessage name="fileUrl" />
          </FileUploadWrapper>
        )}
        <ConfigInputOption label={texts.get(`${TEXTS}.color-overlay`)}>
          <ColorPickerField name="overlayColor" />
        </ConfigInputOption>
      </ConfigSection>
      {cropDialog}
    </WidgetForm>
  );
}

/**
 * The height applies to the upload box by its position as first child; the error message below it
 * keeps its own.
 */
const FileUploadWrapper = styled.div`
  margin-bottom: 20px;

  > :first-child {
    height: 155px;
  }
`;

const ImageSliderWrapper = styled.div`
  position: relative;
`;

/**
 * Placed against ImageSliderWrapper, which is positioned for this purpose. The inline inset
 * follows the writing direction, so the buttons move to the left corner in right-to-left
 * languages.
 */
const ImageActions = styled.div`
  position: absolute;
  inset-block-start: 8px;
  inset-inline-end: 8px;
  display: flex;
`;
