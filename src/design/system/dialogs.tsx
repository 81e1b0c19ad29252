/*
 * Two kinds of dialog, a modal with optional header and footer parts and a short question, both
 * built on one private layer that hands opening, closing and class names to `DialogLayer`. Nothing
 * here remembers whether a dialog is open: `isOpen` comes down from the caller, and the cancel
 * buttons and the layer's own close request all end in `onCancel`. The dialogs pass their whole
 * props object on, and each part picks out what it needs.
 */
import { type AriaAttributes, type ReactNode, useId } from 'react';
import { DialogLayer } from '../shared/DialogLayer';
import { Button, type ButtonProps, GhostButton, IconGhostButton } from './buttons';
import { cx, named } from './classes';
import { Divider } from './containers';
import { CloseIcon } from './icons';
import './moreStyles';

interface DialogProps {
  isOpen?: boolean;
  /** Every request to close: the caller then takes back `isOpen`. */
  onCancel?: () => void;
  /**
   * In `Modal` this text also decides whether there is a cancel button: without it neither the
   * footer nor the header shows one. `ModalDialog` draws its second button either way.
   */
  cancelButtonText?: string;
  className?: string;
  overlayClassName?: string;
}

export interface ModalProps extends DialogProps {
  title?: string;
  /**
   * Inverted on its way down: left out, it becomes `closesOnPress` true.
   */
  keepOnBackdropClick?: boolean;
  showHeaderCancelButton?: boolean;
  /**
   * Not enough by itself, since the button also needs `headerButtonText` and
   * `onHeaderButtonClick`.
   */
  showHeaderButton?: boolean;
  headerButtonText?: ReactNode;
  onHeaderButtonClick?: ButtonProps['onClick'];
  headerButtonIsGhost?: boolean;
  headerContent?: ReactNode;
  children?: ReactNode;
  /** Lets the body scroll. */
  scroll?: boolean;
  footerButtonText?: ReactNode;
  onFooterButtonClick?: ButtonProps['onClick'];
  footerButtonVariant?: ButtonProps['variant'];
  disableFooterButton?: boolean;
  /**
   * Drawn inside the footer, so it appears only when the footer button has both its text and its
   * handler.
   */
  footerContent?: ReactNode;
  hideFooter?: boolean;
}

/** A dialog with header, body and footer. */
export const Modal = named('Modal', (props: ModalProps) => {
  const { title, children, scroll, hideFooter = false, keepOnBackdropClick } = props;
  // The spread comes first so that the fixed values below it win, and the nested elements take the
  // place of the `children` inside `props`. The title is a plain string here, which is why it can
  // serve directly as `aria-label`.
  return (
    <FadingLayer
      {...props}
      overlayClass="ds-modal__overlay"
      contentClass="ds-modal__content ds-modal"
      closesOnPress={!keepOnBackdropClick}
      naming={{ 'aria-label': title }}
    >
      <ModalHeader {...props} />
      {(children || !hideFooter) && <Divider fullWidth padding={0} />}
      {children && (
        <div className={cx('ds-modal__inner-content', scroll && 'ds-modal__inner-content--scroll')}>
          {children}
        </div>
      )}
      {!hideFooter && <ModalFooter {...props} />}
    </FadingLayer>
  );
});

function ModalHeader(props: ModalProps) {
  const { title, headerButtonText, onHeaderButtonClick, headerContent, cancelButtonText, onCancel } = props;
  const { headerButtonIsGhost = true } = props;
  // The choice of component and the choice of class below both hang on the same flag, so they must
  // change together. Left out, the flag counts as true and gives the ghost button.
  const HeaderButton = headerButtonIsGhost ? GhostButton : Button;
  return (
    <div className="ds-modal__header">
      <div className="ds-modal__header-bar">
        <h2 className="ds-modal__title">{title}</h2>
        <div className="ds-modal__header-buttons">
          {props.showHeaderButton && headerButtonText && onHeaderButtonClick && (
            <HeaderButton
              className={headerButtonIsGhost ? 'ds-modal__ghost-button--accept' : 'ds-modal__button--accept'}
              onClick={onHeaderButtonClick}
            >
              {headerButtonText}
            </HeaderButton>
          )}
          {props.showHeaderCancelButton && cancelButtonText && (
            <IconGhostButton
              variant="secondary"
              className="ds-modal__ghost-button--cancel"
              style={{ padding: 10 }}
              icon={<CloseIcon />}
              title={cancelButtonText}
              onClick={onCancel}
            />
          )}
        </div>
      </div>
      {headerContent && (
        <>
          <Divider fullWidth padding={0} />
          <div className="ds-modal__header-content" data-testid="header-content-wrapper">
            {headerContent}
          </div>
        </>
      )}
    </div>
  );
}

