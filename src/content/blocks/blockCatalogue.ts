/** The blocks that the app ships, in the order in which they are defined. Loaded at every start: keep them thin. */
import { BlockRegistry } from './BlockRegistry';
import { InfoboxBlockDefinition } from './infobox/InfoboxBlock';

export const blockRegistry = new BlockRegistry();

blockRegistry.addInternalBlocks(
  // In this order: news slider, mention, animation, accordion, link button, file list, group subscription,
  // user profile, embedded, infobox, plugin.
  InfoboxBlockDefinition,
);
