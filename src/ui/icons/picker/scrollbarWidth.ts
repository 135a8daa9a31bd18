let measured: number | undefined;

/** How much room the page's scrollbars take; zero where they lie over the content. */
export function getScrollbarWidth(): number {
  if (measured !== undefined) return measured;
  const box = document.createElement('div');
  box.style.cssText = 'position:absolute;top:-200%;width:100px;height:100px;overflow:scroll';
  document.body.append(box);
  measured = box.offsetWidth - box.clientWidth;
  box.remove();
  return measured;
}
