import type { ReactNode } from 'react';
import { cx } from './classes';
import './moreStyles';

/** How assistive technology announces an error that appears. */
export type Live = 'polite' | 'assertive' | 'off';

export const liveRegion = (live?: Live) =>
  live ? ({ 'aria-live': live, 'aria-atomic': 'true' } as const) : {};

/** The ids of the texts that describe a control: the error always comes first. */
export const describedBy = (...ids: (string | false | undefined)[]) => cx(...ids) || undefined;

/** The mark beside a required field's label; assistive technology hears `aria-required` instead. */
export function RequiredMark({ className, text }: { className: string; text?: ReactNode }) {
  if (!text) return null;
  return (
    <span className={className} aria-hidden="true">
      {text}
    </span>
  );
}

/** A press beside the text of a field goes to its input. */
export const focusInput = (field: HTMLElement | null) => field?.querySelector('input')?.focus();
