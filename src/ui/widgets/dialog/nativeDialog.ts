/** Shows dialogs with only text as the phone's own dialogs. */
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { toPlainText } from '../../util/text/plainText';
import type { DialogOptions } from './dialogOptions';

export const canBeNative = ({ nativeUI, content, items = [], okButton, okButtonLink }: DialogOptions) =>
  !!nativeUI &&
  !!we.native &&
  okButton !== false &&
  !okButtonLink &&
  (!content || typeof content === 'string') &&
  items.every(({ el, link, onclick }) => !el && !link && !onclick);

/** Resolves with the confirmation and the id of the chosen item, if any, or with null if the user dismissed the dialog. */
export async function showNativeDialog(options: DialogOptions): Promise<{ itemId?: string } | null> {
  const { type = 'alert', items = [], content } = options;
  const { get } = we.i18n;
  const title = toPlainText(options.headline);
  const message = toPlainText(content as string | undefined);
  const runtime = getRuntimeAdapter();
  if (type === 'select') {
    const actions = items.map(({ id, text }) => ({
      title: toPlainText(text),
      action: () => ({ itemId: id }),
    }));
    return runtime.showActions({ title: title || message, actions });
  }
  if (type === 'alert') {
    await runtime.alert({ title, message });
    return {};
  }
  const isConfirmed = await runtime.confirm({
    title,
    message,
    confirmButtonTitle: toPlainText(options.okButtonText || get('dialog.ok')),
    cancelButtonTitle: toPlainText(options.cancelButtonText || get('dialog.cancel')),
  });
  return isConfirmed ? {} : null;
}
