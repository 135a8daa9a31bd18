let measured: number | undefined;

/** The width of the page's scrollbars in pixels; 0 if they overlay the content. */
export function getScrollbarWidth(): number {
  if (measured !== undefined) return measured;
  const box = document.createElement('div');
  box.style.cssText = 'position:absolute;top:-200%;width:100px;height:100px;overflow:scroll';
  document.body.append(box);
  measured = box.offsetWidth - box.clientWidth;
  box.remove();
  return measured;
}
