/*
 * Draws a dialog panel with an optional title, a body for a list and one button at the foot.
 * `SharedModal` hands a `close` function to the content, and the button calls that instead of
 * `onClose`, so leaving by the button goes through the modal. The styles work as a chain: the
 * window limits the panel, the body gives way and clips, and the child does the scrolling.
 */
import { type ReactNode, useId } from 'react';
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { ButtonFlavor, FlavorButton } from '@/design/shared/controls/FlavorButton';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { AppThemeScope, colors } from '@/design/shared/theme';

interface ListModalProps {
  isShown: boolean;
  onClose: () => void;
  title?: string;
  /**
   * Reaches only the button; `SharedModal` is not told of it.
   */
  isCancelDisabled?: boolean;
  /** Scrolls by itself. */
  children: ReactNode;
}

/** A list over the page, with one button to leave it. */
export function ListModal({ isShown, onClose, title, isCancelDisabled, children }: ListModalProps) {
  // Ties the dialog's name to the heading. Without a title there is no heading, so the attribute
  // is left out and does not point at nothing.
  const titleId = useId();
  const closeText = i18n.get('close');
  return (
    <AppThemeScope>
      <SharedModal
        isShown={isShown}
        onClose={onClose}
        aria-labelledby={title ? titleId : undefined}
        // For the components it stands inside the card that opened it.
        onClick={(event) => event.stopPropagation()}
        content={(close) => (
          <Panel data-testid="list-modal" dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
            {title && (
              <Title id={titleId} data-testid="title">
                {title}
              </Title>
            )}
            <Body>{children}</Body>
            <Buttons>
              <FlavorButton
                type="button"
                flavor={ButtonFlavor.NEUTRAL}
                flavorLight
                text={closeText}
                label={closeText}
                data-testid="cancel"
                disabled={isCancelDisabled}
                onClick={close}
              />
            </Buttons>
          </Panel>
        )}
      />
    </AppThemeScope>
  );
}

/**
 * With `border-box` the padding counts towards the width, which leaves 500 - 2 × 48 = 404 pixels
 * for the list.
 */
const Panel = styled.div`
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  width: 500px;
  max-height: calc(100vh - 80px);
  padding: 40px 48px;
  border-radius: 5px;
  background: ${colors.backgroundPrimary};

  @media (max-width: 480px) {
    width: calc(100vw - 48px);
    margin: 24px;
    padding-inline: 24px;
  }
`;

const Title = styled.h2`
  margin: 0 0 12px;
  font-size: 19px;
  font-weight: 600;
  text-align: center;
`;

/**
 * A flex item does not normally shrink below its content. `min-height: 0` lets a long list do so,
 * which keeps the button inside the panel.
 */
const Body = styled.div`
  display: flex;
  flex-direction: column;
  min-height: 0;
  margin-bottom: 30px;
  overflow: hidden;
`;

const Buttons = styled.div`
  display: flex;
  flex: none;
  justify-content: center;
`;
