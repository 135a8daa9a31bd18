/**
 * The base of content blocks: a custom element that renders a component tree into itself, for the reader or in the
 * editor, and returns to its stored markup. Elements load at every start, so they import no view statically.
 */

import type { ReactNode } from 'react';
import { type Markup, setMarkup } from '~/foundation/app/markup';
import { editorMarkup } from '../editorMarkup';
import type { BlockWindow } from './BlockDefinition';
import { type BlockKit, BlockRoot } from './BlockRoot';
import { ContentBlockUtil } from './ContentBlockUtil';
import type { BlockStyleProps } from './GlobalStyles';

/** Removes the classes and attributes that a block adds to itself while it is connected. */
export function removeBlockMarkers(block: Element, ...ownClasses: string[]) {
  const { align, nestedEditables, nonEditable, connected } = editorMarkup;
  block.classList.remove(align, nestedEditables, nonEditable, connected, ...ownClasses);
  if (!block.classList.length) block.removeAttribute('class');
  block.removeAttribute('contenteditable');
}

export function createBlockBase(win: BlockWindow = window) {
  /** `View` is the module that `loadView` imports. */
  abstract class BlockElement<View = unknown> extends win.HTMLElement {
    abstract readonly blockName: string;
    readonly isInline: boolean = false;
    readonly hasNestedEditables: boolean = false;
    readonly allowAlign: boolean = false;
    isInitRendered = false;

    readonly #root = new BlockRoot<View>(
      this,
      () => this.loadView(),
      (view, kit) =>
        this.isInEditor ? this.renderContainerInEditor(view, kit) : this.renderContainer(view, kit),
    );

    abstract loadView(): Promise<View>;
    abstract renderContent(view: View): ReactNode;

    /** Loads the view's code before the first rendering. */
    preload(): Promise<unknown> {
      return this.#root.load();
    }

    renderContentInEditor(view: View): ReactNode {
      return this.renderContent(view);
    }

    /**
     * Returns the inner markup to be stored, whether or not the element has rendered. Use only its DOM: the editor also
     * calls this on inert copies.
     */
    getStoredHTML(): Markup | '' {
      return '';
    }

    get isInEditor(): boolean {
      return ContentBlockUtil.isInEditor(this);
    }

    get editor() {
      return ContentBlockUtil.getEditor(this);
    }

    get globalStyleProps(): BlockStyleProps {
      return { defaultDisplay: this.isInline ? 'inline-block' : 'block' };
    }

    /** The element into which the view's styles are inserted. */
    getStylesCache(): HTMLElement {
      return this.ownerDocument.head ?? document.head;
    }

    renderBlockView() {
      if (ContentBlockUtil.shouldRender(this)) this.#root.render();
      else this.unmount();
    }

    /** Override to wrap the content inside the container. */
    renderFrame(content: ReactNode, _kit: BlockKit): ReactNode {
      return content;
    }

    renderContainerInEditor(view: View, kit: BlockKit): ReactNode {
      return (
        <kit.EditorBlockContainer
          blockName={this.blockName}
          stylesCache={this.getStylesCache()}
          {...this.globalStyleProps}
        >
          {this.renderFrame(this.renderContentInEditor(view), kit)}
        </kit.EditorBlockContainer>
      );
    }

    renderContainer(view: View, kit: BlockKit): ReactNode {
      return (
        <kit.BlockContainer blockName={this.blockName} {...this.globalStyleProps}>
          {this.renderFrame(this.renderContent(view), kit)}
        </kit.BlockContainer>
      );
    }

    connectedCallback() {
      if (ContentBlockUtil.isInOffScreenSelection(this)) return;
      this.renderBlockView();
      this.classList.add(editorMarkup.connected);
      if (this.isInEditor && !ContentBlockUtil.isLegacyWrapped(this)) {
        this.classList.add(this.blockName, editorMarkup.nonEditable);
        this.setAttribute('contenteditable', 'false');
        if (this.hasNestedEditables) this.classList.add(editorMarkup.nestedEditables);
        if (this.allowAlign) this.classList.add(editorMarkup.align);
      }
      this.isInitRendered = true;
    }

    /** Empty, but external blocks may call it through `super`. */
    adoptedCallback() {}

    attributeChangedCallback(_name: string) {
      if (this.isInitRendered) this.renderBlockView();
    }

    /**
     * A block that is only moved keeps its view. Otherwise the stored markup is restored, in case the block is inserted
     * again.
     */
    disconnectedCallback() {
      queueMicrotask(() => {
        if (this.isConnected) return;
        const html = this.getStoredHTML();
        if (this.#root.unmount()) setMarkup(this, html);
      });
    }

    unmount() {
      const html = this.getStoredHTML();
      this.#root.unmount();
      setMarkup(this, html);
      removeBlockMarkers(this, this.blockName);
      this.isInitRendered = false;
    }
  }
  return BlockElement;
}

export type BlockElement = InstanceType<ReturnType<typeof createBlockBase>>;
