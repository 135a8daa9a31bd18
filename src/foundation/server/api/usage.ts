/** Usage events. None are sent for users who refuse tracking. */
import type { UsageEvent } from '../records';
import { authMgr } from '../session/authMgr';
import { answer, post } from './request';

export function sendUsageEvent(event: string, properties: UsageEvent['properties']) {
  if (authMgr.hasPreventTracking()) return answer(null);
  const body: UsageEvent = { event, properties: { ...properties }, client: we.eventClient ?? 'Web' };
  return post('event', body, { apiPath: 'tracking/' });
}
