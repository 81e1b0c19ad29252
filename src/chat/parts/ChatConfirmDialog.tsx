import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { useInterfaceRtl } from '../direction';
import { themeColor } from '../theme';

interface ChatConfirmDialogProps {
  isShown: boolean;
  title: string;
  description: string;
  confirmButtonLabel: string;
  /** The dialog waits for it. It stays when that fails, so that one can try again; the failure is reported. */
  onConfirm: () => unknown;
  /** `isDone` after the answer was yes. */
  onClose: (isDone: boolean) => void;
  'data-testid'?: string;
}

/** Asks before something is lost. */
export function ChatConfirmDialog({ onConfirm, confirmButtonLabel, ...props }: ChatConfirmDialogProps) {
  const { isShown, title, description, onClose } = props;
  const texts = useTexts();
  const isRtl = useInterfaceRtl();
  const [isRunning, setIsRunning] = useState(false);
  const cancel = () => !isRunning && onClose(false);
  useHistoryBackClose(isShown && App.isMobile, cancel);
  const confirm = async () => {
    setIsRunning(true);
    try {
      await onConfirm();
      onClose(true);
    } catch {
      // Whoever sent the request has told the user.
    } finally {
      setIsRunning(false);
    }
  };
  return (
    <SharedModal
      isShown={isShown}
      onClose={cancel}
      aria-label={title}
      data-testid={props['data-testid']}
      // For React it still lies inside the row or balloon that asks.
      onClick={(event) => event.stopPropagation()}
      content={() => (
        <Modal data-testid="modal" dir={isRtl ? 'rtl' : undefined}>
          <Header data-testid="title">{title}</Header>
          <BodyContainer data-testid="description">{description}</BodyContainer>
          <ButtonContainer>
            <CancelButton
              data-testid="cancel"
              text={texts.get('cancel')}
              disabled={isRunning}
              onClick={cancel}
            />
            <ConfirmButton
              data-testid="confirm"
              text={confirmButtonLabel}
              disabled={isRunning}
              onClick={confirm}
            />
          </ButtonContainer>
        </Modal>
      )}
    />
  );
}

const Modal = styled.div`
  box-sizing: border-box;
  width: 480px;
  padding: 40px;
  border-radius: 5px;
  background: ${themeColor('backgroundPrimary')};
  color: ${themeColor('textPrimary')};
  text-align: center;

  @media (max-width: 480px) {
    width: calc(100vw - 48px);
    padding: 24px 12px;
  }
`;

const Header = styled.h2`
  margin: 0 0 16px;
  font-weight: 600;
  font-size: 16px;
  line-height: 1.5;
  overflow-wrap: anywhere;
`;

const BodyContainer = styled.p`
  margin: 0 0 24px;
  font-size: 14px;
  line-height: 20px;
  overflow-wrap: anywhere;
`;

const ButtonContainer = styled.div`
  display: flex;
  gap: 24px;
  justify-content: space-between;
  min-height: 40px;

  button {
    flex: 1;
  }
`;

const CancelButton = styled(FlavorButton)`
  &&,
  &&:active {
    background: ${themeColor('backgroundSecondary')};
    color: ${themeColor('textPrimary')};
  }

  &&:hover,
  &&:focus {
    background: ${themeColor('backgroundPrimary')};
  }
`;

const ConfirmButton = styled(FlavorButton)`
  &&,
  &&:hover,
  &&:focus,
  &&:active {
    background: ${themeColor('redDark')};
    color: white;
  }
`;
