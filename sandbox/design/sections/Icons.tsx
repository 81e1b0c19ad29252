/*
 * Lists the design system's exports whose names end in “Icon”, captioned without that ending:
 * LinkIcon reads “Link”.
 */
import type { Icon } from '@/design/system';
import * as designSystem from '@/design/system';

/**
 * The cast is unchecked, so each export with this ending must be a component that draws without
 * props.
 */
const icons = Object.entries(designSystem).filter(([name]) => name.endsWith('Icon')) as [string, Icon][];

export function Icons() {
  return (
    <div className="sheet-icons">
      {icons.map(([name, Drawing]) => (
        <figure key={name}>
          <Drawing />
          <figcaption>{name.replace(/Icon$/, '')}</figcaption>
        </figure>
      ))}
    </div>
  );
}
