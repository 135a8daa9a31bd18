/** Selectors that find a part in either of a phone's headers: the markup one, and that of "accessibility_header". */
export const backButton = ':is(.page-header > .back, .header-button-back)';
export const headerTitle = ':is(.page-header .title-span, .header-title)';
