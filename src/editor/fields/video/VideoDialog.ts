/** The dialog to add or edit a video, by uploading a file or entering a URL. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { GrowlType } from '~/foundation/app/growlStore';
import type { ApiCall } from '~/foundation/server/api';
import type { OEmbed } from '~/foundation/server/records';
import { MediaApi } from '~/foundation/server/rest/MediaApi';
import { confirmChangeDiscard } from '~/navigation/router/confirmChangeDiscard';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon } from '~/ui/util/elements';
import { setBtnLoading } from '~/ui/util/ui/feedback';
import { imgIsTransformable } from '~/ui/util/ui/images';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { watchUnsavedInput } from '~/ui/widgets/dialog/unsavedInput';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import type { EditorVideoValue } from '../../FormContents';
import { applyEmbed, type EmbeddedVideo } from './embed';
import { UploadSettings } from './UploadSettings';
import { UrlSettings } from './UrlSettings';
import type { VideoSettings, VideoSettingsHost } from './videoSettings';
import './videoDialog.css';

export type { EmbeddedVideo } from './embed';

interface VideoDialogOptions<Selection> {
  /** After the embed lookup, `video.html` contains the block for the rich-text editor. */
  onDoneCallback: (video: EmbeddedVideo, selection?: Selection) => void;
  onAbortCallback?: () => void;
  /** The video to edit. */
  data?: EditorVideoValue | null;
  /** Resolves the video with the backend's embed lookup. */
  useIframely?: boolean;
  /** Passed on to `onDoneCallback`. */
  selection?: Selection;
}

/** In ms. The tap that opened the dialog can also hit its Cancel button. */
const GHOST_TAP_TIME = 300;

export class VideoDialog<Selection = unknown> {
  readonly container = domUtil.createEl('div', 'video-dialog-main');
  readonly dialog: Dialog;
  readonly saveBtn: HTMLElement | null;
  data?: EmbeddedVideo | null;
  movingImageUploadEnabled = false;
  private settings?: VideoSettings;
  private lookup: ApiCall<OEmbed> | null = null;
  private isClosed = false;
  private isChanged = false;
  private readonly openedAt = Date.now();
  private readonly unwatch = watchUnsavedInput(() => this.isChanged);

  static isInternalVideo(video?: Pick<EditorVideoValue, 'url'> | null): boolean {
    return imgIsTransformable(video?.url);
  }

