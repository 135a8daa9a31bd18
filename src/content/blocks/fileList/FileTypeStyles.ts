/** The badge of each file type, keyed by its upper-case extension. */
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import type { IconName } from '~/ui/icons/IconChar';

interface FileTypeStyle {
  category: TextKey;
  background: string;
  color: string;
  icon: IconName;
}

/**
 * The last column holds extensions separated by spaces, in upper case because the lookup converts
 * to upper case. The `OTHER` entry must remain, as it is the fallback.
 */
const categories: [category: TextKey, background: string, icon: IconName, types: string][] = [
  ['Other', '#333', 'page', 'OTHER'],
  ['Audio/Video', '#333', 'play', 'MP3 MP4 MOV AVI WAV FLAC'],
  ['Picture', '#333', 'picture', 'PNG JPG JPEG GIF BMP'],
  ['PowerPoint/Presentation', '#b7472a', 'pieChart', 'PPT PPTX ODP PPS'],
  ['Excel/Table', '#217346', 'statistics', 'XLSX CSV XLTM XLS'],
  ['Word/Text', '#2b579a', 'page', 'DOCX DOC XPS TXT RTF XML ODT'],
  ['PDF', '#ff2116', 'pdfExport', 'PDF'],
  ['Adobe Photoshop', '#01c8fc', 'picture', 'PSD'],
  ['Adobe Illustrator', '#ff7c00', 'colorPalette', 'AI'],
  ['Adobe AfterEffects', '#d291ff', 'video', 'AE'],
  ['Archive', '#8a5a00', 'box', 'ZIP RAR'],
];

/**
 * Each extension gets its own entry: "ZIP RAR" yields two keys with equal styles. If an extension
 * were listed twice, the later row would win.
 */
export const FileTypeStyles: Record<string, FileTypeStyle> = Object.fromEntries(
  categories.flatMap(([category, background, icon, types]) =>
    types.split(' ').map(type => [type, { category, background, color: '#fff', icon }]),
  ),
);

/**
 * "pdf" finds `PDF`, while "", "xyz" and ".pdf" get the style of `OTHER`. Upper-case keys also
 * cannot hit inherited object members such as `constructor`.
 */
export const getFileTypeStyle = (type: string): FileTypeStyle =>
  FileTypeStyles[type.toUpperCase()] ?? FileTypeStyles.OTHER;
