/** Shows the app's version and links to the open-source licences. */
import { styled } from 'styled-components';
import { InternalLink } from '~/ui/widgets/inputs/InternalLink';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { usePageClasses } from '../RoutePageContext';
import { RoutePageHeader } from '../RoutePageHeader';
import { AppVersionItem } from './AppVersionItem';

/**
 * Lays out one settings group with a heading, the version row and a link to the dependency list.
 * The same translated title serves the page header and the group's heading. Both rows carry the
 * item class, through which the group styles them alike, although one is a button and the other a
 * link.
 */
export function AboutAppRoute() {
  usePageClasses(['settings']);
  const title = we.i18n.get('about.appinfo');
  return (
    <>
      <RoutePageHeader title={title} />
      <PageContent pluginId="about-appinfo">
        <StyledGroup className="ma-list settings-group">
          <h2>{title}</h2>
          <AppVersionItem />
          <InternalLink className="item with-arrow clickable" href="/about/dependencies">
            {we.i18n.get('about.dependencies')}
          </InternalLink>
        </StyledGroup>
      </PageContent>
    </>
  );
}

/**
 * The side margin centres the group at the reading width but never drops below 16px: with 1000px
 * available and a reading width of 600px it is 200px, with 620px it is 16px instead of 10px.
 * Hidden overflow clips the rows at the rounded corners, so the focus outline has to lie inside
 * the row.
 */
const StyledGroup = styled.div`
  margin: 16px max(16px, (100% - var(--reading-width)) / 2);
  overflow: hidden;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);

  .mobile & {
    margin: 12px;
  }

  h2 {
    padding: 18px 20px 10px;
    font: var(--font-card-title);
  }

  .item {
    display: flex;
    gap: 12px;
    align-items: center;
    min-height: 56px;
    padding: 12px 16px 12px 20px;
    border-top: 1px solid var(--hairline);
    color: var(--text);
    font-weight: 500;
  }

  .item:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  .mouse & .item:hover {
    background: var(--hover);
    text-decoration: none;
  }

  .with-arrow::after {
    margin-left: auto;
    color: var(--text-tertiary);
    font:
      400 16px / 1 'trovane-icons',
      sans-serif;
    content: '\\e804';
  }
`;
