/*
 * Lays out a heading with an optional smaller heading below it and optional controls, and draws no
 * empty wrapper for a part that is not given.
 */
import type { ReactNode } from 'react';
import './kit.css';

interface TitleWithActionsProps {
  title: string;
  subTitle?: ReactNode;
  /** The controls beside the title. */
  children?: ReactNode;
}

export const TitleWithActions = ({ title, subTitle, children }: TitleWithActionsProps) => (
  <div className="ext-title-with-actions-area">
    <div className="ext-heading-wrapper">
      <h2 className="ext-heading">{title}</h2>
      {subTitle && <h3 className="ext-sub-heading">{subTitle}</h3>}
    </div>
    {children && <div className="ext-actions-area">{children}</div>}
  </div>
);
