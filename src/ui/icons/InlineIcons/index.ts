/** The drawn icons: pictures whose parts take other colours or change with a state. */
export * from './editing';
export * from './sections';
export * from './viewers';
export * from './widgetTypes';
