/*
 * Draws a button that opens a menu with one item for each source that has a choose callback.
 * Whether the menu is open is kept here; what a choice does is left to the callback.
 */
import { type ReactNode, useState } from 'react';
import { useTexts } from '@/core/adapters';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  Button,
  ChevronDownIcon,
} from '@/design/system';

/**
 * The key also serves as the React key of its item, so no two offered sources may share one.
 */
export interface Source {
  /** The text of the item. */
  key: string;
  icon: ReactNode;
  /** Absent: the source is not offered. */
  choose: (() => void) | undefined;
}

/** Where a picture or a film can come from. */
export function SourceMenu({ sources }: { sources: Source[] }) {
  const texts = useTexts();
  // Written from two sides: by the button's click and by the menu's own onOpenChange.
  const [isOpen, setOpen] = useState(false);
  return (
    <ActionMenu open={isOpen} onOpenChange={setOpen}>
      <ActionMenuTrigger>
        <Button
          type="button"
          variant="secondary"
          icon={<ChevronDownIcon />}
          iconPosition="trailing"
          onClick={() => setOpen(!isOpen)}
        >
          {texts.get('media-upload-component.menu-button')}
        </Button>
      </ActionMenuTrigger>
      <ActionMenuContent>
        {sources
          .filter(({ choose }) => choose)
          .map(({ key, icon, choose }) => (
            <ActionMenuItem key={key} icon={icon} onClick={choose}>
              {texts.get(key)}
            </ActionMenuItem>
          ))}
      </ActionMenuContent>
    </ActionMenu>
  );
}
