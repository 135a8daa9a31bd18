/**
 * A carousel, used by the picture gallery and the news stage. The first slide is visible immediately; the slider
 * library is loaded afterwards. Components render into their slides through portals.
 */

import type Swiper from 'swiper';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { preventClicksClass } from '~/foundation/runtime/accessibility/Accessibility';
import { returnToPlace } from '~/navigation/returnToPlace';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { prefersReducedMotion } from '~/ui/util/prefersReducedMotion';
import type { CarouselOptions } from './CarouselOptions';
import './carousel.css';

/** In ms. Covers the click event at the end of a drag. */
const CLICK_AFTER_DRAG_MS = 10;
/**
 * Distance at which a dot is shown small; dots further away are hidden. With `dynamicDots` and
 * index 5 current, dots 3 to 7 have full size, 2 and 8 are small, and the others are hidden.
 */
const NEAR_DOTS = 3;
/**
 * Finds the element that receives the focus after a slide change. It includes tabindex="-1", which
 * scripts can focus although the Tab key skips it.
 */
const FOCUSABLE = 'a[href], button, [tabindex]';

/**
 * Shows slides that `setSlides` puts in place and moves them with a slider created on first need.
 * Every movement goes through `withSwiper`, and the slider reports the new index back to
 * `showPosition`, which updates slides, dots, arrows and the announced position. Automatic advance
 * is decided in `updateAutoplay` alone. After `dispose`, the carousel can be filled again, because
 * its elements and listeners remain.
 */
export class Carousel {
  /** Contains the slides, followed by the dots. */
  readonly element = domUtil.createEl('div', 'carousel');
  readonly container = domUtil.createEl('div', 'swiper', null, { 'data-snap-ignore': true }, this.element);
  readonly wrapper = domUtil.createEl('div', 'swiper-wrapper', null, null, this.container);
  readonly dots = domUtil.createEl('div', 'swiper-pagination hide', null, { 'aria-hidden': true });
  readonly prev: HTMLButtonElement;
  readonly next: HTMLButtonElement;

  private readonly liveRegion = domUtil.createEl('span', 'carousel-position', null, { 'aria-atomic': true });
  /**
   * Replaced by a new array with every `setSlides` and `dispose`. `withSwiper` compares the array
   * itself to notice that the slides changed while the library was loading.
   */
  private slides: HTMLElement[] = [];
  private current = 0;
  /**
   * Missing until the library has loaded, and for as long as there are fewer than two slides.
   */
  private swiper?: Swiper;
  /** Reasons why automatic advance is currently paused. */
  private readonly pauses = new Set<string>();
  private dragTimer?: number;

  constructor(private readonly options: CarouselOptions) {
    this.prev = this.createArrow('prev', IconChar.leftArrow, options.previousLabel);
    this.next = this.createArrow('next', IconChar.rightArrow, options.nextLabel);
    this.container.append(this.prev, this.next);
    if (options.showDots) this.element.append(this.dots);
    if (options.describePosition) this.element.append(this.liveRegion);
    this.listen();
  }

  get currentSlide(): HTMLElement | undefined {
    return this.slides[this.current];
  }

  /** Replaces the slides. A single slide has no arrows, dots or automatic advance. */
  setSlides(slides: HTMLElement[], start = 0) {
    // Has to be read before the old slides are taken out, because removing the focused element
    // loses the focus.
    const hadFocus = this.wrapper.contains(document.activeElement);
    this.dispose();
    this.slides = [...slides];
    for (const slide of slides) slide.classList.add('swiper-slide');
    this.wrapper.replaceChildren(...slides);
    this.dots.replaceChildren(...slides.map((_, index) => this.createDot(index)));

    const canMove = slides.length > 1;
    for (const arrow of [this.prev, this.next])
      arrow.classList.toggle('hide', !canMove || !this.options.showArrows);
    this.dots.classList.toggle('hide', !canMove);
    // Runs without waiting for the library, so `onChange` reports index 0 first, even if the
    // carousel then jumps to another slide.
    if (slides.length) this.showPosition(0, hadFocus);
    const returnedTo = slides.findIndex(returnToPlace.isReturningTo);
    // A slide the user is returning to takes precedence over `start`.
    const target = returnedTo < 0 ? start : returnedTo;
    void this.withSwiper(swiper => {
      // The duration 0 makes the jump immediate. The slider's index event then updates the rest.
      if (target > 0) swiper.slideToLoop(target, 0);
      // The slider is created with automatic advance disabled, so it has to be started here.
      this.updateAutoplay();
    });
  }

  /** Pauses the automatic advance until `resume` is called with the same reason, for example while a video plays. */
  pause(reason: string) {
    // A reason counts once, however often it is given. With both 'pointer' and 'focus' set, the
    // advance continues only when both are gone.
    this.pauses.add(reason);
    this.updateAutoplay();
  }

  resume(reason: string) {
    this.pauses.delete(reason);
    this.updateAutoplay();
  }

  dispose() {
    this.swiper?.destroy();
    this.swiper = undefined;
    // A new array, not an emptied one, so that a load still under way finds its slides outdated
    // and creates no slider.
    this.slides = [];
    clearTimeout(this.dragTimer);
    this.element.classList.remove(preventClicksClass);
  }

  /** If the library could not be loaded, the next click on an arrow or dot retries. */
  private async withSwiper(action: (swiper: Swiper) => void) {
    // Kept from before the import, for the comparison after it.
    const { slides } = this;
    if (slides.length < 2) return;
    if (!this.swiper) {
      const library = await import('./createSwiper').catch(reportLoadFailure);
      if (!library || slides !== this.slides) return;
      // Several calls can wait for the same import, such as `setSlides` and a click on an arrow.
      // The first to continue creates the slider and the others use it.
      this.swiper ??= this.watch(library.createSwiper(this.container, slides.length, this.options));
    }
    action(this.swiper);
  }

