/** The styles of the blocks' own elements, in a style sheet shared by all blocks of a document. */
import { useLayoutEffect } from 'react';
import { __PRIVATE__, createGlobalStyle, css, StyleSheetManager } from 'styled-components';
import { mount } from '~/foundation/state/dom/mount';

export interface BlockStyleProps {
  defaultDisplay?: string;
  hostStyles?: string;
  /** Complete CSS rules, added after the others. */
  extraStyles?: string;
}

export interface BlockStyles extends BlockStyleProps {
  /** Tag name of the block's element. */
  blockName: string;
}

const { StyleSheet, mainSheet } = __PRIVATE__;

interface StylesCache {
  sheet: typeof mainSheet;
  /** Keys of the global styles that were already inserted. */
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

/** Blocks have the same spacing as paragraphs, except at the edges of the content. */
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
 * Adds the styles once per document and kind of block, and never removes them: mounting a `GlobalStyles` for each block
 * would rewrite all the others' rules every time.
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
