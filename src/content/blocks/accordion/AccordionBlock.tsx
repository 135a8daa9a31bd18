/** A list of panels whose headings expand and collapse their content. In the editor both are edited in place. */
import type { AttributeSpec, BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { withCommonAttributes } from '../contentBlockConstants';
import type { AccordionProps } from './AccordionView';
import {
  accordionBlockName,
  parseAccordionPanels,
  readAccordionPanels,
  serializeAccordionPanels,
} from './accordionPanels';

/**
 * A type only, so it does not load the view; loadView does that with a dynamic import.
 */
type View = typeof import('./AccordionView');

/**
 * Neither attribute has a default, so a missing one is left out of the props and the view decides.
 */
const table: AttributeSpec[] = [
  { name: 'expandFirstByDefault', attr: 'expand-first-by-default', type: 'boolean' },
  { name: 'autoCollapse', attr: 'auto-collapse', type: 'boolean' },
];
const attributes = withCommonAttributes(table);

/** The headings have their own padding. */
const readerStyles = `.widget-on-card > &.content-widget, &[on-card='true'] > .widget-card { padding-block: 2px; }`;
const editorStyles = `
  user-select: none;
  &:not([on-card='true']) > .widget-card { padding: 8px; border: 1px dashed lightblue; }
`;

export const AccordionBlockDefinition: BlockDefinition = {
  name: accordionBlockName,
  attributes,
  configurationSchema: {},
  // The class is created for each window, because a custom element must extend the HTMLElement of
  // the window that defines it.
  factory: win =>
    class AccordionBlock extends createContentBlockBase(win)<View> {
      /**
       * The browser reports changes only for attributes listed here.
       */
      static override observedAttributes = attributes;
      readonly blockName = accordionBlockName;
      /**
       * Title and content of each panel are separate editable areas inside the block.
       */
      override readonly hasNestedEditables = true;

      /**
       * Parsed anew on each access, so it follows edits. In an editor, each panel is serialised to
       * a clean copy first, unless the block is the view of a widget.
       */
      get panels() {
        return parseAccordionPanels(this);
      }

      get props(): AccordionProps {
        return { ...ContentBlockUtil.parseAttributes(this, table), panels: this.panels };
      }

      override get globalStyleProps() {
        return { hostStyles: this.isInEditor ? editorStyles : readerStyles };
      }

      loadView() {
        return import(/* webpackChunkName: 'blocks' */ './AccordionView');
      }

      /**
       * Panel headings go one level below a title, whether it is the block's own or a widget title
       * just before it: level 3 with a title, otherwise 2.
       */
      renderContent({ AccordionView }: View) {
        const hasTitle = this.widgetTitle || this.matches('.content-widget-title + .content-widget');
        return <AccordionView {...this.props} headingLevel={hasTitle ? 3 : 2} />;
      }

      /**
       * Reads the panels as they are, including the editor's own markup, because they are edited
       * in place.
       */
      override renderContentInEditor({ AccordionEditorView }: View) {
        return <AccordionEditorView panels={readAccordionPanels(this)} />;
      }

      /**
       * Rebuilds the plain panel structure from the rendered one, so wrappers, icons and styles of
       * the view do not get into the stored markup.
       */
      override getStoredHTML() {
        return serializeAccordionPanels(readAccordionPanels(this));
      }

      /**
       * As the view of a widget, the block leaves visibility to the widget and does not apply its
       * own rules.
       */
      override isVisible() {
        return ContentBlockUtil.isLegacyWrapped(this) || super.isVisible();
      }
    },
};
