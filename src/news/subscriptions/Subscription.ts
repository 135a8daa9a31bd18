/**
 * Whether the user follows a channel or is in a group. Derived from the rights that the backend returns for the entry.
 */
export interface Subscription {
  subscribed: boolean;
  /** Whether the user cannot unsubscribe. */
  forcedSubscription: boolean;
}

/** Returns undefined if the user must not see the subscription. */
export function readSubscription(rights: string[] = []): Subscription | undefined {
  if (!rights.includes('VIEW_SUBSCRIPTION')) return undefined;
  const subscribed = !rights.includes('SUBSCRIBE');
  return { subscribed, forcedSubscription: subscribed && !rights.includes('UNSUBSCRIBE') };
}
