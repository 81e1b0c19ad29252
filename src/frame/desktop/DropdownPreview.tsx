import styled from 'styled-components';
import { designTokens } from '@/design/system';
import type { MenuItem } from '../menu/MenuItem';
import { menuStyle } from './menuStyle';

/** With its paddings; the panel moves by this, so that the list stays under its folder. */
export const PREVIEW_WIDTH = 274;

/** What a folder is about, beside the list of its entries. */
export function DropdownPreview({ folder }: { folder: MenuItem }) {
  const { title, description, image } = folder;
  return (
    <StyledDropdownPreview data-testid="dropdown-preview">
      {image && <DropdownPicture src={image} alt={title} />}
      <strong>{title}</strong>
      {description && (
        <div className="preview-desc-container">
          <p>{description}</p>
        </div>
      )}
    </StyledDropdownPreview>
  );
}

const StyledDropdownPreview = styled.div`
  display: flex;
  flex: none;
  flex-direction: column;
  gap: 8px;
  box-sizing: border-box;
  width: ${PREVIEW_WIDTH}px;
  padding: 22px;
  font-size: ${menuStyle.navFontSize};
  line-height: 18px;
  white-space: normal;

  strong {
    font-weight: ${menuStyle.weightSemiBold};
  }

  .preview-desc-container {
    flex: 1;
    min-height: 54px;
    overflow: hidden;
    color: ${designTokens.color.neutralTextMedium};
  }

  /* As many lines as there are beside a short list; a longer one leaves room for more. */
  p {
    display: -webkit-box;
    margin: 0;
    overflow: hidden;
    text-align: var(--app-side);
    unicode-bidi: plaintext;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 8;
  }
`;

const DropdownPicture = styled.img`
  width: 230px;
  height: 115px;
  border-radius: 6px;
  object-fit: cover;
`;
