/** A list of downloadable files, each with type, name, description and date. */
import type { AttributeSpec, BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { withCommonAttributes } from '../contentBlockConstants';
import type { FileListProps } from './FileListView';
import { fileListBlockName, parseFileListItems, serializeFileListItems } from './fileListItems';

/**
 * A type import is erased, so the view's code is fetched when `loadView` runs and not together
 * with this module.
 */
type View = typeof import('./FileListView');

const table: AttributeSpec[] = [
  { name: 'showHeading', attr: 'show-heading', type: 'boolean', defaultValue: false },
];
/**
 * `table` lists what is parsed into props. This list adds the common attributes and serves the
 * definition and the observed attributes.
 */
const attributes = withCommonAttributes(table);

/**
 * Takes any element, not just an instance of the class below. The settings come from attributes,
 * the files from the content.
 */
export const getFileListBlockProps = (block: Element): FileListProps => ({
  ...ContentBlockUtil.parseAttributes(block, table),
  files: parseFileListItems(block),
});

export const FileListBlockDefinition: BlockDefinition = {
  name: fileListBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class FileListBlock extends createContentBlockBase(win)<View> {
      /**
       * The browser reports changes just for attributes named here.
       */
      static override observedAttributes = attributes;
      readonly blockName = fileListBlockName;
      override readonly defaultOnCard = true;

      get props() {
        return getFileListBlockProps(this);
      }

      loadView() {
        return import(/* webpackChunkName: 'blocks' */ './FileListView');
      }

      renderContent({ FileListView }: View) {
        return <FileListView {...this.props} isInEditor={this.isInEditor} />;
      }

      override getStoredHTML() {
        // The list is built anew from the parsed files, so rendered rows are saved as the same
        // plain `ul` that was stored.
        return serializeFileListItems(parseFileListItems(this));
      }

      override isVisible() {
        // A legacy wrapped block counts as visible without asking the base class.
        return ContentBlockUtil.isLegacyWrapped(this) || super.isVisible();
      }
    },
};
