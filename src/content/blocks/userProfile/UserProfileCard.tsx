/** Avatar, name and position of a colleague, with a placeholder while loading. */
import { useEffect } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import type { User } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { getFailureText } from '~/ui/util/getFailureText';
import { toPlainText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people/names';
import { useRetry } from '~/ui/util/useRetry';
import { AvatarView } from '~/ui/widgets/avatar/AvatarView';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { useUser } from '~/ui/widgets/avatar/useUser';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { useRenderMark } from '../useRenderMark';

/**
 * `onAfterRender` is called after each render that is not a loading state, so it must tolerate
 * repeated calls.
 */
interface CardProps {
  userId?: string;
  isInEditor?: boolean;
  onAfterRender?: () => void;
}

/**
 * Shared by the avatar, the failure avatar and the placeholder's circle, so that the row does not
 * jump when loading ends.
 */
const AVATAR_SIZE = 48;

/** The editor removes such elements when saving. */
const markBogus = (isInEditor?: boolean) => isInEditor && { 'data-mce-bogus': 'all' };

/**
 * Empty parts are dropped before joining, so no stray separators appear: position "Nurse", no
 * department and location "Basel" give "Nurse - Basel".
 */
const getSummary = ({ profile }: User) =>
  [profile?.position, profile?.department, profile?.location].map(toPlainText).filter(Boolean).join(' - ');

/** Data attributes with which a branch's custom styles can show further fields. */
function getDataFields({ profile }: User) {
  // Each profile field yields a list with one name-value pair or an empty list, and `flatMap`
  // removes that outer level. Only visible string fields with a value remain; the names are left
  // out because the card shows them already.
  const entries = Object.values(we.authMgr.getBranchProfileFields()).flatMap(({ slug, type, visible }) => {
    const value = toPlainText(profile?.[slug]);
    const isShown = type === 'string' && visible && slug !== 'firstName' && slug !== 'lastName';
    return isShown && value ? [[`data-field-${slug.toLowerCase()}`, value.replace(/[\r\n]+/g, ' ')]] : [];
  });
  // Slugs that differ only in case end up with the same attribute name, and the later field wins.
  return Object.fromEntries(entries) as Record<string, string>;
}

/**
 * Shows one of three states: placeholder, failure row with a reload button, or the card. The hooks
 * all come before the first return, because React needs them in the same order on each render.
 */
export function UserProfileCard({ userId, isInEditor, onAfterRender }: CardProps) {
  // In the editor the query does not repeat a failed request by itself, so the failure shows
  // sooner.
  const {
    data: user,
    isLoading,
    isError,
    error,
    refetch,
  } = useUser(userId, isInEditor ? { retry: false } : undefined);
  // A user who is gone stays gone, so only other errors are passed to `useRetry` and described by
  // their own text. The rest get the "not found" text.
  const isTemporary = isError && !isGone(error);
  useRetry(isTemporary, refetch);
  // The measurement is finished only for a loaded card; loading and failed renders are left out.
  useRenderMark('render_user_profile_widget', !isLoading && !isError, { userId: userId ?? '' });
  // There is no dependency list, so this runs after each render. It also reports a failure,
  // because that is a finished state of the card too.
  useEffect(() => {
    if (!isLoading) onAfterRender?.();
  });

  // Loading is checked first, since `user` is still missing then and would look like a failure.
  if (isLoading) return <UserProfilePlaceholder isLoading isInEditor={isInEditor} />;
  // An error takes precedence even if an earlier request delivered the user. A query that ends
  // without a user and without an error is shown as not found.
  if (!user || isError)
    return (
      <Row {...markBogus(isInEditor)}>
        <AvatarView fallbackName="!" size={AVATAR_SIZE} />
        <Failure>{isTemporary ? getFailureText(error) : we.i18n.get('error.NotFoundException')}</Failure>
        <Reload name="reload" label={we.i18n.get('widgets.user-profile.reload')} onClick={() => refetch()} />
      </Row>
    );

  const href = `/profile/${encodeURIComponent(user.id)}`;
  // In the editor the card is not a link, so a click cannot lead away from the page being edited.
  // `link` is then false, spreading it adds nothing, and the row stays a `div`.
  const isLink = !isInEditor && !App.getWhitelabelOption('disableProfile');
  const link = isLink && { as: 'a', href, target: '_blank', rel: 'noopener noreferrer' };
  return (
    <Row {...link} {...markBogus(isInEditor)}>
      <UserAvatar user={user} size={AVATAR_SIZE} />
      <Texts>
        <Name>{name(user, '-', { skipExternalID: true, skipVerificationEmail: true })}</Name>
        <Summary className="user-profile-summary" {...getDataFields(user)}>
          <span className="user-profile-summary-defaults">{getSummary(user)}</span>
        </Summary>
      </Texts>
    </Row>
  );
}

/**
 * Without `isLoading` this is a still picture with an empty circle, as used on public pages. The
 * loading attribute is set only while loading in the editor; `undefined` omits it, whereas React
 * would write `false` into a data attribute as text.
 */
export const UserProfilePlaceholder = ({
  isLoading,
  isInEditor,
}: {
  isLoading?: boolean;
  isInEditor?: boolean;
}) => (
  <Row {...markBogus(isInEditor)} data-mce-contentblock-loading={(isLoading && isInEditor) || undefined}>
    <Circle>{isLoading && <LoadingIndicator color="var(--card)" />}</Circle>
    <Texts>
      <Bar style={{ width: 120 }} />
      <Bar style={{ width: 200 }} />
    </Texts>
  </Row>
);

/** The picture is above the name, which would otherwise be cut off after a few letters. */
const NARROW_COLUMN = '@container column (width < 240px)';

/**
 * The row can be a `div` or, through `as`, a link. The tripled `&` raises the specificity, so that
 * general link styles do not underline the whole card.
 */
const Row = styled.div`
  display: flex;
  align-items: center;
  gap: 12px;
  color: var(--text);
  font: var(--font-text);

  &&& {
    text-decoration: none;
  }

  ${NARROW_COLUMN} {
    flex-wrap: wrap;
    row-gap: 8px;
  }
`;

/**
 * A flex item does not shrink below its content by default; `min-width: 0` permits it, and only
 * then do long lines end in an ellipsis. In a narrow column the full basis moves the texts to a
 * line of their own, where they may wrap.
 */
const Texts = styled.div`
  flex: 1;
  min-width: 0;

  & > * {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  ${NARROW_COLUMN} {
    flex-basis: 100%;

    & > * {
      white-space: normal;
    }
  }
`;

const Name = styled.div`
  font-weight: 700;
`;

const Summary = styled.div`
  color: var(--text-tertiary);
  font: var(--font-meta);
`;

/**
 * Takes the remaining width, which keeps the reload button at the end of the row.
 */
const Failure = styled.div`
  flex: 1;
  color: var(--red);
  font: var(--font-meta);
`;

const Reload = styled(IconButton)`
  flex: none;
`;

/**
 * Has the avatar's size and must not shrink, or the circle would become an oval next to long bars.
 */
const Circle = styled.div`
  flex: none;
  width: ${AVATAR_SIZE}px;
  height: ${AVATAR_SIZE}px;
  padding: 12px;
  border-radius: 50%;
  background: var(--hairline);
`;

/**
 * The widths set in the placeholder are upper sizes: in a column narrower than 200px the bar
 * shrinks with it instead of overflowing.
 */
const Bar = styled.div`
  max-width: 100%;
  height: 12px;
  margin: 8px 0;
  border-radius: 6px;
  background: var(--hairline);
`;
