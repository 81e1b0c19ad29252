import type { ComponentPropsWithRef, ReactNode } from 'react';
import { EllipsisIcon } from '@/design/system';
import { keepSelection } from './tools';
import './frames.css';

/** A dark round button in the corner of a block. */
export const OptionsButton = ({ icon, ...props }: ComponentPropsWithRef<'button'> & { icon?: ReactNode }) => (
  <span ref={keepSelection}>
    <button type="button" className="designer-options-button" {...props}>
      {icon ?? <EllipsisIcon />}
    </button>
  </span>
);
