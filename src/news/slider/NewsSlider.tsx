/** The view of the news slider block: loads the newest posts of its source and shows them in a carousel. */
import { useLayoutEffect } from 'react';
import { styled } from 'styled-components';
import type { NewsSliderProps } from '~/content/blocks/newsSlider/NewsSliderProps';
import { AppProviders } from '~/ui/AppProviders';
import { Button } from '~/ui/widgets/controls/Button';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { SliderCarousel } from './SliderCarousel';
import { useSliderPosts } from './useSliderPosts';

/**
 * Turns what `useSliderPosts` returns into one of five views: nothing, a loader, the carousel, a
 * text for an empty source, or an error with a button to retry. The order of the checks decides,
 * because posts and status change independently. Besides its own output, it marks the wrapper
 * around `block` with a class while there is nothing to show.
 */
export function NewsSlider(props: NewsSliderProps) {
  const { block, hideIfEmpty = false, errorText, blankslateText } = props;
  const { posts, status, retry } = useSliderPosts(props);
  const isHidden = hideIfEmpty && !posts.length && status !== 'loading';

  useLayoutEffect(() => {
    // While loading, the wrapper keeps the class it has. Afterwards `isHidden` sets the class
    // outright instead of flipping it, so posts from a later reload take it off again.
    if (status === 'loading') return;
    block?.closest('.content-widget-wrapper.news-stage-wrapper')?.classList.toggle('hide-widget', isHidden);
  }, [block, status, isHidden]);

  if (isHidden) return null;
  if (status === 'loading')
    return (
      <Placeholder className="news-slider-loading">
        <Loader />
      </Placeholder>
    );
  // Tested before the status: after a failed reload the earlier posts stay, and the error text is
  // not shown.
  if (posts.length)
    return (
      <AppProviders>
        <SliderCarousel {...props} posts={posts} />
      </AppProviders>
    );
  if (status === 'loaded')
    return <BlankSlate>{blankslateText || we.i18n.get('startpage.widget.NewsStage.posts-error')}</BlankSlate>;
  return (
    <BlankSlate>
      {errorText || we.i18n.get('startpage.widget.NewsStage.load-error')}
      <Button text={we.i18n.get('error.page.button')} onClick={retry} />
    </BlankSlate>
  );
}

/** The slides' height is estimated by the widgets' style sheet. */
const Placeholder = styled.div`
  position: relative;
  padding-bottom: calc(var(--slide-height, 56.25%) + var(--slider-dots, 29px));

  &::before {
    position: absolute;
    inset: 0 0 var(--slider-dots, 29px);
    border-radius: var(--radius-card);
    background: var(--hover);
    content: '';
  }
`;

const BlankSlate = styled.div.attrs({ className: 'blank-slate' })`
  display: grid;
  justify-items: center;
  gap: 16px;
  padding: 32px 20px;
  color: var(--text-secondary);
  font: var(--font-text);
  text-align: center;
`;
