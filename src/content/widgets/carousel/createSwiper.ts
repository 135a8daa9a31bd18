/** Creates the slider of the library. Loaded only for carousels with several slides. */
import Swiper from 'swiper';
import { Autoplay, EffectCoverflow, EffectFade } from 'swiper/modules';
import { App } from '~/foundation/app/App';
import type { CarouselOptions } from './CarouselOptions';
import 'swiper/css';
import 'swiper/css/effect-fade';

export function createSwiper(container: HTMLElement, count: number, options: CarouselOptions): Swiper {
  const { loop = false, effect = 'slide', autoplayDelay } = options;
  // Centred slides can only loop with a neighbour on each side.
  const canLoop = effect !== 'coverflow' || count > 2;
  return new Swiper(container, {
    modules: [Autoplay, EffectCoverflow, EffectFade],
    effect,
    fadeEffect: { crossFade: true },
    coverflowEffect: { slideShadows: false },
    loop: loop && canLoop,
    rewind: loop && !canLoop,
    loopPreventsSliding: false,
    speed: 300,
    threshold: App.isTouchDevice ? 15 : 5,
    autoplay: { enabled: false, delay: autoplayDelay, disableOnInteraction: false },
  });
}
