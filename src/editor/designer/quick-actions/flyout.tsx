/*
 * Mounts a React component in a floating frame at the end of the page and gives the caller a
 * handle to update or close it. The frame is placed beside a reference rectangle, by default that
 * of the selection, and follows it while mounted. Closing through the handle just removes the
 * frame, whereas a dismissal by the user removes it and then calls onClose. The end of the editor
 * closes it as well.
 */
import {
  autoUpdate,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  shift,
  useDismiss,
  useFloating,
  useInteractions,
} from '@floating-ui/react';
import { type Editor, posToDOMRect, ReactRenderer } from '@tiptap/react';
import { type ComponentType, useLayoutEffect } from 'react';
import { trapTabFocus } from '@/design/shared/keyboard';
import './flyout.css';

interface FlyoutOptions<Props extends object> {
  component: ComponentType<Props>;
  props: Props;
  editor: Editor;
  /** What it stands beside; the selection when not given. */
  getReferenceRect?: () => DOMRect;
  zIndex?: number;
  placement?: Placement;
  /** It was dismissed, by Escape or a press elsewhere. */
  onClose?: (event?: Event) => void;
}

interface DesignerFlyout<Props> {
  update: (props: Partial<Props>) => void;
  close: () => void;
}

/** Shows a component over the text, until the caller closes it or somebody dismisses it. */
export function openDesignerFlyout<Props extends object>(
  options: FlyoutOptions<Props>,
): DesignerFlyout<Props> {
  const { component, props, editor, onClose, ...place } = options;
  // Does not call onClose: a caller that closes the flyout has to do any follow-up work itself.
  const close = () => {
    editor.off('destroy', close);
    renderer.destroy();
  };
  // The frame is removed before the caller hears of it, so onClose can already change the document
  // or open something else.
  const dismiss = (event?: Event) => {
    close();
    onClose?.(event);
  };
  const renderer = new ReactRenderer(FlyoutFrame<Props>, {
    editor,
    props: { ...place, component, props, editor, onDismiss: dismiss },
  });
  editor.on('destroy', close);
  return {
    close,
    // Merges into the props object that the caller passed in, so values not named here keep their
    // last state. The copy gives React a new object to render.
    update(changed) {
      Object.assign(props, changed);
      renderer.updateProps({ props: { ...props } });
    },
  };
}

interface FrameProps<Props extends object> extends Omit<FlyoutOptions<Props>, 'onClose'> {
  onDismiss: (event?: Event) => void;
}

function FlyoutFrame<Props extends object>(frame: FrameProps<Props>) {
  const {
    component: Component,
    props,
    editor,
    getReferenceRect,
    zIndex = 9999,
    placement,
    onDismiss,
  } = frame;
  const { refs, context, floatingStyles } = useFloating({
    open: true,
    // The frame exists only while it is open, so any change means a dismissal. After Escape the
    // focus returns to the text; after a press elsewhere it is left where the press put it.
    onOpenChange(_isOpen, event, reason) {
      onDismiss(event);
      if (reason === 'escape-key') editor.commands.focus();
    },
    placement: placement ?? 'bottom-start',
    middleware: [offset(4), flip({ padding: 8 }), shift({ padding: 8 })],
    whileElementsMounted: autoUpdate,
  });
  // The rectangle is handed over as a function, so each repositioning measures the selection
  // again. The context element tells the library whose scrolling ancestors to watch.
  useLayoutEffect(() => {
    const getBoundingClientRect = getReferenceRect ?? (() => selectionRect(editor));
    refs.setPositionReference({ getBoundingClientRect, contextElement: editor.view.dom });
  }, [refs, editor, getReferenceRect]);
  const { getFloatingProps } = useInteractions([useDismiss(context)]);
  return (
    <FloatingPortal>
      <div
        // It stands at the end of the page: Tab would lead out of it for good.
        {...getFloatingProps({ onKeyDown: (event) => trapTabFocus(event.currentTarget, event) })}
        className="designer-flyout"
        ref={refs.setFloating}
        style={{ ...floatingStyles, zIndex }}
      >
        <Component {...props} />
      </div>
    </FloatingPortal>
  );
}

function selectionRect({ view, state: { selection } }: Editor): DOMRect {
  return posToDOMRect(view, selection.from, selection.to);
}
