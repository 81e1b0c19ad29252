/**
 * The drawings of the icon font, on a field of 24 by 24. Lines are drawn 1.8 wide with round ends. Short forms:
 * "(x y r)" is a circle, "[x y width height radius]" a box. Texts, menus and posts of tenants hold these
 * characters: a character never changes its meaning.
 * `names` is how the client's code asks for a glyph, `search` how editors find it.
 */
const STAR = 'M12 3.4L14.6 8.9L20.6 9.7L16.2 13.9L17.3 19.9L12 17L6.7 19.9L7.8 13.9L3.4 9.7L9.4 8.9Z';
/**
 * Shared by the outlined and the filled heart, so a change alters both. The halves mirror each
 * other around x = 12: 3.4 pairs with 20.6 and 7 with 17. Each lobe spans about 8.79 between its
 * ends, just under the diameter of 9; a smaller radius would be scaled up by the SVG rules. The
 * filled heart passes this path as `solid` as well, despite its cubic curves: the same path is
 * also stroked, and the stroke covers the edge of the filling, so the edge that remains after the
 * union is that of the stroke.
 */
const HEART = 'M12 20C7 16.4 3.4 13 3.4 9A4.5 4.5 0 0 1 12 7.2A4.5 4.5 0 0 1 20.6 9C20.6 13 17 16.4 12 20Z';
/**
 * Two characters, 'K' and '[', show this drawing, and only 'K' has a name for the client. The
 * shackle stands on the top edge of the body at 10.5. It spans 8.2 to 15.8, which is twice its
 * radius of 3.8, so its top is an exact half circle that peaks at 7.3 - 3.8 = 3.5. When the radius
 * changes, both ends have to move with it. The last short stroke is the keyhole, centred at x = 12
 * like the shackle.
 */
const LOCK = '[5 10.5 14 10 2]M8.2 10.5V7.3A3.8 3.8 0 0 1 15.8 7.3V10.5M12 14.5V16.5';
/**
 * Used alone for comments and with a cross added for 'chatOptOut'. That cross runs from 9.5 8 to
 * 14.5 13, so its centre is 12 10.5, which is also the middle of the body between 3.5 and 20.5
 * across and 4.5 and 16.5 down. Moving or resizing the body means moving the cross too. The tail
 * leaves the bottom edge at x = 11, reaches its tip at 6.5 20.5 and goes straight back up, so it
 * is part of the one closed outline rather than a separate shape.
 */
const BUBBLE =
  'M5.5 4.5H18.5A2 2 0 0 1 20.5 6.5V14.5A2 2 0 0 1 18.5 16.5H11L6.5 20.5V16.5H5.5A2 2 0 0 1 3.5 14.5V6.5A2 2 0 0 1 5.5 4.5Z';
/**
 * Used for 'ring' and, with a slash from corner to corner, for 'mute'. The dome goes from 17.5 to
 * 6.5, twice the radius of 5.5, so it is a half circle that peaks at 4.5. The clapper is an open
 * arc: with the sweep flag 0, going from left to right, it hangs below its ends at y = 20 and
 * reaches down to about 21.3. A flag of 1 would bend it upwards into the bell.
 */
const BELL = 'M5 17H19L17.5 14.5V10A5.5 5.5 0 0 0 6.5 10V14.5ZM10 20A2.2 2.2 0 0 0 14 20';
/**
 * The shoulders are an open curve, so the figure has no line along the bottom. S takes its first
 * control point by mirroring the last one: 7.5 14.8 around 12 14.8 gives 16.5 14.8, which keeps
 * the two halves symmetrical. The head ends at y = 12 and the shoulders begin at 14.8; with half a
 * line width of 0.9 on both sides, a gap of 1 remains between them. Below about 1.8 of distance
 * the two strokes would grow together.
 */
const PERSON = '(12 8 4)M4.5 20.5C4.5 16.5 7.5 14.8 12 14.8S19.5 16.5 19.5 20.5';
/**
 * The first path is the page with three rounded corners. Its Z draws the slanted edge from 19 9
 * back to 13.5 3.5, where the fourth corner is cut off. The second path adds the folded flap along
 * the same two points, 5.5 down and 5.5 across, so whoever moves the cut has to change both paths.
 * The page goes round counterclockwise, which is why its corners use the sweep flag 0, unlike the
 * boxes made by roundedBox().
 */
const SHEET = 'M13.5 3.5H7A2 2 0 0 0 5 5.5V18.5A2 2 0 0 0 7 20.5H17A2 2 0 0 0 19 18.5V9ZM13.5 3.5V9H19';
/**
 * The front person comes first, then the visible right side of a second one behind. That head is
 * an arc from 5.2 down to 11.8 with radius 3.5, the same radius and middle height of 8.5 as the
 * front head, and it bulges right to about x = 17.8. The letter 'g' borrows this drawing through
 * LETTERS, so a change reaches it too. 'inviteGroup' repeats the front person as its own text and
 * has to be changed by hand to keep the two alike.
 */
