/** The URLs of the external platform that hosts videos. Hosted videos are recognised by the host of their URL. */
export const hostedVideos = {
  embedHost: 'embed.hosted-videos.example',
  /** Defines the global `VideoPlayer`. */
  embedScript: 'https://embed.hosted-videos.example/player.js',
  playbackApi: 'https://api.hosted-videos.example/playback',
  scriptPath: 'https://embed.hosted-videos.example/',
};
