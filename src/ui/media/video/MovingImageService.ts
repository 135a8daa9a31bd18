/** Prepares the media player for hosted videos: the branch's domain for them, and a token for each video. */
import ReactPlayer from 'react-player/lazy';
import type { HostedVideoConfig, HostedVideoToken } from '~/foundation/server/records';
import { MovingImageApiBase } from '~/foundation/server/rest/MovingImageApiBase';
import { MovingImage } from './MovingImage';

/** The player's configuration, by the key of the player that it is for. */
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

  /** Without a token the player asks the platform on its own. */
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

  /** Never fails: without the branch's domain, the videos of the platform's own host can still be played. */
  initializePlayer(): Promise<void> {
    return (this.initializerPromise ??= this.initialize().catch(() => {
      this.initializerPromise = undefined;
    }));
  }

  private async initialize() {
    // The package keeps every player that it is given.
    if (!this.isRegistered) ReactPlayer.addCustomPlayer(MovingImage as never);
    this.isRegistered = true;
    MovingImage.customDomain = await this.getWhitelabelDomain();
    this.playerInitialized = true;
  }
}

export const MovingImageService = new HostedVideoService();
