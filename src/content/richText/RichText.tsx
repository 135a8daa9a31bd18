/**
 * Renders the stored text of a post or page, including its widgets, pictures, videos, galleries, files and links. The
 * markup is inserted by hand instead of being rendered by React, because it can contain component roots of its own.
 */

import { Component, createRef, type SyntheticEvent } from 'react';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { logger } from '~/foundation/app/logger';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import { unmount } from '~/foundation/state/dom/mount';
import { warnExternalLink } from '~/foundation/state/links/handleLinkClick';
import { postReferrerMgr } from '~/foundation/state/links/postReferrer';
import { replaceAudioAttachments } from '~/ui/media/audio/replaceAudioAttachments';
import { attachPdfPreviews } from '~/ui/media/pdf/attachPdfPreviews';
import type VideoElementHandler from '~/ui/media/video/VideoElementHandler';
import { classNames } from '~/ui/util/classNames';
import { diffArrays } from '~/ui/util/common';
import textUtil from '~/ui/util/text';
import { wrapTables } from '~/ui/util/text/urls';
import uiUtil from '~/ui/util/ui';
import { optimizeImagesIn } from '~/ui/util/ui/images/optimize';
import {
  showWritten,
  type Written,
  writtenArticle,
  writtenPage,
  writtenUpdate,
} from '~/ui/written/writtenContent';
import { followAppLink } from '../appLinks';
import { WidgetMgr } from '../widgets/WidgetMgr';
import { prepareSlideshowGalleries, prepareThumbnailGalleries } from './galleries';
import './richText.css';

export interface RichTextProps {
  content?: string;
  /** The post's content type. The pictures of updates are prepared differently. */
  contentType?: string;
  /** The text's language, if it is not that of the interface. */
  lang?: string;
  /** Additional classes for the section. */
  classes?: string[];
  /** Only content pages may run external scripts in widgets. */
  isContentPage?: boolean;
  /** For teasers: skips widgets, galleries, videos and players. */
  skipPostprocessing?: boolean;
  /** Galleries start collapsed unless this is false. */
  collapseGalleries?: boolean;
  /** Called each time the content has been rendered completely. */
  onAfterRender?: () => void;
}

const VIDEO = 'div.video:not(.replaced):not(.item)';

function cancelEvent(event: Event): false {
  event.preventDefault();
  event.stopPropagation();
  return false;
}

export class RichText extends Component<RichTextProps> {
  private readonly section = createRef<HTMLElement>();
  private html?: Written;
  private groupIDsKey = '';
  private widgetMgr?: WidgetMgr;
  private videoHandler?: VideoElementHandler;
  private galleries: HTMLElement[] = [];

  /** Opens a link. Returns false if the click was handled, or if the text is not responsible for it. */
  static openLink(link: HTMLAnchorElement, event: Event): boolean {
    if (link.closest('.content-widget-wrapper') && !link.closest('.news-feed-wrapper')) return false;
    const path = uiUtil.parseInternalLink(link);
    if (path) {
      cancelEvent(event);
      postReferrerMgr.derivePostReferrerFromEvent(event);
      followAppLink(path);
      return false;
    }
    if (warnExternalLink(link)) return cancelEvent(event);
    return uiUtil.openLink({ useDefault: we.native !== 'ios' }, event);
  }

  /** Whether widgets are missing because their code did not arrive. */
  get isIncomplete() {
    return !!this.widgetMgr?.loadFailure;
  }

  refreshWidgets() {
    if (this.isIncomplete) this.show();
    else this.widgetMgr?.refreshWidgets();
  }

  override shouldComponentUpdate({ content, contentType, classes = [] }: RichTextProps) {
    return (
      content !== this.props.content ||
      contentType !== this.props.contentType ||
      diffArrays(classes, this.props.classes ?? []).length > 0 ||
      this.groupIDsKey !== we.authMgr.getGroupIDsKey()
    );
  }

  override componentDidMount() {
    queueMicrotask(this.show);
  }

  override componentDidUpdate() {
    queueMicrotask(this.show);
  }

  override componentWillUnmount() {
    queueMicrotask(this.resetAfterRenderHandlers);
  }

  private readonly show = () => {
    this.resetAfterRenderHandlers();
    if (this.section.current && this.html) showWritten(this.section.current, this.html);
    void this.afterRender();
  };

