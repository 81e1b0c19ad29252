/*
 * The general icon set: states, actions, people, places, arrangements and playback. Path fragments
 * used by several icons stand first as constants, since the icons are built while the module loads
 * and can only read what is already defined above them. Joining fragments makes one path string,
 * which works because each fragment opens with an absolute `M`. Several `Alt` icons repeat their
 * outline in the third argument, which holds solid shapes, to get a filled twin; others add a
 * stroke or change a part. One drawing goes through `picture` with its own JSX, as it sets its own
 * stroke width.
 */
import { DISC, icon, picture, RING } from './icon';

/**
 * A closed outline of a tick rather than a line, because it joins `DISC` in one string of shapes.
 * Whether it shows as a hole then depends on the fill rule and the direction in which it is drawn.
 */
const CHECK_IN_DISC =
  'M8.21 11.69 10.65 14.14 15.75 8.34A1 1 0 0 1 17.25 9.66L11.45 16.26A1 1 0 0 1 9.99 16.31L6.79 13.11A1 1 0 0 1 8.21 11.69Z';
const RIBBON = 'M15 3l6 6L9 21l-.6-5.4L3 15Z';
const BUBBLE = 'M6 4h12a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2h-5l-5 4v-4H6a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2Z';
const HEART = 'M12 20.5S3 15.6 3 9.2A4.7 4.7 0 0 1 12 7a4.7 4.7 0 0 1 9 2.2c0 6.4-9 11.3-9 11.3Z';
/**
 * The body and keyhole without the shackle, which each lock icon adds for itself.
 */
const PADLOCK = 'M7 11h10a2 2 0 0 1 2 2v6a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2v-6a2 2 0 0 1 2-2ZM12 15v2';
/**
 * Ends at x = 12.5, which leaves the right side free for the sound waves.
 */
const SPEAKER = 'M4 9.5v5h3.5l5 4v-13l-5 4Z';
const EYE = 'M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12Z';
/**
 * A full circle made of two half arcs: from 15 to 9 and back, so its centre is 12 and its radius
 * 3. The gear of `SettingsIcon` uses it as its hub, so a change here shows there too.
 */
const PUPIL = 'M15 12a3 3 0 1 1-6 0 3 3 0 0 1 6 0Z';
/**
 * Closed and without the clapper, so that it can also serve as a solid shape in `BellAltIcon`.
 */
const BELL = 'M4.5 17h15c-1-1-1.5-2.4-1.5-4.5V10a6 6 0 0 0-12 0v2.5C6 14.6 5.5 16 4.5 17Z';
/**
 * Kept apart from the other three so that `SpacesIcon` can fill this one tile over the outline of
 * all four.
 */
const FIRST_TILE = 'M4 4h6v6H4Z';
const TILES = `${FIRST_TILE}M14 4h6v6h-6ZM4 14h6v6H4ZM14 14h6v6h-6Z`;
/**
 * Head and shoulders are both centred on x = 9.5 instead of 12, which makes room at the right for
 * the cross or the minus sign.
 */
const HEAD = 'M13.5 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0Z';
const SHOULDERS = 'M2.5 20c.4-3.6 3.2-5.5 7-5.5s6.6 1.9 7 5.5';

// States
export const CheckCircleIcon = icon('CheckCircle', RING);
export const CheckCircleAltIcon = icon('CheckCircleAlt', '', DISC + CHECK_IN_DISC);
export const InfoIcon = icon('Info', `${RING}M12 11.5v5M12 7.8v.01`);
export const ErrorIcon = icon('Error', `${RING}M12 7.5v5M12 16.2v.01`);
export const WarningIcon = icon(
  'Warning',
  'M10.3 4.5 2.8 17.5a2 2 0 0 0 1.7 3h15a2 2 0 0 0 1.7-3L13.7 4.5a2 2 0 0 0-3.4 0ZM12 9.5v4M12 16.9v.01',
);
/**
 * The stroke runs from 5.7 to 18.3, that is 6.3 to each side of the centre on both axes. Its ends
 * are therefore about 6.3 * 1.414 = 8.9 away from the centre, close to the 9 that the lines of
 * `GlobeIcon` reach.
 */
