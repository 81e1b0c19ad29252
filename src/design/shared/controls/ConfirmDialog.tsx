import { type ComponentProps, useId } from 'react';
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
  onSubmit: () => void;
}

/** Asks a question; the caller hides it after either answer. */
export function ConfirmDialog({
  title,
  description,
  confirmButtonTitle,
  cancelButtonTitle,
  onSubmit,
  ...modal
}: ConfirmDialogProps) {
  const id = useId();
  return (
    <SharedModal
      aria-labelledby={`${id}-title`}
      aria-describedby={description ? `${id}-description` : undefined}
      {...modal}
      content={(close) => (
        <Panel>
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
              label={cancelButtonTitle}
              data-testid="cancel"
              onClick={close}
            />
            <ConfirmButton
              type="button"
              text={confirmButtonTitle}
              label={confirmButtonTitle}
              data-testid="confirm"
              onClick={onSubmit}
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
  text-align: center;

  @media (max-width: 480px) {
    width: calc(100vw - 48px);
    margin: 24px;
    padding: 24px 12px;
  }
`;

const DialogTitle = styled.div`
  margin-bottom: 16px;
  font-size: 16px;
  font-weight: 600;
`;

const DialogDescription = styled.div`
  margin-bottom: 24px;
  font-size: 14px;
  line-height: 20px;
`;

const ButtonWrapper = styled.div`
  display: flex;
  justify-content: space-between;

  > button {
    flex: 1 1 0;
  }
`;

const CancelButton = styled(FlavorButton)`
  && {
    margin-inline-end: 24px;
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
  &&:focus {
    background: ${colors.redDark};
    color: ${colors.textLight};
  }
`;
