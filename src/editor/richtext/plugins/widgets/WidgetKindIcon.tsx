/** The drawings of the widgets in the editor's menus, 28 units wide. */
export const drawings = {
  animation: 'M14 3v4M14 21v4M3 14h4M21 14h4M6 6l3 3M19 19l3 3M22 6l-3 3M9 19l-3 3M14 11v6M11 14h6',
  accordion: 'M3 5h22v6H3zM3 14h22M3 19h22M3 24h22M20 7l2 2 2-2',
  button: 'M3 9h22v10H3zM9 14h10',
  'create-post': 'M3 6h22v16H3zM8 18l2-4 8-8 2 2-8 8z',
  'embedded-page': 'M3 5h22v18H3zM3 10h22M11 14l-3 3 3 3M17 14l3 3-3 3',
  'file-list': 'M7 3h9l5 5v17H7zM16 3v5h5M11 13h6M11 17h6M11 21h6',
  'group-subscription': 'M10 5a4 4 0 1 1 0 8 4 4 0 0 1 0-8zM2 23c0-4 3-7 8-7s8 3 8 7M22 8v8M18 12h8',
  'hero-image': 'M2 6h24v16H2zM6 18l5-6 4 4 3-3 5 5M8 10h.01',
  infobox: 'M3 4h22v20H3zM14 13v6M14 9h.01',
  'link-list': 'M4 7h.01M4 14h.01M4 21h.01M9 7h15M9 14h15M9 21h15',
  'link-tiles': 'M3 4h10v9H3zM15 4h10v9H15zM3 15h10v9H3zM15 15h10v9H15z',
  navigation: 'M4 6h8M4 14h8M8 6v16h4M16 6h8M16 14h8M16 22h8M8 14h4',
  'news-feed': 'M3 4h8v7H3zM14 5h11M14 9h8M3 16h8v7H3zM14 17h11M14 21h8',
  'news-stage': 'M6 4h16v15H6zM3 9v5M25 9v5M11 24h.01M14 24h.01M17 24h.01M9 15h10',
  personalization: 'M8 5c-3 0-1 8-5 9 4 1 2 9 5 9M20 5c3 0 1 8 5 9-4 1-2 9-5 9M14 10v.01M14 14v4',
  plugin: 'M10 3v6M18 3v6M6 9h16v5a8 8 0 0 1-16 0zM14 22v4',
  portfolio: 'M3 4h6v20H3zM11 4h6v20h-6zM19 4h6v20h-6z',
  'service-now': 'M5 4h18v20H5zM9 9h10M9 14h10M9 19h5',
  'shorts-video': 'M8 3h12v22H8zM12 11l5 3-5 3z',
  'static-content': 'M3 4h22v20H3zM7 9h14M7 14h14M7 19h8',
  'user-absence': 'M4 6h20v18H4zM4 11h20M9 3v5M19 3v5M10 17l3 3 5-5',
  'user-payslips': 'M6 3h16v22l-4-2-4 2-4-2-4 2zM10 9h8M10 14h8',
  'user-profile': 'M14 4a5 5 0 1 1 0 10 5 5 0 0 1 0-10zM4 25c0-5 4-8 10-8s10 3 10 8',
  'user-tasks': 'M4 6l2 2 4-4M13 6h11M4 14l2 2 4-4M13 14h11M4 22l2 2 4-4M13 22h11',
};

/**
 * The names of the drawings are the type, so a key taken out of the table breaks the build
 * wherever its kind is still used. The menu of widgets also builds a text key from the kind,
 * `editor.toolbar.widgets.` and the name, so a new drawing that is to appear there needs a text as
 * well.
 */
export type WidgetKind = keyof typeof drawings;

/**
 * The viewBox is as large as the drawn size, so one unit of a path is one pixel. Shapes are only
 * stroked, in the colour of the surrounding text. Round line ends matter: a stretch such as `h.01`
 * in `infobox` is almost without length and shows as a dot 1.5 units wide only because of them.
 * Screen readers skip the icon, so a label has to stand beside it.
 */
export const WidgetKindIcon = ({ kind }: { kind: WidgetKind }) => (
  <svg
    aria-hidden="true"
    width={28}
    height={28}
    viewBox="0 0 28 28"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.5}
    strokeLinecap="round"
    strokeLinejoin="round"
  >
    <path d={drawings[kind]} />
  </svg>
);
