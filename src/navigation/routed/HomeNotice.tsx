/** Says why a page has nothing to show, and leads to the home page. */
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { RoutePageHeader } from './RoutePageHeader';

interface HomeNoticeProps {
  pluginId: string;
  title: string;
  text: string;
}

export function HomeNotice({ pluginId, title, text }: HomeNoticeProps) {
  return (
    <>
      <RoutePageHeader title={title} />
      <PageContent pluginId={pluginId}>
        <div className="blank-slate">
          <p>{text}</p>
          <button type="button" className="default" onClick={() => NavigationMgr.goTo(we.getHomeLink())}>
            {we.i18n.get('external.home')}
          </button>
        </div>
      </PageContent>
    </>
  );
}
