/** Whether the user follows a channel or belongs to a group. The backend expresses it through the entry's rights. */
export interface Subscription {
  subscribed: boolean;
  /** The user may not leave. */
  forcedSubscription: boolean;
}

/** Undefined where the user may not see the subscription. */
export function readSubscription(rights: string[] = []): Subscription | undefined {
  if (!rights.includes('VIEW_SUBSCRIPTION')) return undefined;
  const subscribed = !rights.includes('SUBSCRIBE');
  return { subscribed, forcedSubscription: subscribed && !rights.includes('UNSUBSCRIBE') };
}
