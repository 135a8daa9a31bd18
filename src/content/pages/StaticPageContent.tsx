/** The body of a content page: its text in the reader's language. */
import { type Ref, useRef } from 'react';
import type { Installation } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { store } from '~/foundation/state/store/store';
import { useRoutePage } from '~/navigation/routed/RoutePageContext';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import uiUtil from '~/ui/util/ui';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { ContentTranslationToggle } from '../ContentTranslationToggle';
import { getContentLang } from '../getContentLang';
import { RichText } from '../richText/RichText';
import { OnPageSearchHost, usePageSearch } from './pageSearch';
import './staticPage.css';

/**
 * Shows an installation's text in a scrollable page, with the search host above it if the search
 * is on. `PageContent` hands its scroller to `usePageSearch` as the page root, and `afterRender`
 * reports when the text is there. A pull reloads through `refresh`, while a translation is put
 * into the store and not loaded again.
 */
interface StaticPageContentProps {
  installation: Installation;
  refresh: () => Promise<unknown>;
  richTextRef?: Ref<RichText>;
}

export function StaticPageContent({ installation, refresh, richTextRef }: StaticPageContentProps) {
  const { searchTerm, pageRoot, setPageRoot, setIsRendered, isShown } = usePageSearch();
  const { locationHash } = useRoutePage();
  // A ref, because changing it must not cause another rendering.
  const hasScrolled = useRef(false);
  const content = we.i18n.getContent(installation.contents)?.content;
  // Drops the search term from the address before reloading, so a pull also ends the search there.
  const refreshWithoutSearch = () => {
    NavigationMgr.removeURLParameter('search');
    return refresh();
  };
  const afterRender = () => {
    setIsRendered(true);
    // Scrolls after the first rendering only. The flag is set even without an anchor, so later
    // renderings, such as after a pull or a translation, leave the reader's position alone.
    if (locationHash && !hasScrolled.current) uiUtil.scrollToElementByHash(locationHash);
    hasScrolled.current = true;
  };
  return (
    <>
      {isShown && <OnPageSearchHost searchTerm={searchTerm} pageRootRef={{ current: pageRoot }} />}
      <PageContent
        pluginId="page"
        trackRenderTime
        setScrollerRef={setPageRoot}
        onPullToRefresh={refreshWithoutSearch}
      >
        <FullscreenPreviewWrapper>
          <RichText
            ref={richTextRef}
            isContentPage
            content={content}
            lang={getContentLang(installation.contents)}
            onAfterRender={afterRender}
          />
          <ContentTranslationToggle
            data={installation}
            onRefresh={translated => store.dispatch(cacheInstallation(translated))}
          />
        </FullscreenPreviewWrapper>
      </PageContent>
    </>
  );
}
