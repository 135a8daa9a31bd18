/** The editor's helpers as a global object, for external code. The app itself imports the individual files. */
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
