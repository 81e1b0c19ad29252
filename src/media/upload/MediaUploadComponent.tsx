/*
 * Renders a media field that is filled, uploading, failed or empty, with the sources from which it
 * can be filled. Upload state and callbacks come in as props; the component itself keeps only
 * which source dialog is open, and what is chosen there goes to `insertFromMyFiles`. Opening the
 * library suspends the focus trap and closing it resumes the trap, so the two have to stay paired.
 */
import { type Ref, useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { onDemand } from '@/core/react/onDemand';
import { formatBytes, getMaxFileUploadSize } from '@/core/util/bytes';
import { useLatest } from '@/design/shared/hooks';
import {
  designTokens,
  FileUpload,
  FolderIcon,
  GhostButton,
  IconButton,
  LinkIcon,
  LoadingSpinner,
  RefreshIcon,
  UploadIcon,
} from '@/design/system';
import type { FileRestrictions } from '../files';
import { MyFilesTrackingEvent, mediaLibraryApi } from '../MediaLibraryApi';
import { CircleIcon, MediaUploadPreview, type MediaUploadPreviewProps } from './MediaUploadPreview';
import { SourceMenu } from './SourceMenu';
import { UploadProgressCircle } from './UploadProgressCircle';
import { useKeptFocus } from './useKeptFocus';
import type { MediaUploadState } from './useMediaUpload';
import { useMyFiles } from './useMyFiles';

/**
 * The import sits in a function, so the dialog's module is not loaded along with this one.
 */
const Ms365StreamVideoDialog = onDemand(
  async () => (await import('../ms365/Ms365StreamVideoDialog')).Ms365StreamVideoDialog,
);

const TEXTS = 'media-upload-component';

/**
 * An owner has to give these three; the rest of the upload state is optional, so a field can do
 * without progress, problems or retry.
 */
type Callback = 'uploadFromComputer' | 'insertFromMyFiles' | 'handleDrop';

interface MediaUploadComponentProps
  extends Pick<MediaUploadState, Callback>,
    Partial<Omit<MediaUploadState, Callback>>,
    MediaUploadPreviewProps {
  fileRestrictions?: FileRestrictions;
  /** Offers films of other services. */
  openExternalVideoDialog?: () => void;
  showMS365button?: boolean;
  ref?: Ref<HTMLDivElement>;
}

/**
 * The control with which editors put a picture or a film into a field. It shows what `useMediaUpload` knows; the
 * owner hands over the preview once the field has its medium.
 */
export function MediaUploadComponent(props: MediaUploadComponentProps) {
  const { thumbnailUrl, isUploading = false, fileRestrictions, insertFromMyFiles } = props;
  // `isVideoThumnail` alone fills the field too, even without a thumbnail address.
  const isFilled = Boolean(thumbnailUrl || props.isVideoThumnail);
  // Held in a ref, so that a new callback from the owner does not run the effect below again.
  const dismissProblems = useLatest(props.dismissProblems);
  // Once a medium is there, problems of earlier tries are dismissed. The address is a dependency
  // of its own because one picture can replace another while the field stays filled. A problem
  // that comes up later, with the same medium in place, does not run this, so its notice stays
  // visible.
  useEffect(() => {
    if (thumbnailUrl || isFilled) dismissProblems.current?.();
  }, [thumbnailUrl, isFilled, dismissProblems]);
  // A single value, so the library and the film dialog are never open together.
  const [opened, setOpened] = useState<'library' | 'ms365'>();
  const MyFilesOverlay = useMyFiles();
  const problem = useProblemText(props);
  // The order decides: a filled field stays 'hasImage' during an upload and after a failed one. If
  // replacing a picture fails, for example, the variant is not 'error', and the problem appears as
  // a notice over the preview.
  const variant = isFilled ? 'hasImage' : isUploading ? 'loading' : problem ? 'error' : 'default';
  // A filled field keeps its variant when an upload starts, although its content is swapped for
  // the progress display. Adding `isUploading` makes the key change in that case too.
  const { focusHandlers, regainFocus } = useKeptFocus(`${variant} ${isUploading}`);

  const openLibrary = () => {
    const { myFilesRenderEnvironment: renderEnvironment } = props;
    mediaLibraryApi.track(MyFilesTrackingEvent.MyFilesOpened, renderEnvironment ? { renderEnvironment } : {});
    // The field may stand in an older dialog, which holds the focus.
    FocusMgr.suspendTrap();
    setOpened('library');
  };
  const closeLibrary = () => {
    setOpened(undefined);
    // Deferred to a later task, so that closing can take effect first. The trap is resumed before
    // the focus goes back to the field.
    setTimeout(() => {
      FocusMgr.resumeTrap();
      regainFocus();
    });
  };
  // Each source has an entry whether or not it can be used; an undefined `choose` marks one that
  // cannot. That holds for the library while there is no overlay, for the stream without its prop
  // and flag, and for embedding if the owner gives no dialog or the opt-out flag is set.
  const sources = [
    {
      key: `${TEXTS}.menu-item.${App.isMobile ? 'from-device' : 'from-computer'}`,
      icon: <UploadIcon />,
      choose: props.uploadFromComputer,
    },
    { key: `${TEXTS}.menu-item.file-manager`, icon: <FolderIcon />, choose: MyFilesOverlay && openLibrary },
    {
      key: `${TEXTS}.menu-item.from-stream`,
      icon: <FolderIcon />,
      choose: offersMs365(props) ? () => setOpened('ms365') : undefined,
    },
    {
      key: `${TEXTS}.menu-item.embed`,
      icon: <LinkIcon />,
      choose: FlagMgr.has('EXTERNAL_VIDEO_EMBEDDING_OPT_OUT') ? undefined : props.openExternalVideoDialog,
    },
  ];

  // Unlike the variant, the content looks at the upload first: while a picture is being replaced,
  // progress is shown instead of the preview.
  return (
    <Frame ref={props.ref} data-testid="file-upload" {...focusHandlers}>
      <FileUpload variant={variant} disabled={isUploading} onDrop={props.handleDrop}>
        {isUploading ? (
          <Progress {...props} />
        ) : isFilled ? (
          <>
            <MediaUploadPreview {...props} />
            {problem && (
              <Notice role="alert">
                {problem}
                <RetryButton retry={props.retryUpload} />
              </Notice>
            )}
          </>
        ) : (
          <Invitation problem={problem} retry={props.retryUpload}>
            <SourceMenu sources={sources} />
          </Invitation>
        )}
      </FileUpload>
      {/* Beside the drop zone: what is dropped on them would otherwise fall through. */}
      {MyFilesOverlay && (
        <MyFilesOverlay
          isOpen={opened === 'library'}
          onDismiss={closeLibrary}
          insertMedia={insertFromMyFiles}
          fileRestrictions={fileRestrictions}
        />
      )}
      {opened === 'ms365' && (
        <Ms365StreamVideoDialog
          isOpen
          onCancel={() => setOpened(undefined)}
          setSelectedM365Video={(video) => insertFromMyFiles([video])}
        />
      )}
    </Frame>
  );
}

/**
 * The owner's prop and the flag are both needed; leaving out the prop is enough to withhold the
 * source.
 */
const offersMs365 = ({ showMS365button }: MediaUploadComponentProps): boolean =>
  showMS365button === true && FlagMgr.has('ENABLE_M365_STREAM_VIDEO_DROPDOWN');

/**
 * Gives one text even if several problems are set: the first match wins. The general error comes
 * last, so it shows only when no more specific cause is known.
 */
function useProblemText(props: MediaUploadComponentProps): string | undefined {
  const texts = useTexts();
  if (props.fileNotSupported) return texts.get(`${TEXTS}.unsupported-file`);
  if (props.fileTooBig) {
    // Names the limit handed in by the owner, or the general one if there is none.
    return texts.get(`${TEXTS}.file-too-big`, formatBytes(props.sizeLimit ?? getMaxFileUploadSize()));
  }
  if (props.isUnplayable) return texts.get(`${TEXTS}.unplayable`);
  if (props.isMalware) return texts.get(`${TEXTS}.malware`);
  return props.isError ? texts.get(`${TEXTS}.error`) : undefined;
}

/**
 * While the file is being processed, `progress` is ignored and a spinner shows. Cancelling is
 * offered in both phases, provided the owner passes `cancelUpload`.
 */
function Progress({ isProcessing, progress = 0, cancelUpload }: MediaUploadComponentProps) {
  const texts = useTexts();
  return (
    <>
      {isProcessing ? (
        <LoadingSpinner a11yDescription={texts.get(`${TEXTS}.spinner-label`)} />
      ) : (
        <UploadProgressCircle progress={progress} />
      )}
      {cancelUpload && (
        <GhostButton type="button" variant="secondary" onClick={cancelUpload}>
          {texts.get('cancel')}
        </GhostButton>
      )}
    </>
  );
}

function RetryButton({ retry }: { retry?: () => void }) {
  const texts = useTexts();
  // Callers can pass on an optional callback unchecked: without one there is no button.
  if (!retry) return null;
  // The button shows only an icon, so this text serves both as its title and as its accessible
  // name.
  const text = texts.get('feed.error.reload');
  const icon = <RefreshIcon />;
  return (
    <IconButton
      type="button"
      variant="secondary"
      icon={icon}
      title={text}
      aria-label={text}
      onClick={retry}
    />
  );
}

interface InvitationProps {
  problem?: string;
  retry?: () => void;
  children: React.ReactNode;
}

/** What an empty field shows. */
function Invitation({ problem, retry, children }: InvitationProps) {
  const texts = useTexts();
  // Both wrappers are rendered, and `showOnDrag` tells `FileUpload` which belongs to dragging, so
  // no drag state is kept here.
  return (
    <>
      <FileUpload.Wrapper showOnDrag={false}>
        {problem && (
          <FileUpload.Text variant="critical">
            <Problem role="alert">{problem}</Problem>
          </FileUpload.Text>
        )}
        <FileUpload.Text>
          {texts.get(`${TEXTS}.${App.isMobile ? 'textMobile' : 'textDefault'}`)}
        </FileUpload.Text>
        <Actions>
          <RetryButton retry={retry} />
          {children}
        </Actions>
      </FileUpload.Wrapper>
      <FileUpload.Wrapper showOnDrag>
        <CircleIcon data-testid="drag-indicator" />
        <FileUpload.Text variant="info">{texts.get(`${TEXTS}.dragging`)}</FileUpload.Text>
      </FileUpload.Wrapper>
    </>
  );
}

/**
 * A height in percent takes effect only if the parent's own height is definite.
 */
const Frame = styled.div`
  height: 100%;
`;

/**
 * Displayed as a block because balanced wrapping does not apply to inline elements.
 */
const Problem = styled.span`
  display: block;
  text-wrap: balance;
`;

const Actions = styled.div`
  display: flex;
  gap: 8px;
`;

/** Lies over the lower edge of the picture, which stays. */
const Notice = styled.div`
  position: absolute;
  inset: auto 0 0;
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  padding: 6px 12px;
  background: ${designTokens.color.neutralBackgroundSurface};
  color: ${designTokens.color.criticalTextVivid};
  font-weight: 500;
  font-size: 13px;
  line-height: 18px;
`;
