/** Opens the anchor form in a modal. The form library is loaded with this module, on first use. */
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';
import { ModalHost } from '~/ui/widgets/dialog/ModalHost';
import { AnchorDialogContent, type AnchorFormProps } from './AnchorForm';

type Props = Omit<AnchorFormProps, 'onCancel'> & { isEdit: boolean; onAfterClose: () => void };

export function showAnchorDialog({ onSubmit, onAfterClose, ...props }: Props) {
  const root = document.createElement('div');
  const renderContent = (close: () => void) => (
    <AnchorDialogContent
      {...props}
      onCancel={close}
      onSubmit={values => {
        onSubmit(values);
        close();
      }}
    />
  );
  const afterClose = () => {
    unmount(root);
    onAfterClose();
  };
  mount(
    root,
    <AppProviders>
      <ModalHost render={renderContent} onAfterClose={afterClose} />
    </AppProviders>,
  );
}