const GROUP =
  '(9 8.5 3.5)M2.8 19.5C2.8 16 5.3 14.5 9 14.5S15.2 16 15.2 19.5M15.5 5.2A3.5 3.5 0 0 1 15.5 11.8M17.6 14.9C20 15.5 21.2 17 21.2 19.5';
/**
 * Holds only the face and the mouth; the entry for 'happy' adds the eyes as `solid`, because dots
 * that small are filled rather than drawn as rings. The mouth is an arc from x = 8 to 16 with the
 * sweep flag 0, so it sags from 14.2 to about 16.5. The flag 1 would turn the smile upside down.
 * 'happinessFilled' doesn't use this constant: there, eyes and mouth are holes in a filled disc.
 */
const SMILE = '(12 12 8.6)M8 14.2A4.6 4.6 0 0 0 16 14.2';
/**
 * Appended to the arrows of 'download' and 'upload'. It has to start with an absolute M, since it
 * follows directly on the arrow's last point and would otherwise go on from there. The path stays
 * open at the top, from 4 15.5 round the bottom at 20.5 and up to 20 15.5, so the arrow appears to
 * go in or out. The arrow of 'download' ends at y = 15 and leaves 5.5 down to the bottom line.
 */
const TRAY = 'M4 15.5V18.5A2 2 0 0 0 6 20.5H18A2 2 0 0 0 20 18.5V15.5';

/**
 * `lines` are stroked, `solid` is filled, and an entry may have either or both, which are then
 * merged into one shape: 'info' has a ring with a stroke and a filled dot. A stroke reaches 0.9
 * beyond its path, so points of `lines` should stay between 0.9 and 23.1 to remain inside the
 * field. Curves in `solid` have to be arcs unless the same path is stroked too. The order here is
 * the order of the glyphs in the font and of the search list. Each character may appear only once,
 * also counting the keys of LETTERS.
 */
