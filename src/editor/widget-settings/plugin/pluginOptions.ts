/** Loads the options of the plugin dialog: the plugin types that can be embedded, and their installations. */
import { logger } from '~/foundation/app/logger';
import type { Installation, Plugin } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import {
  type LabeledOption,
  PAGE_SIZE,
  type PagedOptions,
  toPagedOptions,
  widgetInstallationsApi,
} from '../common/optionLoaders';

export const toEntityOption = ({ id, config }: Plugin | Installation): LabeledOption => ({
  value: id,
  label: toPlainText(we.i18n.getContent<{ title?: string }>(config?.localization)?.title) || id,
});

const isEmbeddable = ({ id, trustedOrigins, installations }: Plugin) =>
  !!trustedOrigins?.length && !!installations?.total && id !== 'surveys';

export async function loadPluginTypeOptions(): Promise<LabeledOption[]> {
  const { data = [] } = await we.api.getManagablePluginTypes();
  return data.filter(isEmbeddable).map(toEntityOption);
}

/** `offset` includes unpublished installations. */
export async function loadInstallationOptions(
  pluginId: string,
  query: string,
  offset = 0,
): Promise<PagedOptions<LabeledOption>> {
  try {
    const list = await we.api.getManagedInstallations({ pluginId, limit: PAGE_SIZE, query, offset });
    const page = toPagedOptions(list, installation => installation);
    return { ...page, options: page.options.filter(({ published }) => published).map(toEntityOption) };
  } catch (error) {
    logger.error('The installations could not be loaded.', error);
    return { options: [], hasMore: false, hasFailed: true };
  }
}

export const getInstallationById = async (id?: string) =>
  id ? widgetInstallationsApi.getById(id).catch(() => undefined) : undefined;

/**
 * Returns the values of both selects for a stored id. An installation that cannot be loaded has to be selected again.
 */
export async function loadPluginSelection(id?: string) {
  const [types, installation] = await Promise.all([
    id ? loadPluginTypeOptions().catch(() => []) : [],
    getInstallationById(id),
  ]);
  return {
    pluginType: types.find(({ value }) => value === installation?.pluginID),
    installationId: installation ? toEntityOption(installation) : undefined,
  };
}
