/** The older screens' picture of a person, as a component. */
import { useMemo } from 'react';
import { styled } from 'styled-components';
import type { PersonLike } from '../../util/ui/people/names';
import { getUserPic } from '../../util/ui/people/pictures';
import './avatar.css';

interface StyledUserPictureProps {
  user?: PersonLike | null;
  size?: number;
}

export function StyledUserPicture({ user, size }: StyledUserPictureProps) {
  const markup = useMemo(() => ({ __html: getUserPic(user, size, true, 2).outerHTML }), [user, size]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: our own element, whose name and URL were set through the DOM
  return <Frame dangerouslySetInnerHTML={markup} />;
}

const Frame = styled.span`
  display: inline-block;
`;
