/** A video in content: the app's player for readers, a still picture in the editor, whose video plugin edits it. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { IconChar } from '~/ui/icons/IconChar';
import { VideoView } from '~/ui/media/video/VideoView';
import { createIcon } from '~/ui/util/elements';
import { sanitizeURL } from '~/ui/util/ui/links';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { createWidgetElement } from '../widgetMarkup';

const NAME = 'trovane.content.video.VideoBlock';

export interface VideoBlockValues extends WidgetValues {
  url?: string;
  thumbnailUrl?: string;
}

/** Uses inline styles, because the editor's frame does not have the app's style sheets. */
function renderStill(thumbnailUrl?: string): HTMLElement {
  // The relative position makes the box the reference for the play icon, which is laid over its
  // whole area.
  const box = domUtil.createEl('div', null, null, { style: 'position: relative;' });
  // Without a thumbnail a grey area of fixed height keeps the video visible and selectable in the
  // editor.
  if (thumbnailUrl)
    domUtil.createEl('img', null, null, { src: thumbnailUrl, alt: '', style: 'width: 100%;' }, box);
  else domUtil.createEl('div', null, null, { style: 'height: 200px; background: #d9d9d9;' }, box);
  const play = box.appendChild(createIcon(IconChar.play));
  // The gradient draws a dark disc behind the icon: it is 60% black up to a radius of 33px and
  // fully transparent from 34px, which leaves a soft edge of one pixel.
  play.style.cssText =
    'position: absolute; inset: 0; display: grid; place-content: center; color: #fff; font-size: 44px; ' +
    'background: radial-gradient(circle, rgb(0 0 0 / 60%) 33px, transparent 34px);';
  return box;
}

export class VideoBlock extends BaseWidget<VideoBlockValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'video-wrapper';
  protected override readonly hasOverlayMenu = false;

  protected _initUI() {
    const element = domUtil.createEl('div', 'video-block');
    // Sanitizing affects what is shown. getValues reads the raw settings, so saving does not
    // rewrite the stored addresses.
    const thumbnailUrl = sanitizeURL(this.getSetting('thumbnail-url'));
    // The editor gets plain elements; the player is mounted for readers alone.
    if (this.config.isEditor) element.append(renderStill(thumbnailUrl));
    else
      mount(
        element,
        <BaseProviders>
          <VideoView url={sanitizeURL(this.getSetting('url'))} thumbnailUrl={thumbnailUrl} />
        </BaseProviders>,
      );
    return element;
  }

  /** Title, card and visibility are kept in the attributes. */
  protected override getValues(): VideoBlockValues {
    // Replaces the common values with the two addresses and the stored attributes, which getCode
    // passes on unchanged.
    const { attributes } = this.config;
    return { url: this.getSetting('url'), thumbnailUrl: this.getSetting('thumbnail-url'), attributes };
  }

  getCode({ url, thumbnailUrl, attributes }: VideoBlockValues) {
    // The addresses come after the stored attributes and so override them, and an undefined
    // address removes the old one. No content is passed, so the stored element is empty.
    return createWidgetElement(NAME, {
      ...attributes,
      'data-widget-type': 'VideoBlock',
      'data-widget-conf-url': url,
      'data-widget-conf-thumbnail-url': thumbnailUrl,
    }).outerHTML;
  }

  /**
   * Does nothing, because the editor's video plugin takes the place of a settings dialog.
   */
  override async renderDialog() {}

  dispose() {
    // Ends the player that _initUI mounted for readers. In the editor nothing was mounted.
    safeUnmount(this.widget);
  }
}

zura.setModule(NAME, VideoBlock);
