/** The app's menu as the nodes of a tree, loaded two levels at a time. */
import type { MenuItem } from '~/navigation/menus/MenuItem';
import { MenuManager } from '~/navigation/menus/MenuManager';
import { getMenuItemLinkProps } from '~/navigation/menus/menuItemUtil';

export interface NavigationNode {
  id: string;
  title: string;
  nodeType: MenuItem['nodeType'];
  iconChar?: string;
  iconImageUrl?: string;
  hasChildren: boolean;
  linkAttrs: ReturnType<typeof getMenuItemLinkProps>['attrs'];
  /** Empty until loaded. */
  childNodes: NavigationNode[];
}

export type LoadNodes = (folderId?: string) => Promise<NavigationNode[]>;

const toNode = (item: MenuItem): NavigationNode => ({
  id: item.id,
  title: item.title,
  nodeType: item.nodeType,
  iconChar: item.icon,
  iconImageUrl: item.getLogo(true)?.icon?.url,
  hasChildren: item.hasChildren,
  linkAttrs: getMenuItemLinkProps(item).attrs,
  childNodes: [],
});

async function loadLevel(folderId?: string): Promise<NavigationNode[]> {
  const items = folderId
    ? (MenuManager.getSubMenuItems(folderId) ?? (await MenuManager.fetchSubMenuItems(folderId)))
    : (MenuManager.getRootMenuItems() ?? (await MenuManager.fetchRootMenuItems()));
  return (items ?? []).map(toNode);
}

/** Loads the children of all nodes that have some but whose list is still empty. */
export const loadMissingChildren = (nodes: NavigationNode[], load: LoadNodes): Promise<NavigationNode[]> =>
  Promise.all(
    nodes.map(async node =>
      node.hasChildren && !node.childNodes.length ? { ...node, childNodes: await load(node.id) } : node,
    ),
  );

/** Returns the children of a folder, or the menu's top level, each including its own children. */
export const loadNodes: LoadNodes = async folderId =>
  loadMissingChildren(await loadLevel(folderId), loadLevel);

/** The path consists of the indexes from the top level down. */
export const findNode = (nodes: NavigationNode[], [index, ...rest]: number[]): NavigationNode | undefined =>
  rest.length ? findNode(nodes[index]?.childNodes ?? [], rest) : nodes[index];

/** Adds only children that are still missing, because deeper levels may have been loaded meanwhile. */
export function mergeChildren(
  nodes: NavigationNode[],
  [position, ...rest]: number[],
  loaded: NavigationNode[],
): NavigationNode[] {
  if (position === undefined)
    return nodes.map((node, index) => (node.childNodes.length ? node : (loaded[index] ?? node)));
  return nodes.map((node, index) =>
    index === position ? { ...node, childNodes: mergeChildren(node.childNodes, rest, loaded) } : node,
  );
}
