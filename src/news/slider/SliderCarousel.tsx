/**
 * The carousel of the news slider, with one slide per post. It pauses while a video plays, and stops the video when its
 * slide leaves.
 */
import { useLayoutEffect, useMemo, useRef } from 'react';
import { createPortal } from 'react-dom';
import { styled } from 'styled-components';
import {
  NewsSliderEffect,
  NewsSliderLayout,
  type NewsSliderProps,
} from '~/content/blocks/newsSlider/NewsSliderProps';
import { Carousel } from '~/content/widgets/carousel/Carousel';
import { domUtil } from '~/foundation/app/domUtil';
import type { Post } from '~/foundation/server/records';
import type { PostVideo } from '~/ui/media/video/PostVideo';
import { FeedDisplayOptionsContext } from '../cards/FeedDisplayOptionsContext';
import { SlidePost } from './SlidePost';

/**
 * Joins a carousel that works on plain DOM elements with slides that React renders. The carousel
 * and one empty element per post are created together, an effect puts them into the container, and
 * portals fill the elements. Through the context the slides report their videos and when one
 * starts, which pauses the carousel until the next change of slide. If posts or options change,
 * all of this is replaced, and the ID of the slide last shown carries the position over.
 */
const DEFAULT_SPEED = 5000;

function createCarousel({ showArrows, showDots, loop, effect, autoplay, speed }: NewsSliderProps) {
  const videos = new Set<PostVideo>();
  let isPlaying = false;
  // An effect that is not among the known ones becomes undefined. With autoplay, a speed of 7000
  // is used as it is, while 0, a negative or a missing one gives 5000.
  const carousel: Carousel = new Carousel({
    previousLabel: we.i18n.get('startpage.widget.NewsStage.prev'),
    nextLabel: we.i18n.get('startpage.widget.NewsStage.next'),
    showArrows,
    showDots,
    dynamicDots: true,
    loop,
    effect: Object.values(NewsSliderEffect).find(known => known === effect),
    autoplayDelay: autoplay ? Math.max(0, speed ?? 0) || DEFAULT_SPEED : undefined,
    stopsAtFocus: true,
    describePosition: (position, count) =>
      `${position} ${we.i18n.get('startpage.widget.NewsStage.of')} ${count}`,
    onChange() {
      if (!isPlaying) return;
      isPlaying = false;
      // The set does not tell which video was playing, so all are reset.
      for (const video of videos) video.resetVideo();
      // Must name the same reason as the call of `pause` below.
      carousel.resume('video');
    },
  });
  carousel.prev.classList.add('news-slider-navbutton-prev');
  carousel.next.classList.add('news-slider-navbutton-next');
  carousel.dots.classList.add('news-slider-pagination');
  return {
    carousel,
    registerVideo: (video: PostVideo) => void videos.add(video),
    onVideoStartPlaying() {
      isPlaying = true;
      carousel.pause('video');
    },
  };
}

const createSlide = () =>
  domUtil.createEl('div', 'news-slider-slide', null, {
    role: 'group',
    'aria-roledescription': we.i18n.get('startpage.widget.NewsStage.slide'),
  });

/**
 * `posts` must not be empty, because splitting an empty string still gives one entry and thus one
 * slide. `NewsSlider` checks this before.
 */
export function SliderCarousel({ posts, ...props }: NewsSliderProps & { posts: Post[] }) {
  const { showArrows, showDots, loop, effect, autoplay, speed } = props;
  const container = useRef<HTMLDivElement>(null);
  const shownId = useRef<string>(undefined);
  // If a reload returns the same posts, the carousel stays as it is.
  const ids = posts.map(({ id }) => id).join();
  // The options are listed one by one, so a new props object with equal values does not replace
  // the carousel.
  const { carousel, slides, ...videoHandlers } = useMemo(
    () => ({
      ...createCarousel({ showArrows, showDots, loop, effect, autoplay, speed }),
      slides: ids.split(',').map(createSlide),
    }),
    [ids, showArrows, showDots, loop, effect, autoplay, speed],
  );

  useLayoutEffect(() => {
    const posts = ids.split(',');
    container.current?.append(carousel.element);
    // If 'b' was shown and the new IDs are 'x,a,b', the index is 2. On the first run, or if that
    // post is gone, it is -1.
    carousel.setSlides(slides, posts.indexOf(shownId.current ?? ''));
    // React runs this before the effect of the next carousel, so `shownId` is up to date when that
    // one reads it. The current slide is read before the carousel is disposed of.
    return () => {
      const currentSlide = carousel.currentSlide ?? null;
      shownId.current = posts[slides.findIndex(slide => slide.isSameNode(currentSlide))];
      carousel.dispose();
      carousel.element.remove();
    };
  }, [carousel, slides, ids]);

  // Any other value falls back to the gradient, so the class is one that the styles know.
  const layout = props.layout === NewsSliderLayout.OVERLAY ? props.layout : NewsSliderLayout.GRADIENT;
  const displayOptions = {
    showChannelNames: !!props.showChannelNames,
    showKicker: !!props.showKicker,
    showTeaser: !!props.showTeaser,
    showSocialActions: !!props.showSocialActions,
    renderStaticForSingleEntry: !!props.renderStaticForSingleEntry,
    ...videoHandlers,
  };
  return (
    <FeedDisplayOptionsContext value={displayOptions}>
      <Container
        ref={container}
        className={`news-slider-container news-slider-layout-${layout}`}
        role="group"
        aria-atomic={false}
        aria-roledescription={we.i18n.get('startpage.widget.NewsStage.carousel')}
        data-snap-ignore
      />
      {posts.map((post, index) => createPortal(<SlidePost data={post} />, slides[index], post.id))}
    </FeedDisplayOptionsContext>
  );
}

/**
 * The invisible `::before` and the slide share one grid cell, which grows to the taller of the
 * two.
 */
const Container = styled.div`
  font: var(--font-text);

  /* On small slides the arrows would cover the text. */
  @container (width < 300px) {
    .swiper {
      --carousel-arrow-top: 22px;
    }
  }

  /* At least as high as the placeholder, so that the text below does not move. */
  .news-slider-slide {
    display: grid;
    grid-template-columns: minmax(0, 1fr);

    &::before {
      padding-bottom: var(--slide-height, 0);
      content: '';
    }

    &::before,
    > * {
      grid-area: 1 / 1;
    }
  }

  /* Space for the card's shadow. */
  &.news-slider-layout-overlay .slide-post {
    padding-bottom: 4px;
  }
`;
