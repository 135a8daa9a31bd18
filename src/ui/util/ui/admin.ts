/** The members of `we.util.ui` that let editors write from where they read: edit, manage and create buttons. */
export { _openAdminLink, _sendTrackingEvent, getAdminLink } from './admin/adminLink';
export { getCreatePostButton } from './admin/createPostButton';
export { _showAdminDialog, getPluginAdminLink } from './admin/pluginAdminLink';
