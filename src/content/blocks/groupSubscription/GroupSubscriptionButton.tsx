/** The button to join or leave a group, and its preview in the editor. */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { getGrowl } from '~/foundation/app/growlStore';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { Icon } from '~/ui/icons/Icon';
import { ButtonFlavor, ButtonStyled } from '~/ui/widgets/controls/Button';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { useRenderMark } from '../useRenderMark';

export interface GroupSubscriptionProps {
  groupId?: string;
  joinLabel?: string;
  leaveLabel?: string;
  backgroundColor?: string;
  textColor?: string;
}

/**
 * Also part of the selector by which the focus is found again after a refresh.
 */
const CLASS = 'group-subscription-block-button';

/**
 * An empty label counts as missing and gives the translated default.
 */
const getJoinLabel = ({ joinLabel }: GroupSubscriptionProps) =>
  joinLabel || we.i18n.get('widgets.group-subscription.label.join');

/**
 * An undefined text colour is omitted by React, which leaves the colour of the button's own
 * styles.
 */
const getColors = ({ backgroundColor, textColor }: GroupSubscriptionProps) => ({
  backgroundColor: backgroundColor ?? 'var(--branch)',
  color: textColor,
});

/** Groups determine the user's content, so pages and menu are reloaded. */
async function changeMembership(
  groupId: string,
  userId: string,
  isMember: boolean,
  button: RefObject<HTMLButtonElement | null>,
) {
  // If this request fails, the error goes to `onClick` and nothing is refreshed.
  await (isMember ? we.api.removeGroupUsers(groupId, userId) : we.api.addGroupUsers(groupId, userId));
  try {
    await we.api.discover();
  } catch {
    // The change itself is saved, so show it. The next discovery updates the rest of the session.
    const user = we.authMgr.getUser();
    // The group is removed in both cases, so joining cannot list it twice. With groups a and g,
    // leaving g gives a; joining g again gives a and g.
    const others = user?.groupIDs?.filter(id => id !== groupId) ?? [];
    if (user) we.authMgr.updateUser({ ...user, groupIDs: isMember ? others : [...others, groupId] });
  }
  // The button is rendered again. Meanwhile, the user may have begun to type elsewhere.
  if (document.activeElement?.contains(button.current))
    Accessibility.focusElementSelector = `group-subscription-block[group-id=${JSON.stringify(groupId)}] .${CLASS}`;
  // The focus selector must be set before this call, because a newly mounted button reads it in
  // its first effect.
  NavigationMgr.refreshAllPages();
  // Not awaited, so the button does not stay busy until the menu has been reloaded.
  void we.authMgr.refreshMenu();
}

export function GroupSubscriptionButton(props: GroupSubscriptionProps) {
  useRenderMark('render_group_subscription_widget');
  const [isBusy, setBusy] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  // A ref, because the value must survive the renders in between without causing one.
  const hadFocus = useRef(false);
  const { groupId, leaveLabel } = props;
  const user = we.authMgr.getUser();
  // Read from the session at each render and not kept in state, so the render that ends the busy
  // phase shows the new membership. Without a group id the button offers to join, but is disabled.
  const isMember = !!groupId && !!user?.groupIDs?.includes(groupId);
  const label = isMember
    ? leaveLabel || we.i18n.get('widgets.group-subscription.label.leave')
    : getJoinLabel(props);

  // Hand-built posts do not restore the focus after they are rendered again.
  useEffect(() => {
    const { focusElementSelector: selector } = Accessibility;
    // The selector contains the group's id, so buttons of other groups in the same post ignore it.
    if (selector && button.current?.matches(selector))
      Accessibility.restoreFocusElement(button.current.parentElement);
  }, []);
  // The button loses the focus while it is disabled.
  useEffect(() => {
    // The effect also runs on mount and when the request starts; both end here. It continues when
    // a request has finished and the button had the focus at the click.
    if (isBusy || !hadFocus.current) return;
    hadFocus.current = false;
    // The focus is on the body if nobody took it after the button was disabled. If the user has
    // moved on to a field, it stays there.
    if (document.activeElement === document.body) button.current?.focus({ preventScroll: true });
  }, [isBusy]);

  async function onClick() {
    if (!user || !groupId) return;
    // Must be read before `setBusy`, since disabling the button takes the focus away.
    hadFocus.current = document.activeElement === button.current;
    setBusy(true);
    try {
      // `isMember` is the value of the render that was clicked, so the action matches the label
      // the user saw.
      await changeMembership(groupId, user.id, isMember, button);
    } catch {
      getGrowl().show(we.i18n.get('widgets.group-subscription.error'));
    }
    // Reached after success and failure alike, because the `catch` does not rethrow. It enables
    // the button and triggers the effect that returns the focus.
    setBusy(false);
  }

  const icon = isMember ? <Icon name="logout" className="icon icon-leave" /> : addIcon;
  return (
    <Button
      ref={button}
      type="button"
      tabIndex={0}
      className={CLASS}
      text={label}
      flavor={isMember ? ButtonFlavor.NEUTRAL : ButtonFlavor.DEFAULT}
      flavorLight={isMember}
      style={isMember ? undefined : getColors(props)}
      disabled={isBusy || !groupId || !user}
      onClick={onClick}
    >
      <Mark>{isBusy ? <LoadingIndicator className="spinner" color="currentColor" /> : icon}</Mark>
      <span className="button-text">{label}</span>
    </Button>
  );
}

/**
 * Does not look at the session: the author sees the join label and the chosen colours even as a
 * member of the group.
 */
export const GroupSubscriptionButtonPreview = (props: GroupSubscriptionProps) => (
  <Button
    type="button"
    className={CLASS}
    text={getJoinLabel(props)}
    style={{ ...getColors(props), cursor: 'move' }}
  >
    <Mark>{addIcon}</Mark>
    <span className="button-text">{getJoinLabel(props)}</span>
  </Button>
);

/**
 * The components above may use this constant and the styled ones below, because they read them
 * when rendering, after the module has been evaluated.
 */
const addIcon = <Icon name="add" className="icon icon-add" />;

/**
 * Automatic height and normal white space let long custom labels wrap within a narrow column.
 */
const Button = styled(ButtonStyled)`
  max-width: 100%;
  height: auto;
  padding: 8px 14px;
  font-size: 15px;
  line-height: 22px;
  white-space: normal;
  vertical-align: top;

  &:enabled:is(:focus, :active),
  .mouse &:enabled:hover {
    opacity: 0.85;
  }
`;

/**
 * The box has a fixed size and does not shrink, so the label stays in place when the spinner
 * replaces the icon.
 */
const Mark = styled.span`
  display: grid;
  flex: none;
  place-items: center;
  width: 20px;
  height: 20px;

  .icon {
    font-size: 16px;
    line-height: 1;
  }
`;
