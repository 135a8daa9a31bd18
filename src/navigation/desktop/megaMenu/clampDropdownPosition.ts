/** Keeps a mega menu drop-down inside the window, and truncates the folder's description after a full line. */
const DISTANCE = 5;
const LINE_HEIGHT = 18;

export function clampDropdownPosition(dropdown: HTMLElement) {
  const { style } = dropdown;
  const { left, right } = dropdown.getBoundingClientRect();
  /** Its position without the margin. */
  const measure = () => {
    style.marginLeft = '0';
    return dropdown.getBoundingClientRect();
  };
  if (left < 0) style.marginLeft = `${DISTANCE - measure().left}px`;
  if (right > window.innerWidth) {
    dropdown.classList.add('mirrored');
    style.marginLeft = `${window.innerWidth - measure().right - DISTANCE}px`;
  }
  style.display = 'inherit';

  const description = dropdown.querySelector<HTMLElement>('.preview-desc-container');
  const paragraph = description?.querySelector('p');
  if (!description || !paragraph) return;
  const lines = Math.floor(description.clientHeight / LINE_HEIGHT);
  paragraph.style.webkitLineClamp = String(lines);
  paragraph.style.maxHeight = `${lines * LINE_HEIGHT}px`;
}
