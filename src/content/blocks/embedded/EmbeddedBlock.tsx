/** An external web page in a frame. */
import type { BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { withCommonAttributes } from '../contentBlockConstants';
import { embeddedAttributes, embeddedBlockName, getEmbeddedProps, parseWebURL } from './embeddedProps';

/**
 * Connects the embedded element to its attributes and its view. The view module comes from
 * `loadView` and is handed to the render methods, so only its type is needed here. `props` parses
 * the attributes on every access and keeps no copy.
 */
type View = typeof import('./EmbeddedView');

const attributes = withCommonAttributes(embeddedAttributes);

export const EmbeddedBlockDefinition: BlockDefinition = {
  name: embeddedBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class EmbeddedBlock extends createContentBlockBase(win)<View> {
      static override observedAttributes = attributes;
      readonly blockName = embeddedBlockName;

      get props() {
        return getEmbeddedProps(this);
      }

      loadView() {
        return import(/* webpackChunkName: 'blocks' */ './EmbeddedView');
      }

      renderContent({ EmbeddedView }: View) {
        return <EmbeddedView {...this.props} />;
      }

      /**
       * With `isEditor` the frame takes no interaction, and an invalid URL gives an empty box
       * instead of nothing.
       */
      override renderContentInEditor({ EmbeddedView }: View) {
        return <EmbeddedView {...this.props} isEditor />;
      }

      /** Without a valid URL, title and card would be empty. */
      override isVisible() {
        // The view uses the same parser, so both agree on which addresses count.
        return !!parseWebURL(this.props.url) && super.isVisible();
      }
    },
};
