/** SVG icons that need more than one colour, or change with a state. */
export * from './editing';
export * from './sections';
export * from './viewers';
export * from './widgetTypes';
