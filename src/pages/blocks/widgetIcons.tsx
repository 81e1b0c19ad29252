import type { ReactNode, SVGAttributes } from 'react';

type WidgetIcon = (attributes: SVGAttributes<SVGSVGElement>) => ReactNode;

/** A picture of the widgets and their menus. Size, colour and all else may be overridden where it stands. */
const widgetIcon =
  (drawing: ReactNode): WidgetIcon =>
  (attributes) => (
    <svg
      aria-hidden="true"
      width={16}
      height={16}
      viewBox="0 0 16 16"
      fill="none"
      stroke="currentColor"
      strokeWidth={1.5}
      strokeLinecap="round"
      strokeLinejoin="round"
      {...attributes}
    >
      {drawing}
    </svg>
  );

export const ChevronIcon = widgetIcon(<path d="m3 5.5 5 5 5-5" />);

// The kinds of info boxes.
export const InfoIcon = widgetIcon(
  <>
    <circle cx="8" cy="8" r="6.75" />
    <path d="M8 7.5v3.75M8 4.75v.01" />
  </>,
);
export const IdeaIcon = widgetIcon(
  <path d="M5.75 11.25c0-1.25-2-2-2-4.75a4.25 4.25 0 0 1 8.5 0c0 2.75-2 3.5-2 4.75zM6.25 13.25h3.5M7 15h2" />,
);
export const WarningIcon = widgetIcon(<path d="M8 1.75 15 14H1zM8 6.25v3.5M8 11.9v.01" />);
