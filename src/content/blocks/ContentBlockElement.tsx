/** The base of framed blocks: title, card, visibility by device and group, and the editor's context menu. */
import type { ReactNode } from 'react';
import { decodeArrows } from '~/ui/util/ui/html';
import { getWidgetSettings } from '../widgetSettings';
import type { BlockWindow } from './BlockDefinition';
import { createBlockBase } from './BlockElement';
import type { BlockKit } from './BlockRoot';
import { ContentBlockUtil } from './ContentBlockUtil';
import { ContentBlockVisibility } from './ContentBlockVisibility';
import { contentBlockConstants } from './contentBlockConstants';

/**
 * Adds properties to the base element that read and write attributes, so the stored markup holds
 * the settings of the frame. Setting one changes an attribute, the browser calls
 * `attributeChangedCallback`, and the block renders again with `renderFrame` around its content.
 * For readers, a block whose visibility rules fail removes itself on connecting; in the editor it
 * stays.
 */
const { attributes, commonAttributes, visibilityAttributes } = contentBlockConstants;
const { updateAttribute } = ContentBlockUtil;
const { normalizeDeviceVisibility, normalizeGroupVisibility } = ContentBlockVisibility;

/** A framed block, as used by its context menu and its settings dialog. */
export interface ContentBlockElement extends HTMLElement {
  readonly blockName: string;
  widgetTitle: string;
  titleLink: string;
  isOnCard: boolean;
  deviceVisibility: string;
  groupVisibilityOnlyif: string;
  groupVisibilityUnless: string;
  renderConfig(close: () => void): ReactNode;
  unmount(): void;
}

/**
 * Creates the class for one window, because elements of the editor's frame have to extend that
 * frame's own `HTMLElement`.
 */
export function createContentBlockBase(win: BlockWindow = window) {
  abstract class ContentBlockBase<View = unknown>
    extends createBlockBase(win)<View>
    implements ContentBlockElement
  {
    /**
     * The browser reports changes of listed attributes only, so a subclass that declares its own
     * list has to include these too.
     */
    static observedAttributes = commonAttributes;
    /**
     * Decides the look of stored blocks without the attribute, so changing it for a subclass
     * changes existing content.
     */
    readonly defaultOnCard: boolean = false;

    get widgetTitle(): string {
      // A missing attribute gives an empty title, for which the frame renders no heading.
      return decodeArrows(this.getAttribute(attributes.title) ?? '');
    }
    set widgetTitle(title: string) {
      updateAttribute(this, attributes.title, title);
    }

    get titleLink(): string {
      return this.getAttribute(attributes.titleLink) ?? '';
    }
    set titleLink(link: string) {
      updateAttribute(this, attributes.titleLink, link);
    }

    get isOnCard(): boolean {
      const value = this.getAttribute(attributes.onCard);
      // Only the exact text `true` means a card; an empty or different value counts as false, not
      // as the default.
      return value === null ? this.defaultOnCard : value === 'true';
    }
    set isOnCard(isOnCard: boolean) {
      // Stores deviations only. With a default of true, setting false writes `false`, while
      // setting true passes false, which removes the attribute.
      updateAttribute(this, attributes.onCard, isOnCard !== this.defaultOnCard && String(isOnCard));
    }

    get deviceVisibility(): string {
      // Normalised on reading as well as on writing, since stored markup need not have come
      // through the setter.
      return normalizeDeviceVisibility(this.getAttribute(attributes.deviceVisibility));
    }
    set deviceVisibility(value: string) {
      updateAttribute(this, attributes.deviceVisibility, normalizeDeviceVisibility(value));
    }

    get groupVisibilityOnlyif(): string {
      return normalizeGroupVisibility(this.getAttribute(attributes.groupsOnlyif));
    }
    set groupVisibilityOnlyif(ids: string) {
      updateAttribute(this, attributes.groupsOnlyif, normalizeGroupVisibility(ids));
    }

    get groupVisibilityUnless(): string {
      return normalizeGroupVisibility(this.getAttribute(attributes.groupsUnless));
    }
    set groupVisibilityUnless(ids: string) {
      updateAttribute(this, attributes.groupsUnless, normalizeGroupVisibility(ids));
    }

    /**
     * The frames arrive with the kit, which is loaded on demand; importing them here would add
     * them to every start.
     */
    override renderFrame(content: ReactNode, { BlockFrame, BlockEditorFrame }: BlockKit): ReactNode {
      const frame = {
        widgetTitle: this.widgetTitle,
        titleLink: this.titleLink,
        isOnCard: this.isOnCard,
        isLegacyWrapped: ContentBlockUtil.isLegacyWrapped(this),
        children: content,
      };
      return this.isInEditor ? <BlockEditorFrame block={this} {...frame} /> : <BlockFrame {...frame} />;
    }

    /** The content of the block's settings dialog. */
    renderConfig(close: () => void): ReactNode {
      // Gives undefined, so an empty dialog, while no widget settings are available.
      return getWidgetSettings()?.renderBlockConfig(this, close);
    }

    isVisible(): boolean {
      return ContentBlockVisibility.isVisible(this);
    }

    override connectedCallback() {
      // Removed before the base renders, so the view's code is not loaded for a hidden block.
      // Nothing here inserts it again if the rules would match later.
      if (this.isInEditor || this.isVisible()) super.connectedCallback();
      else this.remove();
    }

    override attributeChangedCallback(name: string) {
      // For readers the rules count only on connecting, so changing one needs no rendering. In the
      // editor it does, as the frame shows them.
      if (this.isInEditor || !visibilityAttributes.includes(name)) super.attributeChangedCallback(name);
    }
  }
  return ContentBlockBase;
}
