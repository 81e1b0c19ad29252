/*
 * Pairs a help button with a popover that opens above it; the label names both, and further
 * attributes such as the test id go to the button, not to the popover.
 */
import { HelpButton, Popover } from '@/design/system';

interface HelpFlyoutButtonProps {
  label: string;
  text: string;
  'data-testid'?: string;
}

/** A question mark that explains what stands beside it. */
export const HelpFlyoutButton = ({ label, text, ...attributes }: HelpFlyoutButtonProps) => (
  <Popover.Root>
    <Popover.Trigger>
      <HelpButton type="button" className="post-statistics-help-button" title={label} {...attributes} />
    </Popover.Trigger>
    <Popover.Content side="top" collisionPadding={8} className="post-statistics-help" aria-label={label}>
      {text}
    </Popover.Content>
  </Popover.Root>
);
