/** Base class for external blocks. The app renders the frame, and the block renders into an element inside it. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { BlockDefinition, BlockWindow } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { contentBlockConstants } from '../contentBlockConstants';
import {
  decodeAttributeValue,
  type ExternalBlockConfig,
  encodeBlockConfig,
  splitBlockValues,
} from './blockConfig';

/**
 * Creates a base class for one definition and one window. For rendering, the view calls back with
 * its target element, which goes to `renderBlock` or `renderBlockInEditor` and, on clean-up, to
 * `unmountBlock`. For settings, `parseAttributes` decodes the block's own attributes into a
 * config, and `updateBlock` writes submitted values back as attributes.
 */
type View = typeof import('./BlockRenderTarget');

export function createExternalBlockBase(definition: Omit<BlockDefinition, 'factory'>, win: BlockWindow) {
  const { name, label, iconUrl, attributes = [], blockLevel } = definition;
  // Title, card and visibility are not part of the block's own config. From `['widget-title',
  // 'color']` only `color` remains.
  const ownAttributes = attributes.filter(attr => !contentBlockConstants.commonAttributes.includes(attr));

  return class ExternalBlockBase extends createContentBlockBase(win)<View> {
    readonly blockName = name;
    override readonly isInline = blockLevel === 'inline';

    loadView() {
      return import('./BlockRenderTarget');
    }

    renderContent({ BlockRenderTarget }: View) {
      return <BlockRenderTarget onRender={this.#fillWith(this.renderBlock)} />;
    }

    override renderContentInEditor({ ExternalBlockPlaceholder }: View) {
      const onRender = this.#fillWith(this.renderBlockInEditor);
      return <ExternalBlockPlaceholder onRender={onRender} name={label || name} iconUrl={iconUrl} />;
    }

    /**
     * Every call returns a new function, so each rendering of the view makes `BlockRenderTarget`
     * clean up and fill the target again. `render.call` is needed because a method passed as a
     * value loses its `this`.
     */
    #fillWith(render: (target: HTMLElement) => void) {
      return (target: HTMLElement) => {
        render.call(this, target);
        return () => this.unmountBlock(target);
      };
    }

    override isVisible() {
      // On mobile the feature flag is required in addition to the base class's rules; elsewhere it
      // is not consulted.
      return (!App.isMobile || FlagMgr.has(FeatureFlag.THIRD_PARTY_WIDGETS_MOBILE)) && super.isVisible();
    }

    parseAttributes(): ExternalBlockConfig {
      const entries = ownAttributes.flatMap(attr => {
        const text = this.getAttribute(attr);
        // A missing or empty attribute yields no key at all.
        return text ? [[attr, decodeAttributeValue(text)]] : [];
      });
      return Object.fromEntries(entries);
    }

    parseConfig(values: ExternalBlockConfig) {
      return encodeBlockConfig(values);
    }

    /** Applies the submitted values of the settings form. */
    updateBlock(values: ExternalBlockConfig) {
      const { widgetTitle, devices, groups, own } = splitBlockValues(values);
      ContentBlockUtil.undoTransact(this, () => {
        // Encoding comes first: if an overridden `parseConfig` throws, no property has been
        // changed yet.
        const texts = this.parseConfig(own);
        this.widgetTitle = widgetTitle;
        this.deviceVisibility = devices;
        this.groupVisibilityOnlyif = groups;
        // Attributes that the encoded result does not name keep their values.
        for (const [attr, text] of Object.entries(texts)) this.setAttribute(attr, text);
      });
    }

    get contentLanguage(): string {
      return this.getAttribute('content-language') || we.i18n.getLanguage().locale;
    }
    set contentLanguage(locale: string) {
      this.setAttribute('content-language', locale);
    }

    /**
     * These hooks do nothing by default, so a block overrides just those it needs. Without
     * `renderBlockInEditor` the placeholder stays as it is. `unmountBlock` also runs before each
     * repeated rendering, so it has to undo what either render hook did to the target.
     */
    renderBlock(_target: HTMLElement) {}
    renderBlockInEditor(_target: HTMLElement) {}
    unmountBlock(_target: HTMLElement) {}
  };
}

export type ExternalBlockBaseClass = ReturnType<typeof createExternalBlockBase>;
