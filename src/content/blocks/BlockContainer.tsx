/** What surrounds the view of every content block: theme, error boundary and the rules for the block's own element. */
import type { ReactNode } from 'react';
import { createGlobalStyle, css, type RuleSet, StyleSheetManager } from 'styled-components';
import { BaseProviders } from '~/ui/BaseProviders';

type Styles = string | RuleSet;

export interface BlockStyleProps {
  defaultDisplay?: string;
  hostStyles?: Styles;
  /** Whole rules, which follow the others. */
  extraStyles?: Styles;
}

interface BlockStyles extends BlockStyleProps {
  /** The tag of the block's element. */
  blockName: string;
}

export interface BlockContainerProps extends BlockStyles {
  forceClientTheme?: boolean;
  children?: ReactNode;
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

export function BlockContainer({
  forceClientTheme,
  defaultDisplay = 'block',
  children,
  ...styles
}: BlockContainerProps) {
  return (
    <BaseProviders forceClientTheme={forceClientTheme}>
      <GlobalStyles defaultDisplay={defaultDisplay} {...styles} />
      {children}
    </BaseProviders>
  );
}

export interface EditorBlockContainerProps extends BlockContainerProps {
  /** Takes the styles: the head of the document that the block stands in. */
  stylesCache: HTMLElement;
}

/** The editor's texts stand in a document of their own, and always show the branch's colours. */
export const EditorBlockContainer = ({ stylesCache, ...props }: EditorBlockContainerProps) => (
  <StyleSheetManager target={stylesCache}>
    <BlockContainer {...props} forceClientTheme />
  </StyleSheetManager>
);
