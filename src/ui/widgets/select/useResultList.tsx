/** Connects a select to the list of its chosen options, which is rendered before the select. */
import { type ReactNode, useMemo, useState } from 'react';
import type { GroupBase, OnChangeValue, Props, SelectComponentsConfig } from 'react-select';
import { ResultList as DefaultResultList } from './selectMenuComponents';

export type ResultListComponents<Option, Group extends GroupBase<Option>> = SelectComponentsConfig<
  Option,
  true,
  Group
> & { ResultList?: typeof DefaultResultList };

type SelectProps<Option, Group extends GroupBase<Option>> = Props<Option, true, Group>;

export interface ResultListOptions<Option, Group extends GroupBase<Option>>
  extends Pick<SelectProps<Option, Group>, 'value' | 'defaultValue' | 'onChange'> {
  components?: ResultListComponents<Option, Group>;
  /** Called with the list's element, which exists after the first render. */
  getComponents?: (resultList: Element | null) => ResultListComponents<Option, Group>;
  preselectFirstOption?: boolean;
}

export function useResultList<Option, Group extends GroupBase<Option> = GroupBase<Option>>({
  components,
  getComponents,
  value,
  defaultValue,
  onChange,
  preselectFirstOption,
}: ResultListOptions<Option, Group>) {
  const [element, setElement] = useState<Element | null>(null);
  const [lastValue, setLastValue] = useState<SelectProps<Option, Group>['value']>(defaultValue);
  // Must stay the same between renders: new components would lose the focus.
  const parts = useMemo(() => getComponents?.(element), [getComponents, element]);

  const onChangeCallback: NonNullable<SelectProps<Option, Group>['onChange']> = (next, action) => {
    onChange?.(next as OnChangeValue<Option, true>, action);
    setLastValue(next);
  };
  if (!parts) return { onChangeCallback, components };

  const { ResultList = DefaultResultList, ...selectComponents } = { ...parts, ...components };
  const hasList = preselectFirstOption || value || lastValue;
  const resultListElement: ReactNode = hasList ? <ResultList ref={setElement} /> : undefined;
  return { onChangeCallback, components: selectComponents, resultListElement };
}
