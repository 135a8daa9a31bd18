/** The header of a route: at the top of the page on phones, in the app header on desktops. */
import { useLayoutEffect } from 'react';
import { createPortal } from 'react-dom';
import { App } from '~/foundation/app/App';
import { getPageTitles } from '../router/pageTitles';
import { PageHeaderBar, type PageHeaderBarProps } from '../shell/header/PageHeaderBar';
import { useRoutePage } from './RoutePageContext';

export function RoutePageHeader({ title, ...props }: PageHeaderBarProps) {
  const { header, isMainPage, isOverlay, setTitle } = useRoutePage();
  if (title && typeof title !== 'string')
    throw new Error('Can not render header as a string as title was expected!');
  const titles = getPageTitles(isMainPage, null, title);
  useLayoutEffect(() => setTitle(titles.title), [titles.title, setTitle]);

  const bar = <PageHeaderBar {...props} title={titles.headerTitle} asOverlay={isOverlay} />;
  if (App.isMobile) return bar;
  return header ? createPortal(bar, header) : null;
}
