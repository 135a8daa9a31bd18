/** Attachments in content have their file extension as a class. */
const endings = ['mp3', 'm4a', 'ogg', 'wav'];

export const isAudioAttachment = (element?: Element | null): boolean =>
  !!element && endings.some(ending => element.classList.contains(ending));
