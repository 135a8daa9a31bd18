/** The search field of the newer screens: in the header, on search pages, and above lists that can be filtered. */
import {
  type FocusEventHandler,
  type KeyboardEvent,
  type MouseEventHandler,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  StyledClearButton,
  StyledSearch,
  StyledSearchButton,
  StyledSearchIcon,
  StyledSearchInput,
} from './searchParts';

export interface SearchFieldProps {
  placeholder?: string;
  /** The name of the search landmark, for screens with two fields that have the same placeholder. */
  formLabel?: string;
  /** Called when the text has changed. */
  onQuery?: (text: string) => void;
  /** Calls `onQuery` only when the user pauses. */
  enableDebounce?: boolean;
  onEnter?: (event: KeyboardEvent<HTMLInputElement>) => void;
  onClear?: () => void;
  onKeyDown?: (event: KeyboardEvent<HTMLInputElement>) => void;
  onFocus?: FocusEventHandler<HTMLInputElement>;
  onClick?: MouseEventHandler<HTMLInputElement>;
  /** In pixels. */
  height?: number;
  initialValue?: string;
  /** Replaces the text whenever it changes, and again after Enter. The user can still edit it. */
  externalValue?: string;
  tabIndex?: number;
  id?: string;
  className?: string;
}

const PAUSE = 200;

/** Calls the latest `onQuery`, immediately or after a pause. */
function useQueryReport(onQuery: SearchFieldProps['onQuery']) {
  const latest = useRef(onQuery);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useLayoutEffect(() => {
    latest.current = onQuery;
  });
  useEffect(() => () => clearTimeout(timer.current), []);
  return (text: string, pause: number) => {
    clearTimeout(timer.current);
    if (pause) timer.current = setTimeout(() => latest.current?.(text), pause);
    else latest.current?.(text);
  };
}

export function SearchField({
  placeholder,
  formLabel = placeholder,
  onQuery,
  enableDebounce,
  onEnter,
  onClear,
  onKeyDown,
  onFocus,
  onClick,
  height = 40,
  initialValue = '',
  externalValue,
  tabIndex,
  id,
  className,
}: SearchFieldProps) {
  const [text, setText] = useState(externalValue ?? initialValue);
  const [lastExternal, setLastExternal] = useState(externalValue);
  const input = useRef<HTMLInputElement>(null);
  const report = useQueryReport(onQuery);

  if (externalValue !== lastExternal) {
    setLastExternal(externalValue);
    if (externalValue !== undefined) setText(externalValue);
  }

  const handleKey = (event: KeyboardEvent<HTMLInputElement>) => {
    onKeyDown?.(event);
    // Enter may also confirm a composed character, which must not start a search.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    onEnter?.(event);
    if (externalValue !== undefined) setText(externalValue);
  };

  const clear = () => {
    setText('');
    report('', 0);
    onClear?.();
    input.current?.focus();
  };

  // Also a click, which opens the results for the text.
  const enter = () => {
    input.current?.focus();
    input.current?.click();
  };

  return (
    <StyledSearch
      className={className}
      $height={height}
      role="search"
      aria-label={formLabel}
      action="."
      onSubmit={event => event.preventDefault()}
    >
      <StyledSearchButton type="button" tabIndex={-1} aria-hidden onClick={enter}>
        <StyledSearchIcon name="search" />
      </StyledSearchButton>
      <StyledSearchInput
        ref={input}
        type="search"
        enterKeyHint="search"
        autoComplete="off"
        id={id}
        tabIndex={tabIndex}
        placeholder={placeholder}
        aria-label={placeholder}
        value={text}
        onChange={({ target }) => {
          setText(target.value);
          report(target.value, enableDebounce ? PAUSE : 0);
        }}
        onKeyDown={handleKey}
        onFocus={onFocus}
        onClick={onClick}
      />
      {text && (
        <StyledClearButton type="button" name="cancel" label={we.i18n.get('Search.cancel')} onClick={clear} />
      )}
    </StyledSearch>
  );
}
