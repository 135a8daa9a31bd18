/** The demo's videos with their preview pictures. */
import { HERE } from '../http/links';
import type { PhotoName } from './pictures';

export const VIDEOS = { flight: 'plane', lift: 'lift' } satisfies { [name: string]: PhotoName };
export type VideoName = keyof typeof VIDEOS;

export const isVideo = (name: string): name is VideoName => Object.hasOwn(VIDEOS, name);

/** With the extension "jpg", the URL returns the preview picture. */
export const videoUrl = (name: VideoName, ending: 'webm' | 'jpg' = 'webm') =>
  `${HERE}/media/video/upload/v1/videos/${name}.${ending}`;
