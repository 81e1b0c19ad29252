import type { ReactNode } from 'react';

/** One state, or a few that belong together, side by side. */
export function Row({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div className="sheet-row">
      <h3>{title}</h3>
      <div>{children}</div>
    </div>
  );
}
