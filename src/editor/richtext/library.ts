/** The editor library with the parts that the app uses, which register themselves on its global object. */
import hugerte from 'hugerte';
import 'hugerte/icons/default';
import 'hugerte/models/dom';
import 'hugerte/plugins/autolink';
import 'hugerte/plugins/autoresize';
import 'hugerte/plugins/lists';
import 'hugerte/plugins/table';
import 'hugerte/plugins/visualblocks';
import 'hugerte/skins/ui/oxide/content.js';
import 'hugerte/skins/ui/oxide/skin.js';
import 'hugerte/themes/silver';
import german from './langs/de.json';
import './skin.css';

hugerte.addI18n('de', german);

export const standardPlugins = ['autolink', 'autoresize', 'lists', 'table', 'visualblocks'];

/** The library's labels exist only in these two languages. */
export const getEditorLanguage = () => (we.i18n.getClientLanguage().locale.startsWith('de') ? 'de' : 'en');

export { hugerte };
