/** Loads the branch's scripts for external blocks, which register them through `defineBlock`. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { logger } from '~/foundation/app/logger';
import { onRetry } from '~/foundation/runtime/retryLoads';
import type { ExternalWidget } from '~/foundation/server/records';
import { ExternalWidgetSource } from '~/foundation/server/rest/ExternalWidgetSource';
import { loadScript } from '~/foundation/state/dom/loadScript';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import type { BlockDefinition } from '../BlockDefinition';
import { blockRegistry } from '../blockCatalogue';
import { contentBlockConstants } from '../contentBlockConstants';
import { createExternalBlockBase, type ExternalBlockBaseClass } from './ExternalBlockBase';
import { type WidgetApi, widgetApi } from './WidgetApi';

export interface ExternalBlockDefinition extends Omit<BlockDefinition, 'factory'> {
  factory(Base: ExternalBlockBaseClass, api: WidgetApi): CustomElementConstructor;
}

declare global {
  var defineBlock: (record: { blockDefinition: ExternalBlockDefinition }) => void;
}

export function registerBlockDefinitionHandlerToWindow(define: (definition: BlockDefinition) => void) {
  globalThis.defineBlock = record => {
    const given = record.blockDefinition;
    // The app's settings dialog writes the common ones, whether or not the script lists them.
    const attributes = [...contentBlockConstants.commonAttributes, ...(given.attributes ?? [])];
    const blockDefinition: BlockDefinition = {
      ...given,
      attributes: [...new Set(attributes)].filter(name => name?.trim()),
      factory: (win = window) => given.factory(createExternalBlockBase(given, win), widgetApi),
    };
    blockRegistry.addExternalBlocks({ ...record, blockDefinition });
    try {
      define(blockDefinition);
    } catch (error) {
      // The editor keeps the markup of unknown blocks, but could not open a text with this one.
      blockRegistry.externalBlocks.pop();
      throw error;
    }
  };
}

/** Content that is rendered before the list has arrived lacks these blocks until it is opened again. */
const MAX_WAIT = 3000;
const FIRST_PAUSE = 5000;
const LAST_PAUSE = 320_000;

/** Resolves when the sanitiser allows the blocks' markup, or after `MAX_WAIT`. The scripts continue to load. */
export async function loadExternalWidgets() {
  if (!we.authMgr.hasUser() || !FlagMgr.has(FeatureFlag.THIRD_PARTY_WIDGETS)) return;
  if (App.isMobile && !FlagMgr.has(FeatureFlag.THIRD_PARTY_WIDGETS_MOBILE)) return;
  await Promise.race([loadList(), new Promise(resolve => setTimeout(resolve, MAX_WAIT))]);
}

/** After a failure it tries again, each time after a longer pause. */
async function loadList(pause = FIRST_PAUSE) {
  try {
    allowBlocks(await new ExternalWidgetSource().getWidgets());
  } catch (error) {
    logger.warn('The list of external blocks could not be loaded.', error);
    if (pause <= LAST_PAUSE) setTimeout(() => void loadList(pause * 2), pause);
  }
}

function allowBlocks(entries: ExternalWidget[]) {
  extendSanitizationRules({
    elements: entries.flatMap(({ elements }) => elements ?? []),
    attributes: entries.flatMap(({ attributes }) => attributes ?? []),
  });
  const load = () => {
    for (const { url } of entries)
      loadScript(url).catch(error =>
        logger.info('The script of an external block could not be loaded.', error),
      );
  };
  load();
  // Scripts that have run are not loaded again.
  onRetry(load);
}
