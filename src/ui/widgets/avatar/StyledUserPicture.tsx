/** The older screens' picture of a person, as a component. */

import { useMemo } from 'react';
import { styled } from 'styled-components';
import { getOuterMarkup, withMarkup } from '~/foundation/app/markup';
import type { PersonLike } from '../../util/ui/people/names';
import { getUserPic } from '../../util/ui/people/pictures';
import './avatar.css';

interface StyledUserPictureProps {
  user?: PersonLike | null;
  size?: number;
}

export function StyledUserPicture({ user, size }: StyledUserPictureProps) {
  // The markup is built again only when `size` or the identity of `user` changes, so a record that
  // is modified in place keeps its old picture until another object is passed.
  const markup = useMemo(() => getOuterMarkup(getUserPic(user, size, true, 2)), [user, size]);
  return <Frame {...withMarkup(markup)} />;
}

const Frame = styled.span`
  display: inline-block;
`;
