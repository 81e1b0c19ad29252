/*
 * Provides a drop zone for files and the parts that go inside it. The zone gets its drag state
 * from `useDropzone`, shows it in its own class name and passes it down by context, where
 * `Wrapper` uses it to switch between two sets of children. Files leave through `onDrop`; the
 * chooser is opened from outside through the ref.
 */
import { createContext, type ReactNode, type Ref, useContext, useImperativeHandle } from 'react';
import { type DropzoneOptions, useDropzone } from 'react-dropzone';
import { cssUrl } from '@/core/ui/picture-elements';
import { cx, named } from './classes';
import { BinIcon, EditIcon } from './icons';
import './moreStyles';

/**
 * Three values: `undefined` means that there is no zone above, `false` a zone at rest, `true`
 * files over it.
 */
const DraggingContext = /* @__PURE__ */ createContext<boolean | undefined>(undefined);

export interface FileUploadProps extends Pick<DropzoneOptions, 'onDrop' | 'accept' | 'disabled'> {
  variant?: 'default' | 'hasImage' | 'loading' | 'error';
  children?: ReactNode;
  /**
   * Gives a handle with this one method, not the DOM element.
   */
  ref?: Ref<{ openFileChooser(): void }>;
}

/** Takes dropped files. A press does not open the file chooser: the caller has its own button for that. */
function FileUploadZone({ onDrop, accept, disabled, variant = 'default', children, ref }: FileUploadProps) {
  const { getRootProps, getInputProps, isDragActive, open } = useDropzone({
    onDrop,
    accept,
    disabled,
    noClick: true,
    noKeyboard: true,
    // Else no word could be dragged into a field anywhere on the page.
    preventDropOnDocument: false,
  });
  // A disabled zone has nothing to open.
  useImperativeHandle(ref, () => ({ openFileChooser: () => open?.() }), [open]);
  // A drag takes over the look whatever the variant, `error` and `loading` included; the given
  // variant returns when the drag ends.
  const shownVariant = isDragActive ? 'dragging' : variant;
  return (
    <div {...getRootProps({ className: `ds-file-upload ds-file-upload--${shownVariant}` })}>
      {/* The button opens it. */}
      <input {...getInputProps({ 'aria-hidden': true })} />
      <DraggingContext value={isDragActive}>{children}</DraggingContext>
    </div>
  );
}

/** Shows its children only while files are, or are not, dragged over the zone. */
function Wrapper({ showOnDrag, children }: { showOnDrag: boolean; children?: ReactNode }) {
  const isDragging = useContext(DraggingContext);
  // Compares with `undefined` and not for falsiness, because `false` is the ordinary state of a
  // zone that nothing is dragged over.
  if (isDragging === undefined) {
    throw new Error('Child components of FileUpload cannot be rendered outside the FileUpload component!');
  }
  return isDragging === showOnDrag ? children : null;
}

interface TextProps {
  variant?: 'default' | 'critical' | 'info';
  children?: ReactNode;
}

const Text = ({ variant = 'default', children }: TextProps) => (
  <div className={cx('ds-file-upload__text', variant !== 'default' && `ds-file-upload__text--${variant}`)}>
    {children}
  </div>
);

interface PreviewProps {
  /**
   * Becomes the background of the preview; without it no background image is set and the children
   * and buttons still show.
   */
  previewUrl?: string;
  onEdit?: () => void;
  onDelete?: () => void;
  /** What the buttons are called. */
  editLabel?: string;
  deleteLabel?: string;
  additionalButtons?: ReactNode;
  children?: ReactNode;
}

const Preview = ({ previewUrl, additionalButtons, children, ...actions }: PreviewProps) => {
  // The fallback labels are plain English, so a translated page has to pass its own. A button
  // appears only if its handler is given.
  const { onEdit, editLabel = 'edit', onDelete, deleteLabel = 'delete' } = actions;
  return (
    <div className="ds-file-upload__preview" style={{ backgroundImage: previewUrl && cssUrl(previewUrl) }}>
      <div className="ds-file-upload__context-menu">
        {additionalButtons}
        {onEdit && <PreviewButton label={editLabel} icon={<EditIcon />} onClick={onEdit} />}
        {onDelete && <PreviewButton label={deleteLabel} icon={<BinIcon />} onClick={onDelete} />}
      </div>
      {children}
    </div>
  );
};

/**
 * The button holds nothing but an icon, so the label serves both as tooltip and as accessible
 * name. The explicit `type` keeps it from submitting a surrounding form.
 */
const PreviewButton = (props: { label: string; icon: ReactNode; onClick: () => void }) => (
  <button
    type="button"
    className="ds-file-upload__button"
    title={props.label}
    aria-label={props.label}
    onClick={props.onClick}
  >
    {props.icon}
  </button>
);

const Overlay = ({ children }: { children?: ReactNode }) => (
  <div className="ds-file-upload__overlay">{children}</div>
);

/**
 * Of these parts only `Wrapper` depends on the zone and throws outside it; the others read no
 * context.
 */
export const FileUpload = named('FileUpload', FileUploadZone, {
  Wrapper: named('FileUpload.Wrapper', Wrapper),
  Text: named('FileUpload.Text', Text),
  Preview: named('FileUploadPreview', Preview),
  Overlay: named('FileUploadOverlay', Overlay),
});
