/*
 * Turns one table of colours and path data into three records keyed by reaction type: text
 * colours, signs on a disc and bare signs. `forEachType` walks the table for each of them, so a
 * type added there turns up in all three. The records are built once as the module loads, which
 * keeps each icon the same component from one render to the next.
 */
import type { FunctionComponent, SVGProps } from 'react';
import type { ReactionType } from './reactions';

interface Look {
  disc: string;
  /** Dark enough for the text of a pressed button. */
  text: string;
  /**
   * Path data on a 24 by 24 grid. On the disc it is scaled by 0.55 and then moved by 5.4, which
   * keeps the middle in place: 12 × 0.55 + 5.4 = 12.
   */
  sign: string;
}

const LOOKS: Record<ReactionType, Look> = {
  LIKE: {
    disc: '#0596E3',
    text: '#036396',
    sign: 'M3 10.5h3.6V21H3ZM8.2 10.4 11.6 3a2.7 2.7 0 0 1 2.7 2.7v3.5h4.5a2.4 2.4 0 0 1 2.4 2.7l-1 7a2.4 2.4 0 0 1-2.4 2.1H8.2Z',
  },
  CELEBRATE: {
    disc: '#6AC889',
    text: '#366345',
    sign: 'M8 8.8l7.2 7.2-10.5 4.5a1 1 0 0 1-1.3-1.3ZM11 3.2l2 .4-.9 4.4-1.6-1.4ZM20.8 13l-.4-2-4.4.9 1.4 1.6ZM14.2 8.2l4.3-4.3 1.6 1.6-4.3 4.3ZM17.5 2.3a1.2 1.2 0 1 1-2.4 0 1.2 1.2 0 0 1 2.4 0ZM22.8 8a1.2 1.2 0 1 1-2.4 0 1.2 1.2 0 0 1 2.4 0Z',
  },
  SUPPORT: {
    disc: '#E59EEB',
    text: '#87378D',
    sign: 'M12 20.8S2.8 15.7 2.8 9.3A4.9 4.9 0 0 1 12 6.9a4.9 4.9 0 0 1 9.2 2.4c0 6.4-9.2 11.5-9.2 11.5Z',
  },
  INSIGHTFUL: {
    disc: '#FBC151',
    text: '#88641E',
    sign: 'M12 2.5a6.9 6.9 0 0 0-4 12.5c.7.5 1 1.2 1 2h6c0-.8.3-1.5 1-2a6.9 6.9 0 0 0-4-12.5ZM9 18.5h6v.8a2.5 2.5 0 0 1-2.5 2.5h-1A2.5 2.5 0 0 1 9 19.3Z',
  },
  THANKS: {
    disc: '#AD99FF',
    text: '#473399',
    sign: 'M15.1 6.7a3.1 3.1 0 1 1-6.2 0 3.1 3.1 0 0 1 6.2 0ZM20.4 10.6a3.1 3.1 0 1 1-6.2 0 3.1 3.1 0 0 1 6.2 0ZM18.4 16.8a3.1 3.1 0 1 1-6.2 0 3.1 3.1 0 0 1 6.2 0ZM11.8 16.8a3.1 3.1 0 1 1-6.2 0 3.1 3.1 0 0 1 6.2 0ZM9.8 10.6a3.1 3.1 0 1 1-6.2 0 3.1 3.1 0 0 1 6.2 0ZM14 12.3a2 2 0 1 1-4 0 2 2 0 0 1 4 0Z',
  },
};

type Icon = FunctionComponent<SVGProps<SVGSVGElement>>;

/**
 * `Object.fromEntries` forgets which keys it was given, so the cast names them again. It holds
 * because the keys come straight from `LOOKS`, whose type demands an entry for each reaction.
 */
const forEachType = <Value,>(make: (look: Look) => Value) =>
  Object.fromEntries(Object.entries(LOOKS).map(([type, look]) => [type, make(look)])) as Record<
    ReactionType,
    Value
  >;

export const reactionTextColors = forEachType(({ text }) => text);

/** A white sign on a coloured disc, for counts and lists. */
export const reactionIcons = forEachType<Icon>(({ disc, sign }) => (props) => (
  <svg aria-hidden="true" viewBox="0 0 24 24" width={24} height={24} {...props}>
    <circle cx={12} cy={12} r={11} fill={disc} stroke="#fff" strokeWidth={2} />
    <path d={sign} fill="#fff" transform="translate(5.4 5.4) scale(0.55)" />
  </svg>
));

/** The sign alone in the colour of the text, for the button of somebody who has reacted. */
export const reactionSigns = forEachType<Icon>(({ sign }) => (props) => (
  <svg aria-hidden="true" viewBox="0 0 24 24" width={24} height={24} {...props}>
    <path d={sign} fill="currentColor" />
  </svg>
));
