/*
 * Draws the pictures for the empty states of the absence lists, both from one calendar sheet.
 * Whatever is passed as children is painted after the sheet and so lies on top of it, which is how
 * the picture for balances gets its clock.
 */
import type { IconProps } from '@/design/system';

const DAYS = [0, 1, 2, 3, 4];
/**
 * Holds values of DAYS, not positions on the sheet; a number that is not in DAYS would draw
 * nothing.
 */
const AWAY = [1, 2, 4];

/** A sheet of a calendar on which some days are free. */
const Calendar = ({ children, ...attributes }: IconProps) => (
  <svg aria-hidden="true" viewBox="0 0 169 180" {...attributes}>
    <rect x="18" y="30" width="133" height="128" rx="14" fill="#fff" stroke="#fff" />
    <path d="M18 62V44a14 14 0 0 1 14-14h105a14 14 0 0 1 14 14v18Z" fill="#B6B6B9" />
    <path d="M48 18a4 4 0 0 1 8 0v22a4 4 0 0 1-8 0ZM113 18a4 4 0 0 1 8 0v22a4 4 0 0 1-8 0Z" fill="#86868C" />
    {DAYS.map((day) => {
      // Three days to a row, 38 apart across and 40 down: day 4 lands at x = 32 + 1 * 38 = 70 and
      // y = 74 + 1 * 40 = 114.
      const x = 32 + (day % 3) * 38;
      const y = 74 + Math.floor(day / 3) * 40;
      return AWAY.includes(day) ? (
        <g key={day}>
          <rect x={x} y={y} width="30" height="30" rx="6" fill="#86868C" />
          <circle cx={x + 15} cy={y + 15} r="5" fill="#F3F3F4" />
          <circle
            cx={x + 15}
            cy={y + 15}
            r="9"
            fill="none"
            stroke="#F3F3F4"
            strokeWidth="3"
            strokeDasharray="2 5.07"
          />
        </g>
      ) : (
        <rect key={day} x={x} y={y} width="30" height="30" rx="6" fill="#E2E2E4" />
      );
    })}
    {children}
  </svg>
);

export const NoRequestsIllustration = (props: IconProps) => <Calendar {...props} />;

export const NoBalancesIllustration = (props: IconProps) => (
  <Calendar {...props}>
    <circle cx="132" cy="142" r="27" fill="#F3F3F4" stroke="#fff" strokeWidth="4" />
    <path d="M130 126h4v15l9 6-2 3.5-11-7.5Z" fill="#86868C" />
  </Calendar>
);
