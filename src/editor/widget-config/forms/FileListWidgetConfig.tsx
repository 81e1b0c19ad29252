/*
 * Collects files for a download list, by upload or from existing media, and lets the editor name,
 * describe, date and sort them. A chosen medium passes through the upload hook to a function that
 * waits for it and appends a row. That wait is registered with the surrounding form as work in
 * progress. A failed upload becomes a row too, carrying the key of its message, so the list itself
 * reports errors and the upload box shows none.
 */
import { useFieldArray } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { FileTypeIcon } from '@/media/icons/FileTypeIcon';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import { useMediaUpload } from '@/media/upload/useMediaUpload';
import { describeUploadError } from '@/media/uploadErrors';
import type { MediaEntry } from '@/media/values';
import type { FileHandle } from '@/native/files';
import { formatDisplayDate } from '@/pages/blocks/markup/fileDates';
import { ConfigSection, useFormWork } from '../ConfigForm';
import { FormErrorMessage, InlineTextField } from '../fields';
import { ErrorText } from '../frame';
import type { FieldRules } from '../rules';
import { SortableList, SortableRow } from '../SortableList';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';
import { type FileItem, isDate, newFileItem } from './fileItems';

export interface FileListForm extends CommonConfig {
  files: FileItem[];
}

const TEXTS = 'widgets.config';
const INVALID_DATE = `${TEXTS}.file-item.date.invalid`;
const RULES: FieldRules<FileListForm> = {
  files: {
    emptyMessage: `${TEXTS}.file-list.errors.min-items`,
    items: {
      name: { label: `${TEXTS}.file-item.name` },
      date: {
        label: `${TEXTS}.file-item.date`,
        // A test answers with the key of a message, or with undefined when the text is accepted.
        test: (text) => (isDate(text) ? undefined : INVALID_DATE),
      },
      type: { label: `${TEXTS}.file-item.type` },
      url: { emptyMessage: `${TEXTS}.file-item.url.missing` },
    },
  },
};

/** Configures a list of files to download. */
export function FileListWidgetConfig(props: WidgetConfigProps<FileListForm>) {
  const texts = useTexts();
  const form = useWidgetForm<FileListForm>({ files: [], ...props.initialValues }, RULES);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.file-list.heading`)} name="file-list" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.file-list.files.label`)}>
        <FilesField />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * Has to be rendered inside WidgetForm, because the field array is given no control and takes the
 * form from context.
 */
function FilesField() {
  const addWork = useFormWork();
  // The items have an id of their own. The library would by default write its generated key to
  // 'id' and hide theirs, so that key is stored under 'key' instead.
  const { fields, append, remove, move } = useFieldArray<FileListForm, 'files', 'key'>({
    name: 'files',
    keyName: 'key',
  });
  // Accepts a finished entry or a promise, as await takes both. A failure to load the medium is
  // handled inside: with a file it adds an error row, unless the upload was cancelled, and without
  // a file there is no name to show, so nothing is added.
  const receive = async (media: MediaEntry | Promise<MediaEntry>, file?: FileHandle) => {
    try {
      const { fileName, created, original } = await media;
      // Uploads may finish while somebody types in another row; append would otherwise move the
      // focus to the new one.
      append({ ...newFileItem(fileName, created), url: original.url }, { shouldFocus: false });
    } catch (error) {
      // Who has cancelled an upload wants no row for it.
      if (!file || (error as Error).name === 'AbortError') return;
      // The row stores a text key, not the text; FileItemFields translates it when drawing.
      const isMalware = describeUploadError(error) === 'malware';
      const uploadError = isMalware ? 'media-upload-component.malware' : `${TEXTS}.file-item.upload-error`;
      append({ ...newFileItem(file.fileName() ?? '', new Date()), uploadError }, { shouldFocus: false });
    }
  };
  // Each file has its own call of receive, so several can be pending at once and rows appear in
  // the order in which they finish.
  const upload = useMediaUpload({ onUploadMedia: (media, file) => addWork(receive(media, file)) });
  // Rows are keyed by the item's id, so they keep their identity when moved, while the field path
  // follows the index: the first row writes to files.0 and has position 1.
  return (
    <>
      <UploadBox>
        <MediaUploadComponent
          {...upload}
          // Rows of the list tell what did not arrive.
          isError={false}
          isMalware={false}
          retryUpload={undefined}
          myFilesRenderEnvironment="widget file-list"
        />
      </UploadBox>
      <FormErrorMessage name="files" />
      <Files items={fields} onMove={move}>
        {fields.map((file, index) => (
          <FileRow
            key={file.id}
            id={file.id}
            position={index + 1}
            onRemove={() => remove(index)}
            className="ui-commons__file-list-widget-config__file-item"
          >
            <FileItemFields file={file} name={`files.${index}`} />
          </FileRow>
        ))}
      </Files>
    </>
  );
}

/**
 * An upload error locks the name and takes the place of both the description and the message about
 * a missing address.
 */
function FileItemFields({ file, name }: { file: FileItem; name: string }) {
  const texts = useTexts();
  const { type, uploadError } = file;
  // For files.0 and 'name' this gives the path files.0.name, with the text of file-item.name as
  // both placeholder and accessible name. The date field overrides the placeholder after the
  // spread, to show today's date as an example of the format.
  const field = (part: string) => {
    const label = texts.get(`${TEXTS}.file-item.${part}`);
    return { name: `${name}.${part}`, placeholder: label, 'aria-label': label };
  };
  return (
    <>
      <FileTypeIcon type={type} />
      <Parts>
        <Texts>
          <InlineTextField {...field('name')} disabled={Boolean(uploadError)} />
          {uploadError ? (
            <ErrorText role="alert">{texts.get(uploadError)}</ErrorText>
          ) : (
            <>
              <InlineTextField {...field('description')} />
              <FormErrorMessage name={`${name}.url`} />
            </>
          )}
          <FormErrorMessage name={`${name}.type`} />
        </Texts>
        <DateBox>
          <InlineTextField {...field('date')} placeholder={formatDisplayDate(new Date().toISOString())} />
        </DateBox>
      </Parts>
    </>
  );
}

const UploadBox = styled.div`
  height: 124px;
  margin-bottom: 8px;
`;

/**
 * Only windows wider than 600px limit the height; on narrower ones the list grows with its rows.
 */
const Files = styled(SortableList)`
  @media (min-width: 601px) {
    max-height: 250px;
  }
`;

const FileRow = styled(SortableRow)`
  align-items: center;
  margin-bottom: 14px;
  padding-bottom: 10px;

  &:not(:last-child) {
    border-bottom: 1px solid ${colors.borderSolid};
  }

  > svg {
    flex: none;
  }
`;

/** On phones the date stands below the name. */
const Parts = styled.div`
  display: flex;
  flex: 1;
  flex-wrap: wrap;
  align-items: center;
  min-width: 0;

  /* As far in as the texts of the fields. */
  ${ErrorText} {
    margin-inline-start: 6px;
  }
`;

/**
 * Together with the 104px of DateBox this asks for 264px; when Parts is narrower, the date wraps
 * to the next line.
 */
const Texts = styled.div`
  flex: 1 1 160px;
  min-width: 0;
`;

const DateBox = styled.div`
  flex: 0 0 104px;
  color: ${colors.textTertiary};
`;
