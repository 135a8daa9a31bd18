/** The settings entry of each content block, by the block's tag name. Each loads when it is first opened. */
import type { ComponentType } from 'react';
import { infoboxBlockName } from '~/content/blocks/infobox/infoboxMarkup';
import type { BlockConfigProps } from './common/BlockConfig';

export type BlockConfigLoader = () => Promise<ComponentType<BlockConfigProps>>;

export const blockDialogs: Record<string, BlockConfigLoader | undefined> = {
  [infoboxBlockName]: async () => (await import('./infobox/InfoboxBlockConfig')).InfoboxBlockConfig,
};
