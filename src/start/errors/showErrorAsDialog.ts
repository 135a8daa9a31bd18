/** Shows a client error in a dialog to the app's own developers and testers. */
import { escapeText, markup } from '~/foundation/app/markup';
import type { ClientErrorRecord } from './ErrorHandler';

function placeOf({ errorFile, errorLine, errorColumn }: ClientErrorRecord): string {
  const file = errorFile?.split('/').pop();
  if (!file) return '';
  return [file, errorLine, errorColumn].filter(part => part !== undefined).join(':');
}

export async function showErrorAsDialog(record: ClientErrorRecord) {
  if (!record.showErrorAsDialog) return;
  try {
    const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
    new Dialog({
      headline: escapeText('Unknown client error'),
      content: markup`${record.errorID}<br>${placeOf(record)}`,
    });
  } catch {
    // Ignored: the report itself is sent separately.
  }
}
