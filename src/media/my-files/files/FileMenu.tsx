/*
 * Draws the three-dot button of a file with its menu: insights, a preview where the caller offers
 * one, and copying the address. Whether the menu is open is kept here, and the button, the menu
 * and the scroll hook all change that one state. The wrapper around them holds back clicks and
 * double clicks, which the surrounding line or tile would otherwise take as its own.
 */
import type { Placement } from '@floating-ui/react';
import { type SyntheticEvent, useState } from 'react';
import { copyText } from '@/core/util/clipboard';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  AnalyticsIcon,
  CopyIcon,
  IconGhostButton,
  ViewIcon,
} from '@/design/system';
import { t } from '../texts';
import { useCloseOnScroll } from './VirtualRows';

interface FileItemMenuProps {
  menuPlacement: Placement;
  /**
   * Without it the menu has no preview entry, so the caller settles which files can be looked at.
   */
  onFilePreviewClick?: () => void;
  onVideoInsightsClick: () => void;
  mediumUrl: string;
}

/** What else can be done with a file than choosing it. */
export function FileItemMenu(props: FileItemMenuProps) {
  const { menuPlacement, onFilePreviewClick, onVideoInsightsClick, mediumUrl } = props;
  const [isOpen, setIsOpen] = useState(false);
  useCloseOnScroll(isOpen, () => setIsOpen(false));
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keeps presses in the menu from choosing the file
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <span className="my-files-file-menu" onClick={stay} onDoubleClick={stay}>
      <ActionMenu placement={menuPlacement} open={isOpen} onOpenChange={setIsOpen}>
        <ActionMenuTrigger>
          <IconGhostButton
            type="button"
            variant="secondary"
            icon={<MoreIcon />}
            title={t('menu-dots.label')}
            onClick={() => setIsOpen(!isOpen)}
          />
        </ActionMenuTrigger>
        <ActionMenuContent>
          <ActionMenuItem icon={<AnalyticsIcon />} onClick={onVideoInsightsClick}>
            {t('dropdown-menu.insights')}
          </ActionMenuItem>
          {onFilePreviewClick && (
            <ActionMenuItem icon={<ViewIcon />} onClick={onFilePreviewClick}>
              {t('dropdown-menu.file-preview')}
            </ActionMenuItem>
          )}
          <ActionMenuItem icon={<CopyIcon />} onClick={() => void copyText(mediumUrl).catch(() => {})}>
            {t('dropdown-menu.copy-url')}
          </ActionMenuItem>
        </ActionMenuContent>
      </ActionMenu>
    </span>
  );
}

/**
 * React passes events up the component tree, even out of a portal, so this works wherever in the
 * document the menu content is placed. Double clicks need it too, as they are an event of their
 * own besides the clicks.
 */
const stay = (event: SyntheticEvent) => event.stopPropagation();

/**
 * The dots stand at heights 5, 10 and 15 of a box of 20, which centres them.
 */
const MoreIcon = () => (
  <svg aria-hidden="true" viewBox="0 0 20 20" width="18" height="18" fill="#74747B">
    {[5, 10, 15].map((height) => (
      <circle key={height} cx="10" cy={height} r="2" />
    ))}
  </svg>
);
