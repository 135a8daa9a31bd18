/** The player of hosted videos. The media player package controls it through these methods. */
import { nanoid } from 'nanoid';
import { Component, createRef } from 'react';
import { getSDK } from 'react-player/lazy/utils';
import { hostedVideos } from './hostedVideos';

/**
 * Adapts the video platform's player to the methods that the media player package expects. The
 * package asks canPlay whether a URL belongs here, receives the instance through onMount and calls
 * load, which fetches the platform's script, creates the player in the rendered container and
 * forwards its events to the props. Later commands go through send to that player.
 */
type Command =
  | 'play'
  | 'pause'
  | 'stop'
  | 'forward'
  | 'setVolume'
  | 'togglemute'
  | 'setPlaybackRate'
  | 'setLoop'
  | 'getDuration'
  | 'getCurrentTime'
  | 'getBufferedTime';

/** The platform's own player. */
export interface PlatformPlayer extends Record<Command, (value?: unknown) => unknown> {
  on(event: 'play' | 'pause' | 'ended' | 'canplay', handler: () => void): void;
}

/** The global that the platform's script defines. */
export interface VideoPlatform {
  addPlayer(containerId: string, parameters: Record<string, unknown>): Promise<PlatformPlayer>;
}

interface MovingImageProps {
  config: { token?: string; playerId?: string };
  display?: string;
  onMount?: (player: MovingImage) => void;
  onPlay(): void;
  onPause(): void;
  onEnded(): void;
  onReady(): void;
  onError(error: unknown): void;
}

interface HostedVideo {
  videoId?: string;
  playerId?: string;
}

export class MovingImage extends Component<MovingImageProps> {
  static readonly displayName = 'MovingImage';
  /** The package passes in the configuration stored under this key. */
  static readonly key = 'movingimage';
  /** The host of the branch's hosted videos. */
  static customDomain?: string;

  /**
   * Null until load has succeeded; commands sent before that do nothing and return null.
   */
  player: PlatformPlayer | null = null;
  /**
   * The last requested state, against which toggleMuted compares.
   */
  muted = false;
  /**
   * Random, so that several players on a page do not share an element id.
   */
  readonly containerId = `movingimage-player-${nanoid(8)}`;
  private readonly container = createRef<HTMLDivElement>();

  /**
   * Returns an empty object for addresses that are not hosted videos. On the embed host, the ids
   * come from the query; on the branch's domain, the video id is the last part of the path, so
   * "/videos/abc" gives "abc".
   */
  static parseUrl(url: string): HostedVideo {
    let address: URL;
    try {
      // Throws for text that is not an absolute URL.
      address = new URL(url);
    } catch {
      return {};
    }
    if (address.host === hostedVideos.embedHost) {
      const read = (name: string) => address.searchParams.get(name) || undefined;
      return { videoId: read('video-id'), playerId: read('player-id') };
    }
    const isOwnDomain = !!MovingImage.customDomain && address.host === MovingImage.customDomain;
    // A path that ends in a slash has an empty last part, which counts as no video.
    return isOwnDomain ? { videoId: address.pathname.split('/').at(-1) || undefined } : {};
  }

  /**
   * Depends on customDomain, so URLs on the branch's domain are refused until that is set.
   */
  static canPlay = (url: string) => !!MovingImage.parseUrl(url).videoId;

  override componentDidMount() {
    this.props.onMount?.(this);
  }

  async load(url: string) {
    try {
      const platform = await getSDK<VideoPlatform>(hostedVideos.embedScript, 'VideoPlayer');
      // The component may have been unmounted while the script was loading; then there is no
      // element left to fill.
      if (!this.container.current) return;
      const { videoId, playerId } = MovingImage.parseUrl(url);
      const { config } = this.props;
      // A player id from the configuration wins over the one in the URL.
      const player = await platform.addPlayer(this.containerId, {
        videoId,
        playerId: config.playerId ?? playerId,
        token: config.token,
        configType: 'vmpro',
        playbackApi: hostedVideos.playbackApi,
        scriptPath: hostedVideos.scriptPath,
      });
      this.player = player;
      // The handlers look up the props when an event arrives, so they call the current callbacks
      // after a rerender.
      player.on('play', () => this.props.onPlay());
      player.on('pause', () => this.props.onPause());
      player.on('ended', () => this.props.onEnded());
      player.on('canplay', () => this.props.onReady());
    } catch (error) {
      // Covers both a script that fails to load and a player that cannot be created.
      this.props.onError(error);
    }
  }

  /**
   * Turns undefined into null, both for a missing player and for a command without a result.
   */
  private send(command: Command, value?: unknown) {
    return this.player?.[command](value) ?? null;
  }

  play = () => this.send('play');
  pause = () => this.send('pause');
  stop = () => this.send('stop');
  seekTo = (seconds: number) => this.send('forward', seconds);
  setVolume = (volume: number) => this.send('setVolume', volume);
  setPlaybackRate = (rate: number) => this.send('setPlaybackRate', rate);
  setLoop = (loop: boolean) => this.send('setLoop', loop);
  getDuration = () => this.send('getDuration');
  getCurrentTime = () => this.send('getCurrentTime');
  getSecondsLoaded = () => this.send('getBufferedTime');

  mute = () => this.toggleMuted(true);
  unmute = () => this.toggleMuted(false);

  /** The platform only has a command that toggles. */
  private toggleMuted(muted: boolean) {
    // With a loaded player and muted false, a first mute() sends the toggle and a second sends
    // nothing; toggling again would turn the sound back on.
    if (muted !== this.muted) this.send('togglemute');
    this.muted = muted;
  }

  override render() {
    return (
      <div style={{ width: '100%', height: '100%', display: this.props.display }}>
        <div ref={this.container} id={this.containerId} />
      </div>
    );
  }
}
