import { type ReactNode, useId } from 'react';
import { ChevronRightIcon } from '@/design/system';
import './kit.css';

interface ExtListProps {
  title?: string;
  size?: 'small' | 'large';
  children: ReactNode;
}

/** Rows of `ExtListItem`, with a title above them. */
export function ExtList({ title, size = 'small', children }: ExtListProps) {
  const id = useId();
  return (
    <div className={`ext-list ext-list--${size}`}>
      {title && (
        <h4 id={id} className="ext-list-heading">
          {title}
        </h4>
      )}
      {/* biome-ignore lint/a11y/noRedundantRoles: without bullets some screen readers take it for no list */}
      <ul role="list" className="ext-list-items-wrapper" aria-labelledby={title && id}>
        {children}
      </ul>
    </div>
  );
}

interface ExtListItemProps {
  children: ReactNode;
  /** The ground: `auto` is that of the other parts of the widget. */
  variant?: 'auto' | 'base' | 'selected';
  /** Makes the row a button. */
  onClick?: () => void;
}

export const ExtListItem = ({ children, variant = 'auto', onClick }: ExtListItemProps) => (
  <li
    className={`ext-list-item ext-list-item--${variant}`}
    aria-current={variant === 'selected' ? 'true' : undefined}
  >
    {onClick ? (
      <button type="button" className="ext-list-row" onClick={onClick}>
        {children}
        <ChevronRightIcon className="ext-chevron" width={14} height={14} />
      </button>
    ) : (
      <div className="ext-list-row">{children}</div>
    )}
  </li>
);
