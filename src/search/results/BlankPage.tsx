/** Shown instead of results: before the first search, and when nothing was found. */

import type { HTMLAttributes, ReactNode } from 'react';
import { styled } from 'styled-components';
import { type Markup, withMarkup } from '~/foundation/app/markup';
import { Icon } from '~/ui/icons/Icon';

interface BlankPageProps extends HTMLAttributes<HTMLDivElement> {
  title: Markup;
  subtitle: Markup;
  icon: ReactNode;
}

/**
 * `title` is taken out of the remaining props, so the `div` does not get it as a native tooltip.
 * The rest, such as the `className` from `NoResults`, goes to the outer element. Children appear
 * between the icon and the heading.
 */
export const BlankPage = ({ title, subtitle, icon, children, ...rest }: BlankPageProps) => (
  <BlankPageStyled {...rest}>
    <CircleStyled>{icon}</CircleStyled>
    {children}
    <h2 aria-live="polite" {...withMarkup(title)} />
    <p {...withMarkup(subtitle)} />
  </BlankPageStyled>
);

export const SearchPageIcon = styled(Icon).attrs({ name: 'search' })`
  color: var(--text-tertiary);
  font-size: 52px;
`;

/** Renders the children, or an invitation to search if the query is empty. */
export const QueryGuard = ({ query, children }: { query: string; children: ReactNode }) =>
  query ? (
    children
  ) : (
    <BlankPage
      title={we.i18n.get('search.empty-state-title')}
      subtitle={we.i18n.get('search.empty-state-subtitle')}
      icon={<SearchPageIcon />}
    />
  );

/**
 * The subtitle can contain the search term, which may be one long word, so it can break anywhere.
 * Its width is the smaller of the two values: 300px in a container that leaves 300px, and 420px in
 * one that leaves 800px.
 */
const BlankPageStyled = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: 8px;
  padding: 40px 20px;
  text-align: center;

  h2 {
    font: var(--font-card-title);
  }

  p {
    max-width: min(100%, 420px);
    color: var(--text-secondary);
    overflow-wrap: anywhere;
  }
`;

const CircleStyled = styled.div`
  display: grid;
  place-items: center;
  width: 127px;
  height: 127px;
  margin-bottom: 12px;
  border-radius: 50%;
  background: var(--hover);
`;
