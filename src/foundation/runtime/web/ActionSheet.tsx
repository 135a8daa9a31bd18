/** The browser's action sheet: a few choices that slide in at the bottom edge, and a cancel button. */
import { useLayoutEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTranslate } from '../../state/i18n/useTranslate';
import type { SheetAction, SheetOptions } from '../RuntimeAdapter';
import { useDialogProps } from './Layer';

/**
 * Shows a list of choices over a backdrop and reports one result, either that of the chosen action
 * or null. The sheet is first rendered hidden, fades in after mounting, and fades out when someone
 * chooses or cancels. `onFinish` gets the result at once, while `onClose` follows after this
 * duration in ms, so that the owner can remove the sheet when it is no longer visible. `isShown`
 * drives the styles and also decides whether input still counts.
 */
const fadeDuration = 100;

interface ActionSheetProps<T> extends SheetOptions<T> {
  /** Called when the sheet has closed. */
  onClose: () => void;
  /** Called once, with the result of the chosen entry's action or with null. */
  onFinish: (result: T | null | Promise<T>) => void;
}

export function ActionSheet<T>({ title, actions, onClose, onFinish }: ActionSheetProps<T>) {
  const translate = useTranslate();
  const [isShown, setShown] = useState(false);
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);

  // The caller gets its result without waiting for the fade. For a chosen entry it is a promise,
  // which may settle long after the sheet has gone.
  const finish = (result: T | null | Promise<T>) => {
    setShown(false);
    closing.current = setTimeout(onClose, fadeDuration);
    onFinish(result);
  };
  // During the fade-out `isShown` is false, so a second click or Escape cannot finish the sheet
  // twice.
  const cancel = () => isShown && finish(null);
  // The action runs synchronously within the click, which matters for browser features that need a
  // user gesture, such as a file picker. The promise turns an error thrown by the action into a
  // rejection, and takes over the result if the action returns a promise.
  const choose = ({ action }: SheetAction<T>) =>
    isShown && finish(new Promise<T>(resolve => resolve(action())));

  const dialog = useDialogProps(title, cancel);
  // Runs once per mount, since the ref object stays the same. The cleanup stops a pending
  // `onClose` if the owner removes the sheet before the fade is over.
  useLayoutEffect(() => {
    dialog.ref.current?.getBoundingClientRect(); // forces a layout in the hidden state, so that the sheet fades in
    setShown(true);
    return () => clearTimeout(closing.current);
  }, [dialog.ref]);

  return (
    <>
      <Backdrop $isShown={isShown} onClick={cancel} />
      <Sheet $isShown={isShown} {...dialog}>
        {actions.map(entry => (
          <Entry key={entry.title} type="button" onClick={() => choose(entry)}>
            {entry.title}
          </Entry>
        ))}
        <Entry type="button" onClick={cancel}>
          {translate('cancel')}
        </Entry>
      </Sheet>
    </>
  );
}

/**
 * The `$` keeps styled-components from passing the prop on to the DOM element.
 */
interface Shown {
  $isShown: boolean;
}

/**
 * When hidden it takes no clicks, so the page beneath can be used while the backdrop still fades
 * out.
 */
const Backdrop = styled.div<Shown>`
  position: absolute;
  inset: 0;
  background: var(--overlay);
  opacity: ${({ $isShown }) => ($isShown ? 1 : 0)};
  pointer-events: ${({ $isShown }) => ($isShown ? 'auto' : 'none')};
  transition: opacity ${fadeDuration}ms linear;
`;

/**
 * A list taller than the available space scrolls inside the sheet instead of running out over the
 * top edge.
 */
const Sheet = styled.div<Shown>`
  position: absolute;
  right: 0;
  bottom: 0;
  left: 0;
  display: flex;
  flex-direction: column;
  align-items: center;
  max-height: 100%;
  overflow-y: auto;
  padding-bottom: var(--custom-safe-area-inset-bottom, 0);
  border: 1px solid var(--card);
  border-radius: 4px 4px 0 0;
  background: var(--card);
  opacity: ${({ $isShown }) => ($isShown ? 1 : 0)};
  pointer-events: ${({ $isShown }) => ($isShown ? 'auto' : 'none')};
  transition: opacity ${fadeDuration}ms linear;

  &:focus {
    outline: none;
    box-shadow: none;
  }
`;

/**
 * `flex: none` keeps the entries from being squeezed in a full sheet, so that it scrolls. The last
 * child is the cancel button, which the line above it sets apart from the choices.
 */
const Entry = styled.button`
  flex: none;
  width: 100%;
  min-height: 52px;
  padding: 12px 20px;
  font-size: 17px;

  &:hover,
  &:focus-visible {
    background: var(--hover);
  }

  &:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  &:last-child {
    border-top: 1px solid var(--hairline);
    font-weight: 500;
  }
`;
