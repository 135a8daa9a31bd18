/** Plays one of the animations in a layer over the page. `scripts/buildAnimations.ts` makes their data. */
import player from 'lottie-web/build/player/lottie_light';
import { domUtil } from '~/foundation/app/domUtil';
import type { AnimationType } from './AnimationType';

/** Above the overlay in which a phone shows a post, below dialogs. */
const LAYER_STYLE = 'position: fixed; inset: 0; z-index: 400; overflow: hidden; pointer-events: none;';

export async function playAnimation(type: AnimationType, signal: AbortSignal) {
  const { default: data } = await import(`./generated/${type}.json`);
  if (signal.aborted) return;
  const attributes = { style: LAYER_STYLE, 'aria-hidden': true };
  const layer = domUtil.createEl('div', 'animation-wrapper', null, attributes, document.body);
  const animation = player.loadAnimation({
    container: layer,
    name: type,
    // The player writes into the data.
    animationData: structuredClone(data),
    renderer: 'svg',
    loop: false,
    autoplay: true,
    rendererSettings: { preserveAspectRatio: 'xMidYMid slice' },
  });
  const destroy = () => {
    signal.removeEventListener('abort', destroy);
    animation.destroy();
    layer.remove();
  };
  animation.addEventListener('complete', destroy);
  signal.addEventListener('abort', destroy);
}
