/** Attachments of content name their file's ending among their classes. */
const endings = ['mp3', 'm4a', 'ogg', 'wav'];

export const isAudioAttachment = (element?: Element | null): boolean =>
  !!element && endings.some(ending => element.classList.contains(ending));
