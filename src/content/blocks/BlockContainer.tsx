/** What surrounds the view of every content block: theme, error boundary and the rules for the block's own element. */
import type { ReactNode } from 'react';
import { StyleSheetManager } from 'styled-components';
import { BaseProviders } from '~/ui/BaseProviders';
import { type BlockStyles, getStylesCache, useGlobalStyles } from './GlobalStyles';

interface BlockContainerProps extends BlockStyles {
  forceClientTheme?: boolean;
  /** Takes the styles: the head of the document that the block stands in. */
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

/** The editor's texts stand in a document of their own, and always show the branch's colours. */
export const EditorBlockContainer = (props: BlockContainerProps & { stylesCache: HTMLElement }) => (
  <StyleSheetManager sheet={getStylesCache(props.stylesCache).sheet}>
    <BlockContainer {...props} forceClientTheme />
  </StyleSheetManager>
);
