import { type ComponentProps, useId, useState } from 'react';
import styled from 'styled-components';
import { colors } from '../theme/colors';
import { FlavorButton } from './FlavorButton';
import { SharedModal } from './SharedModal';

interface ConfirmDialogProps
  extends Omit<ComponentProps<typeof SharedModal>, 'content' | 'onSubmit' | 'title'> {
  title: string;
  description?: string;
  confirmButtonTitle: string;
  cancelButtonTitle: string;
  /** The dialog waits for what it begins; nothing can be pressed meanwhile. */
  onSubmit: () => unknown;
}

/** Asks a question; the caller hides it after either answer. */
export function ConfirmDialog({
  title,
  description,
  confirmButtonTitle,
  cancelButtonTitle,
  onClose,
  onSubmit,
  ...modal
}: ConfirmDialogProps) {
  const id = useId();
  const [isRunning, setIsRunning] = useState(false);
  const cancel = () => {
    if (!isRunning) onClose();
  };
  const submit = async () => {
    setIsRunning(true);
    try {
      await onSubmit();
    } finally {
      setIsRunning(false);
    }
  };
  return (
    <SharedModal
      aria-labelledby={`${id}-title`}
      aria-describedby={description ? `${id}-description` : undefined}
      onClose={cancel}
      {...modal}
      content={(close) => (
        <Panel data-testid="modal">
          <DialogTitle id={`${id}-title`} data-testid="title">
            {title}
          </DialogTitle>
          {description && (
            <DialogDescription id={`${id}-description`} data-testid="description">
              {description}
            </DialogDescription>
          )}
          <ButtonWrapper>
            <CancelButton
              type="button"
              text={cancelButtonTitle}
              disabled={isRunning}
              data-testid="cancel"
              onClick={close}
            />
            <ConfirmButton
              type="button"
              text={confirmButtonTitle}
              disabled={isRunning}
              data-testid="confirm"
              onClick={submit}
            />
          </ButtonWrapper>
        </Panel>
      )}
    />
  );
}

const Panel = styled.div`
  box-sizing: border-box;
  width: 480px;
  padding: 40px;
  border-radius: 5px;
  background: ${colors.backgroundPrimary};
  color: ${colors.textPrimary};
  text-align: center;
  overflow-wrap: anywhere;

  @media (max-width: 480px) {
    width: calc(100vw - 48px);
    margin: 24px;
    padding: 24px 12px;
  }
`;

const DialogTitle = styled.h2`
  margin: 0 0 16px;
  font-weight: 600;
  font-size: 16px;
  line-height: 1.5;
`;

const DialogDescription = styled.p`
  margin: 0 0 24px;
  font-size: 14px;
  line-height: 20px;
`;

const ButtonWrapper = styled.div`
  display: flex;
  gap: 24px;
  min-height: 40px;

  > button {
    flex: 1 1 0;
  }
`;

const CancelButton = styled(FlavorButton)`
  && {
    background: ${colors.backgroundSecondary};
    color: ${colors.textPrimary};
  }

  &&:hover,
  &&:focus {
    background: ${colors.backgroundPrimary};
  }
`;

const ConfirmButton = styled(FlavorButton)`
  &&,
  &&:hover,
  &&:focus,
  &&:active {
    background: ${colors.redDark};
    color: ${colors.textLight};
  }
`;
