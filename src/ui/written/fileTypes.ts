/** The file types that become class names. Any other ending could name one of the app's own classes. */
const fileTypes = new Set(
  (
    'avi bmp csv doc docx gif heic htm html jpeg jpg m4a m4v mov mp3 mp4 odp ods odt ogg pdf png ppt pptx rtf svg txt ' +
    'wav webm webp xls xlsx xml zip'
  ).split(' '),
);

export const isFileType = (ending: string) => fileTypes.has(ending);
export const getFileClass = (ending = '') => (isFileType(ending.toLowerCase()) ? ending.toLowerCase() : '');
