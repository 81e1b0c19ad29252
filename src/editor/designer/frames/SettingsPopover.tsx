import type { ComponentProps } from 'react';
import { cx, Popover } from '@/design/system';
import './frames.css';

/** The settings of a selected block. They open beside its tools, whose `Popover.Trigger` leads here. */
export const SettingsPopover = ({ className, ...props }: ComponentProps<typeof Popover.Content>) => (
  <Popover.Content
    side="right"
    sideOffset={32}
    collisionPadding={16}
    hideWhenDetached
    className={cx('designer-settings', className)}
    {...props}
  />
);
