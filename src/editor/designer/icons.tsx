import { icon } from '@/design/system/icons/icon';

export const ParagraphIcon = icon('Paragraph', 'M13 4v16M17.5 4v16M20 4H9.5a4.5 4.5 0 0 0 0 9H13');
export const LayoutIcon = icon('Layout', 'M4 5h16v14H4ZM4 12h16M12 12v7');
