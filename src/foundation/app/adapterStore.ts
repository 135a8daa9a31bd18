/**
 * Small named value holders that all bundles of the page share, outside blocks included: one current value per
 * concern (the client, texts, navigation, requests, theme, messages, flags, runtime). Read the value at each use.
 */

type Subscriber<T> = (state: T) => void;

export class AdapterStore<T> {
  state: T;
  private readonly subscribers = new Set<Subscriber<T>>();

  constructor(state: T) {
    this.state = state;
  }

  set(state: T) {
    this.state = state;
    this.notify();
  }

  get(): T {
    return this.state;
  }

  notify() {
    for (const subscriber of this.subscribers) subscriber(this.state);
  }

  subscribe(subscriber: Subscriber<T>): () => void {
    this.subscribers.add(subscriber);
    return () => void this.subscribers.delete(subscriber);
  }
}

/** Global names under which a host page may provide a store before the app starts. */
const adoptedNames: Record<string, string> = {
  client: 'clientAdapterStore',
  i18n: 'i18nAdapterStore',
  navigation: 'navigationAdapterStore',
  trovaneApiRequestBuilder: 'trovaneApiRequestBuilderStore',
  theme: 'themeStore',
  growl: 'GrowlStore',
  featureFlags: 'featureFlagsStore',
};

declare global {
  var adapters: Record<string, AdapterStore<unknown>> | undefined;
}

type WindowAndDocument = { window: Window & typeof globalThis; document: Document };

export function withWindow<R, F = undefined>(
  callback: (context: WindowAndDocument) => R,
  fallback?: () => F,
): R | F | undefined {
  if (typeof window !== 'undefined' && typeof document !== 'undefined') return callback({ window, document });
  return fallback?.();
}

/** Returns the page's store of that name, and creates it if there is none yet. */
export function adapterStore<T>(name: string, create: () => AdapterStore<T>): AdapterStore<T> {
  const shared = withWindow(({ window }) => {
    window.adapters ??= {};
    const globals = window as unknown as Record<string, AdapterStore<unknown> | undefined>;
    window.adapters[name] ??= globals[adoptedNames[name] ?? ''] ?? (create() as AdapterStore<unknown>);
    return window.adapters[name] as AdapterStore<T>;
  });
  return shared ?? create();
}
