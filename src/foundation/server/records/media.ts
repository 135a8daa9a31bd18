/** Uploaded media and the responses of helper services. */
import type { Html } from './common';

export interface ResourceInfo {
  type: 'image' | 'video' | 'raw';
  url: string;
  publicID?: string;
  width?: number;
  height?: number;
  duration?: number;
  size?: number;
  format?: string;
}
export interface StoredMedia {
  publicID: string; // "movingimage:<video id>" for hosted videos
  label?: string; // file name
  resourceInfo: ResourceInfo;
  transformations?: {
    t_mp4?: { resourceInfo: ResourceInfo };
    t_preview?: { status: 'FINISHED' | 'PENDING'; resourceInfo?: ResourceInfo };
  };
}
export interface MediaToken {
  token: string;
  lifetime: number;
} // seconds
export interface HostedVideoConfig {
  uploadEnabled: boolean;
  whitelabelDomain?: string;
}
export interface HostedVideoUpload {
  uploadId: string;
  uploadUrl: string;
}
export interface HostedVideoToken {
  token: string;
  playerId?: string;
}

export interface OEmbed {
  // response of the embed lookup for videos
  type: 'video' | 'link' | 'photo' | 'rich';
  title?: string;
  html?: Html;
  width?: number;
  height?: number;
  thumbnail_url?: string;
  thumbnail_width?: number;
  thumbnail_height?: number;
  provider_name?: string;
  url?: string;
  description?: string;
}
export interface PageEmbed {
  // response of the news import
  url?: string;
  title?: string;
  teaser?: string;
  content?: string;
  providerName?: string;
  images?: { url: string; caption?: string }[];
}
export interface Translation {
  contents: { [slug: string]: string };
} // a slug may be missing
export interface ExternalWidget {
  url: string;
  elements?: string[];
  attributes?: string[];
}
export interface MicroFrontends {
  [name: string]: { frontend: string; backend: string };
} // frontend: "<script URL>#<global function>"
