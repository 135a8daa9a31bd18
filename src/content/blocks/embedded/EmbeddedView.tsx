/** The view of the embedded block. Only web URLs are shown; for any other the block stays empty. */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { ContentFrame, toFrameHeight } from '../ContentFrame';
import { type EmbeddedProps, embeddedDefaults, parseWebURL } from './embeddedProps';

/** Everything that a page can do in its own window, except navigating the app away. */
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

/** Visible in the editor, so that the block can be selected, corrected or deleted. */
const EmptyBox = styled.div`
  height: 96px;
  border: 1px dashed var(--border);
  border-radius: var(--radius-field);
`;
