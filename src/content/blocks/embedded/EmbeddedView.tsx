/** The view of the embedded block. It frames web pages only; any other URL leaves the block empty. */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ContentFrame, toFrameHeight } from '../ContentFrame';
import { type EmbeddedProps, embeddedDefaults, parseWebURL } from './embeddedProps';

/** What a page can do in a window of its own; it may not navigate the app away. */
const SANDBOX =
  'allow-same-origin allow-scripts allow-forms allow-downloads allow-modals allow-popups allow-popups-to-escape-sandbox';

export function EmbeddedView({ isEditor, ...props }: EmbeddedProps & { isEditor?: boolean }) {
  const url = parseWebURL(props.url);
  if (!url) return isEditor && <EmptyBox />;
  const heightKey = App.isMobile ? 'heightMobile' : 'height';
  return (
    <ContentFrame
      sandbox={SANDBOX}
      src={url.href}
      title={`${we.i18n.get('editor.toolbar.widgets.embedded')}: ${url.host}`}
      loading="lazy"
      allowFullScreen
      height={toFrameHeight(props[heightKey], embeddedDefaults[heightKey])}
      isInteractive={!isEditor && !!props.enableInteraction}
      isScrollable={!!props.enableScrolling}
    />
  );
}

/** Lets the editor select the block, to mend or delete it. */
const EmptyBox = styled.div`
  height: 96px;
  border: 1px dashed var(--border);
  border-radius: var(--radius-field);
`;
