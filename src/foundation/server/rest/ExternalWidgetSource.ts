/** The scripts of the outside content blocks that the branch has enabled. */
import type { ExternalWidget } from '../records';
import { BaseApi } from './BaseApi';

export class ExternalWidgetSource extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/widgets' });
  }

  async getWidgets() {
    return this.get<ExternalWidget[]>({});
  }
}
