/*
 * Draws grey placeholders for the widget's views while they load. Bars turns a list of sizes into
 * a block, and the exported skeletons differ in their label, class and sizes. The base skeleton
 * includes the content skeleton below its own bars.
 */
import type { CSSProperties } from 'react';
import { useTexts } from '@/core/adapters';

/** Width and height of a bar, and the room below it. */
type Bar = [width: string, height: number, below?: number];

/**
 * The block is a status with a label, so screen readers can tell what loads although the bars are
 * empty. Numbers become pixels in React styles, while widths are strings and may be percentages; a
 * bar without a third value gets no room below it.
 */
function Bars({ label, bars, className }: { label: string; bars: Bar[]; className?: string }) {
  const text = useTexts().get(`widgets.service-now.skeleton.${label}`);
  return (
    <div className={`service-now__skeleton ${className ?? ''}`} role="status" aria-label={text}>
      {bars.map(([width, height, below = 0], index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: bars never change their places
        <span key={index} style={{ width, height, marginBlockEnd: below } satisfies CSSProperties} />
      ))}
    </div>
  );
}

/**
 * Shared by the single item and the content rows, so that both keep the same shape.
 */
const ROW: Bar[] = [
  ['66%', 16],
  ['100%', 16],
  ['33%', 16],
];

export const ServiceNowLoginSkeleton = () => (
  <Bars
    label="login"
    className="service-now__skeleton--login"
    bars={[
      ['182px', 32],
      ['280px', 36, 8],
      ['171px', 32],
    ]}
  />
);

export const ServiceNowBaseSkeleton = () => (
  <div className="service-now__body">
    <Bars
      label="base"
      className="service-now__skeleton--base"
      bars={[
        ['100%', 74],
        ['100%', 32],
      ]}
    />
    <ServiceNowContentSkeleton />
  </div>
);

export const ServiceNowListItemSkeleton = () => (
  <Bars label="list-item" className="service-now__skeleton--row" bars={ROW} />
);

/**
 * Stands for three rows, and each of them is a labelled status of its own.
 */
export const ServiceNowContentSkeleton = () => (
  <div>
    {[1, 2, 3].map((row) => (
      <Bars key={row} label="content" className="service-now__skeleton--row" bars={ROW} />
    ))}
  </div>
);

export const ServiceNowNotificationsSkeleton = () => (
  <Bars
    label="notifications"
    className="service-now__skeleton--notification"
    bars={[
      ['208px', 14],
      ['260px', 14],
      ['120px', 14],
    ]}
  />
);

export const ServiceNowInfoSkeleton = () => <Bars label="info" bars={[['66%', 18]]} />;
