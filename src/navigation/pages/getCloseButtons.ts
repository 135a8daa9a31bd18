/** Header buttons for overlays that slide in from the bottom: "Close" on iOS, a back button elsewhere. */
import { createElement } from 'react';
import { App } from '~/foundation/app/App';
import { Button } from '~/ui/widgets/controls/Button';
import type { HeaderButton } from '../shell/header/Header';

export function getCloseButtons(action: (event: Event) => void): (HeaderButton | null)[] {
  if (!App.isIOS) return [{ text: we.i18n.get('back'), action }];
  const text = we.i18n.get('close');
  const component = createElement(Button, {
    className: 'header-button header-button-close',
    flavorLight: true,
    tabIndex: 0,
    text,
    onClick: event => action(event.nativeEvent),
  });
  return [null, { type: 'close-button left', text, label: text, position: 'left', component, action }];
}