const drawings = [
  // Characters that stand in content, menus and older markup
  {
    char: 'S',
    names: 'search',
    search: 'search find magnifier',
    lines: '(10.5 10.5 6.7)M15.5 15.5L20.5 20.5',
  },
  { char: 'c', names: 'cancel', search: 'close cancel cross remove', lines: 'M6 6L18 18M18 6L6 18' },
  { char: 'o', names: 'checkmark', search: 'check done tick ok', lines: 'M4.5 12.8L9.7 18L19.5 6.8' },
  { char: '+', names: 'add', search: 'add plus new', lines: 'M12 5V19M5 12H19' },
  { char: 'r', names: 'ring', search: 'bell notification alarm', lines: BELL },
  { char: 'p', names: 'person', search: 'person user profile employee', lines: PERSON },
  { char: 'm', names: 'menu', search: 'menu list', lines: 'M4 6.5H20M4 12H20M4 17.5H20' },
  {
    char: 'h',
    names: 'home',
    search: 'home start house',
    lines: 'M3.5 11.5L12 4L20.5 11.5M5.8 9.8V20H18.2V9.8M10 20V14.5H14V20',
  },
  {
    char: 'a',
    names: 'settings2',
    search: 'settings gear cog configuration',
    lines:
      '(12 12 3)M10.4 3.5H13.6L14.2 6L16.1 7.1L18.6 6.4L20.2 9.2L18.4 11V13L20.2 14.8L18.6 17.6L16.1 16.9L14.2 18L13.6 20.5H10.4L9.8 18L7.9 16.9L5.4 17.6L3.8 14.8L5.6 13V11L3.8 9.2L5.4 6.4L7.9 7.1L9.8 6Z',
  },
  { char: 'A', names: 'filter', search: 'filter funnel', lines: 'M4 5H20L14 12.2V19.5L10 17V12.2Z' },
  {
    char: 't',
    names: 'trash',
    search: 'delete trash bin',
    lines: 'M4 6.5H20M9 6.5V4H15V6.5M6 6.5L7 20.5H17L18 6.5M10 10.5V16.5M14 10.5V16.5',
  },
  { char: 'K', names: 'password', search: 'lock password secure', lines: LOCK },
  { char: '[', search: 'lock closed private', lines: LOCK },
  {
    char: 'W',
    names: 'globe',
    search: 'globe world language translation web',
    lines: '(12 12 8.6)M3.4 12H20.6M12 3.4C6.9 8.4 6.9 15.6 12 20.6C17.1 15.6 17.1 8.4 12 3.4',
  },
  {
    char: 'N',
    names: 'news',
    search: 'news post article newspaper',
    lines:
      'M17 8H20.5V17.5A2.5 2.5 0 0 1 18 20H6A2.5 2.5 0 0 1 3.5 17.5V4H17V17.5A2.5 2.5 0 0 0 18 20M7 8.2H13.5M7 12H13.5M7 15.8H11',
  },
  {
    char: 'n',
    names: 'page',
    search: 'page document content',
    lines: '[5 3.5 14 17 2]M8.5 8H15.5M8.5 12H15.5M8.5 16H12.5',
  },
  {
    char: 'D',
    names: 'reply',
    search: 'reply answer',
    lines: 'M9.5 5L4 10.5L9.5 16M4 10.5H14A6 6 0 0 1 20 16.5V19',
  },
  { char: 'j', names: 'file', search: 'file document', lines: SHEET },
  { char: 'J', search: 'arrow open chevron', lines: 'M5.5 9L12 15.5L18.5 9' },
  { char: '.', names: 'more', search: 'more options', solid: '(5.5 12 1.7)(12 12 1.7)(18.5 12 1.7)' },
  {
    char: 'd',
    names: 'verticalEllipsis',
    search: 'more options menu',
    solid: '(12 5.5 1.7)(12 12 1.7)(12 18.5 1.7)',
  },
  {
    char: '%',
    names: 'statistics',
    search: 'statistics chart numbers report',
    lines: 'M4 20.5H20M6.5 16.5V11.5M12 16.5V4.5M17.5 16.5V8',
  },
  {
    char: 'e',
    names: 'edit',
    search: 'edit write pencil',
    lines: 'M4 20L5 15.5L16 4.5L19.5 8L8.5 19ZM13.5 7L17 10.5',
  },
  {
    char: 'i',
    names: 'info',
    search: 'information about',
    lines: '(12 12 8.6)M12 11.2V16.5',
    solid: '(12 7.8 1.2)',
  },
  {
    char: '?',
    names: 'help',
    search: 'help question faq support',
    lines: '(12 12 8.6)M9.4 9.6A2.7 2.7 0 1 1 13.2 12C12.3 12.5 12 13 12 13.9',
    solid: '(12 16.8 1.2)',
  },
  {
    char: '!',
    names: 'attention',
    search: 'attention warning danger',
    lines: 'M12 4L21 19.5H3ZM12 10V14',
    solid: '(12 16.7 1.1)',
  },
  {
    char: 'I',
    names: 'image',
    search: 'image picture photo gallery',
    lines: '[3.5 4.5 17 15 2](8.7 9.4 1.6)M4 17L9.5 12.8L13 15.5L16 12L20 16',
  },
  {
    char: 'z',
    names: 'pending',
    search: 'pending waiting hourglass',
    lines:
      'M6.5 3.5H17.5M6.5 20.5H17.5M8 3.5C8 8.5 12 9.5 12 12S8 15.5 8 20.5M16 3.5C16 8.5 12 9.5 12 12S16 15.5 16 20.5',
  },
  { char: '0', names: 'circle', search: 'circle empty', lines: '(12 12 8)' },
  { char: '•', names: 'dot', search: 'dot bullet', solid: '(12 12 3)' },
  {
    char: '(',
    names: 'download',
    search: 'download save',
    lines: `M12 3.5V14.5M7.5 10.5L12 15L16.5 10.5${TRAY}`,
  },
  { char: ')', names: 'upload', search: 'upload', lines: `M12 15V4M7.5 8.5L12 4L16.5 8.5${TRAY}` },
  {
    char: '|',
    names: 'play',
    search: 'play video start',
    solid: 'M7.5 5.4A1.2 1.2 0 0 1 9.4 4.4L18.8 11A1.2 1.2 0 0 1 18.8 13L9.4 19.6A1.2 1.2 0 0 1 7.5 18.6Z',
  },
  { char: '@', names: 'email', search: 'mail email letter', lines: '[3.5 5.5 17 13 2]M4 7.5L12 13.5L20 7.5' },
  { char: '\uE804', names: 'rightArrow', search: 'arrow right chevron', lines: 'M9 5.5L15.5 12L9 18.5' },
  {
    char: '\uE809',
    names: 'leftArrow backIOS',
    search: 'arrow left chevron back',
    lines: 'M15 5.5L8.5 12L15 18.5',
  },
  { char: '\uE86B', names: 'down', search: 'arrow down chevron', lines: 'M5.5 9L12 15.5L18.5 9' },
  { char: '\uE87E', names: 'upArrow', search: 'arrow up chevron', lines: 'M5.5 15L12 8.5L18.5 15' },
  {
    char: '\uE806',
    names: 'launchpad',
    search: 'apps launchpad grid',
    solid:
      '(5.5 5.5 1.9)(12 5.5 1.9)(18.5 5.5 1.9)(5.5 12 1.9)(12 12 1.9)(18.5 12 1.9)(5.5 18.5 1.9)(12 18.5 1.9)(18.5 18.5 1.9)',
  },
  {
    char: '\uE881',
    names: 'disconnected',
    search: 'error connection offline',
    lines: 'M3.5 8.8C8.5 4.5 15.5 4.5 20.5 8.8M6.6 12.4C9.8 9.8 14.2 9.8 17.4 12.4M4 20L20 4',
    solid: '(12 17 1.7)',
  },
  { char: '\uE8A1', names: 'chatOptOut', search: 'chat off', lines: `${BUBBLE}M9.5 8L14.5 13M14.5 8L9.5 13` },

  // The rest of the client's own signs
  { char: '\uE900', names: 'backAndroid', search: 'arrow back', lines: 'M19.5 12H4.5M11 5.5L4.5 12L11 18.5' },
  { char: '\uE901', names: 'dropdownArrow', search: 'arrow dropdown', solid: 'M4 8H20L12 17Z' },
  {
    char: '\uE902',
    names: 'identifier',
    search: 'badge id card identity',
    lines:
      '[3.5 5 17 14 2](8.8 10.5 2)M5.8 16C6 14.4 7.2 13.8 8.8 13.8S11.6 14.4 11.8 16M14.5 9.5H17.5M14.5 13.5H17.5',
  },
  { char: '\uE903', names: 'group', search: 'group team people', lines: GROUP },
  {
    char: '\uE904',
    names: 'inviteGroup',
    search: 'group add invite',
    lines: '(9 8.5 3.5)M2.8 19.5C2.8 16 5.3 14.5 9 14.5S15.2 16 15.2 19.5M18.5 7.5V13.5M15.5 10.5H21.5',
  },
  {
    char: '\uE905',
    names: 'box',
    search: 'archive box storage',
    lines: '[3.5 4.5 17 4.5 1]M5 9V18A2 2 0 0 0 7 20H17A2 2 0 0 0 19 18V9M9.5 12.8H14.5',
  },
  {
    char: '\uE906',
    names: 'edit2',
    search: 'compose write note',
    lines:
      'M11 5H6A2 2 0 0 0 4 7V18A2 2 0 0 0 6 20H17A2 2 0 0 0 19 18V13M9.5 14.5L10 11.5L17.5 4L20 6.5L12.5 14Z',
  },
  {
    char: '\uE907',
    names: 'reload refresh',
    search: 'reload refresh update',
    lines: 'M19.8 10.5A8 8 0 1 0 19.5 14.8M20.3 4.8V10.5H14.6',
  },
  { char: '\uE908', names: 'mute', search: 'mute bell off quiet', lines: `${BELL}M4 4L20 20` },
  {
    char: '\uE909',
    names: 'undo',
    search: 'undo back',
    lines: 'M8.5 4.5L4 9L8.5 13.5M4 9H14.5A5.2 5.2 0 0 1 14.5 19.5H8',
  },
  {
    char: '\uE90A',
    names: 'happy happiness',
    search: 'smile happy emoji',
    lines: SMILE,
    solid: '(9 9.6 1.2)(15 9.6 1.2)',
  },
  {
    char: '\uE90B',
    names: 'happinessFilled',
    search: 'smile happy liked',
    solid:
      'M12 2.8A9.2 9.2 0 1 0 12 21.2A9.2 9.2 0 1 0 12 2.8ZM9 8.4A1.3 1.3 0 1 1 9 11A1.3 1.3 0 1 1 9 8.4ZM15 8.4A1.3 1.3 0 1 1 15 11A1.3 1.3 0 1 1 15 8.4ZM7.4 13.6H16.6A4.8 4.8 0 0 1 7.4 13.6Z',
  },
  {
    char: '\uE90C',
    names: 'discussion',
    search: 'discussion chat conversation',
    lines:
      'M4.5 4H13.5A1.5 1.5 0 0 1 15 5.5V10.5A1.5 1.5 0 0 1 13.5 12H8L5 14.8V12H4.5A1.5 1.5 0 0 1 3 10.5V5.5A1.5 1.5 0 0 1 4.5 4ZM18 9H19.5A1.5 1.5 0 0 1 21 10.5V15.5A1.5 1.5 0 0 1 19.5 17H19V20L15.8 17H10.5A1.5 1.5 0 0 1 9 15.5V15',
  },
  {
    char: '\uE90D',
    names: 'paperplane',
    search: 'send message',
    lines: 'M3.5 11L20.5 3.5L14.5 20.5L11 13.5ZM11 13.5L20.5 3.5',
  },
  { char: '\uE90E', names: 'commentBubble', search: 'comment speech chat message', lines: BUBBLE },
  {
    char: '\uE90F',
    names: 'shareAndroid',
    search: 'share',
    lines: '(17.5 5.5 2.5)(6.5 12 2.5)(17.5 18.5 2.5)M8.7 10.7L15.3 6.8M8.7 13.3L15.3 17.2',
  },
  {
    char: '\uE910',
    names: 'shareIos',
    search: 'share',
    lines: 'M12 14.5V3.5M8 7L12 3.5L16 7M8 10H6V20.5H18V10H16',
  },
  { char: '\uE911', names: 'mobile', search: 'mobile phone smartphone', lines: '[6.5 3 11 18 2]M11 17.8H13' },
  {
    char: '\uE912',
    names: 'desktop',
    search: 'desktop computer monitor',
    lines: '[3.5 4.5 17 11.5 2]M12 16V20M8 20H16',
  },
  { char: '\uE913', names: 'star', search: 'star favourite', lines: STAR },
  { char: '\uE914', names: 'starFilled', search: 'star favourite filled', lines: STAR, solid: STAR },
  {
    char: '\uE915',
    names: 'settings',
    search: 'settings sliders options',
    lines: 'M4 7.5H12.5M17.5 7.5H20M4 16.5H6.5M11.5 16.5H20(15 7.5 2.5)(9 16.5 2.5)',
  },
  {
    char: '\uE916',
    names: 'embeddedPage',
    search: 'website window app',
    lines: '[3.5 4.5 17 15 2]M3.5 9H20.5M6.5 6.8H8',
  },
  { char: '\uE917', names: 'key', search: 'key access', lines: '(8 16 4.3)M11 13L20 4M16.5 7.5L19.3 10.3' },
  { char: '\uE918', names: 'text', search: 'text letters', lines: 'M5 7.5V5H19V7.5M12 5V19.5M9 19.5H15' },
  {
    char: '\uE919',
    names: 'logout',
    search: 'logout sign out exit',
    lines: 'M13 4H6.5A2 2 0 0 0 4.5 6V18A2 2 0 0 0 6.5 20H13M10 12H20.5M16.5 8L20.5 12L16.5 16',
  },
  {
    char: '\uE91A',
    names: 'positionWithinCompany',
    search: 'briefcase job work position',
    lines:
      '[3.5 7.5 17 12.5 2]M9 7.5V5.5A1.5 1.5 0 0 1 10.5 4H13.5A1.5 1.5 0 0 1 15 5.5V7.5M3.5 13H20.5M12 12V14',
  },

  // For menus, quick links and widgets
  { char: '\uE920', names: 'heart', search: 'heart love like', lines: HEART },
  { char: '\uE921', names: 'heartFilled', search: 'heart love liked', lines: HEART, solid: HEART },
  {
    char: '\uE922',
    names: 'thumbsUp',
    search: 'thumb like good',
    lines:
      'M7.5 10.5L11.5 3.5A2 2 0 0 1 14 5.5V9.5H18.5A2 2 0 0 1 20.5 11.8L19.3 18.3A2 2 0 0 1 17.3 20H7.5ZM7.5 10.5H3.5V20H7.5',
  },
  {
    char: '\uE923',
    names: 'bookmark',
    search: 'bookmark saved',
    lines: 'M6.5 3.5H17.5V20.5L12 16.3L6.5 20.5Z',
  },
  {
    char: '\uE924',
    names: 'calendar',
    search: 'calendar date event',
    lines: '[3.5 5 17 15.5 2]M3.5 10H20.5M8 3V7M16 3V7',
  },
  { char: '\uE925', names: 'clock', search: 'clock time shift', lines: '(12 12 8.6)M12 7V12L15.5 14.2' },
  {
    char: '\uE926',
    names: 'location',
    search: 'location place map pin',
    lines: 'M12 21C8 16.8 5.2 13.6 5.2 9.8A6.8 6.8 0 0 1 18.8 9.8C18.8 13.6 16 16.8 12 21Z(12 9.8 2.4)',
  },
  {
    char: '\uE927',
    names: 'phone',
    search: 'phone call contact',
    lines:
      'M5.5 3.5H9L10.8 8L8.5 9.7A12 12 0 0 0 14.3 15.5L16 13.2L20.5 15V18.5A2 2 0 0 1 18.5 20.5A15 15 0 0 1 3.5 5.5A2 2 0 0 1 5.5 3.5Z',
  },
  {
    char: '\uE928',
    search: 'building office company',
    lines: '[5 3.5 14 17 1]M9 7.5H10M14 7.5H15M9 11.5H10M14 11.5H15M10 20.5V16H14V20.5',
  },
  {
    char: '\uE929',
    search: 'factory production plant',
    lines: 'M3.5 20.5V10L9 13.5V10L14.5 13.5V4H19L20.5 20.5ZM8 17H10M13.5 17H15.5',
  },
  {
    char: '\uE92A',
    search: 'car parking traffic',
    lines: 'M4 12L6 6.5A1.8 1.8 0 0 1 7.7 5.3H16.3A1.8 1.8 0 0 1 18 6.5L20 12V18.5H17V16.5H7V18.5H4ZM4 12H20',
    solid: '(7.6 14.2 1)(16.4 14.2 1)',
  },
  {
    char: '\uE92B',
    search: 'truck delivery logistics',
    lines: 'M5 17H3V6H14V17H9.5M14 9.5H18L21 13V17H19M14.5 17H14(7.2 17.5 2.1)(16.8 17.5 2.1)',
  },
  {
    char: '\uE92C',
    search: 'bus train public transport',
    lines: '[5.5 3.5 13 14.5 2]M5.5 11.5H18.5M8 18V20.5M16 18V20.5',
    solid: '(9 14.8 1)(15 14.8 1)',
  },
  {
    char: '\uE92D',
    search: 'plane travel flight trip',
    lines:
      'M10.5 3.8A1.5 1.5 0 0 1 13.5 3.8V9.5L21 14V16L13.5 14V18.5L15.8 20V21.3L12 20.3L8.2 21.3V20L10.5 18.5V14L3 16V14L10.5 9.5Z',
  },
  {
    char: '\uE92E',
    search: 'bicycle bike sport',
    lines: '(6 16 3.5)(18 16 3.5)M6 16L9.5 9H15.5L18 16M9.5 9L12 16L15.5 9M8 9H11M14.5 6H17',
  },
  {
    char: '\uE92F',
    search: 'coffee break cup',
    lines:
      'M4.5 9H16.5V15.5A4.5 4.5 0 0 1 12 20H9A4.5 4.5 0 0 1 4.5 15.5ZM16.5 10.5H18A2.5 2.5 0 0 1 18 15.5H16.5M8.5 3.5V5.8M12.5 3.5V5.8',
  },
  {
    char: '\uE930',
    search: 'canteen food restaurant lunch',
    lines: 'M7.5 3.5V20.5M4.5 3.5V8A3 3 0 0 0 10.5 8V3.5M17 20.5V3.5C14.5 5 13.8 8 13.8 13H17',
  },
  {
    char: '\uE931',
    search: 'shop cart purchase',
    lines: 'M3 4.5H5.5L8 15.5H18L20.5 7.5H6.3',
    solid: '(9 19.2 1.6)(17 19.2 1.6)',
  },
  {
    char: '\uE932',
    search: 'gift benefit present',
    lines:
      '[4.5 11.5 15 9 1][3.5 7.5 17 4 1]M12 7.5V20.5M12 7.5C8 7.5 6.5 3.5 9.3 3.5C11 3.5 12 5.5 12 7.5C12 5.5 13 3.5 14.7 3.5C17.5 3.5 16 7.5 12 7.5',
  },
  {
    char: '\uE933',
    search: 'trophy award success winner',
    lines:
      'M7.5 4H16.5V10A4.5 4.5 0 0 1 7.5 10ZM7.5 5.5H4V7A3.5 3.5 0 0 0 7.5 10.5M16.5 5.5H20V7A3.5 3.5 0 0 1 16.5 10.5M12 14.5V20M8.5 20H15.5',
  },
  { char: '\uE934', search: 'flag goal target', lines: 'M5.5 21V4M5.5 4.5H18.5L15.5 9L18.5 13.5H5.5' },
  {
    char: '\uE935',
    search: 'idea light bulb suggestion',
    lines:
      'M9.5 17V15.5C7.8 14.3 6.5 12.4 6.5 9.5A5.5 5.5 0 0 1 17.5 9.5C17.5 12.4 16.2 14.3 14.5 15.5V17ZM10 20.5H14',
  },
  {
    char: '\uE936',
    search: 'rocket onboarding start launch',
    lines:
      'M9 14.8C9 9 12 5 20 4C19 12 15 15 9.2 15ZM9.5 10.5H5.5L3.5 14L8 14.2M13.5 14.5V18.5L10 20.5L9.8 16M4 20L6.5 17.5(14.5 9.5 1.5)',
  },
  {
    char: '\uE937',
    search: 'tool wrench service repair it',
    lines:
      'M20 7.5A5 5 0 0 1 13.5 13.5L7.5 19.5A2.1 2.1 0 0 1 4.5 16.5L10.5 10.5A5 5 0 0 1 16.5 4L13.8 6.7L14.5 9.5L17.3 10.2Z',
  },
  {
    char: '\uE938',
    search: 'shield safety security compliance',
    lines:
      'M12 3.5L19.5 6.2V11.5C19.5 16 16.5 19 12 20.8C7.5 19 4.5 16 4.5 11.5V6.2ZM8.8 11.8L11.2 14.2L15.5 9.5',
  },
  {
    char: '\uE939',
    search: 'health first aid medical',
    lines: '[3.5 6.5 17 13.5 2]M9 6.5V4.5H15V6.5M12 10V16.5M8.8 13.2H15.2',
  },
  {
    char: '\uE93A',
    search: 'training learning education academy',
    lines: 'M2.8 9.5L12 5L21.2 9.5L12 14ZM6.5 11.5V16.5C9.8 18.8 14.2 18.8 17.5 16.5V11.5M21.2 9.5V15.5',
  },
  {
    char: '\uE93B',
    search: 'book handbook manual knowledge',
    lines:
      'M12 6.5C9.5 4.8 6.5 4.5 3.5 5V18.5C6.5 18 9.5 18.3 12 20C14.5 18.3 17.5 18 20.5 18.5V5C17.5 4.5 14.5 4.8 12 6.5ZM12 6.5V20',
  },
  {
    char: '\uE93C',
    search: 'checklist tasks form clipboard',
    lines: '[5 5 14 15.5 2][9 3.2 6 3.6 1]M8.5 13L10.8 15.3L15.5 10.5',
  },
  {
    char: '\uE93D',
    names: 'folder',
    search: 'folder directory',
    lines:
      'M3.5 18V6A1.5 1.5 0 0 1 5 4.5H9.5L11.5 7H19A1.5 1.5 0 0 1 20.5 8.5V18A1.5 1.5 0 0 1 19 19.5H5A1.5 1.5 0 0 1 3.5 18Z',
  },
  {
    char: '\uE93E',
    names: 'attachment',
    search: 'attachment paperclip',
    lines:
      'M19.5 11.5L12 19A4.8 4.8 0 0 1 5.2 12.2L13 4.4A3.2 3.2 0 0 1 17.5 8.9L10 16.4A1.6 1.6 0 0 1 7.7 14.1L14.5 7.3',
  },
  {
    char: '\uE93F',
    names: 'link',
    search: 'link chain address',
    lines:
      'M10 14A4.2 4.2 0 0 0 16 14L19.3 10.7A4.2 4.2 0 0 0 13.3 4.7L11.8 6.2M14 10A4.2 4.2 0 0 0 8 10L4.7 13.3A4.2 4.2 0 0 0 10.7 19.3L12.2 17.8',
  },
  {
    char: '\uE940',
    names: 'externalLink',
    search: 'external link new window',
    lines:
      'M11 5H6A2 2 0 0 0 4 7V18A2 2 0 0 0 6 20H17A2 2 0 0 0 19 18V13M14.5 3.5H20.5V9.5M20.5 3.5L11.5 12.5',
  },
  {
    char: '\uE941',
    names: 'camera',
    search: 'camera photo',
    lines:
      'M4 7.5H7.8L9.5 5H14.5L16.2 7.5H20A1 1 0 0 1 21 8.5V18A1 1 0 0 1 20 19H4A1 1 0 0 1 3 18V8.5A1 1 0 0 1 4 7.5Z(12 13 3.5)',
  },
  {
    char: '\uE942',
    names: 'video',
    search: 'video film movie',
    lines: '[3 6 12.5 12 2]M15.5 10.5L21 7.5V16.5L15.5 13.5',
  },
  {
    char: '\uE943',
    search: 'music audio sound',
    lines: '(7 17.5 2.7)(17 15.5 2.7)M9.7 17.5V6.5L19.7 4.5V15.5',
  },
  {
    char: '\uE944',
    names: 'microphone',
    search: 'microphone podcast voice',
    lines: '[9 3 6 11 3]M5.5 11.5A6.5 6.5 0 0 0 18.5 11.5M12 18V21M9 21H15',
  },
  {
    char: '\uE945',
    search: 'announcement megaphone communication',
    lines: 'M4 10V14H7.5L17.5 19V5L7.5 10ZM7.5 14L9 20H11.5L10.3 15.4M20.5 10V14',
  },
  {
    char: '\uE946',
    search: 'growth trend chart',
    lines: 'M3.5 17.5L9.5 11.5L13 15L20.5 7.5M15.5 7.5H20.5V12.5',
  },
  {
    char: '\uE947',
    search: 'pie chart share',
    lines: 'M11 4A8.3 8.3 0 1 0 20 13H11ZM14.5 3.5A7.5 7.5 0 0 1 20.5 9.5H14.5Z',
  },
  {
    char: '\uE948',
    search: 'salary money payslip wallet',
    lines: 'M18 7.5V4.5H5.5A2 2 0 0 0 3.5 6.5V18A2 2 0 0 0 5.5 20H20.5V7.5H5.5A2 2 0 0 1 3.5 6',
    solid: '(16.5 13.8 1.4)',
  },
  { char: '\uE949', search: 'credit card payment expenses', lines: '[3 5.5 18 13.5 2]M3 10H21M6.5 15H10.5' },
  {
    char: '\uE94A',
    search: 'calculator accounting finance',
    lines: '[5.5 3 13 18 2]M8.5 7H15.5',
    solid: '(9 12 1.1)(12 12 1.1)(15 12 1.1)(9 16.5 1.1)(12 16.5 1.1)(15 16.5 1.1)',
  },
  {
    char: '\uE94B',
    search: 'printer print',
    lines:
      'M7.5 8V3.5H16.5V8M7.5 16.5H4.5A1 1 0 0 1 3.5 15.5V9A1 1 0 0 1 4.5 8H19.5A1 1 0 0 1 20.5 9V15.5A1 1 0 0 1 19.5 16.5H16.5M7.5 13.5H16.5V20.5H7.5Z',
  },
  { char: '\uE94C', search: 'laptop computer it', lines: '[5 5 14 10.5 1.5]M2.5 19H21.5' },
  {
    char: '\uE94D',
    search: 'database server data',
    lines:
      'M4.5 6.5C4.5 4.8 8 3.5 12 3.5S19.5 4.8 19.5 6.5S16 9.5 12 9.5S4.5 8.2 4.5 6.5ZM4.5 6.5V17.5C4.5 19.2 8 20.5 12 20.5S19.5 19.2 19.5 17.5V6.5M4.5 12C4.5 13.7 8 15 12 15S19.5 13.7 19.5 12',
  },
  {
    char: '\uE94E',
    search: 'wifi network internet',
    lines: 'M3.5 9C8.5 4.7 15.5 4.7 20.5 9M6.6 12.8C9.8 10.1 14.2 10.1 17.4 12.8',
    solid: '(12 17.2 1.8)',
  },
  {
    char: '\uE94F',
    search: 'cloud weather storage',
    lines: 'M7 18.5A4 4 0 0 1 6.5 10.5A5.7 5.7 0 0 1 17.4 9.8A4.4 4.4 0 0 1 17 18.5Z',
  },
  {
    char: '\uE950',
    search: 'sun holiday vacation weather',
    lines:
      '(12 12 4)M12 2.8V5M12 19V21.2M2.8 12H5M19 12H21.2M5.5 5.5L7 7M17 17L18.5 18.5M18.5 5.5L17 7M7 17L5.5 18.5',
  },
  {
    char: '\uE951',
    search: 'umbrella insurance pension',
    lines: 'M3.5 12.5A8.5 8.5 0 0 1 20.5 12.5ZM12 3V4M12 12.5V18.5A2 2 0 0 0 16 18.5',
  },
  {
    char: '\uE952',
    search: 'leaf environment sustainability nature',
    lines: 'M5 19.5C4 10 9 4.5 20 4.5C20 15 14.5 19.5 7 17.5M5 19.5C6.5 15.5 9.5 12.5 13.5 10.5',
  },
  {
    char: '\uE953',
    search: 'map route site plan',
    lines: 'M3.5 6.5L9 4L15 6.5L20.5 4V17.5L15 20L9 17.5L3.5 20ZM9 4V17.5M15 6.5V20',
  },
  {
    char: '\uE954',
    search: 'compass orientation strategy',
    lines: '(12 12 8.6)M15.8 8.2L13.5 13.5L8.2 15.8L10.5 10.5Z',
  },
  {
    char: '\uE955',
    search: 'ticket event admission',
    lines:
      'M3.5 6.5H20.5V10A2 2 0 0 0 20.5 14V17.5H3.5V14A2 2 0 0 0 3.5 10ZM14 6.5V8.5M14 11V13M14 15.5V17.5',
  },
  {
    char: '\uE956',
    search: 'tag price topic label',
    lines: 'M4 4H12L20.5 12.5L12.5 20.5L4 12Z',
    solid: '(8.2 8.2 1.4)',
  },
  {
    char: '\uE957',
    search: 'puzzle integration plugin',
    lines: 'M4 8H8.5A2.3 2.3 0 1 1 12.5 8H17V12.2A2.3 2.3 0 1 1 17 16.3V20.5H4V16.3A2.3 2.3 0 1 0 4 12.2Z',
  },
  {
    char: '\uE958',
    names: 'eye',
    search: 'eye visible view vision',
    lines: 'M2.5 12C6.5 5.5 17.5 5.5 21.5 12C17.5 18.5 6.5 18.5 2.5 12Z(12 12 3)',
  },
  {
    char: '\uE959',
    names: 'eyeOff',
    search: 'eye hidden invisible',
    lines: 'M2.5 12C6.5 5.5 17.5 5.5 21.5 12C17.5 18.5 6.5 18.5 2.5 12Z(12 12 3)M4.5 19.5L19.5 4.5',
  },
  {
    char: '\uE95A',
    search: 'sport fitness dumbbell',
    lines: 'M8 12H16M5.5 7.5V16.5M8 6V18M16 6V18M18.5 7.5V16.5M3 10.5V13.5M21 10.5V13.5',
  },
  {
    char: '\uE95B',
    search: 'family child care',
    lines:
      '(8 6.5 2.7)(16.5 11 2.2)M3.5 20V16.5C3.5 13.5 5 12 8 12S12.5 13.5 12.5 16.5V20M13 20V18.5C13 16.8 14.3 16 16.5 16S20 16.8 20 18.5V20',
  },
  {
    char: '\uE95C',
    search: 'handover partnership heart support care',
    lines:
      'M3.5 13.5H7L10.5 16H14A1.5 1.5 0 0 0 14 13H11.5M10.5 16M14.8 14.2L19 12A1.6 1.6 0 0 1 20.5 14.7L13.5 19.5L3.5 19M14 9.8C11.5 8 10 6.8 10 5.2A2 2 0 0 1 14 4.8A2 2 0 0 1 18 5.2C18 6.8 16.5 8 14 9.8Z',
  },
  {
    char: '\uE95D',
    search: 'cake birthday anniversary',
    lines:
      '[4 11.5 16 9 1.5]M4 16C6 17.5 8 17.5 9.4 16C11 17.5 13 17.5 14.6 16C16 17.5 18 17.5 20 16M12 11.5V8',
    solid: '(12 5 1.6)',
  },
];

