/** The body of a content page: its text in the reader's language. */
import type { Installation } from '~/foundation/server/records';
import { cacheInstallation } from '~/foundation/state/store/installations';
import { store } from '~/foundation/state/store/store';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { ContentTranslationToggle } from '../ContentTranslationToggle';
import { RichText } from '../richText/RichText';
import { OnPageSearchHost, usePageSearch } from './pageSearch';
import './staticPage.css';
import type { Ref } from 'react';

interface StaticPageContentProps {
  installation: Installation;
  refresh: () => Promise<unknown>;
  richTextRef?: Ref<RichText>;
}

export function StaticPageContent({ installation, refresh, richTextRef }: StaticPageContentProps) {
  const { searchTerm, pageRoot, setPageRoot, setIsRendered, isShown } = usePageSearch();
  const content = we.i18n.getContent(installation.contents)?.content;
  const refreshWithoutSearch = () => {
    NavigationMgr.removeURLParameter('search');
    return refresh();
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
            onAfterRender={() => setIsRendered(true)}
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
