/**
 * The first use of a font takes the browser a few milliseconds. Doing it while the start waits for its responses keeps
 * that delay out of the first render of posts.
 */
import { injectIconFont } from '~/ui/icons/iconFont';

/** Fonts of header, toolbar and cards. A font missing here is only set up later. */
const textFonts = [
  '400 13px',
  '400 14px',
  '400 15px',
  '500 12px',
  '600 12px',
  '600 13px',
  '600 14px',
  '650 12px',
  '650 17px',
  '700 17px',
  '700 18px',
  '700 22px',
];
const iconSizes = [18, 22, 24];

export function warmUpFonts() {
  injectIconFont(document);
  const samples = document.createElement('div');
  samples.style.cssText = 'position:fixed;visibility:hidden';
  const add = (font: string, text: string) => {
    const sample = samples.appendChild(document.createElement('div'));
    sample.style.font = font;
    sample.textContent = text;
  };
  for (const font of textFonts) add(`${font} var(--font)`, 'Aa · ä');
  for (const size of iconSizes) add(`${size}px trovane-icons, sans-serif`, '\ue804');
  document.body.append(samples);
  samples.getBoundingClientRect();
  samples.remove();
}
