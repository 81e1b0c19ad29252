/*
 * Renders a button for the alternative text of a picture, whose badge, label and tooltip follow
 * from whether a text is there. The text itself serves as the tooltip; without one, a message
 * takes its place and also describes the critical badge. The component keeps no state of its own:
 * the owner passes the text and handles the click.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Badge, CheckCircleAltIcon, designTokens, type IconProps, Tooltip } from '@/design/system';
import { MediaContextMenuStyles } from './contextMenu';

interface AltTextButtonProps {
  /**
   * Null, undefined and an empty string all count as missing.
   */
  text?: string | null;
  /** What is said without a text. */
  missingText?: string;
  onClick: () => void;
}

/** Tells whether a picture still lacks its alternative text. */
export function AltTextButton({ text, missingText, onClick }: AltTextButtonProps) {
  const texts = useTexts();
  // Only null and undefined lead to the default; an empty message from the owner is kept.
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

/**
 * Sticks out 4 px over the corner at the top and the inline end, so it changes sides in
 * right-to-left text.
 */
const Done = styled(CheckCircleAltIcon)`
  position: absolute;
  inset-block-start: -4px;
  inset-inline-end: -4px;
  border-radius: 50%;
  background: ${designTokens.color.neutralBackgroundSurface};
  color: ${designTokens.colorTones.green600};
`;
