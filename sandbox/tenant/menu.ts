import { objectId } from '../ids';
import { BRANCH_ID } from './branch';

export interface MenuNode {
  id: string;
  etag: string;
  nodeType: 'folder' | 'installation' | 'internal-page' | 'divider';
  level: number;
  parentID: string;
  pluginID?: string;
  restrictedPluginID?: string;
  installationID?: string;
  contentType?: string;
  target?: { url: string; mobile?: Record<string, unknown> };
  config: { icon?: string; localization: Record<string, { title: string; description?: string }> };
  children: { total: number; data: MenuNode[] };
  childrenIds: string[];
  [field: string]: unknown;
}

/** One line of the menu: titles in both languages, its kind, what lies below it. */
export interface MenuLine {
  title: [english: string, german: string];
  icon?: string;
  /** Fields of the node beyond those that every line gives. */
  node?: Partial<MenuNode>;
  below?: MenuLine[];
}

const LINES: MenuLine[] = [
  { title: ['Home', 'Start'], icon: 'h', node: { nodeType: 'internal-page', pluginID: 'home' } },
];

export function createMenu(lines: MenuLine[] = LINES): MenuNode[] {
  let number = 0;
  const build = (line: MenuLine, parentID: string, level: number): MenuNode => {
    const id = objectId('menu', ++number);
    const children = (line.below ?? []).map((child) => build(child, id, level + 1));
    const [english, german] = line.title;
    return {
      id,
      etag: `${id}-1`,
      nodeType: children.length > 0 ? 'folder' : 'installation',
      level,
      parentID,
      config: { icon: line.icon, localization: { en_US: { title: english }, de_DE: { title: german } } },
      children: { total: children.length, data: children },
      childrenIds: children.map((child) => child.id),
      ...line.node,
    };
  };
  return lines.map((line) => build(line, BRANCH_ID, 1));
}
