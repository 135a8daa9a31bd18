/** Creates the standard header of a hand-built page: title, buttons and, except in overlays, the logo. */
import { Header, type HeaderButton } from '../shell/header/Header';

export const createPageHeader = (
  text: string | undefined,
  buttons: (HeaderButton | null)[],
  asOverlay = false,
) => new Header({ title: { text }, buttons, withLogo: !asOverlay, asOverlay });
