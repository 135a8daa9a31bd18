/** Wraps the view of every content block: theme, error boundary and the styles of the block's own element. */
import type { ReactNode } from 'react';
import { StyleSheetManager } from 'styled-components';
import { BaseProviders } from '~/ui/BaseProviders';
import { type BlockStyles, getStylesCache, useGlobalStyles } from './GlobalStyles';

interface BlockContainerProps extends BlockStyles {
  forceClientTheme?: boolean;
  /** The styles are inserted here: the head of the document that contains the block. */
  stylesCache?: HTMLElement;
  children?: ReactNode;
}

export function BlockContainer({
  forceClientTheme,
  stylesCache = document.head,
  defaultDisplay = 'block',
  children,
  ...styles
}: BlockContainerProps) {
  useGlobalStyles({ defaultDisplay, ...styles }, stylesCache);
  return <BaseProviders forceClientTheme={forceClientTheme}>{children}</BaseProviders>;
}

/** For the editor, whose frame is a separate document and always uses the branch's colours. */
export const EditorBlockContainer = (props: BlockContainerProps & { stylesCache: HTMLElement }) => (
  <StyleSheetManager sheet={getStylesCache(props.stylesCache).sheet}>
    <BlockContainer {...props} forceClientTheme />
  </StyleSheetManager>
);
