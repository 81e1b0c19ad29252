// Drawn in the greys of the neutral palette.

const Ground = () => (
  <path
    d="M18 66c-4-24 12-48 38-50 22-2 30 10 42 22 14 14 18 34 6 52s-36 24-58 18S21 86 18 66Z"
    fill="#F3F3F4"
  />
);

/**
 * The outlines use absolute coordinates in the 128 by 128 box of Clipboard and are placed for its
 * badge, a circle of radius 15 around (97, 91): the check, for one, runs from 88.6 to 105 across
 * and from 85 to 97.8 down. They are filled, not stroked. A new key becomes a valid `mark` by
 * itself.
 */
const MARKS = {
  pencil: 'M88 98v-5l9-9 5 5-9 9h-5Zm10-15 2-2a2 2 0 0 1 3 0l2 2a2 2 0 0 1 0 3l-2 2Z',
  check: 'm88.6 91.4 2.8-2.8 3.6 3.6 7.2-7.2 2.8 2.8L95 97.8Z',
};

export const Clipboard = ({ mark }: { mark: keyof typeof MARKS }) => (
  <svg aria-hidden="true" width="128" height="128" viewBox="0 0 128 128">
    <Ground />
    <rect x="34" y="28" width="58" height="74" rx="6" fill="#B6B6B9" />
    <rect x="40" y="36" width="46" height="60" rx="2" fill="#fff" />
    <path d="M54 24h18a3 3 0 0 1 3 3v9H51v-9a3 3 0 0 1 3-3Z" fill="#86868C" />
    {[50, 63, 76].map((y) => (
      <g key={y}>
        <circle cx="49" cy={y} r="3.5" fill="#CCCCCE" />
        <path d={`M56 ${y - 2.5}h22M56 ${y + 2.5}h14`} stroke="#CCCCCE" strokeWidth="2.5" />
      </g>
    ))}
    <circle cx="97" cy="91" r="15" fill="#86868C" stroke="#F3F3F4" strokeWidth="3" />
    <path d={MARKS[mark]} fill="#fff" />
  </svg>
);

/**
 * The handle is drawn first, so that the ring and its white filling hide the handle's inner round
 * end.
 */
export const Lens = () => (
  <svg aria-hidden="true" width="128" height="128" viewBox="0 0 128 128" className="service-now__shadowed">
    <Ground />
    <path d="m76 76 20 20" stroke="#86868C" strokeWidth="9" strokeLinecap="round" />
    <circle cx="58" cy="58" r="24" fill="#fff" stroke="#B6B6B9" strokeWidth="6" />
  </svg>
);

/**
 * The stroke has the colour of the filling: it widens the triangle by 3 on each side and rounds
 * its corners through the line join.
 */
export const Warning = () => (
  <svg aria-hidden="true" width="128" height="128" viewBox="0 0 128 128" className="service-now__shadowed">
    <Ground />
    <path d="m64 34 32 56H32Z" fill="#fff" stroke="#fff" strokeWidth="6" strokeLinejoin="round" />
    <path d="M61 52h6l-1 20h-4Z" fill="#86868C" />
    <circle cx="64" cy="80" r="3.4" fill="#86868C" />
  </svg>
);

/** The sign of the widget in its editor. */
export const ServiceNowWidgetIcon = ({ width }: { width: number }) => (
  <svg aria-hidden="true" width={width} viewBox="0 0 67 30">
    <g className="accent-fill" fill="currentColor">
      <path d="M14 4h4a3 3 0 0 1 6 0h4a2 2 0 0 1 2 2v11h-2V6h-3v3h-8V6h-3v20h15v2H14a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2Z" />
      <path d="M17 12h8v1.6h-8zM17 16h8v1.6h-8zM17 20h8v1.6h-8z" />
    </g>
    <rect
      x="31.2"
      y="19.2"
      width="35.6"
      height="10.6"
      rx="5"
      fill="#E7F9E4"
      stroke="#61D74E"
      strokeWidth=".4"
    />
    <text x="49" y="26.4" textAnchor="middle" fontSize="5.6" fontWeight="600" fill="#61D74E">
      ServiceNow
    </text>
  </svg>
);

/** The name of the system as it writes it: black, with a green o. */
export const ServiceNowWordmark = () => (
  <svg role="img" aria-label="ServiceNow" direction="ltr" width="183" height="32" viewBox="0 0 183 32">
    <text x="0" y="25" fontSize="30" fontWeight="600" textLength="183" lengthAdjust="spacingAndGlyphs">
      serviceN<tspan fill="#61D74E">o</tspan>w
    </text>
  </svg>
);

/**
 * These are stroked, not filled as MARKS are, and placed for the badge around (44, 42). The steps
 * of `h.1` have almost no length; the round line caps turn them into dots. The keys are also read
 * out, since RecordTypeIcon uses them as its label.
 */
const SYMBOLS = {
  incident: 'M38 37h2l2 7h7l1.6-5H41.5M43 47.3h.1M48 47.3h.1',
  ticket: 'M40 42.5l2.6 2.6 5-5.2M44 49a6.5 6.5 0 1 0 0-13 6.5 6.5 0 0 0 0 13Z',
};

/** A clipboard on a tile, with a badge that tells the two kinds of records apart. */
export const RecordTypeIcon = ({ type }: { type: keyof typeof SYMBOLS }) => (
  <span className="service-now__type" role="img" aria-label={type}>
    <svg aria-hidden="true" width="56" height="53" viewBox="0 0 56 53">
      <rect className="service-now__tile" width="48" height="48" rx="6" />
      <path
        d="M16 13h3v-1.5h10V13h3v23H16ZM19.5 20h9M19.5 25h9M19.5 30h6"
        fill="none"
        stroke="#61D74E"
        strokeWidth="2"
        strokeLinejoin="round"
      />
      <circle cx="44" cy="42" r="10.5" fill="#032C42" stroke="#fff" strokeWidth="2" />
      <path
        d={SYMBOLS[type]}
        fill="none"
        stroke="#fff"
        strokeWidth="1.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  </span>
);
