/** The Cancel and OK buttons of a settings form. */
import { commonConfigMessages, createTranslator } from '../common/messages';
import { BaseActionButton, BaseConfigFooter } from './frame';

const t = createTranslator(commonConfigMessages);

/**
 * Keeps the focus in the field. Otherwise an error message that appears on blur would move the button away from the
 * pointer.
 */
export const keepFocus = (event: { preventDefault(): void }) => event.preventDefault();

export const ConfigDialogFooter = ({ onCancel }: { onCancel: () => void }) => (
  <BaseConfigFooter>
    <BaseActionButton onMouseDown={keepFocus} onClick={() => onCancel()}>
      {t('Cancel')}
    </BaseActionButton>
    <BaseActionButton $primary type="submit" onMouseDown={keepFocus}>
      {t('OK')}
    </BaseActionButton>
  </BaseConfigFooter>
);