/** Letters that the platform gives to kinds of fields show the drawing of another character. */
const LETTERS = {
  '{': '\uE923',
  B: '\uE91A',
  F: '\uE905',
  L: '\uE926',
  M: '@',
  P: 'I',
  T: '\uE927',
  g: '\uE903',
};

/**
 * The borrowed letters come last and carry neither `names` nor `search`. They get a glyph in the
 * font, so existing text that uses them shows an icon, but they are left out of both JSON lists:
 * the client can't ask for them by name and editors don't find the same drawing twice.
 */
export const glyphs = [
  ...drawings,
  ...Object.entries(LETTERS).map(([char, drawn]) => {
    // Looks only among the drawings, so a letter can't borrow from another letter of LETTERS. For
    // 'M' it finds the entry of '@' and takes its envelope. The character must exist there:
    // otherwise find() returns undefined, the destructuring throws while this module loads, and
    // the build ends before it has written a file.
    const { lines } = drawings.find((glyph) => glyph.char === drawn);
    // Only `lines` is passed on, so the borrowed drawing must be complete without `solid`. That
    // holds for the eight targets above. A letter pointing to 'i', for example, would show the
    // ring and the stem without the dot, and one pointing to '•' would have nothing to draw at
    // all.
    return { char, lines };
  }),
];
