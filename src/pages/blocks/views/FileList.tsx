/*
 * Lists files as rows with an icon, a name, a description, a date and a download link, or shows a
 * notice when there are none. The files arrive already read from the block, and only the choice of
 * a heading is taken from its attributes here. Each row draws itself differently in the editor,
 * where texts keep their placeholders and links have no address.
 */
import { useTexts } from '@/core/adapters';
import { DownloadIcon, FileIcon } from '@/design/system/icons';
import { FileTypeIcon } from '@/media/icons/FileTypeIcon';
import { fillText } from '../../personalization';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import { formatDisplayDate } from '../markup/fileDates';
import type { FileListFile } from '../markup/fileList';

/**
 * Ends in the separator, so the name of a part is appended directly: "rows" gives
 * "ui-commons__file-list-widget__rows".
 */
const CLASS = 'ui-commons__file-list-widget__';

/** Files to download, each with what it is and when it was last changed. */
export function FileList({ block, content: files, isInEditor }: ViewProps & { content: FileListFile[] }) {
  const texts = useTexts();
  const { showHeading } = parseAttributes(block, blockAttributes['file-list-block']);
  return (
    <div className={`${CLASS}widget-wrapper`}>
      {showHeading && (
        <div className={`${CLASS}heading`}>
          <div className={`${CLASS}heading-file-icon`}>
            <FileIcon />
          </div>
          <div className={`${CLASS}heading-title-description`}>
            {texts.get('widgets.file-list.title-desc')}
          </div>
          <div className={`${CLASS}heading-date`}>{texts.get('widgets.file-list.date')}</div>
          <div className={`${CLASS}heading-download`} />
        </div>
      )}
      {files.length === 0 ? (
        <p className={`${CLASS}no-files`}>
          <bdi>{texts.get('widgets.file-list.no-files')}</bdi>
        </p>
      ) : (
        <ul className={`${CLASS}rows`}>
          {files.map((file, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a list may name the same file twice
            <FileRow key={index} file={file} isInEditor={isInEditor} />
          ))}
        </ul>
      )}
    </div>
  );
}

/**
 * Draws one file. Both links share one address, so whatever disables one disables the other.
 */
function FileRow({ file, isInEditor }: { file: FileListFile; isInEditor: boolean }) {
  const texts = useTexts();
  const { name, type, url, date } = file;
  // The editor shows the description as it was written, placeholders included. For readers a
  // missing one becomes an empty string before it is filled.
  const description = isInEditor ? file.description : fillText(file.description ?? '');
  // An anchor without href cannot be followed, which keeps a click in the editor from leaving it.
  // An empty url becomes undefined as well, because an empty href would lead to the current page.
  const address = isInEditor ? undefined : url || undefined;
  const clamp = isInEditor ? '' : 'dotdotdot-container';
  // The data attributes carry the file's own values beside what is shown: the date before
  // formatting, and the url even in the editor. For "/a.pdf" the editor's row has that url in its
  // data but no href, and its download icon is marked as disabled. A file without a url gets an
  // empty span in place of the download link.
  return (
    <li
      className={`${CLASS}file-row`}
      data-filelist-item=""
      data-filelist-type={type}
      data-filelist-url={url}
    >
      <div className={`${CLASS}file-type-icon-wrapper`}>
        <FileTypeIcon type={type} />
      </div>
      <a className={`${CLASS}name-and-description`} href={address} target="_blank" rel="noopener noreferrer">
        <span className={`${CLASS}name ${clamp}`} data-filelist-name="">
          {name}
        </span>
        <span className={`${CLASS}description ${clamp}`} data-filelist-description="">
          {description}
        </span>
      </a>
      <div className={`${CLASS}date-updated-and-download`}>
        <div className={`${CLASS}date-updated`} data-filelist-date={date}>
          <bdi>{formatDisplayDate(date)}</bdi>
        </div>
        {url ? (
          <a
            className={`${CLASS}download`}
            href={address}
            download
            aria-disabled={isInEditor || undefined}
            aria-label={texts.get('widgets.file-list.download', name)}
          >
            <DownloadIcon />
          </a>
        ) : (
          <span className={`${CLASS}download`} />
        )}
      </div>
    </li>
  );
}