function ModalFooter(props: ModalProps) {
  const { footerButtonText, onFooterButtonClick, cancelButtonText, onCancel } = props;
  // An accept button without a text or a handler would be useless, so the footer as a whole gives
  // way, cancel button included.
  if (!footerButtonText || !onFooterButtonClick) return null;
  return (
    <div className="ds-modal__footer" data-testid="footer">
      {props.footerContent}
      <div className="ds-modal__footer-buttons">
        {cancelButtonText && (
          <Button variant="secondary" className="ds-modal__button--cancel" onClick={onCancel}>
            {cancelButtonText}
          </Button>
        )}
        <Button
          variant={props.footerButtonVariant}
          className="ds-modal__button--accept"
          disabled={props.disableFooterButton}
          onClick={onFooterButtonClick}
        >
          {footerButtonText}
        </Button>
      </div>
    </div>
  );
}

export interface ModalDialogProps extends DialogProps {
  title: ReactNode;
  text?: ReactNode;
  icon?: ReactNode;
  confirmButtonText: ReactNode;
  onConfirm?: ButtonProps['onClick'];
  confirmButtonVariant?: ButtonProps['variant'];
}

/** A short question with two answers. */
export const ModalDialog = named('ModalDialog', (props: ModalDialogProps) => {
  // One generated id serves as the stem for two: `-title` and `-text` are added both in `naming`
  // and on the elements, and the endings must match. Two dialogs on the same page thus never share
  // an id.
  const id = useId();
  // The title may be any node rather than a string, so the dialog is named by pointing at the
  // rendered heading instead of through `aria-label`.
  return (
    <FadingLayer
      {...props}
      overlayClass="ds-modal-dialog__overlay"
      contentClass="ds-modal-dialog"
      closesOnPress
      naming={{ 'aria-labelledby': `${id}-title`, 'aria-describedby': `${id}-text` }}
    >
      {props.icon}
      <div className="ds-modal-dialog__content">
        <h2 className="ds-modal-dialog__title" id={`${id}-title`}>
          {props.title}
        </h2>
        <p className="ds-modal-dialog__text" id={`${id}-text`}>
          {props.text}
        </p>
      </div>
      <div className="ds-modal-dialog__content">
        <Button variant={props.confirmButtonVariant} onClick={props.onConfirm}>
          {props.confirmButtonText}
        </Button>
        <Button variant="secondary" onClick={props.onCancel}>
          {props.cancelButtonText}
        </Button>
      </div>
    </FadingLayer>
  );
});

/**
 * What the two dialogs settle for themselves, on top of the props that callers may set.
 */
interface FadingLayerProps extends DialogProps {
  overlayClass: string;
  contentClass: string;
  closesOnPress: boolean;
  children: ReactNode;
  naming: AriaAttributes;
}

/**
 * Receives more than its type lists, because the dialogs spread all their props into it. Only the
 * values named below go on to `DialogLayer`; the remainder, such as `footerContent`, stops here.
 */
function FadingLayer({ isOpen = false, onCancel, closesOnPress, children, ...props }: FadingLayerProps) {
  return (
    <DialogLayer
      {...props.naming}
      isOpen={isOpen}
      onClose={() => onCancel?.()}
      closesOnPress={closesOnPress}
      fadeTime={250}
      ground={{ className: cx(props.overlayClass, props.overlayClassName) }}
      className={cx(props.contentClass, props.className)}
    >
      {children}
    </DialogLayer>
  );
}
