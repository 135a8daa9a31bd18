/** The list of people who can be mentioned, with the best match at the bottom. The editor handles the keys. */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import type { HypermediaLink } from '~/foundation/server/links/HypermediaLink';
import type { User } from '~/foundation/server/records';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people/names';
import { StyledUserPicture } from '~/ui/widgets/avatar/StyledUserPicture';

/**
 * Searches for users each time the term changes and shows the matches as a list whose last row is
 * selected first. The response fills the state, which drives the rows, the highlight and the
 * scrolling. Focus stays in the editor, so the plugin moves the selection and reads the chosen
 * user through the ref, while mouse and touch change the same selected index directly. Nothing is
 * rendered until the first response arrives; after that, the previous result stays visible while
 * the next search runs.
 */
export interface MentionsDropdownHandle {
  /** Selects the next (1) or previous (-1) row, wrapping around. */
  move(step: 1 | -1): void;
  getSelectedUser(): User | undefined;
  /** Returns false until a response has arrived, because people type faster than the server responds. */
  isEmpty(): boolean;
}

interface MentionsDropdownProps {
  searchTerm: string;
  /**
   * Pass the same object on each render, because a new one repeats the request even if the term is
   * unchanged.
   */
  link: HypermediaLink;
  onChoose: (user: User) => void;
  ref: Ref<MentionsDropdownHandle>;
}

/**
 * Both profile fields are optional: the second line is left out if both are empty, and the
 * separator appears only between two values.
 */
function UserDetails({ user }: { user: User }) {
  const department = toPlainText(user.profile?.department);
  const position = toPlainText(user.profile?.position);
  return (
    <StyledUserDetailsContainer>
      <StyledUserDetailsTop>{name(user)}</StyledUserDetailsTop>
      {(department || position) && (
        <StyledUserDetailsBottom>
          {department && <span className="mentions-profile-department">{department}</span>}
          {department && position && <span className="mentions-profile-separator"> - </span>}
          {position && <span className="mentions-profile-position">{position}</span>}
        </StyledUserDetailsBottom>
      )}
    </StyledUserDetailsContainer>
  );
}

export function MentionsDropdown({ searchTerm, link, onChoose, ref }: MentionsDropdownProps) {
  // Undefined means that no response has arrived yet, while an empty array means that nobody
  // matched. The rendering and the handle both depend on this difference.
  const [users, setUsers] = useState<User[]>();
  const [selected, setSelected] = useState(0);
  const list = useRef<HTMLDivElement>(null);

  useEffect(() => {
    let isStale = false;
    // If a request fails, the previous result stays.
    link.perform<{ data?: User[] } | null>({ query: searchTerm.trim() }).done(response => {
      // Responses can arrive out of order. Without this check, a slow answer for "a" could
      // overwrite the list that already shows the matches for "an".
      if (isStale) return;
      // Copied first, because reverse() works in place and would change the response. A response
      // of A, B, C becomes C, B, A, and index 2 selects A. A null response counts as no matches.
      const found = [...(response?.data ?? [])].reverse();
      setUsers(found);
      // For an empty result this is -1, so getSelectedUser returns undefined and Enter ends the
      // mention instead of choosing someone.
      setSelected(found.length - 1);
    });
    return () => {
      isStale = true;
    };
  }, [searchTerm, link]);

  // Runs after rendering, when the rows exist. The rows must stay direct children of the list, in
  // the order of the users, because the index is used for both.
  useEffect(() => {
    if (users) list.current?.children[selected]?.scrollIntoView({ block: 'nearest' });
  }, [users, selected]);

  // Without a dependency list, the handle is rebuilt after each render, so its functions see the
  // current users and selection.
  useImperativeHandle(ref, () => ({
    // Adding the length keeps the index from going negative: with 3 users, going up from row 0
    // gives (0 - 1 + 3) % 3 = 2. An empty list is skipped, as a remainder by 0 would be NaN.
    move: step => users?.length && setSelected((selected + step + users.length) % users.length),
    getSelectedUser: () => users?.[selected],
    isEmpty: () => users?.length === 0,
  }));

  if (!users) return null;
  if (!users.length)
    return (
      <StyledMentionsDropdown role="status">
        <StyledMentionsEmpty className="mentions-blank-slate">
          {we.i18n.get('editor.field.rich-text.plugin.mentions.dropdown.empty-result')}
        </StyledMentionsEmpty>
      </StyledMentionsDropdown>
    );
  return (
    <StyledMentionsDropdown
      ref={list}
      role="listbox"
      tabIndex={0}
      aria-label={we.i18n.get('editor.field.rich-text.plugin.mentions.dropdown.label')}
      // Keeps the focus in the editor, and the on-screen keyboard open.
      onMouseDown={event => event.preventDefault()}
    >
      {users.map((user, index) => (
        <StyledMentionsRow
          key={user.id}
          role="option"
          aria-selected={index === selected}
          className={classNames('mentions-row', index === selected && 'selected')}
          onMouseMove={() => setSelected(index)}
          onTouchStart={() => setSelected(index)}
          onClick={() => onChoose(user)}
        >
          <StyledUserPicture user={user} size={40} />
          <UserDetails user={user} />
        </StyledMentionsRow>
      ))}
    </StyledMentionsDropdown>
  );
}

const StyledMentionsDropdown = styled.div`
  min-height: 30px;
  max-height: ${() => (App.isMobile ? '150px' : 'min(500px, 45vh)')};
  margin-top: 4px;
  overflow-y: auto;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-field);
  background: var(--card);
  box-shadow: var(--shadow);
`;

const StyledMentionsRow = styled.div`
  display: flex;
  gap: 12px;
  align-items: center;
  padding: 4px 12px;
  line-height: 0;
  cursor: pointer;

  &.selected,
  &.selected > div > * {
    background: var(--branch);
    color: var(--branch-text);
  }
`;

const StyledUserDetailsContainer = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: center;
  min-width: 0;
  height: 44px;

  > * {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
`;

const StyledUserDetailsTop = styled.div`
  font: 600 var(--font-text);
`;

const StyledUserDetailsBottom = styled.div`
  color: var(--text-tertiary);
  font: var(--font-meta);
`;

const StyledMentionsEmpty = styled.div`
  padding: 14px 12px;
  color: var(--text-secondary);
  font: var(--font-text);
`;
