/** The members of `we.util.ui` for editors: the buttons to edit, manage and create content. */
export { _openAdminLink, _sendTrackingEvent, getAdminLink } from './admin/adminLink';
export { getCreatePostButton } from './admin/createPostButton';
export { _showAdminDialog, getPluginAdminLink } from './admin/pluginAdminLink';
