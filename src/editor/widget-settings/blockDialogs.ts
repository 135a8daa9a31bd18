/** The settings dialogs of content blocks, keyed by tag name. Each is loaded when it is first opened. */
import type { ComponentType } from 'react';
import { accordionBlockName } from '~/content/blocks/accordion/accordionPanels';
import { embeddedBlockName } from '~/content/blocks/embedded/embeddedProps';
import { fileListBlockName } from '~/content/blocks/fileList/fileListItems';
import { groupSubscriptionBlockName } from '~/content/blocks/groupSubscription/GroupSubscriptionBlock';
import { infoboxBlockName } from '~/content/blocks/infobox/infoboxMarkup';
import { linkButtonBlockName } from '~/content/blocks/linkButton/LinkButtonBlockUtil';
import { pluginBlockName } from '~/content/blocks/plugin/pluginProps';
import type { BlockConfigProps } from './common/BlockConfig';

/**
 * Maps the names of content blocks to functions that import their settings components on demand.
 * The names are imported statically, the components only inside the functions, so reading the map
 * loads no dialog. LazyBlockConfig takes such a function, calls it and renders the component it
 * resolves to.
 */
export type BlockConfigLoader = () => Promise<ComponentType<BlockConfigProps>>;

/**
 * A tag without an entry gives undefined, which callers have to handle. The functions are created
 * once: LazyBlockConfig loads again whenever its load function changes, so pass an entry as it is
 * instead of wrapping it during a render.
 */
export const blockDialogs: Record<string, BlockConfigLoader | undefined> = {
  [accordionBlockName]: async () =>
    (await import('./accordion/AccordionBlockSettings')).AccordionBlockSettings,
  [linkButtonBlockName]: async () => (await import('./button/ButtonBlockConfig')).ButtonBlockConfig,
  [fileListBlockName]: async () => (await import('./fileList/FileListBlockConfig')).FileListBlockConfig,
  [groupSubscriptionBlockName]: async () =>
    (await import('./groupSubscription/GroupSubscriptionBlockConfig')).GroupSubscriptionBlockConfig,
  [infoboxBlockName]: async () => (await import('./infobox/InfoboxBlockConfig')).InfoboxBlockConfig,
  [embeddedBlockName]: async () => (await import('./embedded/EmbeddedBlockConfig')).EmbeddedBlockConfig,
  [pluginBlockName]: async () => (await import('./plugin/PluginBlockConfig')).PluginBlockConfig,
};
