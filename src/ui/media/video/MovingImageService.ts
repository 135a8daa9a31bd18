/** Prepares the media player for hosted videos: the branch's domain for them, and a token for each video. */
import ReactPlayer from 'react-player/lazy';
import type { HostedVideoConfig, HostedVideoToken } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { isRequestError } from '~/foundation/server/rest/errors';
import { MovingImageApiBase } from '~/foundation/server/rest/MovingImageApiBase';
import { MovingImage } from './MovingImage';

/** The players' configurations, by player key. */
export interface PlayerConfig {
  movingimage?: HostedVideoToken;
}

class HostedVideoService {
  private clientConfig?: HostedVideoConfig;
  private initializerPromise?: Promise<void>;
  private isRegistered = false;
  private playerInitialized = false;

  async getClientConfig(): Promise<HostedVideoConfig> {
    this.clientConfig ??= (await MovingImageApiBase.getInstance().getClientConfig()) ?? undefined;
    if (!this.clientConfig) throw new Error('No moving image client config set');
    return this.clientConfig;
  }

  async getWhitelabelDomain(): Promise<string | undefined> {
    return (await this.getClientConfig()).whitelabelDomain;
  }

  /** Without a token, the player requests one from the platform itself. */
  async getPlayerConfig(url: string): Promise<PlayerConfig> {
    const { videoId } = MovingImage.parseUrl(url);
    if (!videoId) return {};
    try {
      return { movingimage: await MovingImageApiBase.getInstance().getToken(videoId) };
    } catch {
      return {};
    }
  }

  isInitialized() {
    return this.playerInitialized;
  }

  /** Never rejects: even without the branch's domain, videos on the platform's default host can be played. */
  initializePlayer(): Promise<void> {
    return (this.initializerPromise ??= this.initialize().catch(() => {
      this.initializerPromise = undefined;
    }));
  }

  private async initialize() {
    // The package would add the player once more each time.
    if (!this.isRegistered) ReactPlayer.addCustomPlayer(MovingImage as never);
    this.isRegistered = true;
    MovingImage.customDomain = await this.getWhitelabelDomain().catch((error: unknown) => {
      // Otherwise the branch has no hosted videos, and asking again cannot help.
      if (isRequestError(error) && !isGone(error)) throw error;
      return undefined;
    });
    this.playerInitialized = true;
  }
}

export const MovingImageService = new HostedVideoService();
