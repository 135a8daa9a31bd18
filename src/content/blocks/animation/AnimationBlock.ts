/** Plays a full-page animation once, a second after its content is shown. */

import { logger } from '~/foundation/app/logger';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { prefersReducedMotion } from '~/ui/util/prefersReducedMotion';
import { editorMarkup } from '../../editorMarkup';
import type { BlockDefinition } from '../BlockDefinition';
import { removeBlockMarkers } from '../BlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { type AnimationType, normalizeType } from './AnimationType';

/**
 * Custom element that turns each connect, and each attribute change once it is connected, into one
 * decision: show nothing, show an editor placeholder, or play the animation after a delay. The
 * placeholder and the player are imported only when that decision needs them. `type` can be set
 * from any string but reads back as a known type. Each run has one abort controller, which reaches
 * both the timer and the player, so a single abort ends the run in either phase.
 */
export interface AnimationElement extends HTMLElement {
  get type(): AnimationType;
  set type(type: string);
}

const attributes = ['type'];
const DELAY = 1000;

export const AnimationBlockDefinition: BlockDefinition = {
  name: 'animation-block',
  attributes,
  configurationSchema: {},
  factory: (win = window) =>
    class AnimationBlock extends win.HTMLElement implements AnimationElement {
      static observedAttributes = attributes;
      isInitRendered = false;
      #playing?: AbortController;

      get type(): AnimationType {
        return normalizeType(this.getAttribute('type'));
      }
      /**
       * Unknown text is stored as the default, so `type = 'rain'` writes `confetti`. An unknown
       * value that is already in the markup stays there, and only the getter maps it.
       */
      set type(type: string) {
        this.setAttribute('type', normalizeType(type));
      }

      connectedCallback() {
        this.renderAnimation();
        this.classList.add(editorMarkup.connected);
        if (ContentBlockUtil.isInEditor(this)) {
          this.classList.add(editorMarkup.nonEditable);
          this.setAttribute('contenteditable', 'false');
        }
        this.isInitRendered = true;
      }

      attributeChangedCallback() {
        // The browser reports attributes from the markup before the element is connected. The flag
        // holds those calls back, so the first rendering comes from `connectedCallback`.
        if (this.isInitRendered) this.renderAnimation();
      }

      disconnectedCallback() {
        this.destroyAnimation();
      }

      renderAnimation() {
        // The style is matched as text: the inline style of a surrounding `div` must contain
        // `display: none` with the space.
        const isPreview = this.closest('.news-feed-list, div[style*="display: none"]');
        if (isPreview || !ContentBlockUtil.shouldRender(this)) this.unmount();
        else if (ContentBlockUtil.isInEditor(this)) this.renderContentInEditor();
        else if (!prefersReducedMotion()) this.#play();
      }

      renderContentInEditor() {
        // The import settles after `connectedCallback` has set the flag. If `unmount` clears it in
        // the meantime, the late placeholder is dropped.
        import('./renderAnimationPlaceholder').then(
          ({ renderAnimationPlaceholder }) => this.isInitRendered && renderAnimationPlaceholder(this),
          reportLoadFailure,
        );
      }

      #play() {
        this.destroyAnimation();
        // An aborted signal stays aborted, so every run needs a new controller.
        this.#playing = new AbortController();
        const { signal } = this.#playing;
        const timer = setTimeout(() => {
          import('./playAnimation')
            .then(({ playAnimation }) => playAnimation(this.type, signal))
            // Only decoration, so the error is not shown to the user.
            .catch(error => logger.info('An animation could not be played.', error));
        }, DELAY);
        // This matters only during the delay. Once the timer has fired, `playAnimation` watches
        // the same signal.
        signal.addEventListener('abort', () => clearTimeout(timer));
      }

      destroyAnimation() {
        this.#playing?.abort();
      }

      unmount() {
        this.destroyAnimation();
        removeBlockMarkers(this);
        this.textContent = '';
        // During the first rendering `connectedCallback` sets the flag again right afterwards.
        // After a later call it stays false, and attribute changes are ignored until the element
        // is connected again.
        this.isInitRendered = false;
      }
    },
};
