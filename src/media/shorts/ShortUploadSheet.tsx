/*
 * Offers two sources for a film in a bottom sheet and reports the chosen one to the caller. It
 * keeps no state: whether it is open comes in as a prop, and both the close button and the sheet's
 * own closing go through the same callback.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { CameraIcon, CloseIcon, designTokens, GalleryIcon } from '@/design/system';

interface ShortUploadSheetProps {
  showShortUploadModal: boolean;
  /**
   * A choice only calls this. The sheet stays open until the caller changes showShortUploadModal.
   */
  onUpload: (source: 'GALLERY' | 'CAMERA') => void;
  onToggleShortModal: () => void;
}

/**
 * Listed in the order of display. With "as const" each source keeps its literal type; widened to
 * string, it would not fit the parameter of onUpload.
 */
const CHOICES = [
  { source: 'GALLERY', text: 'shorts-widget.short-upload-modal.upload', Icon: GalleryIcon },
  { source: 'CAMERA', text: 'shorts-widget.short-upload-modal.open-camera', Icon: CameraIcon },
] as const;

/** Asks where the film is to come from. */
export function ShortUploadSheet(props: ShortUploadSheetProps) {
  const { showShortUploadModal, onUpload, onToggleShortModal } = props;
  const texts = useTexts();
  const closeLabel = texts.get('shorts-widget.short-upload-modal.close-modal');
  return (
    <ModalBottomSheet
      isOpen={showShortUploadModal}
      onClose={onToggleShortModal}
      aria-labelledby="add-short-title"
      data-testid="short-upload-modal"
    >
      <Head>
        <h2 id="add-short-title">{texts.get('shorts-widget.short-upload-modal.modal-title')}</h2>
        <button type="button" title={closeLabel} aria-label={closeLabel} onClick={onToggleShortModal}>
          <CloseIcon />
        </button>
      </Head>
      <Choices>
        {CHOICES.map(({ source, text, Icon }) => (
          <button key={source} type="button" onClick={() => onUpload(source)}>
            <span>
              <Icon />
            </span>
            {texts.get(text)}
          </button>
        ))}
      </Choices>
    </ModalBottomSheet>
  );
}

const { color } = designTokens;

const Head = styled.div`
  display: flex;
  gap: 16px;
  align-items: center;
  justify-content: space-between;
  margin-bottom: 24px;

  h2 {
    margin: 0;
    font-weight: 600;
    font-size: 18px;
    line-height: 24px;
  }

  button {
    display: grid;
    flex: none;
    place-items: center;
    width: 32px;
    height: 32px;
    padding: 0;
    border: 0;
    border-radius: 50%;
    background: ${color.neutralBackgroundMedium};
    color: ${color.neutralIconStrong};
    cursor: pointer;
  }
`;

/**
 * Three equal columns for two choices, so the last third stays free: a width of 316px less two
 * gaps of 8px gives 100px a column. The minimum of 0 lets a column become narrower than its
 * longest word, which overflow-wrap then breaks.
 */
const Choices = styled.div`
  display: grid;
  grid-template-columns: repeat(3, minmax(0, 1fr));
  gap: 8px;

  button {
    display: flex;
    flex-direction: column;
    gap: 8px;
    align-items: center;
    padding: 8px 0;
    border: 0;
    border-radius: 8px;
    background: none;
    color: ${color.neutralTextStrong};
    font-size: 14px;
    line-height: 18px;
    overflow-wrap: anywhere;
    cursor: pointer;

    span {
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      border-radius: 50%;
      background: ${color.primaryBackgroundWeak};
      color: ${color.primaryIconVivid};
      font-size: 24px;
    }
  }
`;
