/** Every record that the app and the backend exchange. */
export type * from './appFiles';
export type * from './chat';
export type * from './common';
export type * from './linkSets';
export type * from './media';
export type * from './menu';
export type * from './news';
export type * from './search';
export type * from './session';
