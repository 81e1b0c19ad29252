import {
  autoUpdate,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  offset,
  shift,
  useClick,
  useDismiss,
  useFloating,
  useInteractions,
  useMergeRefs,
} from '@floating-ui/react';
import {
  cloneElement,
  type ReactElement,
  type ReactNode,
  type Ref,
  type SyntheticEvent,
  useState,
} from 'react';
import styled from 'styled-components';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { actionProperties } from '@/design/shared/keyboard';
import { useInterfaceRtl } from '../direction';
import { themeColor } from '../theme';

interface PopoverMenuProps {
  content: ReactNode;
  /** The element that opens it. */
  children: ReactElement<{ ref?: Ref<HTMLElement> }>;
  /** An open menu closes when this changes. */
  closesOn?: unknown;
}

const EDGE = 8;

/** A menu below its trigger. Any choice closes it. */
export function PopoverMenu({ content, children, closesOn = null }: PopoverMenuProps) {
  const isRtl = useInterfaceRtl();
  const [openSince, setOpenSince] = useState<unknown>();
  const isOpen = openSince === closesOn;
  const toggle = (isNowOpen: boolean) => setOpenSince(isNowOpen ? closesOn : undefined);
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    onOpenChange: toggle,
    placement: 'bottom-end',
    middleware: [offset(4), flip({ padding: EDGE }), shift({ padding: EDGE })],
    whileElementsMounted: autoUpdate,
  });
  useHistoryBackClose(isOpen, () => toggle(false));
  const { getReferenceProps, getFloatingProps } = useInteractions([useClick(context), useDismiss(context)]);
  const ref = useMergeRefs([refs.setReference, children.props.ref]);
  const close = (event: SyntheticEvent) => {
    // For React it still lies inside the row that opened it.
    event.stopPropagation();
    toggle(false);
  };
  return (
    <>
      {cloneElement(children, { ...getReferenceProps({ ...children.props }), ref } as object)}
      {isOpen && (
        <FloatingPortal>
          <FloatingFocusManager context={context}>
            <StyledPopoverBox
              ref={refs.setFloating}
              style={floatingStyles}
              {...getFloatingProps({ onClick: close, onKeyDown: (event) => event.stopPropagation() })}
              role="menu"
              dir={isRtl ? 'rtl' : undefined}
              data-testid="popover-menu-content"
            >
              {content}
            </StyledPopoverBox>
          </FloatingFocusManager>
        </FloatingPortal>
      )}
    </>
  );
}

interface PopoverMenuItemProps {
  text: string;
  onClick: (event: SyntheticEvent) => void;
  isDestructive?: boolean;
}

export function PopoverMenuItem({ text, onClick, isDestructive = false }: PopoverMenuItemProps) {
  return (
    <ItemStyled
      aria-label={text}
      data-testid="popover-menu-item"
      $isDestructive={isDestructive}
      {...actionProperties(onClick)}
    >
      {text}
    </ItemStyled>
  );
}

const StyledPopoverBox = styled.div`
  z-index: ${({ theme }) => theme.zIndex.dialog};
  min-width: 160px;
  padding: 4px 0;
  overflow: hidden;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 6px;
  outline: none;
  background: ${themeColor('backgroundPrimary')};
  box-shadow: 0 4px 16px rgb(23 23 25 / 16%);
`;

const ItemStyled = styled.div<{ $isDestructive: boolean }>`
  padding: 8px 16px;
  color: ${({ $isDestructive, theme }) => ($isDestructive ? theme.colors.red : '#464b50')};
  font-size: 14px;
  line-height: 20px;
  text-align: start;
  cursor: pointer;

  &:hover {
    background: #fafafa;
  }

  &:focus-visible {
    outline-offset: -2px;
  }
`;
