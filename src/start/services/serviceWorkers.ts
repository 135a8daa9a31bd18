/** Removes the service workers and caches that earlier versions of the app left in browsers. */
import { App } from '~/foundation/app/App';

export const ServiceWorkerCleanup = {
  get isAvailable() {
    return 'serviceWorker' in navigator && !App.isNative;
  },

  async unregister() {
    if (!this.isAvailable) return;
    const registrations = await navigator.serviceWorker.getRegistrations();
    // If one removal rejects, `Promise.all` rejects too and the caches stay untouched.
    await Promise.all(registrations.map(registration => registration.unregister()));
    await this.removeAllCaches();
  },

  async removeAllCaches(): Promise<boolean[]> {
    if (!this.isAvailable || !('caches' in window)) return [];
    return Promise.all((await caches.keys()).map(name => this.removeCache(name)));
  },

  // Resolves to true only if a cache of that name existed. In the native app, or without service
  // workers or cache storage, it resolves to false and deletes nothing.
  async removeCache(name: string): Promise<boolean> {
    return this.isAvailable && 'caches' in window ? caches.delete(name) : false;
  },
};