  private watch(swiper: Swiper): Swiper {
    // `realIndex` counts the slides in their given order, also when the slider loops, so it fits
    // `slides` and the dots.
    swiper.on('realIndexChange', () => this.showPosition(swiper.realIndex));
    swiper.on('sliderFirstMove', () => this.setDragging(true));
    swiper.on('touchEnd', () => {
      clearTimeout(this.dragTimer);
      // The browser sends the click after the end of the touch, so the class has to stay a moment
      // longer for `cancelAfterDrag` to see it.
      this.dragTimer = window.setTimeout(() => this.setDragging(false), CLICK_AFTER_DRAG_MS);
    });
    return swiper;
  }

  private listen() {
    const { element, options } = this;
    element.addEventListener('pointerenter', () => this.pause('pointer'));
    element.addEventListener('pointerleave', () => this.resume('pointer'));
    element.addEventListener('focusin', ({ target }) => {
      // Only keyboard focus counts: after a click the focus stays on the arrow or slide while the user reads on.
      if (options.stopsAtFocus || (target as Element).matches(':focus-visible')) this.pause('focus');
    });
    element.addEventListener('focusout', ({ relatedTarget }) => {
      // Focus moving between elements of the carousel does not count as leaving. With
      // `stopsAtFocus` the reason is not removed here, which keeps the advance stopped.
      if (!options.stopsAtFocus && !element.contains(relatedTarget as Node | null)) this.resume('focus');
    });
    element.addEventListener('keydown', event => {
      if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
      // Arrow keys with Alt or Meta belong to the browser, and videos and inputs use the arrow
      // keys themselves.
      if (event.altKey || event.metaKey || (event.target as Element).closest('video, input')) return;
      event.preventDefault();
      this.move(event.key === 'ArrowLeft' ? 'prev' : 'next');
    });
    const cancelAfterDrag = (event: Event) => {
      if (!element.classList.contains(preventClicksClass)) return;
      event.preventDefault();
      event.stopPropagation();
    };
    // The capture phase comes before the handlers of links, arrows and dots inside, so a drag that
    // ends on one of them does not trigger it.
    element.addEventListener('click', cancelAfterDrag, true);
  }

  private move(direction: 'prev' | 'next') {
    void this.withSwiper(swiper => (direction === 'prev' ? swiper.slidePrev() : swiper.slideNext()));
  }

  private createArrow(direction: 'prev' | 'next', glyph: string, label: string) {
    // Arrows start hidden, and `setSlides` reveals them once there is something to move to.
    const classes = classNames(
      `swiper-button-${direction}`,
      'we-icon hide',
      App.isTouchDevice && 'clickable',
    );
    const title = App.isMobile ? null : label;
    const arrow = createTextEl('button', classes, glyph, { type: 'button', 'aria-label': label, title });
    arrow.addEventListener('click', () => this.move(direction));
    return arrow;
  }

  private createDot(index: number) {
    const dot = domUtil.createEl('span', 'swiper-pagination-bullet');
    dot.addEventListener('click', () => void this.withSwiper(swiper => swiper.slideToLoop(index)));
    return dot;
  }

  /** Makes only the visible slide accessible to keyboard and screen readers, and moves the focus to it. */
  private showPosition(current: number, hadFocus = this.wrapper.contains(document.activeElement)) {
    const { slides, options } = this;
    const active = slides[current];
    // An index without a slide leaves everything as it was.
    if (!active) return;
    this.current = current;
    for (const slide of slides) {
      slide.toggleAttribute('inert', slide !== active);
      slide.setAttribute('aria-hidden', String(slide !== active));
    }
    // `hadFocus` was determined before the loop made the old slide inert, which can take the focus
    // away. Without `preventScroll`, the page could jump to the carousel.
    if (hadFocus && !active.contains(document.activeElement)) {
      const target = active.matches(FOCUSABLE) ? active : active.querySelector<HTMLElement>(FOCUSABLE);
      target?.focus({ preventScroll: true });
    }

    for (const [index, dot] of [...this.dots.children].entries()) {
      // Without `dynamicDots` the distance is 0 for every dot, so none is small or hidden.
      const distance = options.dynamicDots ? Math.abs(index - current) : 0;
      dot.classList.toggle('swiper-pagination-bullet-active', index === current);
      dot.classList.toggle('small', distance === NEAR_DOTS);
      dot.classList.toggle('hide', distance > NEAR_DOTS);
    }
    // With five slides and no loop, the previous arrow is marked at index 0 and the next arrow at
    // index 4. The attribute only informs assistive technology; the click handlers stay active.
    this.prev.setAttribute('aria-disabled', String(!options.loop && current === 0));
    this.next.setAttribute('aria-disabled', String(!options.loop && current === slides.length - 1));
    this.liveRegion.textContent = options.describePosition?.(current + 1, slides.length) ?? '';
    options.onChange?.(current);
  }

  private setDragging(isDragging: boolean) {
    this.element.classList.toggle(preventClicksClass, isDragging);
    this.options.onDrag?.(isDragging);
  }

  private updateAutoplay() {
    const shouldRun = !!this.options.autoplayDelay && !this.pauses.size && !prefersReducedMotion();
    // While slides change by themselves, announcing each would interrupt the reader. Once the
    // advance stops, changes are announced politely.
    this.liveRegion.setAttribute('aria-live', shouldRun ? 'off' : 'polite');
    const autoplay = this.swiper?.autoplay;
    // The comparison avoids starting an advance that is already running.
    if (!autoplay || autoplay.running === shouldRun) return;
    if (shouldRun) autoplay.start();
    else autoplay.stop();
  }
}
