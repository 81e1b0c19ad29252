import { type ReactNode, useContext, useMemo } from 'react';
import { StyleSheetContext } from 'styled-components';

/**
 * Whatever is drawn in a frame has its styles there. `StyleSheetManager` does the same and much more, and would come
 * with the first page, as all does that we use of that library.
 */
export function FrameStyles({ head, children }: { head: HTMLElement; children: ReactNode }) {
  const outer = useContext(StyleSheetContext);
  const styles = useMemo(
    () => ({ ...outer, styleSheet: outer.styleSheet.reconstructWithOptions({ target: head }, false) }),
    [outer, head],
  );
  return <StyleSheetContext value={styles}>{children}</StyleSheetContext>;
}
