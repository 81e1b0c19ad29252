/*
 * Edits a sortable list of panels, each with a picture, a title and a link. The outer form owns
 * the list, and each row binds its fields to paths made from its index. A new picture comes
 * through the upload hook and an adjusted cut through the crop dialog; both write into the same
 * form values, which the row watches to draw its thumbnail.
 */
import { useFormContext, useWatch } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import { ConfigSection } from '../ConfigForm';
import { ConfigHint } from '../ConfigInputOption';
import { TextInputField } from '../fields';
import { useCropDialog } from '../pictures/CropDialog';
import { type CropInfo, previewOf } from '../pictures/crop';
import { usePictureUpload } from '../pictures/usePictureUpload';
import type { FieldRules } from '../rules';
import { newItem, SortableListField } from '../SortableListField';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface PortfolioPanelItem {
  id: string;
  title?: string;
  url?: string | null;
  /** The whole picture; what shows of it is cut out. */
  imageUrl?: string | null;
  cropInfo?: CropInfo | null;
  /** Markup, which is written in the text itself. */
  description?: string;
}

export interface PortfolioForm extends CommonConfig {
  panels: PortfolioPanelItem[];
}

const TEXTS = 'widgets.config.portfolio';
/**
 * Shared by upload and crop dialog, so that an automatic cut and one made by hand have the same
 * shape. At a width of 160 the cut is 160 / (16 / 9) = 90 high.
 */
const RATIO = 16 / 9;
const RULES: FieldRules<PortfolioForm> = {
  panels: {
    emptyMessage: `${TEXTS}.errors.min-panels`,
    items: { title: { label: `${TEXTS}.panel-title.placeholder` } },
  },
};

/** Configures panels with a picture, a title and a link. */
export function PortfolioWidgetConfig(props: WidgetConfigProps<PortfolioForm>) {
  const texts = useTexts();
  // Starts with one new panel if no list is given. A given list replaces it as a whole, so an
  // empty one stays empty.
  const form = useWidgetForm<PortfolioForm>({ panels: [newItem()], ...props.initialValues }, RULES);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="portfolio" width={650} form={form}>
      <ConfigSection
        title={
          <>
            {texts.get(`${TEXTS}.items`)}
            <ConfigHint
              content={texts.get(`${TEXTS}.items.hint.label`)}
              ariaLabel={texts.get(`${TEXTS}.items.hint.aria-label`)}
            />
          </>
        }
      >
        <SortableListField
          name="panels"
          addItemLabel={texts.get(`${TEXTS}.items.add-item`)}
          renderItem={(_, index) => <PortfolioPanelFields index={index} />}
        />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * The path is made anew from the index at each render, so once a row has moved, its fields and
 * setters refer to the new position.
 */
function PortfolioPanelFields({ index }: { index: number }) {
  const texts = useTexts();
  const name = `panels.${index}` as const;
  const { setValue } = useFormContext<PortfolioForm>();
  // Both values are needed here: the thumbnail is derived from the address and the cut together,
  // and the dialog starts from the same pair.
  const [imageUrl, cropInfo] = useWatch<
    PortfolioForm,
    [`${typeof name}.imageUrl`, `${typeof name}.cropInfo`]
  >({
    name: [`${name}.imageUrl`, `${name}.cropInfo`],
  });
  // Address and cut change together, because a cut is measured on one picture and would be wrong
  // for another. Deleting passes null for both.
  const setPicture = (url: string | null, crop: CropInfo | null) => {
    setValue(`${name}.cropInfo`, crop);
    setValue(`${name}.imageUrl`, url);
  };
  const upload = usePictureUpload(RATIO, ({ url, cropInfo: crop }) => setPicture(url, crop));
  const { startCrop, cropDialog } = useCropDialog({
    imageUrl,
    cropInfo,
    ratio: RATIO,
    // Writes the cut alone. The address still points to the whole picture, so the cut can be
    // changed again later.
    onSave: (crop) => setValue(`${name}.cropInfo`, crop),
  });
  const title = texts.get(`${TEXTS}.panel-title.placeholder`);
  const link = texts.get(`${TEXTS}.url.placeholder`);
  return (
    <Panel>
      <UploadBox>
        <MediaUploadComponent
          {...upload}
          myFilesRenderEnvironment="widget portfolio"
          thumbnailUrl={imageUrl ? previewOf(imageUrl, cropInfo) : undefined}
          onDelete={() => setPicture(null, null)}
          onEdit={startCrop}
        />
      </UploadBox>
      <Fields>
        <TextInputField name={`${name}.title`} aria-label={title} placeholder={title} />
        <TextInputField name={`${name}.url`} aria-label={link} placeholder={link} />
      </Fields>
      {cropDialog}
    </Panel>
  );
}

const Panel = styled.div`
  display: flex;
  flex: 1;
  flex-wrap: wrap;
  gap: 8px 16px;
  min-width: 0;
`;

const UploadBox = styled.div`
  flex: 0 1 204px;
  height: 124px;
`;

const Fields = styled.div`
  display: flex;
  flex: 1 1 180px;
  flex-direction: column;
  gap: 4px;
  min-width: 0;
`;
