/*
 * Building blocks that the media views share: the states of an upload, the toolbar, the settings
 * with their text fields, and the thumbnail. A view wraps its picture in UploadState, which shows
 * progress or an error in its place. The toolbar carries the settings with it, and the fields
 * there write straight into the node's attributes. Apart from a thumbnail that fails to load, the
 * parts here hold no state of their own and draw what they are given.
 */
import type { NodeViewProps } from '@tiptap/react';
import { type ReactNode, useState } from 'react';
import {
  Button,
  EditIcon,
  LoadingSpinner,
  Popover,
  ProgressSpinner,
  Tabs,
  TextArea,
  WarningIcon,
} from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { SettingsPopover } from '../../frames/SettingsPopover';
import {
  DeleteToolButton,
  keepSelection,
  ToolbarDivider,
  ToolbarItemButton,
  ToolbarWrapper,
} from '../../frames/tools';
import { useFieldText } from '../../frames/useFieldText';
import { designerText } from '../../texts';
import { splitFileName } from './medium';
import type { BlockUploadStatus } from './uploads';

/** A ring that fills; only the large one writes the figure inside. */
export const BlockProgressSpinner = ({ progress = 0, isSmall }: { progress?: number; isSmall?: boolean }) => (
  <ProgressSpinner
    progress={Math.round(progress)}
    size={isSmall ? 24 : 48}
    aria-label={designerText('a11y.progress-spinner.screen-reader.loading', {
      progress: Math.round(progress),
    })}
  />
);

export const MediaLoadingPlaceholder = ({ a11yDescription }: { a11yDescription: string }) => (
  <div className="designer-medium-box">
    <LoadingSpinner a11yDescription={a11yDescription} />
  </div>
);

interface UploadStateProps {
  uploadStatus: BlockUploadStatus;
  /**
   * Read out while the upload runs without a known progress; the ring has a text of its own.
   */
  a11yDescription: string;
  onDismiss: () => void;
  /** What stands there as soon as the file does. */
  children: ReactNode;
}

/** A picture or film, or how far its upload is. */
export function UploadState({ uploadStatus, a11yDescription, onDismiss, children }: UploadStateProps) {
  const { status, progress } = uploadStatus;
  // The order matters: an error hides the content, and every status other than "loading" shows it,
  // "idle" included, so a block whose file was stored long ago appears at once.
  if (status === 'error') return <UploadErrorPanel onDismiss={onDismiss} />;
  if (status !== 'loading') return children;
  // Compared with undefined because 0 is a real progress and has to show the ring at its start.
  if (progress === undefined) return <MediaLoadingPlaceholder a11yDescription={a11yDescription} />;
  return (
    <div className="designer-medium-box">
      <BlockProgressSpinner progress={progress} />
    </div>
  );
}

/**
 * The alert role makes screen readers announce the failure when the panel appears, without moving
 * the focus.
 */
const UploadErrorPanel = ({ onDismiss }: { onDismiss: () => void }) => (
  <div className="designer-medium-box designer-medium-box--failed">
    <WarningIcon />
    <p role="alert">{designerText('extensions.media.error.upload')}</p>
    <span ref={keepSelection}>
      <Button type="button" variant="secondary" onClick={onDismiss}>
        {designerText('extensions.media.error.dismiss')}
      </Button>
    </span>
  </div>
);

interface MediaToolbarProps {
  /** A text key. */
  editButtonTitle: string;
  /**
   * Called as a function and not used as a component. Callers pass a new function with each
   * render, and as a component type it would mount the fields anew and lose the focus while
   * somebody writes.
   */
  renderSettings: () => ReactNode;
  onDelete: () => void;
  /** The block's own buttons. */
  children?: ReactNode;
}

/** The tools of a selected picture or film. */
export const MediaToolbar = (props: MediaToolbarProps) => (
  <ToolbarWrapper data-testid="media-toolbar" aria-label={designerText(props.editButtonTitle)}>
    <Popover.Trigger>
      <ToolbarItemButton icon={<EditIcon />} title={props.editButtonTitle} />
    </Popover.Trigger>
    {props.children}
    <ToolbarDivider />
    <DeleteToolButton onClick={props.onDelete} />
    {props.renderSettings()}
  </ToolbarWrapper>
);

interface MediaSettingsProps {
  'data-testid': string;
  /**
   * The full name with its extension, which is split for display.
   */
  fileName: string;
  hasBadge?: boolean;
  /** The picture or film itself. */
  preview: ReactNode;
  /** The fields. */
  children: ReactNode;
}

/** What opens beside the tools: the file, and the texts that go with it. */
export function MediaSettings({ fileName, hasBadge, preview, children, ...rest }: MediaSettingsProps) {
  // "report.final.pdf" gives the caption "report.final" and the badge "PDF". As long as no name is
  // known the caption is left out.
  const { name, extension } = splitFileName(fileName);
  return (
    <SettingsPopover className="designer-medium-settings" {...rest}>
      <Tabs.Root defaultValue="content">
        <Tabs.List>
          <Tabs.Trigger value="content">
            {designerText('extensions.media.settings.tabs.content')}
          </Tabs.Trigger>
        </Tabs.List>
        <Tabs.Content value="content">
          <figure className="designer-file-preview">
            <div className="designer-file-preview__picture">
              {preview}
              {hasBadge && <FileBadge extension={extension} />}
            </div>
            {name && <figcaption>{name}</figcaption>}
          </figure>
          {children}
        </Tabs.Content>
      </Tabs.Root>
    </SettingsPopover>
  );
}

/**
 * Needs getPos beside the node, because the node itself does not know where it stands in the
 * document.
 */
interface MediumTextProps extends Pick<NodeViewProps, 'editor' | 'node' | 'getPos'> {
  name: 'caption' | 'altText';
  limit?: number;
}

/** A text that goes with a picture or film. Each letter counts at once. */
export function MediumText({ editor, node, getPos, name, limit }: MediumTextProps) {
  // The key comes from the node's name and the field, for example
  // "extensions.image.altText.label". A further field or kind needs its label, placeholder and
  // description among the texts.
  const texts = `extensions.${node.type.name}.${name}`;
  // An attribute that was never set is null, and the field needs a string. The position is asked
  // for at each change, so the text reaches the block even after something was inserted in front
  // of it.
  const { value, onChange } = useFieldText(node.attrs[name] ?? '', (text) =>
    setNodeAttributes(editor, getPos(), { [name]: text }),
  );
  return (
    <TextArea
      rows={4}
      label={designerText(`${texts}.label`)}
      placeholder={designerText(`${texts}.placeholder`)}
      description={designerText(`${texts}.description`)}
      limit={limit}
      value={value}
      handleValueChange={onChange}
    />
  );
}

/**
 * The hidden words tell a screen reader what the bare letters, such as "PDF", mean.
 */
export const FileBadge = ({ extension }: { extension: string }) => (
  <span className="designer-file-badge">
    <span className="a11y-description">file extension</span> {extension}
  </span>
);

interface ThumbnailProps {
  url: string | undefined;
  altText: string;
  fallback: ReactNode;
}

/** The picture of a file, or an icon when there is none. */
export function Thumbnail({ url, altText, fallback }: ThumbnailProps) {
  // An address can exist although its picture does not load. The error event then switches to the
  // fallback, so no broken image is left standing.
  const [isMissing, setMissing] = useState(false);
  if (!url || isMissing) return fallback;
  return <img src={url} alt={altText} draggable="false" onError={() => setMissing(true)} />;
}
