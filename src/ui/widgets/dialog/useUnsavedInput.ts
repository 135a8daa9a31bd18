/** For a form in a `ModalHost`: Escape and Back ask before they discard what the user has entered. */
import { createContext, useContext, useEffect } from 'react';

type HasChanged = () => boolean;

/** Provided by the modal, which asks the form when it is about to close. */
export const ModalInput = createContext<{ current?: HasChanged }>({});

export function useUnsavedInput(hasChanged: HasChanged) {
  const input = useContext(ModalInput);
  useEffect(() => {
    input.current = hasChanged;
    return () => {
      input.current = undefined;
    };
  });
}
