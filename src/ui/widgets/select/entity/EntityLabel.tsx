/** A person, group or token in the menu of an entity select, with the search text in bold. */
import { createElement, Fragment } from 'react';
import { styled } from 'styled-components';
import { Icon } from '../../../icons/Icon';
import { escapeRegExp } from '../../../util/common';
import { UserAvatar } from '../../avatar/UserAvatar';
import { UserAvatarById } from '../../avatar/UserAvatarById';
import { OptionLabel } from '../getSimpleSelectProps';
import type { EntityOption } from './entityLoaders';

/**
 * Draws one row of an entity menu: an optional icon chosen by the entity's type, then the label.
 * The search text is split into words, and each match in the label is set in bold, regardless of
 * case.
 */
interface EntityLabelProps {
  option: EntityOption;
  withIcon: boolean;
  search?: string;
}

export const EntityLabel = ({ option, withIcon, search = '' }: EntityLabelProps) => (
  <Row>
    {withIcon && <EntityIcon {...option} />}
    <OptionLabel>{markWords(option.label, search)}</OptionLabel>
  </Row>
);

function markWords(text: string, search: string) {
  // Empty pieces must go, as an empty alternative in the pattern would match between all
  // characters. Escaping makes a dot or a parenthesis match literally.
  const words = search.split(' ').filter(Boolean).map(escapeRegExp);
  if (!words.length) return text;
  // `split` puts the matches at the odd indexes.
  const pieces = text.split(new RegExp(`(${words.join('|')})`, 'gi'));
  // Spreading the pieces as separate children avoids the need for keys. "Anna Smith" searched for
  // "an" gives "", "An" and "na Smith", so only index 1 becomes bold.
  return createElement(
    Fragment,
    null,
    ...pieces.map((piece, at) => (at % 2 ? createElement('strong', null, piece) : piece)),
  );
}

function EntityIcon({ type, value, user }: EntityOption) {
  if (type === 'token') return <TokenIcon name="key" />;
  if (type === 'group') return <GroupIcon />;
  // Without a whole record, as for a default choice that has just an ID, the avatar is shown by
  // the ID.
  return user ? <UserAvatar user={user} size={24} /> : <UserAvatarById userId={value} size={24} />;
}

const GroupIcon = () => (
  <svg viewBox="0 0 24 16" width="24" height="24" fill="currentColor" aria-hidden="true" focusable="false">
    <path d="M8 8a4 4 0 1 0 0-8 4 4 0 0 0 0 8Zm0 1.5c-4.2 0-8 1.9-8 4.7V16h16v-1.8c0-2.8-3.8-4.7-8-4.7ZM16 8a4 4 0 1 0-1.7-7.6 6 6 0 0 1 0 7.2c.5.3 1.1.4 1.7.4Zm.9 1.5c1.3 1.2 2.1 2.8 2.1 4.7V16h5v-1.8c0-2.6-3.3-4.5-7.1-4.7Z" />
  </svg>
);

const Row = styled.div`
  display: flex;
  align-items: center;
  gap: 10px;
  min-width: 0;
  min-height: 24px;
`;

const TokenIcon = styled(Icon)`
  flex: none;
  width: 24px;
  font-size: 20px;
  line-height: 24px;
  text-align: center;
`;
