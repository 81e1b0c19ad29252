import { type ReactNode, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { ViewAltIcon, ViewIcon } from '@/design/system';
import './payslips.css';

interface RevealGuardProps {
  /** On the cover. */
  hideBlurLabel: string;
  /** Beside the control that covers again. */
  showBlurLabel: string;
  children: ReactNode;
}

/** Keeps its content from the eyes of others until somebody asks for it, each time anew. */
export function RevealGuard({ hideBlurLabel, showBlurLabel, children }: RevealGuardProps) {
  const [isCovered, setIsCovered] = useState(true);
  const guard = useRef<HTMLDivElement>(null);
  const cover = (covers: boolean) => {
    flushSync(() => setIsCovered(covers));
    // The control that was pressed has gone, or cannot be reached any more.
    const control = covers ? '.ext-reveal-cover > button' : '.ext-cover-again';
    guard.current?.querySelector<HTMLElement>(control)?.focus({ preventScroll: true });
  };
  return (
    <div ref={guard} className="ext-reveal-guard">
      <div className="ext-reveal-content" inert={isCovered} aria-hidden={isCovered}>
        <button type="button" className="ext-cover-again" onClick={() => cover(true)}>
          <span className="ext-circle">
            <ViewAltIcon />
          </span>
          {showBlurLabel}
        </button>
        {children}
      </div>
      {isCovered && (
        <div className="ext-reveal-cover">
          <button type="button" onClick={() => cover(false)}>
            <span className="ext-cover-label">{hideBlurLabel}</span>
            <span className="ext-circle">
              <ViewIcon />
            </span>
          </button>
        </div>
      )}
    </div>
  );
}
