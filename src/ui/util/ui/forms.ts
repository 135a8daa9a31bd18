/** Helpers for text fields and file inputs. */

/** Clears a file input, so that the same file can be picked again. */
export function clearFileInput(input: HTMLInputElement) {
  input.value = '';
  if (!input.files?.length || !input.parentNode) return;
  const form = document.createElement('form');
  input.replaceWith(form);
  form.append(input);
  form.reset();
  form.replaceWith(input);
}

/** `accepted` is a comma-separated list, such as "image/*, application/pdf". */
export function checkMimeType(file: { type?: string } | null | undefined, accepted = '*'): boolean {
  if (!file?.type) return false;
  const list = accepted.replaceAll(' ', '');
  if (!list || list === '*') return true;
  const [major, minor] = file.type.split('/');
  const minors = list.split(',').flatMap(type => {
    const [acceptedMajor, acceptedMinor] = type.split('/');
    return acceptedMajor === major ? [acceptedMinor] : [];
  });
  return minors.length > 0 && (!minor || minors.includes(minor) || minors.includes('*'));
}

/** Lets a text area grow with its content, up to `maximum` pixels; beyond that it scrolls. */
export function autogrowSimple(maximum: number, event: Event) {
  const field = event.target as HTMLTextAreaElement;
  // Reset the height before measuring, so that the field can also shrink.
  field.style.height = 'auto';
  const { scrollHeight } = field;
  const isFull = scrollHeight > maximum;
  field.style.height = `${isFull ? maximum : scrollHeight}px`;
  field.style.overflow = isFull ? 'auto' : 'hidden';
}

export const selectInput = (input?: HTMLInputElement | HTMLTextAreaElement | null) => input?.select();
