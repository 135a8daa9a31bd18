/** Reads chat messages from a form, and stores their files. */
import type { ChatMessage } from '../../src/foundation/server/records';
import { storeUpload } from '../media/uploads';
import type { DemoState } from '../state';

/**
 * Turns the `message` entries of a form into message parts, in form order and with one part per
 * message. Text is kept as typed, while a file goes through storeFile, whose upload is awaited
 * before the next entry is read.
 */
type Parts = ChatMessage['parts'];

/** Returns one message for each "message" entry of the form. */
export async function readMessages(state: DemoState, form: FormData): Promise<Parts[]> {
  const messages: Parts[] = [];
  for (const part of form.getAll('message')) {
    if (typeof part === 'string') {
      // Trimming only decides whether the text is blank; the message keeps its outer spaces.
      if (part.trim()) messages.push([{ mimeType: 'text/plain', body: part }]);
    } else messages.push([await storeFile(state, part)]);
  }
  return messages;
}

async function storeFile(state: DemoState, file: File): Promise<Parts[number]> {
  const type = file.type || 'application/octet-stream';
  const stored = await storeUpload(state, {
    name: file.name,
    type,
    body: Buffer.from(await file.arrayBuffer()),
  });
  const { url, width, height, format, size } = stored.resourceInfo;
  const still = stored.transformations?.t_preview?.resourceInfo?.url;
  // An image is its own preview, while other files use the still image if the upload has one.
  // Without either, `preview` is left out below.
  const preview = type.startsWith('image/') ? url : still;
  return {
    mimeType: type,
    attachment: {
      name: file.name,
      resourceInfo: { url, width, height, format, bytes: size },
      ...(preview && { preview: { url: preview } }),
    },
  };
}
