/** Holds the place of the links with which the keyboard skips to a part of the page; they are still to come. */
export const KeyboardQuickNav = () => null;
