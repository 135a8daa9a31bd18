/** A button that loads further entries of a list, such as older comments. */
import type { MouseEventHandler } from 'react';
import { styled } from 'styled-components';
import { Button } from '../controls/Button';

interface LoadMoreButtonProps {
  label: string;
  onClick?: MouseEventHandler<HTMLButtonElement>;
  testId?: string;
}

export const StyledLoadMoreButton = ({ label, onClick, testId }: LoadMoreButtonProps) => (
  <ButtonBelowList
    className="load-more"
    flavorLight
    text={label}
    aria-label={label}
    onClick={onClick}
    data-testid={testId}
  />
);

const ButtonBelowList = styled(Button)`
  display: block;
  width: fit-content;
  margin: 0 auto;
  font-size: 13px;
`;