export const NoAccessIcon = icon('NoAccess', `${RING}M5.7 5.7l12.6 12.6`);
export const LockIcon = icon('Lock', `${PADLOCK}M8 11V7.5a4 4 0 0 1 8 0V11`);
/**
 * The shackle stops at (15.7, 5.5) instead of coming down to the body, which makes the lock look
 * open.
 */
export const LockAltIcon = icon('LockAlt', `${PADLOCK}M8 11V7a4 4 0 0 1 7.7-1.5`);
export const ShieldIcon = icon(
  'Shield',
  'M12 3l7.5 2.5V11c0 4.7-3 8.2-7.5 10-4.5-1.8-7.5-5.3-7.5-10V5.5ZM8.5 11.8l2.5 2.5 4.5-4.8',
);
export const ViewIcon = icon('View', EYE + PUPIL);
/**
 * The same diagonal as in `SoundAltIcon` crosses the drawing out.
 */
export const ViewAltIcon = icon('ViewAlt', `${EYE}${PUPIL}M4 4l16 16`);

// Actions
export const FilterIcon = icon('Filter', 'M4 7h16M7 12h10M10 17h4');
export const SortIcon = icon('Sort', 'M7.5 4v16M4 16.5 7.5 20l3.5-3.5M16.5 20V4M13 7.5 16.5 4 20 7.5');
export const EditIcon = icon(
  'Edit',
  'M4 20l1-4.5L16 4.5a2.1 2.1 0 0 1 3 0l.5.5a2.1 2.1 0 0 1 0 3L8.5 19ZM13.5 7l3.5 3.5',
);
export const BinIcon = icon(
  'Bin',
  'M4 6.5h16M9 6.5V5a1.5 1.5 0 0 1 1.5-1.5h3A1.5 1.5 0 0 1 15 5v1.5M6 6.5l.8 12a2 2 0 0 0 2 2h6.4a2 2 0 0 0 2-2l.8-12M10 11v5M14 11v5',
);
export const CopyIcon = icon(
  'Copy',
  'M10 8.5h8.5A1.5 1.5 0 0 1 20 10v8.5a1.5 1.5 0 0 1-1.5 1.5H10a1.5 1.5 0 0 1-1.5-1.5V10A1.5 1.5 0 0 1 10 8.5ZM4.8 15.3A1.5 1.5 0 0 1 4 14V5.5A1.5 1.5 0 0 1 5.5 4H14a1.5 1.5 0 0 1 1.3.8',
);
/**
 * `RestoreIcon` among the editing icons is this arrow mirrored, with clock hands added.
 */
export const RefreshIcon = icon('Refresh', 'M20 12a8 8 0 1 1-2.3-5.6L20 8.7M20 4v4.7h-4.7');
export const DownloadIcon = icon('Download', 'M12 4v11.5M6.5 10l5.5 5.5 5.5-5.5M4 20h16');
/**
 * Shares its shaft and ground line with `DownloadIcon`; only the arrowhead moves to the other end.
 */
export const UploadIcon = icon('Upload', 'M12 15.5V4M6.5 9.5 12 4l5.5 5.5M4 20h16');
export const SendIcon = icon('Send', 'M20.5 3.5 10 14M20.5 3.5 14 20.5 10 14l-6.5-4Z');
/**
 * The second link is the first turned half a circle around (12, 12): the start (10, 13.5) becomes
 * (14, 10.5), and the relative steps change sign. A change to one half needs the same turn in the
 * other.
 */
export const LinkIcon = icon(
  'Link',
  'M10 13.5a4.2 4.2 0 0 0 6 .3l3-3a4.2 4.2 0 0 0-6-6l-1.5 1.5M14 10.5a4.2 4.2 0 0 0-6-.3l-3 3a4.2 4.2 0 0 0 6 6l1.5-1.5',
);
export const ExternalLinkIcon = icon(
  'ExternalLink',
  'M14 4h6v6M20 4l-9.5 9.5M18 14v4.5a1.5 1.5 0 0 1-1.5 1.5h-11A1.5 1.5 0 0 1 4 18.5v-11A1.5 1.5 0 0 1 5.5 6H10',
);
export const SettingsIcon = icon(
  'Settings',
  `M10.3 5.2l.5-2.4h2.4l.5 2.4 1.9.8 2.1-1.3 1.6 1.6L18 8.4l.8 1.9 2.4.5v2.4l-2.4.5-.8 1.9 1.3 2.1-1.6 1.6L15.6 18l-1.9.8-.5 2.4h-2.4l-.5-2.4L8.4 18l-2.1 1.3-1.6-1.6L6 15.6l-.8-1.9-2.4-.5v-2.4l2.4-.5L6 8.4 4.7 6.3l1.6-1.6L8.4 6Z${PUPIL}`,
);
export const LogoutIcon = icon(
  'Logout',
  'M14 4H6.5A1.5 1.5 0 0 0 5 5.5v13A1.5 1.5 0 0 0 6.5 20H14M10 12h11M17 8l4 4-4 4',
);
export const MinimizeIcon = icon('Minimize', 'M20 10h-6V4M14 10l6.5-6.5M4 14h6v6M10 14l-6.5 6.5');

