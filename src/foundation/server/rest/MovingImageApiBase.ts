/** The requests that the player of hosted videos sends to the backend. */
import type { HostedVideoConfig, HostedVideoToken } from '../records';
import { BaseApi } from './BaseApi';
import { path } from './path';

/**
 * Fetches the video configuration and a token per video. The subclass that uploads videos keeps
 * its own instance, so getInstance returns a different object on each of the two classes.
 */
export class MovingImageApiBase extends BaseApi {
  private static instance?: MovingImageApiBase;

  constructor() {
    super({ pathPrefix: '/api/movingimage' });
  }

  static getInstance(): MovingImageApiBase {
    return (MovingImageApiBase.instance ??= new MovingImageApiBase());
  }

  async getClientConfig() {
    // The configuration may be null, so callers have to handle its absence.
    return this.get<HostedVideoConfig | null>({ endpoint: '/config' });
  }

  async getToken(videoId: string) {
    return this.get<HostedVideoToken>({ endpoint: path`/tokens/${videoId}` });
  }
}
