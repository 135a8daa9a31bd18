/** The editing side's helpers under their one global name. Code of this app imports the single files instead. */
import { zura } from '~/foundation/app/zura';
import * as bulk from './bulk';
import * as contents from './contents';
import * as outdated from './outdated';
import * as richText from './richText';

const editorUtil = { ...contents, ...outdated, ...bulk, ...richText };

declare global {
  interface TrovaneEditor {
    util?: typeof editorUtil;
  }
}
export default zura.deploy('trovane.editor.util', () => editorUtil);
