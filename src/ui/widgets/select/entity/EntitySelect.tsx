/** Lets users choose colleagues, groups or API tokens, which are searched on the server. */
import { useMemo, useState } from 'react';
import type { ActionMeta, FormatOptionLabelMeta } from 'react-select';
import { logger } from '~/foundation/app/logger';
import type { Id } from '~/foundation/server/records';
import type { OptionGroup } from '../options';
import { PagedSelect, type PagedSelectProps } from '../PagedSelect';
import { ResultListSelect, type ResultListSelectProps } from '../ResultListSelect';
import { EntityLabel } from './EntityLabel';
import { createEntityGroups, type EntityName } from './entityGroups';
import type { EntityOption } from './entityLoaders';

export type { EntityName } from './entityGroups';
export type { EntityOption } from './entityLoaders';

type Choice = EntityOption | readonly EntityOption[] | null;
type SelectProps = PagedSelectProps<EntityOption, boolean, OptionGroup<EntityOption>>;
type ListProps = ResultListSelectProps<EntityOption, OptionGroup<EntityOption>>;

export interface EntitySelectProps
  extends Partial<Omit<SelectProps, 'value' | 'defaultValue' | 'onChange' | 'isMulti' | 'loadOptions'>> {
  /** May include at most one of the kinds of groups. */
  entities: EntityName[];
  /** The user whose groups "visibleGroups" offers. */
  userId?: Id;
  noOptionIcon?: boolean;
  isSingleSelect?: boolean;
  value?: Choice;
  defaultValue?: Choice;
  /** Called with a list, or with a single option if only one can be chosen. */
  onChange?: (choice: Choice, action: ActionMeta<EntityOption>) => void;
}

const toList = (choice: Choice | undefined): readonly EntityOption[] =>
  choice ? ([choice].flat() as EntityOption[]) : [];

function useEntityGroups(entities: EntityName[], userId?: Id) {
  const names = entities.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: callers pass a new list with the same names
  return useMemo(() => {
    try {
      return createEntityGroups(entities, userId);
    } catch (error) {
      logger.error(error);
      return [];
    }
  }, [names, userId]);
}

export function EntitySelect({
  entities,
  userId,
  noOptionIcon = false,
  isSingleSelect = false,
  value,
  defaultValue,
  onChange,
  components,
  ...props
}: EntitySelectProps) {
  const groups = useEntityGroups(entities, userId);
  const [lastChoice, setLastChoice] = useState(defaultValue);
  const choice = value !== undefined ? value : lastChoice;
  const selected = toList(choice);

  const menuParts = { DropdownIndicator: null, ...components };
  const shared = {
    formatOptionLabel: (
      option: EntityOption,
      { context, inputValue }: FormatOptionLabelMeta<EntityOption>,
    ) => (
      <EntityLabel
        option={option}
        withIcon={!noOptionIcon}
        search={context === 'menu' ? inputValue : undefined}
      />
    ),
    ...props,
    optionsVersion: `${entities}|${userId}|${selected.length}`,
    loadOptions: async (search: string) => {
      const found = await Promise.all(
        groups.map(({ type, load }) =>
          load(
            search,
            selected.filter(option => option.type === type),
          ),
        ),
      );
      return { options: groups.map(({ label }, at) => ({ label, ...found[at] })) };
    },
  };
  const change = (next: Choice, action: ActionMeta<EntityOption>) => {
    onChange?.(next, action);
    setLastChoice(next);
  };

  if (isSingleSelect)
    return (
      <PagedSelect<EntityOption, boolean, OptionGroup<EntityOption>>
        {...shared}
        isMulti={false}
        value={selected[0] ?? null}
        onChange={change}
        components={menuParts}
      />
    );
  // The library has different types for single and multiple selection; the caller's props fit both.
  const listProps = { ...shared, components: menuParts } as unknown as ListProps;
  return <ResultListSelect {...listProps} value={selected} onChange={change} />;
}
