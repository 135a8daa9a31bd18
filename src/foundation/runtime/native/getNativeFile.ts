/** The file picker of the older screens: returns the shell's own file object, or its bytes as a blob. */
import { App } from '../../app/App';
import { getGrowl } from '../../app/growlStore';
import { escapeText } from '../../app/markup';
import type { CaptureOptions, ShellFailure, ShellFile } from '../shell';
import { readBase64 } from './NativeFileHandle';
import { capture, isCancelled, type Kind, type Source } from './pickNativeFile';

interface NativeFileOptions extends CaptureOptions {
  /** "image" or "video"; otherwise the user chooses. */
  type?: string;
  convertToBlob?: boolean;
}

interface NativeFileCallbacks {
  onFinish?: (file: ShellFile | Blob) => unknown;
  onError?: (failure?: unknown) => unknown;
}

function getDefaultSize(): number {
  const majorVersion = Number.parseInt(App.deviceInfo?.osVersion ?? '', 10);
  return App.isAndroid && majorVersion <= 5 ? 1800 : 2000;
}

function getCaptureOptions(
  kind: Kind,
  source: string | undefined,
  options: NativeFileOptions,
): CaptureOptions {
  const { videoDuration, videoQuality, width, height } = options;
  if (kind === 'video') return { source, videoDuration, videoQuality };
  const size = getDefaultSize();
  return { source, width: width || size, height: height || size };
}

async function toBlob(file: ShellFile, kind: Kind): Promise<Blob> {
  const ownType = file.type?.startsWith(`${kind}/`) ? file.type : undefined;
  const type = ownType ?? (kind === 'image' ? 'image/png' : 'video/mp4');
  const blob = we.util.common.dataURItoBlob(`data:${type};base64,${await readBase64(file)}`);
  return blob ?? Promise.reject();
}

async function pick(
  kind: Kind,
  source: string | undefined,
  options: NativeFileOptions,
  callbacks: NativeFileCallbacks,
) {
  let file: ShellFile | Blob;
  try {
    const picked = await capture(kind, getCaptureOptions(kind, source, options));
    file = options.convertToBlob ? await toBlob(picked, kind) : picked;
  } catch (failure) {
    const { message } = (failure ?? {}) as ShellFailure;
    if (!isCancelled(failure)) getGrowl().show(message ? escapeText(message) : {});
    callbacks.onError?.(failure);
    return;
  }
  callbacks.onFinish?.(file);
}

export async function getNativeFile(options: NativeFileOptions = {}, callbacks: NativeFileCallbacks = {}) {
  if (!we.useNativeUpload || typeof callbacks.onFinish !== 'function') return;
  const { type, source } = options;
  if (type === 'image' || type === 'video') {
    await pick(type, source, options, callbacks);
    return;
  }
  const sources: Source[] = source === 'camera' || source === 'gallery' ? [source] : ['camera', 'gallery'];
  const kinds: Kind[] = ['image', 'video'];
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  new Dialog(
    {
      type: 'select',
      headline: we.i18n.get('FileUpload.native.pick'),
      items: kinds.flatMap(kind =>
        sources.map(from => ({
          id: `${kind}_${from}`,
          text: we.i18n.get(`FileUpload.native.${kind}.${from}`),
        })),
      ),
    },
    (_event, id) => {
      const [kind = 'image', from = 'gallery'] = (id ?? '').split('_');
      void pick(kind as Kind, from, options, callbacks);
    },
  );
}
