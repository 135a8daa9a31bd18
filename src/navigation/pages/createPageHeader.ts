/** The usual header of a hand-built page: title and buttons, with the logo unless the page is an overlay. */
import { Header, type HeaderButton } from '../shell/header/Header';

export const createPageHeader = (
  text: string | undefined,
  buttons: (HeaderButton | null)[],
  asOverlay = false,
) => new Header({ title: { text }, buttons, withLogo: !asOverlay, asOverlay });
