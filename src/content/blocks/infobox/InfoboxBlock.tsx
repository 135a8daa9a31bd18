/** A highlighted note in a post or page: an info, an idea or a warning, with heading and paragraphs. */
import type { AttributeSpec, BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { withCommonAttributes } from '../contentBlockConstants';
import type { InfoboxProps } from './InfoboxPanel';
import { buildInfoboxMarkup, extractInfoboxContent, infoboxBlockName } from './infoboxMarkup';

type View = typeof import('./InfoboxPanel');

/**
 * Any string is accepted and kept; an unknown type is displayed as info, but not replaced in the
 * stored markup.
 */
export const infoboxAttributes: AttributeSpec[] = [{ name: 'type', attr: 'type', type: 'string' }];
/**
 * Changes of the common attributes are observed as well, while `props` parses the type alone.
 */
const attributes = withCommonAttributes(infoboxAttributes);

/** No padding, so that the panel's coloured border is at the edge of the card. */
const hostStyles = `
  &:not([on-card='false']) > .widget-card,
  .widget-on-card > &.content-widget,
  .widget-on-card > .content-widget:has(> &) {
    padding: 0;
  }
`;

export const InfoboxBlockDefinition: BlockDefinition = {
  name: infoboxBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class InfoboxBlock extends createContentBlockBase(win)<View> {
      static override observedAttributes = attributes;
      readonly blockName = infoboxBlockName;
      /**
       * Without an `on-card` attribute the note is shown on a card; `on-card="false"` turns this
       * off, which is why the host styles test for that value.
       */
      override readonly defaultOnCard = true;

      get props(): InfoboxProps {
        // The type comes from an attribute, heading and text from the content. The content is
        // spread last and would win if both had a property of the same name.
        return {
          ...ContentBlockUtil.parseAttributes(this, infoboxAttributes),
          ...extractInfoboxContent(this),
        };
      }

      override get globalStyleProps() {
        // The selectors cover the card inside the block as well as a card around it, so the
        // padding disappears in either arrangement.
        return { hostStyles };
      }

      loadView() {
        // The chunk name is the same as for the file list, so webpack puts both views into one
        // chunk.
        return import(/* webpackChunkName: 'blocks' */ './InfoboxPanel');
      }

      renderContent({ InfoboxPanel }: View) {
        return <InfoboxPanel {...this.props} />;
      }

      override getStoredHTML() {
        // Builds the stored form from the block's content, so that the markup of the rendered
        // panel does not end up in the saved text.
        return buildInfoboxMarkup(this);
      }

      override isVisible() {
        // A legacy wrapped note is visible without consulting the base class, as with file lists.
        return ContentBlockUtil.isLegacyWrapped(this) || super.isVisible();
      }
    },
};
