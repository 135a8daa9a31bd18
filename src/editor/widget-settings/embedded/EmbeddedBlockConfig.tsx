/** The embedded block's settings. */
import {
  embeddedBlockName,
  embeddedDefaults,
  getEmbeddedProps,
} from '~/content/blocks/embedded/embeddedProps';
import { toLinkHref } from '~/foundation/state/links/linkTarget';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { EmbeddedConfigDialog, type EmbeddedConfigValues } from './EmbeddedConfigDialog';

/**
 * Translates between the embedded block's attributes and its form values. It lives outside the
 * component because `BlockConfig` reloads the values whenever the `dialog` object changes.
 */
const dialog: BlockDialog<EmbeddedConfigValues> = {
  blockName: embeddedBlockName,
  Dialog: EmbeddedConfigDialog,
  readValues(block) {
    const { height, heightMobile, ...props } = getEmbeddedProps(block);
    // A stored height that is not a number is replaced by the default.
    return { ...props, height: height || undefined, heightMobile: heightMobile || undefined };
  },
  // Attribute values are strings, so a switch that is not exactly `true` is written as "false"
  // instead of being removed. An empty height field falls back to its default. As no `html` is
  // returned, `writeBlock` leaves the element without content.
  toBlockContent: ({ url, height, heightMobile, enableInteraction, enableScrolling }) => ({
    attributes: {
      url: toLinkHref('link', url.trim()),
      height: String(height ?? embeddedDefaults.height),
      'height-mobile': String(heightMobile ?? embeddedDefaults.heightMobile),
      'enable-interaction': String(enableInteraction === true),
      'enable-scrolling': String(enableScrolling === true),
    },
  }),
};

export const EmbeddedBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;
