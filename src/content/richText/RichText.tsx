/** Shows the stored text of a post or a page, cleaned, with links that lead where they should. */
import { type MouseEvent, useEffect, useMemo, useRef } from 'react';
import { App } from '../../foundation/app/App';
import uiUtil from '../../ui/util/ui';
import './richText.css';

export interface RichTextProps {
  content?: string;
  /** Of a post; pictures of updates are prepared in a way of their own. */
  contentType?: string;
  /** Further classes of the section. */
  classes?: string[];
  /** For teasers: no widgets, galleries, videos and players. */
  skipPostprocessing?: boolean;
  /** Galleries start collapsed unless this is exactly false. */
  collapseGalleries?: boolean;
  /** Runs after each drawing of the content. */
  onAfterRender?: () => void;
}

function followLink({ nativeEvent }: MouseEvent) {
  const link = (nativeEvent.target as Element).closest('a');
  if (!link) return;
  const path = uiUtil.parseInternalLink(link);
  if (path) {
    nativeEvent.preventDefault();
    NavigationMgr.goTo(path);
  } else uiUtil.openLink({ useDefault: !App.isNative }, nativeEvent);
}

export function RichText({ content, onAfterRender }: RichTextProps) {
  const html = useMemo(() => ({ __html: uiUtil.sanitize(content) }), [content]);
  const notify = useRef(onAfterRender);
  notify.current = onAfterRender;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows the content.
  useEffect(() => notify.current?.(), [html]);

  if (!html.__html) return null;
  // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: the links inside are the controls.
  return <section className="rich-text" onClick={followLink} dangerouslySetInnerHTML={html} />;
}