// People and talk
export const PersonIcon = icon(
  'Person',
  'M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0ZM4.5 20.5c.5-3.7 3.4-5.5 7.5-5.5s7 1.8 7.5 5.5',
);
export const PersonRemoveIcon = icon('PersonRemove', `${HEAD}${SHOULDERS}M17.5 6l4.5 4.5M22 6l-4.5 4.5`);
export const PersonOffIcon = icon('PersonOff', `${HEAD}${SHOULDERS}M17 8h5`);
export const PeopleIcon = icon(
  'People',
  'M13 8a3.5 3.5 0 1 1-7 0 3.5 3.5 0 0 1 7 0ZM2.5 19.5c.4-3.3 3-5 7-5s6.6 1.7 7 5M16 4.8a3.5 3.5 0 0 1 0 6.4M18.5 15c1.8.7 2.8 2.2 3 4.5',
);
export const CommentIcon = icon('Comment', BUBBLE);
export const CommentAltIcon = icon('CommentAlt', BUBBLE, BUBBLE);
export const HeartIcon = icon('Heart', HEART);
export const HeartAltIcon = icon('HeartAlt', HEART, HEART);
/** Finer than the others: it stands among drawings of that weight. */
export const ThumbsUpIcon = picture(
  'ThumbsUp',
  <path
    d="M7.5 11 11 4a2.5 2.5 0 0 1 2.5 2.5V10H18a2 2 0 0 1 2 2.3l-1 6a2 2 0 0 1-2 1.7H7.5ZM7.5 11H4v9h3.5"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.5}
    strokeLinecap="round"
    strokeLinejoin="round"
  />,
  '0 0 24 24',
);
export const BellIcon = icon('Bell', `${BELL}M10 20.5h4`);
export const BellAltIcon = icon('BellAlt', `${BELL}M10 20.5h4`, BELL);

// Things and places
export const HomeIcon = icon(
  'Home',
  'M4 10.5 12 4l8 6.5v8a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5ZM9.5 20v-6h5v6',
);
export const CalendarIcon = icon(
  'Calendar',
  'M6 5h12a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM4 10h16M8 3v4M16 3v4',
);
export const PluginCalendarIcon = icon(
  'PluginCalendar',
  'M6 5h12a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM4 10h16M8 3v4M16 3v4M8 13.5v.01M12 13.5v.01M16 13.5v.01M8 16.8v.01M12 16.8v.01',
);
export const ClockIcon = icon('Clock', `${RING}M12 7v5l3.5 2`);
export const AlarmIcon = icon(
  'Alarm',
  'M19.5 13a7.5 7.5 0 1 1-15 0 7.5 7.5 0 0 1 15 0ZM12 9v4l2.5 1.5M3 6.5 6 4M21 6.5 18 4',
);
export const FlagIcon = icon('Flag', 'M5 21V4h14l-3.5 4.5L19 13H5');
export const LocationIcon = icon(
  'Location',
  'M12 21s-7-5.5-7-11.2a7 7 0 0 1 14 0C19 15.5 12 21 12 21ZM14.5 9.8a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0Z',
);
/**
 * The meridian is two curves from pole to pole, widest at x = 16 and x = 8.
 */
