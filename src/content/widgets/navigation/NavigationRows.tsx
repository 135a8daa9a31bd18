/** A level of the navigation tree: its rows, each followed by its sublevel. */
import { type CSSProperties, useState } from 'react';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { sanitizeURL } from '~/ui/util/ui/links';
import type { NavigationNode } from './navigationNodes';

export interface RowOptions {
  isEditor?: boolean;
  showIcons?: boolean;
  expandableFolders?: boolean;
  highlightCurrentPage?: boolean;
  /** Id of the current page's menu item. */
  currentNodeId?: string;
}

interface LevelProps {
  /**
   * `NavigationRows` receives the parent's path, which is empty at the top level, and gives each
   * `Branch` that path plus the row's own index.
   */
  options: RowOptions;
  /** Indexes from the top level down to the parent row, or to the row itself. */
  path: number[];
  isParentOpen: boolean;
  onToggle(path: number[]): void;
}

/** Lines separate all rows, so it would only leave a gap. */
const isBlankDivider = ({ nodeType, title }: NavigationNode) => nodeType === 'divider' && !title;

/**
 * Blank dividers are skipped while mapping, not filtered out beforehand, because `findNode` and
 * `mergeChildren` use indexes of the full list. With a divider first, the next row has the path
 * [1], not [0].
 */
export const NavigationRows = ({ nodes, path, ...level }: LevelProps & { nodes: NavigationNode[] }) => (
  <ul style={{ '--level': path.length } as CSSProperties}>
    {nodes.map(
      (node, index) =>
        !isBlankDivider(node) && <Branch key={node.id} node={node} path={[...path, index]} {...level} />,
    )}
  </ul>
);

function Branch({ node, isParentOpen, ...level }: LevelProps & { node: NavigationNode }) {
  const [isOpen, setOpen] = useState(false);
  // Setting state during rendering makes React render this branch again at once, before its
  // children. Closing a folder thus closes the subfolders level by level, since each passes its
  // own state down as `isParentOpen`. The check on `isOpen` keeps this from looping.
  if (isOpen && !isParentOpen) setOpen(false);

  // The tree is told about closing too. That is cheap, because it loads only children that are
  // still missing.
  function toggle() {
    setOpen(!isOpen);
    level.onToggle(level.path);
  }

  // The sublevel is rendered even while closed, so its rows exist before the folder opens. `inert`
  // keeps them out of reach of keyboard and pointer until then.
  return (
    <li>
      <Row node={node} options={level.options} isOpen={isOpen} onToggle={toggle} />
      {node.childNodes.length > 0 && (
        <div className={classNames('navigation-children', isOpen && 'open')} inert={!isOpen}>
          <NavigationRows nodes={node.childNodes} isParentOpen={isOpen} {...level} />
        </div>
      )}
    </li>
  );
}

interface RowProps {
  node: NavigationNode;
  options: RowOptions;
  isOpen: boolean;
  onToggle(): void;
}

function Row({ node, options, isOpen, onToggle }: RowProps) {
  const { isEditor, showIcons, expandableFolders, highlightCurrentPage, currentNodeId } = options;
  // Without a current page the id is undefined and matches no node.
  const isCurrent = !!highlightCurrentPage && node.id === currentNodeId;
  const className = classNames('navigation-row', isCurrent && 'current', isOpen && 'open');
  const content = (
    <>
      {showIcons && (
        <span className="navigation-icon">
          {node.iconImageUrl ? (
            <img className="no-fullscreen-preview" src={node.iconImageUrl} alt="" />
          ) : (
            <Glyph char={node.iconChar} />
          )}
        </span>
      )}
      <span className="navigation-title">{node.title}</span>
      {node.hasChildren && expandableFolders && <Glyph char={IconChar.down} className="navigation-chevron" />}
    </>
  );

  // In the editor a row is plain content, so a click on it neither follows a link nor opens a
  // folder.
  if (isEditor) return <div className={className}>{content}</div>;
  // If folders cannot be expanded, they fall through to the link below, like any other item.
  if (node.nodeType === 'folder' && expandableFolders)
    return (
      <button type="button" className={className} aria-expanded={isOpen} onClick={onToggle}>
        {content}
      </button>
    );
  // The node's attributes are spread first so that the sanitized address replaces the raw one.
  // With the order reversed, the raw address would win.
  return (
    <a
      {...node.linkAttrs}
      href={sanitizeURL(node.linkAttrs.href)}
      className={className}
      aria-current={isCurrent ? 'page' : undefined}
      target="_blank"
      rel="noopener noreferrer"
    >
      {content}
    </a>
  );
}

/** Rendered with CSS, so that the character is not part of the row's text. */
const Glyph = ({ char, className }: { char?: string; className?: string }) => (
  <span className={classNames('we-icon', className)} data-icon={char} aria-hidden />
);
