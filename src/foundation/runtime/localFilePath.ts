/** The URL of a file that is delivered with the app. Apart from the bridge, which the entry must not load. */
export const localFilePath = (path: string) => `/src/${path.replace(/^\//, '')}`;
