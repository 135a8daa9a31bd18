/** The values of the app's request headers that need no configuration, so that the entry bundle can send them too. */
import { nanoid } from 'nanoid';

export const features = [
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
].join(',');

export function describeApp(branchSlug: string | undefined, distMode: string): string {
  const osVersion = we.os_version;
  return [
    branchSlug || 'trovane',
    `version=${we.version ?? ''}`,
    `platform=${we.platform ?? ''}`,
    `component=${we.component}`,
    `native=${!!we.native}`,
    ...(osVersion ? [`osVersion=${osVersion}`] : []),
    `distMode=${distMode}`,
  ].join('; ');
}

/** A new id for each request. */
export const createRequestId = (): string => nanoid();
