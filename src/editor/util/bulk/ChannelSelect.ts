/**
 * The select for the channel to which posts are copied or moved. Lists channels of the same type that the user
 * administers.
 */
import { domUtil } from '~/foundation/app/domUtil';
import type { Installation } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { defaultOnError } from '~/ui/util/ui/feedback';
import '~/ui/widgets/inputs/inputGroup.css';
import type { BulkChannel } from './BulkPost';

/**
 * Starts as an empty select that can be inserted at once, while `load` adds the options later.
 * Call `load` only once per instance, because it appends options without removing earlier ones.
 */
export class ChannelSelect {
  readonly element = domUtil.createEl('div', 'input-group select select-channel');
  private readonly select: HTMLSelectElement;
  private channels: Installation[] = [];

  constructor(label: string) {
    this.select = domUtil.createEl('select', null, null, { 'aria-label': label }, this.element);
  }

  /**
   * An empty string until `load` has added options.
   */
  get value() {
    return this.select.value;
  }

  /**
   * Knows only the channels that `load` has kept, so it returns false for any other ID and before
   * loading.
   */
  isPublic = (id: string) => !!this.channels.find(channel => channel.id === id)?.visibleInPublicArea;

  /** Resolves to whether there are channels to choose from. */
  async load(current: BulkChannel, listsCurrent: boolean): Promise<boolean> {
    try {
      // If there is no `spaceMgr` or no data, the list is empty and the select ends up in the same
      // disabled state as without matching channels.
      const installations = (await trovane.spaceMgr?.getInstallations('news'))?.data ?? [];
      // Channels without `config` are dropped because the option titles are read from it.
      // `listsCurrent` decides whether the posts' own channel may be a target.
      this.channels = installations.filter(
        ({ id, config, contentType }) =>
          config && contentType === current.contentType && (listsCurrent || id !== current.id),
      );
    } catch (error) {
      // The error is reported but not passed on. `channels` stays empty, so the code below shows
      // the message and returns false.
      defaultOnError(error as Parameters<typeof defaultOnError>[0]);
    }
    for (const { id, config } of this.channels) {
      const title = toPlainText(we.i18n.getContent(config.localization)?.title);
      // Preselects the current channel if it is listed. Otherwise the browser selects the first
      // option.
      this.select.append(new Option(title, id, false, id === current.id));
    }
    if (this.channels.length) return true;

    // The message is itself an option, so it appears where the channel title would be. Disabling
    // the select keeps it from being operated.
    this.select.append(createTextEl('option', '', we.i18n.get('editor.toolbar.post.channel.error')));
    this.select.disabled = true;
    this.element.classList.replace('select', 'disabled');
    return false;
  }
}
