/** Shown in place of an image that is being uploaded: a spinner, and a button to cancel the upload. */
import { Icon } from '~/ui/icons/Icon';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { Action, Actions } from './ImageActions';

export function RunningUpload({ onCancel }: { onCancel(): void }) {
  const label = we.i18n.get('editor.field.rich-text.upload.cancel');
  return (
    <>
      <Loader />
      <Actions>
        <Action
          type="button"
          title={label}
          aria-label={label}
          style={{ width: 36, height: 36 }}
          onClick={onCancel}
        >
          <Icon name="cancel" />
        </Action>
      </Actions>
    </>
  );
}
