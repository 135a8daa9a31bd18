/** Campaigns, to which editors assign posts. */
import type { Campaign, CampaignList, EntityList, Post } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';
import type { QueryParams } from './RequestBuilder';

/**
 * Reads and writes campaigns under one path prefix, passing each call to the inherited request
 * methods. Ids go through the path template, and the write methods build their body from named
 * fields, so extra properties on a passed record are not sent.
 */
export class CampaignsApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/campaigns' });
  }

  async getCampaign(id: string, signal?: AbortSignal) {
    return this.get<Campaign>({ endpoint: path`/${id}`, signal });
  }

  /** The posts of the campaign. */
  async getReferences(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<EntityList<Post>>({ endpoint: path`/${id}/references`, queryParams, signal });
  }

  async getCampaigns(queryParams?: QueryParams, sort?: string, signal?: AbortSignal) {
    // The sort argument is spread last, so it replaces a sort inside queryParams, even when the
    // argument is left out.
    return this.get<CampaignList>({ queryParams: { ...queryParams, sort }, signal });
  }

  async createCampaign({ title, goal }: Omit<Campaign, 'id'>, signal?: AbortSignal) {
    return this.post<Campaign>({ body: { title, goal }, signal });
  }

  async updateCampaign({ id, title, goal }: Campaign, signal?: AbortSignal) {
    // The id goes into both the path and the body.
    return this.put<Campaign>({ endpoint: path`/${id}`, body: { id, title, goal }, signal });
  }

  async deleteCampaign(id: string, signal?: AbortSignal) {
    return this.delete<null>({ endpoint: path`/${id}`, signal });
  }
}
