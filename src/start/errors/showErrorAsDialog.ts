/** Shows a client error in a dialog to the app's own developers and testers. */
import type { ClientErrorRecord } from './ErrorHandler';

function placeOf({ errorFile, errorLine, errorColumn }: ClientErrorRecord): string {
  const file = errorFile?.split('/').pop();
  if (!file) return '';
  return [file, errorLine, errorColumn].filter(part => part !== undefined).join(':');
}

export async function showErrorAsDialog(record: ClientErrorRecord) {
  if (!record.showErrorAsDialog) return;
  try {
    const [{ Dialog }, { encodeHTML }] = await Promise.all([
      import('~/ui/widgets/dialog/Dialog'),
      import('~/ui/util/ui/html'),
    ]);
    new Dialog({
      headline: 'Unknown client error',
      content: `${encodeHTML(record.errorID)}<br>${encodeHTML(placeOf(record))}`,
    });
  } catch {
    // Ignored: the report itself is sent separately.
  }
}
