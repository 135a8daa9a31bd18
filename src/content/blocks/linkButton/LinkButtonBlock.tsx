/** A link that looks like a button: to a page, an e-mail address or a phone number. */
import type { BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { withCommonAttributes } from '../contentBlockConstants';
import {
  getLinkButtonLabel,
  getLinkButtonProps,
  linkButtonAttributes,
  linkButtonBlockName,
} from './LinkButtonBlockUtil';

/**
 * A type-only import is erased when compiled, so the view's code is fetched only when `loadView`
 * runs.
 */
type View = typeof import('./LinkButtonView');

/**
 * The definition and `observedAttributes` share this list, so an attribute added to
 * `linkButtonAttributes` is declared and observed at once.
 */
const attributes = withCommonAttributes(linkButtonAttributes);

/** The button widget centres its block, unless its stored style says otherwise. */
const extraStyles = `
  .button-wrapper { text-align: center; }
  .button-wrapper > .content-widget-title { text-align: start; }
`;

export const LinkButtonBlockDefinition: BlockDefinition = {
  name: linkButtonBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class LinkButtonBlock extends createContentBlockBase(win)<View> {
      static override observedAttributes = attributes;
      readonly blockName = linkButtonBlockName;
      override readonly allowAlign = true;

      get props() {
        return getLinkButtonProps(this);
      }

      override get globalStyleProps() {
        return { extraStyles };
      }

      /**
       * The resolved module is what `renderContent` and `renderContentInEditor` receive as `View`,
       * so both components must stay exported there.
       */
      loadView() {
        return import(/* webpackChunkName: 'blocks' */ './LinkButtonView');
      }

      renderContent({ LinkButtonView }: View) {
        return <LinkButtonView {...this.props} />;
      }

      override renderContentInEditor({ LinkButtonPlaceholder }: View) {
        return <LinkButtonPlaceholder {...this.props} />;
      }

      /**
       * Only the label is inner markup; link and colours stay in the element's attributes. The
       * label is read through a function that takes any element, because `restoreStoredForm` calls
       * this with a copy that may lack the class's getters such as `props`.
       */
      override getStoredHTML() {
        return getLinkButtonLabel(this);
      }

      /**
       * A legacy-wrapped block counts as visible without asking the base class.
       */
      override isVisible() {
        return ContentBlockUtil.isLegacyWrapped(this) || super.isVisible();
      }
    },
};
