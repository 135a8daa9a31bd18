/** The slider of the welcome pages. It continues with the first page after the last. */
import Swiper from 'swiper';
import { Keyboard, Pagination } from 'swiper/modules';
import 'swiper/css';

/** Only the visible page is accessible to keyboard and screen readers. */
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
    // Two quick clicks must advance by two pages.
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
