import { memo } from 'react';
import { Checkbox, cx, Pill } from '@/design/system';
import { fileExtensionLabel } from '../../formats';
import { MimeTypeIcon } from '../../icons/MimeTypeIcon';
import { displayName, formatLibraryDate, isFreshItem } from './display';
import { FileItemMenu } from './FileMenu';
import { UploadCircle } from './FileTile';
import { type FilePressProps, useFilePress } from './useFilePress';

interface FileListItemProps extends FilePressProps {
  isSelected: boolean;
  lastOpeningDate: number;
}

/** A file as a line of a list. */
export const FileListItem = memo((props: FileListItemProps) => {
  const { medium, isSelected, lastOpeningDate } = props;
  const { press, menu } = useFilePress(props);
  const name = displayName(medium.fileName);
  const extension = fileExtensionLabel(medium.fileName);
  return (
    // biome-ignore lint/a11y/useSemanticElements: the whole line is the one cell of its row
    // biome-ignore lint/a11y/useFocusableInteractive: the keyboard reaches its box and its menu
    <div
      role="gridcell"
      aria-selected={isSelected}
      className={cx('my-files-line', isSelected && 'my-files-line--selected')}
      {...press}
    >
      <span className="my-files-line-name">
        <span className="my-files-line-mark">
          <MimeTypeIcon type={extension} width={20} height={20} />
          <Checkbox label={name} name={medium.id} checked={isSelected} onChange={nothing} />
        </span>
        <span dir="auto" className="my-files-title" title={name}>
          {name}
        </span>
      </span>
      <Pill variant="grey">{extension}</Pill>
      <span dir="auto" className="my-files-date">
        {formatLibraryDate(medium.updated ?? medium.created, true)}
      </span>
      <span className="my-files-line-end">
        {isFreshItem(medium.created, lastOpeningDate) && <UploadCircle />}
        <FileItemMenu menuPlacement="bottom" {...menu} />
      </span>
    </div>
  );
});

/** The press on the line chooses the file, wherever it lands. */
const nothing = () => {};
