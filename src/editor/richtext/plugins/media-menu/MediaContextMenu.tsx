import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { AnalyticsIcon, BinIcon, EditIcon } from '@/design/system';
import type { PicturePart } from '@/media/fields/cropDialog';
import { AltTextButton } from '@/media/upload/AltTextButton';
import { MediaContextMenuStyles as Styles } from '@/media/upload/contextMenu';

const TEXTS = 'plugin.context-menu';
const MARGIN = 12;
const LEAST_SIZE = 100;
/** Of the menu with its distance from the picture. */
const HEIGHT = 56;

interface MediaContextMenuProps {
  targetElement: HTMLElement;
  /** The element in which the menu stands: the paragraph of a picture. */
  holder: HTMLElement;
  /** A picture or several. */
  isImage: boolean;
  canHandleAltText: boolean;
  /** Where the view of the text begins, below the toolbar. */
  viewTop: number;
  onAnalyticsClick?: () => void;
  onEdit?: (part?: PicturePart) => void;
  onDelete: () => void;
}

export function MediaContextMenu(props: MediaContextMenuProps) {
  const { targetElement, holder, isImage, canHandleAltText, viewTop } = props;
  const { onAnalyticsClick, onEdit, onDelete } = props;
  const texts = useTexts();
  const isSingle = targetElement.localName === 'img';
  const target = targetElement.getBoundingClientRect();
  const place = holder.getBoundingClientRect();
  if (isSingle && Math.min(target.width, target.height) < LEAST_SIZE) return null;
  // Of a high picture only the lower part may be in view.
  const top = Math.max(target.top, Math.min(viewTop, target.bottom - HEIGHT));
  return (
    <Styles.ContextMenu
      data-testid="context-menu"
      $positionRight={place.right - target.right + MARGIN}
      style={{ marginTop: top - place.top }}
    >
      {onAnalyticsClick && FlagMgr.has('VIDEO_INSIGHTS') && (
        <Styles.Button
          type="button"
          className="video-insights-button"
          aria-label={texts.get(`${TEXTS}.video-insights`)}
          onClick={onAnalyticsClick}
        >
          <AnalyticsIcon />
        </Styles.Button>
      )}
      {canHandleAltText && isImage && onEdit && (
        <AltTextButton
          text={isSingle ? targetElement.getAttribute('alt') : galleryText(targetElement, texts.get)}
          missingText={isSingle ? undefined : texts.get('editor.gallery.missing.alt-text.tooltip')}
          onClick={() => onEdit('altText')}
        />
      )}
      {onEdit && (
        <Styles.Button type="button" aria-label={texts.get(`${TEXTS}.edit`)} onClick={() => onEdit()}>
          <EditIcon />
        </Styles.Button>
      )}
      <Styles.Button type="button" aria-label={texts.get(`${TEXTS}.delete`)} onClick={onDelete}>
        <BinIcon />
      </Styles.Button>
    </Styles.ContextMenu>
  );
}

/** Nothing while one of its pictures lacks an alternative text. */
function galleryText(gallery: Element, get: (key: string) => string): string {
  const isComplete = [...gallery.querySelectorAll('figure')].every((figure) => figure.getAttribute('alt'));
  return isComplete ? get('editor.gallery.added.alt-text.tooltip') : '';
}
