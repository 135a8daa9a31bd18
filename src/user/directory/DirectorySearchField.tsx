/** The search field of the directories and of their filters. A spinner replaces its icon while results load. */
import { styled } from 'styled-components';
import { SearchField, type SearchFieldProps } from '~/ui/widgets/search/SearchField';
import { StyledSearch, StyledSearchIcon, StyledSearchInput } from '~/ui/widgets/search/searchParts';
import { Loader } from '~/ui/widgets/spinner/Loader';

/**
 * The loading flag is taken out of the props that go to the inner field. As an attribute it
 * becomes undefined instead of false, because React would write data-loading="false" and the
 * selector below would match that too.
 */
export const DirectorySearchField = ({ isLoading, ...props }: SearchFieldProps & { isLoading: boolean }) => (
  <Wrapper data-loading={isLoading || undefined}>
    <SearchField {...props} />
    {isLoading && (
      <Busy>
        <Loader spinOptions={{ radius: 4, length: 3 }} />
      </Busy>
    )}
  </Wrapper>
);

/**
 * The icon is hidden with visibility rather than display, so it keeps its room and the text does
 * not shift when loading starts or ends.
 */
const Wrapper = styled.div`
  position: relative;
  flex: 1;
  min-width: 0;

  ${StyledSearch} {
    border-radius: 20px;
  }

  ${StyledSearchInput} {
    font-size: 15px;
  }

  &[data-loading] ${StyledSearchIcon} {
    visibility: hidden;
  }
`;

/**
 * Lies over the place of the hidden icon and lets clicks through to the field.
 */
const Busy = styled.div`
  display: grid;
  position: absolute;
  inset: 0 auto 0 1px;
  place-items: center;
  width: 40px;
  color: var(--text-tertiary);
  pointer-events: none;
`;
