/** The texts by which the backend recognises this app, its version and what it can do. */
import { App } from '../../app/App';

const features = [
  'experiment_admin_discover',
  'archive-conversations',
  'group-chat-participantIDs',
  'new-icons',
  'legal-confirmation',
  'legal-confirmation-reset',
  'signup-complete-profile',
  'news-widget-read-receipts',
  'signin_input_required',
  'rich_comments',
];

export const AppHeaders = {
  get trovaneApp(): string {
    const osVersion = we.os_version;
    return [
      App.branchSlug || 'trovane',
      `version=${we.version ?? ''}`,
      `platform=${we.platform ?? ''}`,
      `component=${we.component}`,
      `native=${!!we.native}`,
      ...(osVersion ? [`osVersion=${osVersion}`] : []),
      `distMode=${App.distConfig.type}`,
    ].join('; ');
  },
  get xTrovaneAppVersion(): string {
    return we.version;
  },
  xTrovaneFeatures: features.join(','),
};
