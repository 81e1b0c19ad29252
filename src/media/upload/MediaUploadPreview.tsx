import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import {
  AnalyticsIcon,
  Badge,
  CheckCircleAltIcon,
  DotIcon,
  designTokens,
  FileUpload,
  type IconProps,
  Tooltip,
} from '@/design/system';
import { ARTICLE_POST_RENDER_ENVIRONMENT, PICTURE_POST_RENDER_ENVIRONMENT } from '../files';
import { MediaContextMenuStyles } from './contextMenu';

export interface MediaUploadPreviewProps {
  thumbnailUrl?: string;
  onEdit?: () => void;
  onDelete?: () => void;
  openAnalyticsModal?: () => void;
  altTextValue?: string | null;
  /** The picture stands for a film. */
  isVideoThumnail?: boolean;
  myFilesRenderEnvironment?: string;
}

const WITH_ALT_TEXT = [ARTICLE_POST_RENDER_ENVIRONMENT, PICTURE_POST_RENDER_ENVIRONMENT];

/** What a field holds, with what can be done about it. */
export function MediaUploadPreview(props: MediaUploadPreviewProps) {
  const { thumbnailUrl, onEdit, onDelete, openAnalyticsModal, altTextValue } = props;
  const texts = useTexts();
  const hasAltText = !props.isVideoThumnail && WITH_ALT_TEXT.includes(props.myFilesRenderEnvironment ?? '');
  const buttons = (
    <>
      {openAnalyticsModal && FlagMgr.has('VIDEO_INSIGHTS') && (
        <MediaContextMenuStyles.Button
          type="button"
          className="video-insights-button"
          aria-label={texts.get('plugin.context-menu.video-insights')}
          onClick={openAnalyticsModal}
        >
          <AnalyticsIcon />
        </MediaContextMenuStyles.Button>
      )}
      {hasAltText && onEdit && <AltTextButton text={altTextValue} onClick={onEdit} />}
    </>
  );
  return (
    <>
      <FileUpload.Wrapper showOnDrag={false}>
        <FileUpload.Preview
          previewUrl={thumbnailUrl}
          onEdit={onEdit}
          onDelete={onDelete}
          editLabel={texts.get('media-upload-component.edit')}
          deleteLabel={texts.get('media-upload-component.delete')}
          additionalButtons={buttons}
        />
      </FileUpload.Wrapper>
      <FileUpload.Wrapper showOnDrag>
        <FileUpload.Preview previewUrl={thumbnailUrl}>
          <FileUpload.Overlay />
          <CircleIcon data-testid="drag-indicator" />
        </FileUpload.Preview>
      </FileUpload.Wrapper>
    </>
  );
}

interface AltTextButtonProps {
  text?: string | null;
  /** What is said without a text. */
  missingText?: string;
  onClick: () => void;
}

/** Tells whether a picture still lacks its alternative text. */
export function AltTextButton({ text, missingText, onClick }: AltTextButtonProps) {
  const texts = useTexts();
  const missing = missingText ?? texts.get('editor.image.missing.alt-text.tooltip');
  return (
    <Tooltip content={text || missing}>
      <MediaContextMenuStyles.AltTextButton
        type="button"
        data-testid={text ? 'addedAltText' : 'missingAltText'}
        aria-label={texts.get(`editor.image.${text ? 'edit' : 'add'}.alt-text`)}
        onClick={onClick}
      >
        <AltTextIcon />
        {text ? (
          <Done />
        ) : (
          <Badge variant="critical" position="topRight" value={0} a11yDescription={missing} />
        )}
      </MediaContextMenuStyles.AltTextButton>
    </Tooltip>
  );
}

/** The letters ALT. */
export const AltTextIcon = (props: IconProps) => (
  <svg
    aria-hidden="true"
    viewBox="0 0 14 14"
    width="100%"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.4"
    strokeLinecap="round"
    strokeLinejoin="round"
    {...props}
  >
    <path d="M.8 10 2.7 4l1.9 6M1.4 8.2H4M6.7 4v6h2.2M9.4 4h3.9M11.35 4v6" />
  </svg>
);

/** Shows that files may be dropped. */
export const CircleIcon = (props: IconProps) => (
  <DotIcon {...props} width={24} height={24} style={{ color: designTokens.color.primaryIconVivid }} />
);

const Done = styled(CheckCircleAltIcon)`
  position: absolute;
  inset-block-start: -4px;
  inset-inline-end: -4px;
  border-radius: 50%;
  background: ${designTokens.color.neutralBackgroundSurface};
  color: ${designTokens.colorTones.green600};
`;
