/** The buttons that appear below an anchored element in the editor. The plugin handles their clicks. */

import { editorMarkup } from '~/content/editorMarkup';
import { getMarkup, type Markup } from '~/foundation/app/markup';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { IconChar } from '~/ui/icons/IconChar';
import { MENU_CLASS } from './anchors';

/**
 * Builds the static markup of the menu: one button per action, wrapped in a span that the editor
 * treats as bogus and non-editable. The component is mounted in a detached element just long
 * enough to read its markup, so the result is plain HTML without handlers. Clicks therefore have
 * to be recognised by class, such as "anchor-overlay-menu-wrapper-copy-button" for the action
 * "copy".
 */
function AnchorOverlayMenu() {
  const buttons = [
    ['copy', IconChar.link, we.i18n.get('editor.field.rich-text.plugin.anchor.copy')],
    ['edit', IconChar.edit, we.i18n.get('editor.field.rich-text.plugin.anchor.title.edit')],
    ['delete', IconChar.trash, we.i18n.get('editor.field.rich-text.plugin.anchor.remove')],
  ];
  return (
    <span
      className={`${MENU_CLASS} ${editorMarkup.nonEditable}`}
      data-mce-bogus="all"
      contentEditable={false}
    >
      <span>
        {buttons.map(([action, glyph, label]) => (
          <button
            key={action}
            type="button"
            className={`${MENU_CLASS}-${action}-button we-icon`}
            title={label}
            aria-label={label}
            tabIndex={-1}
          >
            {glyph}
          </button>
        ))}
      </span>
    </span>
  );
}

/** Rendered once; each anchor gets a copy. */
export function renderOverlayMenuMarkup(): Markup {
  const host = document.createElement('div');
  mount(host, <AnchorOverlayMenu />);
  // Read directly after mounting, so the component must already be rendered when mount returns.
  const markup = getMarkup(host);
  unmount(host);
  return markup;
}
