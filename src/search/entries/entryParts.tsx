/** The parts of result rows and user cards. */
import { styled } from 'styled-components';
import type { SearchEntry } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';

/**
 * Rows get the title only after toPlainText, never the raw field.
 */
export const getEntryTitle = ({ title }: SearchEntry) => toPlainText(title);

/**
 * Missing and empty content both give null, so the column holds no empty span.
 */
export const SearchResultContent = ({ content }: { content?: string }) =>
  content ? <MetaStyled>{toPlainText(content)}</MetaStyled> : null;

/**
 * The box display, orientation, line clamp and hidden overflow work only together: they cut the
 * text after two lines.
 */
const MetaStyled = styled.span`
  display: -webkit-box;
  overflow: hidden;
  color: var(--text-tertiary);
  font: var(--font-meta);
  -webkit-box-orient: vertical;
  -webkit-line-clamp: 2;
`;

/**
 * The side margin of -12px cancels the padding of 12px, so the hover background is wider than the
 * text, which stays aligned.
 */
export const EntryStyled = styled.div`
  position: relative;
  display: flex;
  align-items: flex-start;
  gap: 12px;
  margin: 0 -12px;
  padding: 10px 12px;
  border-radius: var(--radius-field);
  color: var(--text);

  .mouse &:hover {
    background: var(--ground);
    text-decoration: none;
  }

  &:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }
`;

/**
 * Without the zero min-width, a long unbroken word could widen the row.
 */
export const DescriptionStyled = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  justify-content: center;
  min-width: 0;
  min-height: 40px;
`;
