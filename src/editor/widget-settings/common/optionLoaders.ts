/** Loads options for the dialogs' selects page by page: groups, news pages and news channels. */
import type { Channel, EntityList } from '~/foundation/server/records';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { MenuApi } from '~/foundation/server/rest/MenuApi';
import { toPlainText } from '~/ui/util/text/plainText';
import type { GroupOption } from './WidgetSettingsValues';

export const PAGE_SIZE = 10;

export interface LabeledOption {
  value: string;
  label: string;
}

export interface ChannelOption extends LabeledOption {
  contentType?: Channel['contentType'];
}

export interface PagedOptions<Option> {
  options: Option[];
  hasMore: boolean;
  /** Number of entries that the server sent for this page, including those that did not become options. */
  received?: number;
  /** Set by loaders that never reject. */
  hasFailed?: boolean;
}

/** `offset` is the number of entries that the server has sent so far for this search. */
export type OptionLoader<Option> = (
  search: string,
  loaded: readonly Option[],
  offset?: number,
) => Promise<PagedOptions<Option>>;

export const widgetMenuApi = new MenuApi();
export const widgetInstallationsApi = new InstallationsApi();

export function toPagedOptions<Entry, Option>(
  { data = [], total = 0, offset = 0 }: Partial<EntityList<Entry>>,
  toOption: (entry: Entry) => Option,
): PagedOptions<Option> {
  return { options: data.map(toOption), hasMore: total > offset + data.length, received: data.length };
}

export async function loadManagedGroupOptions(
  query: string,
  loaded: readonly GroupOption[] = [],
): Promise<PagedOptions<GroupOption>> {
  try {
    const list = await we.api.getManagedGroups({ query, limit: PAGE_SIZE, offset: loaded.length });
    return toPagedOptions(list, ({ id, lastName }) => ({ id, label: toPlainText(lastName) }));
  } catch {
    return { options: [], hasMore: false, hasFailed: true };
  }
}

const startsAWord = (label: string, search: string) =>
  ` ${label.toLowerCase()}`.includes(` ${search.toLowerCase()}`);

export const loadNewsPageOptions: OptionLoader<LabeledOption> = async (
  search,
  loaded,
  offset = loaded.length,
) => {
  const list = await widgetMenuApi.getNewsPages(search, { limit: PAGE_SIZE, offset });
  const page = toPagedOptions(list, ({ id, config }) => ({
    value: id,
    label: toPlainText(we.i18n.getContent(config?.localization)?.title),
  }));
  return { ...page, options: page.options.filter(({ label }) => startsAWord(label, search)) };
};

export const loadManagedChannelOptions: OptionLoader<ChannelOption> = async (
  search,
  loaded,
  offset = loaded.length,
) =>
  toPagedOptions(
    await widgetInstallationsApi.getManagedNewsChannels(search, { limit: PAGE_SIZE, offset }),
    ({ id, config, contentType }) => ({
      value: id,
      label: toPlainText(we.i18n.getContent(config?.localization)?.title),
      contentType,
    }),
  );
