/** The URL of a file that is delivered with the app. Not part of the bridge, which the entry bundle must not load. */
export const localFilePath = (path: string) => `/src/${path.replace(/^\//, '')}`;
