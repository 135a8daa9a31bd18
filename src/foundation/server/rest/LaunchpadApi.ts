/** The apps of the launchpad. */
import type { EntityList, LaunchpadApp } from '../records';
import { BaseApi } from './BaseApi';

/**
 * Fetches the list of launchpad apps with a single cancellable request; the records are returned
 * as the backend sends them.
 */
export class LaunchpadApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/launchpad' });
  }

  async getApps(signal?: AbortSignal) {
    return this.get<EntityList<LaunchpadApp>>({ endpoint: '/apps', signal });
  }
}
