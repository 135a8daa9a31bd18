/** Every record that the app and the backend exchange. */
export type * from './appFiles';
export type * from './chat';
export type * from './common';
export type * from './launchpad';
export type * from './linkSets';
export type * from './media';
export type * from './menu';
export type * from './news';
export type * from './notifications';
export type * from './people';
export type * from './search';
export type * from './session';
