import type { Editor, NodeViewProps } from '@tiptap/react';
import { type ComponentPropsWithRef, type ReactNode, type RefCallback, useState } from 'react';
import { BinIcon, CopyIcon, cx, Divider } from '@/design/system';
import { TooltipPanel } from '@/design/system/panels';
import type { EditorNode } from '../document/types';
import { nodeJsonWithoutIds } from '../editing';
import { designerText } from '../texts';
import './tools.css';

type Placement = 'top' | 'right' | 'bottom' | 'left';

interface TooltipProps {
  text: string;
  placement?: Placement;
  className?: string;
  children: ReactNode;
}

/** Shows what a tool is called. Assistive technology knows it from the tool itself. */
export function DesignerTooltip({ text, placement = 'top', className, children }: TooltipProps) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [isOpen, setOpen] = useState(false);
  return (
    <span
      role="none"
      ref={setAnchor}
      className={cx('designer-tooltip-anchor', className)}
      data-testid="tooltip"
      onPointerEnter={({ pointerType }) => setOpen(pointerType !== 'touch')}
      onPointerLeave={() => setOpen(false)}
      onPointerDown={() => setOpen(false)}
      onFocus={({ target }) => setOpen(target.matches(':focus-visible'))}
      onBlur={() => setOpen(false)}
    >
      {children}
      {anchor && (
        <TooltipPanel
          className="ds-tooltip"
          aria-hidden="true"
          {...{ anchor, isOpen, placement, content: text }}
        />
      )}
    </span>
  );
}

export interface ToolbarItemButtonProps extends Omit<ComponentPropsWithRef<'button'>, 'title'> {
  icon: ReactNode;
  /** A text key, as are all titles of tools. */
  title: string;
  isActive?: boolean;
  tooltipPlacement?: Placement;
}

export function ToolbarItemButton(props: ToolbarItemButtonProps) {
  const { icon, title, isActive, tooltipPlacement, className, disabled, onClick, ...rest } = props;
  const text = designerText(title);
  return (
    <DesignerTooltip text={text} placement={tooltipPlacement}>
      <button
        type="button"
        data-testid="toolbar-item"
        aria-label={text}
        aria-pressed={isActive}
        // A disabled tool still tells its name.
        aria-disabled={disabled}
        className={cx('designer-tool', isActive && !disabled && 'designer-tool--active', className)}
        onClick={disabled ? undefined : onClick}
        {...rest}
      >
        {icon}
      </button>
    </DesignerTooltip>
  );
}

export const DeleteToolButton = ({ className, ...props }: Partial<ToolbarItemButtonProps>) => (
  <ToolbarItemButton
    icon={<BinIcon />}
    title="components.contextual-toolbar-delete.delete"
    className={cx('designer-tool--critical', className)}
    {...props}
  />
);

export const ToolbarDivider = () => (
  <Divider dividerPosition="vertical" fullWidth padding={0} aria-hidden="true" />
);

/** The bar of a contextual toolbar. */
export const ToolbarWrapper = ({ className, ...props }: ComponentPropsWithRef<'div'>) => (
  <div role="toolbar" className={cx('designer-toolbar', className)} {...props} />
);

export const BlockPlaceholder = ({ className, text }: { className?: string; text: string }) => (
  <div
    contentEditable={false}
    aria-hidden="true"
    data-testid="block-placeholder"
    className={cx('designer-placeholder', className)}
  >
    {text}
  </div>
);

interface WholeBlockToolsProps extends Pick<NodeViewProps, 'editor' | 'node' | 'getPos' | 'deleteNode'> {
  /** A text key. Some blocks are not duplicated. */
  duplicateTitle?: string;
  deleteTestId?: string;
}

/** They copy and delete a block with all that it holds. */
export const WholeBlockTools = (props: WholeBlockToolsProps) => (
  <>
    {props.duplicateTitle && (
      <ToolbarItemButton
        icon={<CopyIcon />}
        title={props.duplicateTitle}
        onClick={() => duplicateBlock(props)}
      />
    )}
    <DeleteToolButton data-testid={props.deleteTestId ?? 'toolbar-item'} onClick={() => deleteBlock(props)} />
  </>
);

interface DuplicateOptions extends Pick<NodeViewProps, 'getPos' | 'node'> {
  editor: Editor;
}

/** Puts a copy right behind a block. */
export function duplicateBlock({ editor, getPos, node }: DuplicateOptions): void {
  const position = getPos();
  if (position === undefined) return;
  editor.commands.insertAt(position + node.nodeSize, nodeJsonWithoutIds(node.toJSON() as EditorNode));
}

/** Takes a block away with the tool that was pressed: the focus goes back to the text. */
export function deleteBlock({ editor, deleteNode }: Pick<NodeViewProps, 'editor' | 'deleteNode'>): void {
  deleteNode();
  editor.commands.focus();
}

/** Marks tools inside the text: presses on them reach neither the text around them nor its selection. */
export const keepSelection: RefCallback<HTMLElement> = (element) => {
  if (!element) return;
  const onPress = (event: MouseEvent) => {
    event.stopPropagation();
    const target = event.target as Element;
    if (!target.closest('input, textarea, [draggable="true"]')) event.preventDefault();
  };
  element.addEventListener('mousedown', onPress);
  return () => element.removeEventListener('mousedown', onPress);
};
