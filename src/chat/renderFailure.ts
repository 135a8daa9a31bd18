/** Shown instead of a list or conversation that could not be loaded, with a button to continue. */
import { domUtil } from '~/foundation/app/domUtil';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { createTextEl } from '~/ui/util/elements';

/** The conversation does not exist or the user has no access, so retrying cannot help. */
export const isUnavailable = (error?: ApiError) =>
  error?.type === 'NotFoundException' || error?.type === 'AccessDeniedException';

export const isAborted = (error?: ApiError) => error?.type === 'req-abort-by-user';

export function renderFailure(
  action: () => void,
  message = we.i18n.get('page.error'),
  label = we.i18n.get('error.page.button'),
): HTMLElement {
  const slate = domUtil.createEl('div', 'blank-slate chat-failure');
  const button = createTextEl('button', 'default', label, { type: 'button' });
  button.addEventListener('click', action);
  slate.append(createTextEl('p', '', message), button);
  return slate;
}
