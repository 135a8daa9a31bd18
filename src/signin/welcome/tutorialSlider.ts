/** The welcome pages side by side: one is seen, and after the last one comes the first. */
import Swiper from 'swiper';
import { Keyboard, Pagination } from 'swiper/modules';
import 'swiper/css';

/** Only the page in sight can be reached by keyboard and screen reader. */
function hideOthers({ slides, realIndex }: Swiper) {
  for (const slide of slides) slide.inert = Number(slide.dataset.swiperSlideIndex) !== realIndex;
}

export function createTutorialSlider(
  container: HTMLElement,
  pagination: HTMLElement,
  onChange: () => void,
): Swiper {
  const slider = new Swiper(container, {
    modules: [Keyboard, Pagination],
    loop: true,
    // Who presses twice wants to get two pages further.
    loopPreventsSliding: false,
    setWrapperSize: true,
    grabCursor: true,
    touchMoveStopPropagation: true,
    keyboard: { enabled: true },
    pagination: { el: pagination, clickable: true },
  });
  hideOthers(slider);
  slider.on('slideChange', () => {
    hideOthers(slider);
    onChange();
  });
  return slider;
}

export type TutorialSlider = Swiper;
