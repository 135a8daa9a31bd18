/** The app's own blocks, in the order in which they are defined. Loaded at every start, so keep their modules small. */

import { AccordionBlockDefinition } from './accordion/AccordionBlock';
import { AnimationBlockDefinition } from './animation/AnimationBlock';
import { BlockRegistry } from './BlockRegistry';
import { EmbeddedBlockDefinition } from './embedded/EmbeddedBlock';
import { FileListBlockDefinition } from './fileList/FileListBlock';
import { GroupSubscriptionBlockDefinition } from './groupSubscription/GroupSubscriptionBlock';
import { InfoboxBlockDefinition } from './infobox/InfoboxBlock';
import { LinkButtonBlockDefinition } from './linkButton/LinkButtonBlock';
import { MentionBlockDefinition } from './mention/MentionBlock';
import { NewsSliderBlockDefinition } from './newsSlider/NewsSliderBlock';
import { PluginBlockDefinition } from './plugin/PluginBlock';
import { UserProfileBlockDefinition } from './userProfile/UserProfileBlock';

/**
 * Creates one registry and fills it while the module is evaluated, so importers share an instance
 * that already holds these definitions. A definition carries a `factory` that makes the element
 * class for a given window. The animation and embedded blocks import their views dynamically, so
 * listing them here does not load that code; a static import of a view in a block's module would.
 */
export const blockRegistry = new BlockRegistry();

blockRegistry.addInternalBlocks(
  NewsSliderBlockDefinition,
  MentionBlockDefinition,
  AnimationBlockDefinition,
  AccordionBlockDefinition,
  LinkButtonBlockDefinition,
  FileListBlockDefinition,
  GroupSubscriptionBlockDefinition,
  UserProfileBlockDefinition,
  EmbeddedBlockDefinition,
  InfoboxBlockDefinition,
  PluginBlockDefinition,
);
