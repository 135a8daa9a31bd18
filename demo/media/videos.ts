/** The demo's videos, each with the picture that stands for it before it plays. */
import { HERE } from '../http/links';
import type { PhotoName } from './pictures';

export const VIDEOS = { flight: 'plane', lift: 'lift' } satisfies { [name: string]: PhotoName };
export type VideoName = keyof typeof VIDEOS;

export const isVideo = (name: string): name is VideoName => Object.hasOwn(VIDEOS, name);

/** The same URL with the ending "jpg" is the picture. */
export const videoUrl = (name: VideoName, ending: 'webm' | 'jpg' = 'webm') =>
  `${HERE}/media/video/upload/v1/videos/${name}.${ending}`;
