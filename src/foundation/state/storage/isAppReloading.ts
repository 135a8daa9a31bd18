/** Whether the app itself is reloading the page, for example for a new sign-in, and not its user. */
import { LocalStore } from './LocalStore';

/** In ms. How long after `we.reload` a page that is being left counts as reloaded by the app. */
const RELOAD_TIME = 5000;

export const isAppReloading = () =>
  Date.now() - (LocalStore.getItem<number>('time_of_last_reload') ?? 0) < RELOAD_TIME;