export const GlobeIcon = icon(
  'Globe',
  `${RING}M3 12h18M12 3c2.7 2.6 4 5.6 4 9s-1.3 6.4-4 9c-2.7-2.6-4-5.6-4-9s1.3-6.4 4-9Z`,
);
export const BriefcaseIcon = icon(
  'Briefcase',
  'M5 8h14a1.5 1.5 0 0 1 1.5 1.5v9A1.5 1.5 0 0 1 19 20H5a1.5 1.5 0 0 1-1.5-1.5v-9A1.5 1.5 0 0 1 5 8ZM8.5 8V5.5A1.5 1.5 0 0 1 10 4h4a1.5 1.5 0 0 1 1.5 1.5V8M3.5 13h17',
);
export const LibraryIcon = icon('Library', 'M5 4v16M10 4v16M14.5 4.5 19.5 19.5');
/**
 * The road climbs in equal steps of 6.5, from 18.5 over 12 to 5.5, and so meets both end circles
 * at the height of their centres.
 */
export const JourneyIcon = icon(
  'Journey',
  'M8 18.5a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0ZM21 5.5a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0ZM8 18.5h8.7a3.2 3.2 0 0 0 0-6.5H7.3a3.2 3.2 0 0 1 0-6.5H16',
);
export const AiIcon = icon(
  'Ai',
  'M10.5 4.5l1.9 5.1 5.1 1.9-5.1 1.9-1.9 5.1-1.9-5.1-5.1-1.9 5.1-1.9ZM19 3v4M17 5h4M19.5 17v4M17.5 19h4',
);
export const BookmarkIcon = icon('Bookmark', RIBBON);
export const BookmarkAltIcon = icon('BookmarkAlt', RIBBON, RIBBON);
/**
 * The empty third argument only holds the place so that the drawing box can be given as the
 * fourth.
 */
export const BookmarkOffIcon = icon('BookmarkOff', 'M2.5 2h13v20L9 17l-6.5 5Z', '', '0 0 18 24');
/**
 * Its box of 20 by 26 differs from that of `BookmarkOffIcon`, so coordinates cannot be copied
 * between the two unchanged.
 */
export const BookmarkOnIcon = icon(
  'BookmarkOn',
  'M2.5 3h15v20.5L10 18l-7.5 5.5Z',
  'M2.5 3h15v20.5L10 18l-7.5 5.5Z',
  '0 0 20 26',
);
export const PlaceholderIcon = icon(
  'Placeholder',
  'M12 3l8 4.5v9L12 21l-8-4.5v-9ZM4 7.5l8 4.5 8-4.5M12 12v9',
);

// Arrangements
export const SpacesIcon = icon('Spaces', TILES, FIRST_TILE);
/**
 * The columns mirror each other: tiles of 9 and 3 on the left, 3 and 9 on the right, with a gap of
 * 4 in both.
 */
export const DashboardIcon = icon('Dashboard', 'M4 4h6v9H4ZM4 17h6v3H4ZM14 4h6v3h-6ZM14 11h6v9h-6Z');
/**
 * Nine dots of radius 2 whose centres lie at 5, 12 and 19 on both axes.
 */
export const AppsIcon = icon(
  'Apps',
  '',
  'M7 5a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM7 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM7 19a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM14 5a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM14 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM14 19a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM21 5a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM21 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM21 19a2 2 0 1 1-4 0 2 2 0 0 1 4 0Z',
);
export const GridIcon = icon('Grid', TILES);
export const ListIcon = icon('List', 'M4 5h16v5H4ZM4 14h16v5H4Z');
export const AnalyticsIcon = icon('Analytics', 'M5 20v-7M12 20V4M19 20V9');

// Sound and play
export const SoundIcon = icon('Sound', `${SPEAKER}M15.5 9a4.2 4.2 0 0 1 0 6M18.3 6a8.5 8.5 0 0 1 0 12`);
export const SoundAltIcon = icon('SoundAlt', `${SPEAKER}M4 4l16 16`);
export const PlayIcon = icon('Play', 'M7 4.5v15l12-7.5Z', 'M7 4.5v15l12-7.5Z');
/**
 * The two bars are given as lines and as shapes, like the triangle of `PlayIcon`, so both buttons
 * look equally solid.
 */
export const PauseIcon = icon(
  'Pause',
  'M7 5h2.5v14H7ZM14.5 5H17v14h-2.5Z',
  'M7 5h2.5v14H7ZM14.5 5H17v14h-2.5Z',
);
