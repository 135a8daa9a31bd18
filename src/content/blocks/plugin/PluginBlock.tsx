/** The front end of a plugin installation in a frame. */
import type { BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { withCommonAttributes } from '../contentBlockConstants';
import { getPluginProps, pluginAttributes, pluginBlockName } from './pluginProps';

type View = typeof import('./PluginFrame');

/**
 * Joins the plugin's own attributes with those common to content blocks; the same list is
 * observed, so a new entry in `pluginAttributes` needs no change here.
 */
const attributes = withCommonAttributes(pluginAttributes);

export const PluginBlockDefinition: BlockDefinition = {
  name: pluginBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class PluginBlock extends createContentBlockBase(win)<View> {
      static override observedAttributes = attributes;
      readonly blockName = pluginBlockName;

      /**
       * Works from the element's attributes alone; the installation itself is loaded by the view.
       */
      get props() {
        return getPluginProps(this);
      }

      loadView() {
        return import('./PluginFrame');
      }

      renderContent({ PluginFrame }: View) {
        return <PluginFrame {...this.props} />;
      }

      /**
       * Uses the same frame as for readers, but `isEditor` turns off interaction with it, whatever
       * `disable-interaction` says.
       */
      override renderContentInEditor({ PluginFrame }: View) {
        return <PluginFrame {...this.props} isEditor />;
      }
    },
};
