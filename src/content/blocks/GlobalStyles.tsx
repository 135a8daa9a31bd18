/** The rules for a block's own element, and the style sheet that all blocks of one document share. */
import { useLayoutEffect } from 'react';
import { __PRIVATE__, createGlobalStyle, css, StyleSheetManager } from 'styled-components';
import { mount } from '~/foundation/state/dom/mount';

export interface BlockStyleProps {
  defaultDisplay?: string;
  hostStyles?: string;
  /** Whole rules, which follow the others. */
  extraStyles?: string;
}

export interface BlockStyles extends BlockStyleProps {
  /** The tag of the block's element. */
  blockName: string;
}

const { StyleSheet, mainSheet } = __PRIVATE__;

interface StylesCache {
  sheet: typeof mainSheet;
  /** The global styles that are in the sheet. */
  keys: Set<string>;
}

const caches = new WeakMap<HTMLElement, StylesCache>();

/** With `target`, each `StyleSheetManager` would add a sheet of its own and never remove it. */
export function getStylesCache(head: HTMLElement): StylesCache {
  const cache = caches.get(head) ?? {
    sheet: head === document.head ? mainSheet : new StyleSheet({ target: head }),
    keys: new Set(),
  };
  caches.set(head, cache);
  return cache;
}

/** Blocks keep the distance of paragraphs, but not to the frame that they fill. */
const distance = css<BlockStyles>`
  ${({ blockName }) => blockName} {
    margin-top: 1em;
  }

  .content-widget-wrapper > ${({ blockName }) => blockName}.content-widget,
  ${({ blockName }) => blockName}:first-child {
    margin-top: 0;
  }
`;

export const GlobalStyles = createGlobalStyle<BlockStyles>`
  ${({ blockName }) => blockName} {
    display: ${({ defaultDisplay }) => defaultDisplay};
    ${({ hostStyles }) => hostStyles}
  }

  ${({ defaultDisplay }) => defaultDisplay === 'block' && distance}

  .mce-content-body ${({ blockName }) => blockName}[contenteditable='false'],
  .mce-content-body ${({ blockName }) => blockName}[contenteditable='false'][data-mce-selected] {
    position: relative;
    cursor: move;
  }

  ${({ extraStyles }) => extraStyles}
`;

/**
 * Adds the rules once per document and kind of block, and leaves them there. Each further `GlobalStyles` that mounts
 * or unmounts would rewrite the rules of all the others.
 */
export function useGlobalStyles(styles: BlockStyles, head: HTMLElement) {
  useLayoutEffect(() => {
    const { sheet, keys } = getStylesCache(head);
    const key = JSON.stringify(styles);
    if (keys.has(key)) return;
    keys.add(key);
    queueMicrotask(() =>
      mount(
        document.createElement('div'),
        <StyleSheetManager sheet={sheet}>
          <GlobalStyles {...styles} />
        </StyleSheetManager>,
      ),
    );
  });
}