  prepareContent(): Written | undefined {
    const { content, contentType, isContentPage } = this.props;
    const writePage = isContentPage ? writtenPage : writtenArticle;
    const write = contentType === 'updates' ? writtenUpdate : writePage;
    const written = write(textUtil.cleanString(content), block => {
      optimizeImagesIn(block, contentType);
      wrapTables(block);
    });
    return written.trim() ? written : undefined;
  }

  async afterRender() {
    if (App.isMobile && App.isIOS)
      requestAnimationFrame(() => uiUtil.preventSnapSwipeOnTable(this.section.current));
    const section = this.section.current;
    if (!section) return;
    const { isContentPage, skipPostprocessing, collapseGalleries, onAfterRender } = this.props;

    if (!skipPostprocessing) {
      prepareSlideshowGalleries(section);
      const widgetMgr = new WidgetMgr(Date.now(), false, isContentPage);
      this.widgetMgr = widgetMgr;
      await widgetMgr.render(section);
      // The content has been replaced or removed.
      if (widgetMgr !== this.widgetMgr) return;
      if (this.isIncomplete) window.addEventListener('online', this.show);
    }
    uiUtil.loadImages(section);
    if (!skipPostprocessing) {
      this.prepareVideos(section).catch(reportLoadFailure);
      this.galleries = prepareThumbnailGalleries(section, collapseGalleries !== false);
      this.prepareAttachments(section);
    }
    this.prepareLinks(section);
    this.prepareTables(section);
    Accessibility.restoreFocusElement(section);
    onAfterRender?.();
  }

  /** Loads the player's code only if the text may contain a video. */
  private async prepareVideos(section: HTMLElement) {
    const { widgetMgr } = this;
    if (!section.querySelector('.video, .content-widget')) return;
    try {
      const { default: VideoElementHandler } = await import('~/ui/media/video/VideoElementHandler');
      if (widgetMgr === this.widgetMgr) this.videoHandler = new VideoElementHandler(section, VIDEO);
    } catch (error) {
      retryWhileShown(section, () => {
        if (widgetMgr !== this.widgetMgr) return;
        this.prepareVideos(section).catch(next =>
          logger.warn('The videos of a text cannot be played.', next),
        );
      });
      throw error;
    }
  }

  private prepareAttachments(section: HTMLElement) {
    const hasPdfViewer = we.authMgr.hasFlag(FeatureFlag.PREVIEW_PDF_VIEWER) && !App.isMobile && !App.isNative;
    const attachments = section.querySelectorAll('.attachment');
    if (hasPdfViewer) attachPdfPreviews(attachments).catch(reportLoadFailure);
    if (we.authMgr.hasFlag(FeatureFlag.PREVIEW_AUDIO_VIEWER))
      replaceAudioAttachments(attachments).catch(reportLoadFailure);
  }

  private prepareLinks(section: HTMLElement) {
    for (const link of section.querySelectorAll('a')) {
      uiUtil.sanitizeLinkElAttributes(link);
      const [, ending] = /\.(\w{2,4})$/.exec(link.pathname) ?? [];
      if (ending && link.matches('.attachment')) link.dataset.kind = ending;
    }
  }

  /** A focusable element can be scrolled with the keyboard. */
  private prepareTables(section: HTMLElement) {
    for (const table of section.querySelectorAll<HTMLElement>('.table-wrap'))
      if (table.scrollWidth > table.clientWidth) table.tabIndex = 0;
  }

  private readonly resetAfterRenderHandlers = () => {
    window.removeEventListener('online', this.show);
    this.videoHandler?.dispose();
    this.videoHandler = undefined;
    this.widgetMgr?.dispose();
    this.widgetMgr = undefined;
    this.unmountGalleries();
  };

  private unmountGalleries() {
    this.galleries.forEach(unmount);
    this.galleries = [];
  }

  private readonly onAction = ({ nativeEvent: event }: SyntheticEvent) => {
    if (!Accessibility.isTriggerEvent(event) || Accessibility.cancelEventIfPrevented(event)) return;
    const link = (event.target as Element).closest('a');
    if (link && !event.defaultPrevented) RichText.openLink(link, event);
  };

  override render() {
    this.html = this.prepareContent();
    this.groupIDsKey = we.authMgr.getGroupIDsKey();
    if (!this.html) return null;
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: the links inside are the controls.
      <section
        key={this.groupIDsKey}
        ref={this.section}
        lang={this.props.lang}
        className={classNames('rich-text written', ...(this.props.classes ?? []))}
        onClick={this.onAction}
        onKeyDown={this.onAction}
      />
    );
  }
}
