import type { ReactNode } from 'react';
import './kit.css';

interface LoadingProps {
  /** For screen readers. */
  text: string;
  height?: number;
  /** The shape of what will come; else a plain block of the given height. */
  children?: ReactNode;
}

export const Loading = ({ text, height, children }: LoadingProps) => (
  <div aria-busy="true" className="ext-loading">
    <span className="a11y-description">{text}</span>
    <div aria-hidden="true">{children ?? <Pulse height={height} />}</div>
  </div>
);

export const Pulse = ({ width, height }: { width?: number; height?: number }) => (
  <span className="ext-pulse" style={{ width, height }} />
);
