/*
 * Renders the filled state of an upload field twice: once with the edit, delete and extra buttons,
 * once with an overlay and a drop indicator instead. The two copies sit in wrappers with opposite
 * showOnDrag values. The component keeps no state of its own: what it offers follows from the
 * callbacks, address and environment that its owner passes, plus one feature flag.
 */
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { AnalyticsIcon, DotIcon, designTokens, FileUpload, type IconProps, VideoIcon } from '@/design/system';
import { ARTICLE_POST_RENDER_ENVIRONMENT, PICTURE_POST_RENDER_ENVIRONMENT } from '../files';
import { AltTextButton } from './AltTextButton';
import { MediaContextMenuStyles } from './contextMenu';

export interface MediaUploadPreviewProps {
  /**
   * Without it the first preview gets a film icon and a text as its content; the copy for dragging
   * has no such substitute.
   */
  thumbnailUrl?: string;
  /** With the alternative text, where somebody has asked for that. */
  onEdit?: (part?: 'altText') => void;
  onDelete?: () => void;
  /**
   * Needs the VIDEO_INSIGHTS flag as well: if either is absent, the button is left out.
   */
  openAnalyticsModal?: () => void;
  altTextValue?: string | null;
  /** The field holds a film, for which the picture stands if there is one. */
  isVideoThumnail?: boolean;
  myFilesRenderEnvironment?: string;
}

const WITH_ALT_TEXT = [ARTICLE_POST_RENDER_ENVIRONMENT, PICTURE_POST_RENDER_ENVIRONMENT];

/** What a field holds, with what can be done about it. */
export function MediaUploadPreview(props: MediaUploadPreviewProps) {
  const { thumbnailUrl, onEdit, onDelete, openAnalyticsModal, altTextValue } = props;
  const texts = useTexts();
  // A film gets no alternative text button, whatever the environment.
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
      {hasAltText && onEdit && <AltTextButton text={altTextValue} onClick={() => onEdit('altText')} />}
    </>
  );
  // onEdit is wrapped so that a click event cannot arrive as its part argument; only the
  // alternative text button passes a part. Without onEdit the wrapper is absent too, and the
  // preview receives undefined.
  return (
    <>
      <FileUpload.Wrapper showOnDrag={false}>
        <FileUpload.Preview
          previewUrl={thumbnailUrl}
          onEdit={onEdit && (() => onEdit())}
          onDelete={onDelete}
          editLabel={texts.get('media-upload-component.edit')}
          deleteLabel={texts.get('media-upload-component.delete')}
          additionalButtons={buttons}
        >
          {!thumbnailUrl && <FilmSign />}
        </FileUpload.Preview>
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

/** In place of a picture. */
function FilmSign() {
  const texts = useTexts();
  return (
    <>
      <VideoIcon width={40} height={40} />
      {texts.get('media-upload-component.film')}
    </>
  );
}

/** Shows that files may be dropped. */
export const CircleIcon = (props: IconProps) => (
  <DotIcon {...props} width={24} height={24} style={{ color: designTokens.color.primaryIconVivid }} />
);
