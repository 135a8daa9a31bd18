declare module 'react-player/lazy/utils' {
  /** Loads a script once and waits for the global that it defines. */
  export function getSDK<T>(url: string, globalName: string): Promise<T>;
}

declare module 'react-player/lazy/players/*';

declare module 'react-player/lazy/patterns' {
  /** By player key. */
  export const canPlay: Record<'youtube' | 'vimeo' | 'wistia' | 'file', (url: string) => boolean>;
}
