/*
 * Lays a full-screen dialog over the page, with a header for going back and clearing, the caller's
 * content in the middle and a confirming button at the end. The filter panel uses it for the list
 * of fields, and each field's value list uses it again on top. Going back runs the close function
 * that MobileModal hands to its child, while the button prefers onConfirm, which lets a nested
 * window close more than itself.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useFocusTrap } from '@/core/react/useFocusTrap';
import { MobileModal } from '@/design/shared/MobileModal';
import { UIPortal } from '@/design/shared/UIPortal';
import { AppHeader } from '@/frame/header/AppHeader';
import { ClearAllButton } from './ClearAllButton';

interface FilterModalProps {
  title: string;
  /** How many people the button at the end leads to. */
  total: number;
  /**
   * Left out when there is nothing to clear, which disables the button in the header.
   */
  onClearAll?: () => void;
  onClose: () => void;
  /** What the button at the end does; without it the modal closes. */
  onConfirm?: () => void;
  children: ReactNode;
}

/** The window that the filters have to themselves on phones. */
export function FilterModal(props: FilterModalProps) {
  const { title, total, onClearAll, onClose, onConfirm, children } = props;
  const texts = useTexts();
  // Attached to the dialog element, so that the keyboard focus is held within the window while it
  // covers the page.
  const holdFocus = useFocusTrap();
  return (
    <UIPortal>
      <Place>
        <MobileModal onClose={onClose}>
          {(close) => (
            <Content ref={holdFocus} role="dialog" aria-modal aria-label={title}>
              <AppHeader
                title={title}
                withButtons
                backLabel={App.isIOS ? texts.get('network.close') : undefined}
                onBack={close}
                right={[<ClearAllButton key="clear" inverted disabled={!onClearAll} onPress={onClearAll} />]}
              />
              {children}
              <Footer>
                <button type="button" className="default" onClick={onConfirm ?? close}>
                  {texts.get('network.show', total)}
                </button>
              </Footer>
            </Content>
          )}
        </MobileModal>
      </Place>
    </UIPortal>
  );
}

/** Above the overlay that may hold the page. */
const Place = styled.div`
  position: fixed;
  inset: 0;
  z-index: 310;
  overflow: hidden;
  pointer-events: none;
`;

/**
 * A column whose middle child is expected to grow and scroll, as List and Items do, so the header
 * and the footer stay in view. The insets keep the sides and the lower end clear of the display's
 * cut-outs and fall back to 0px.
 */
const Content = styled.div`
  position: absolute;
  inset: 0;
  display: flex;
  flex-direction: column;
  padding: 0 env(safe-area-inset-right, 0px) env(safe-area-inset-bottom, 0px) env(safe-area-inset-left, 0px);
`;

const Footer = styled.div`
  padding: 12px 16px;
  border-block-start: 1px solid var(--app-line);

  & > button {
    width: 100%;
    min-height: 44px;
  }
`;
