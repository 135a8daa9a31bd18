/** Shows a client error to the people who work on the app. */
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
    // Without the dialog the report has still been sent.
  }
}
