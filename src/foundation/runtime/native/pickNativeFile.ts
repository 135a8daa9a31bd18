/** Lets the user take or choose a photo or video through the phone shell. */
import { i18nAdapterStore } from '../../state/i18n/i18nStore';
import { type FileRequestOptions, getRuntimeAdapter } from '../RuntimeAdapter';
import { type CaptureOptions, type ShellFailure, type ShellFile, shellModule } from '../shell';
import { isNewerShell, NativeFileHandle } from './NativeFileHandle';

export type Kind = 'image' | 'video';
export type Source = 'camera' | 'gallery';
type Capture = () => Promise<ShellFile>;

const photoSize: CaptureOptions = { width: 2000, height: 2000 };
/** Part of the shell's message when the app may not read the photo library. */
const missingPermission = 'No asset found for reference URL';

export const isCancelled = (failure: unknown) =>
  !failure || (failure as ShellFailure).type === 'EXPECTED_FAILURE';

/** The camera module; in older shells it also opens the gallery. */
export const capture = (kind: Kind, options: CaptureOptions) =>
  new Promise<ShellFile>((done, failed) => {
    const camera = shellModule('camera');
    if (kind === 'video') camera.takeVideo(options, done, failed);
    else camera.takePhoto(options, done, failed);
  });

const pickFromGallery = (kind: Kind) =>
  new Promise<ShellFile>((done, failed) => {
    const files = shellModule('files');
    if (kind === 'video') files.pickVideo?.({}, done, failed);
    else files.pickPhoto?.(photoSize, done, failed);
  });

function getCapture(kind: Kind, source?: Source): Capture {
  const size = kind === 'image' ? photoSize : {};
  if (!isNewerShell()) return () => capture(kind, source ? { ...size, source } : size);
  return source === 'gallery' ? () => pickFromGallery(kind) : () => capture(kind, size);
}

/** The user's choice, or null when they close the sheet. */
function chooseCapture(kinds: Kind[]): Promise<Capture | null> {
  const { get } = i18nAdapterStore.get();
  const sources: Source[] = ['camera', 'gallery'];
  return getRuntimeAdapter().showActions<Capture>({
    title: get('FileUpload.native.pick'),
    actions: kinds.flatMap(kind =>
      sources.map(source => ({
        title: get(`FileUpload.native.${kind}.${source}`),
        action: () => getCapture(kind, source),
      })),
    ),
  });
}

export async function pickNativeFile({ type }: FileRequestOptions = {}): Promise<NativeFileHandle | null> {
  if (type === 'other') return null;
  const kinds: Kind[] = type ? [type] : ['image', 'video'];
  const isDirect = !!type && !isNewerShell();
  const start = isDirect ? getCapture(type) : await chooseCapture(kinds);
  if (!start) return null;
  try {
    return new NativeFileHandle(await start());
  } catch (failure) {
    if (isCancelled(failure)) return null;
    if (!(failure as ShellFailure).message?.includes(missingPermission)) throw failure;
    const { get } = i18nAdapterStore.get();
    await getRuntimeAdapter().alert({
      title: get('error.FileUpload.wrong-permission.title'),
      message: get('error.FileUpload.wrong-permission.message'),
    });
    return null;
  }
}