  constructor(private readonly options: VideoDialogOptions<Selection>) {
    if (!options.onDoneCallback) throw new Error('No success callback provided.');
    this.data = options.data;
    this.dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'video-dialog',
        headline: we.i18n.get('VideoDialog.add'),
        content: this.container,
        cancelButtonText: we.i18n.get('VideoDialog.cancel'),
        okButtonText: we.i18n.get('VideoDialog.ok'),
        nativeUI: false,
        autoHide: false,
        preventFocus: true,
        // Hiding the dialog directly counts as cancelling it.
        onHide: () => this.cancel(),
      },
      // A failed lookup shows an error, and the dialog stays open.
      () => this.onDone().catch(() => undefined),
      event => {
        if (App.isMobile && Date.now() - this.openedAt < GHOST_TAP_TIME) return;
        // Escape and Back, which pass no event, may be accidental. A navigation passes one.
        if (event || !this.isChanged) return this.cancel();
        // Otherwise the response would insert the video while the question is open.
        this.abortLookup();
        setBtnLoading(this.saveBtn, false);
        confirmChangeDiscard(() => this.cancel());
      },
    );
    this.saveBtn = this.dialog.widget.querySelector('.ok-button');
    this.saveBtn?.toggleAttribute('disabled', !this.data?.url);
    // Focusing an input would open the on-screen keyboard, but the Tab key must stay inside the dialog.
    this.dialog.trapFocus();
    this.dialog._inner.focus({ preventScroll: true });

    if (!this.data) this.showChooser();
    else if (VideoDialog.isInternalVideo(this.data)) void this.showUploadSettings();
    else this.showUrlSettings();
  }

  serializeData(): EditorVideoValue {
    const thumbnail = this.getThumbnail();
    return { ...this.getVideoData(), ...(thumbnail && { thumbnail }) };
  }

  getVideoData(): EditorVideoValue {
    return this.settings?.getVideoData() ?? { url: '', ...this.data };
  }

  getThumbnail() {
    return this.settings?.getThumbnail();
  }

  onHide() {
    this.settings?.dispose();
  }

  onDone(): Promise<EmbeddedVideo> {
    const data = this.serializeData();
    this.data = data;
    return new Promise((resolve, reject) => {
      if (this.options.useIframely === true) this.handleIframely(resolve, reject);
      else resolve(this.complete(data));
    });
  }

  handleIframely(resolve: (video: EmbeddedVideo) => void, reject: () => void) {
    const { data } = this;
    if (!data) return reject();
    setBtnLoading(this.saveBtn, true, we.i18n.get('VideoDialog.ok'), true);
    const lookup = we.api.call<OEmbed>(
      'iframely',
      { url: data.url, nowrap: 'on', callback: '' },
      { type: 'GET', contentType: 'application/json; charset=UTF-8' },
      false,
    );
    this.lookup = lookup;
    const finish = (response?: OEmbed) => {
      if (this.lookup !== lookup) return reject();
      this.lookup = null;
      setBtnLoading(this.saveBtn, false);
      const video = response && applyEmbed(data, response);
      if (video) return resolve(this.complete(video));
      new Growl(we.i18n.get('VideoDialog.error.failedtoload'), { type: GrowlType.Error });
      reject();
    };
    lookup.done(finish).fail(() => finish());
  }

  /** Closes the dialog without calling a callback. */
  hide() {
    if (this.isClosed) return;
    this.isClosed = true;
    this.unwatch();
    this.abortLookup();
    this.onHide();
    this.dialog.hide();
  }

  private complete(video: EmbeddedVideo): EmbeddedVideo {
    this.data = video;
    // Close first, because the page behind an open dialog cannot get focus or selection.
    this.hide();
    this.options.onDoneCallback(video, this.options.selection);
    return video;
  }

  private cancel() {
    if (this.isClosed) return;
    this.hide();
    this.options.onAbortCallback?.();
  }

  private abortLookup() {
    const { lookup } = this;
    this.lookup = null;
    we.api.abortCall(lookup);
  }

  private getHost(): VideoSettingsHost {
    return {
      container: this.container,
      data: this.data,
      onChange: canSave => {
        // The first call comes from the constructor of the settings.
        this.isChanged = !!this.settings;
        this.abortLookup();
        setBtnLoading(this.saveBtn, false);
        this.saveBtn?.toggleAttribute('disabled', !canSave);
      },
    };
  }

  private showChooser() {
    const addChoice = (className: string, glyph: string, label: string, onClick: () => void) => {
      const button = domUtil.createEl('button', `${className} light no-styles`, null, { type: 'button' });
      button.append(createIcon(glyph), label);
      button.addEventListener('click', () => {
        this.dialog._inner.focus({ preventScroll: true });
        onClick();
      });
      this.container.append(button);
    };
    addChoice('choose-external', IconChar.attachment, we.i18n.get('VideoDialog.chooser.external'), () =>
      this.showUrlSettings().input.focus(),
    );
    addChoice('choose-upload', IconChar.upload, we.i18n.get('VideoDialog.chooser.internal'), () =>
      this.showUploadSettings(),
    );
  }

  private showUrlSettings(): UrlSettings {
    this.container.replaceChildren();
    const settings = new UrlSettings(this.getHost());
    this.settings = settings;
    return settings;
  }

  private async showUploadSettings() {
    const loading = domUtil.createEl('div', 'video-dialog-loading');
    new Spinner({ parent: loading });
    this.container.replaceChildren(loading);
    this.movingImageUploadEnabled = await MediaApi.getInstance()
      .isMovingImageUploadEnabled()
      .catch(() => false);
    if (this.isClosed) return;
    loading.remove();
    this.settings = new UploadSettings(this.getHost(), this.movingImageUploadEnabled);
  }
}
