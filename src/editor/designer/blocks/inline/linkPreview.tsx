/*
 * Builds a plugin that shows the address of the link at the cursor in a flyout, after a delay. The
 * timer and the open flyout are shared by its functions, and `close` clears both. Each change of
 * the selection closes first and starts the delay anew, so moving on within a link hides the
 * preview for a while.
 */
import type { Editor } from '@tiptap/core';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Button, LinkIcon } from '@/design/system';
import { isMarkActiveInsideText } from '../../editing';
import { openDesignerFlyout } from '../../quick-actions/flyout';
import { designerText } from '../../texts';
import { isSafeToOpen } from './address';
import './links.css';

interface PreviewOptions {
  editor: Editor;
  markName: string;
  delay: number;
  getAddress: () => string | undefined;
  onEdit?: () => void;
}

/** While the cursor stands in a link, its address shows below. */
export function linkPreview({ editor, markName, delay, getAddress, onEdit }: PreviewOptions): Plugin {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let flyout: { close: () => void } | undefined;
  const close = () => {
    clearTimeout(timer);
    flyout?.close();
    flyout = undefined;
  };
  const open = () => {
    // Asked when the delay is over, not when it starts, so the address is the current one. Without
    // one nothing opens.
    const address = getAddress();
    if (!address) return;
    flyout = openDesignerFlyout({
      component: LinkPreviewFlyout,
      props: {
        address,
        onEdit:
          onEdit &&
          (() => {
            // The preview goes before editing starts. Without `onEdit` the flyout gets none either
            // and shows no button.
            close();
            onEdit();
          }),
      },
      editor,
      placement: 'bottom-start',
      onClose: close,
    });
  };
  return new Plugin({
    key: new PluginKey(`${markName}Preview`),
    view: () => ({
      update({ state }, earlier) {
        // Changes that leave the selection as it is neither close the preview nor restart the
        // delay.
        if (state.selection.eq(earlier.selection)) return;
        close();
        if (isMarkActiveInsideText(editor, markName)) timer = setTimeout(open, delay);
      },
      destroy: close,
    }),
  });
}

/**
 * An address whose scheme `isSafeToOpen` does not list, such as `ftp:`, is shown as text and
 * cannot be clicked.
 */
const LinkPreviewFlyout = ({ address, onEdit }: { address: string; onEdit?: () => void }) => (
  <div data-testid="link-flyout" className="designer-link-preview">
    <LinkIcon />
    {isSafeToOpen(address) ? (
      <a
        data-testid="link-flyout-link"
        href={address}
        target="_blank"
        rel="noopener noreferrer"
        className="designer-link-preview__address"
      >
        {address}
      </a>
    ) : (
      <span className="designer-link-preview__address">{address}</span>
    )}
    {onEdit && (
      <Button type="button" variant="secondary" onClick={onEdit}>
        {designerText('extensions.link.edit')}
      </Button>
    )}
  </div>
);
