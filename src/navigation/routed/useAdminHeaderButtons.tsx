/** Header buttons for editors: edit the page or post and open its statistics. */
import type { ReactElement, SyntheticEvent } from 'react';
import { useSelector } from 'react-redux';
import { App } from '~/foundation/app/App';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { selectInstallation } from '~/foundation/state/store/installations';
import { selectPost } from '~/foundation/state/store/posts';
import type { RootState } from '~/foundation/state/store/store';
import { IconChar } from '~/ui/icons/IconChar';
import { Button } from '~/ui/widgets/controls/Button';
import { openEditor, openStatistics } from './openEditor';
import { type HeaderSides, useHeaderButtonSides } from './useHeaderButtonSides';

/**
 * Reads the installation and the post from the store, derives from their rights which buttons the
 * user gets, and lets `useHeaderButtonSides` place them. It loads nothing itself: while a needed
 * record is missing there is no button, and the selectors cause a new render when it arrives. The
 * statistics button appears only together with the edit button.
 */
export function useAdminHeaderButtons(
  pluginId: 'page' | 'post',
  installationId?: string,
  postId?: string,
): HeaderSides {
  const installation = useSelector((state: RootState) => selectInstallation(state, installationId));
  const post = useSelector((state: RootState) => selectPost(state, postId));
  const isPost = pluginId === 'post';
  const buttons: ReactElement[] = [];

  // Uses the rights on the page or channel, whereas `canEdit` uses the post's own rights for a
  // post.
  const canManage = !!installation && we.authMgr.hasRight(AccessRight.MANAGE_CONTENT, installation.rights);
  // Authors may edit their posts in channels that others manage.
  const canEdit = isPost
    ? !!post && we.authMgr.hasRight(AccessRight.MODIFY, post.rights ?? [])
    : canManage && installation.config.showAdminActions;
  if (installationId && canEdit) {
    // Post `p` in channel `c` gives `/admin/plugin/news/c/p/edit`, and page `i` gives
    // `/admin/plugin/page/i`. `openEditor` passes the link on only to users with access to the
    // administration.
    const adminLink = `/admin/plugin/${isPost ? 'news' : pluginId}/${installationId}`;
    const link = isPost ? `${adminLink}/${postId}/edit` : adminLink;
    // An author who may edit the post but not manage its channel gets no statistics.
    if (post && canManage) buttons.push(<StatisticsButton key="statistics" postId={post.id} />);
    buttons.push(
      <HeaderButton
        key="edit"
        className="header-button-admin-link"
        char={IconChar.edit2}
        label={we.i18n.get('page.admin-link')}
        onClick={event => openEditor(pluginId, installationId, pluginId, link, event, postId)}
      />,
    );
  }
  // This is a hook, so it must run on every render, even without buttons; an early return above
  // would break the order of hooks.
  return useHeaderButtonSides(buttons.length ? buttons : undefined, pluginId);
}

const StatisticsButton = ({ postId }: { postId: string }) => (
  <HeaderButton
    className="statistics-link"
    char={IconChar.statistics}
    label={we.i18n.get('post.statistics-link')}
    onClick={event => openStatistics(postId, event)}
  />
);

interface HeaderButtonProps {
  className: string;
  char: string;
  label: string;
  /**
   * Receives the event, so that `openEditor` and `openStatistics` can ignore keys that do not
   * activate a button.
   */
  onClick: (event: SyntheticEvent) => void;
}

/** Shows only the icon on phones. */
const HeaderButton = ({ className, label, ...props }: HeaderButtonProps) => (
  <Button
    {...props}
    className={`header-button ${className}`}
    tabIndex={0}
    label={label}
    text={App.isMobile ? undefined : label}
  />
);
