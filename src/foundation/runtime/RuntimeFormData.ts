/** Form data that may hold picked files; each runtime turns it into what its own transport can send. */
import { type FileHandle, isFileHandle, UploadMethod } from './FileHandle';

type RuntimeFormValue = string | Blob | FileHandle;

export class RuntimeFormData {
  /** Recognised by this string, not by the class, so that separate bundles can share it. */
  readonly type = 'RuntimeFormData';
  readonly data = new Map<string, Set<RuntimeFormValue>>();

  static isRuntimeFormData(value: unknown): value is RuntimeFormData {
    return (
      typeof value === 'object' && value !== null && (value as RuntimeFormData).type === 'RuntimeFormData'
    );
  }

  /** `fieldName` names the multipart field that carries a file. */
  append(name: string, value: RuntimeFormValue, fieldName = 'file') {
    if (isFileHandle(value)) value.setUploadMethod(UploadMethod.multiPart(fieldName));
    const values = this.data.get(name);
    if (values) values.add(value);
    else this.data.set(name, new Set([value]));
  }

  set(name: string, value: RuntimeFormValue, fieldName?: string) {
    this.delete(name);
    this.append(name, value, fieldName);
  }

  delete(name: string) {
    this.data.delete(name);
  }

  has(name: string): boolean {
    return this.data.has(name);
  }

  get(name: string): RuntimeFormValue | null {
    return this.getAll(name)[0] ?? null;
  }

  getAll(name: string): RuntimeFormValue[] {
    return [...(this.data.get(name) ?? [])];
  }

  forEach(
    callback: (value: RuntimeFormValue, name: string, formData: RuntimeFormData) => void,
    receiver?: unknown,
  ) {
    for (const [name, values] of this.data)
      for (const value of values) callback.call(receiver, value, name, this);
  }
}
