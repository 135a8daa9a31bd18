/** The link below a post or page that toggles between the translation and the original. */
import { type SyntheticEvent, useState } from 'react';
import { styled } from 'styled-components';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { Localized } from '~/foundation/server/records';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import uiUtil from '~/ui/util/ui';
import { Loader } from '~/ui/widgets/spinner/Loader';

/**
 * Renders a button if the record's links offer a translation or the original; a click performs
 * that action and hands the reply to the parent. The component keeps only the busy state: the
 * parent has to pass the reply back as `data`, whose links then decide the next direction.
 */
interface Translatable {
  contents?: Localized<{ translated?: boolean }>;
  links?: object;
}

/**
 * The component renders nothing when this is false.
 */
export const hasTranslationAction = (entity: Translatable): boolean =>
  linksStore.hasAction(entity, 'translate') || linksStore.hasAction(entity, 'original');

interface ContentTranslationToggleProps<T> {
  data: T;
  /** Called with the record in the other language. */
  onRefresh: (entity: T) => void;
}

/** Marks the languages that were added by the translation, so that they are not treated as original texts. */
function markTranslations<T extends Translatable>(entity: T, written: string[]): T {
  // `written` holds the locales from before the action: with `en_US` in it, a reply with `en_US`
  // and `de_DE` gets the mark on `de_DE` only.
  const contents = Object.entries(entity.contents ?? {}).map(([locale, content]) => [
    locale,
    written.includes(locale) ? content : { ...content, translated: true },
  ]);
  return { ...entity, contents: Object.fromEntries(contents) };
}

export function ContentTranslationToggle<T extends Translatable>({
  data,
  onRefresh,
}: ContentTranslationToggleProps<T>) {
  // Has to stay above the early return, since React needs the same hooks in each rendering.
  const [isBusy, setIsBusy] = useState(false);
  if (!hasTranslationAction(data)) return null;
  // `original` wins if both links are present.
  const action = linksStore.hasAction(data, 'original') ? 'original' : 'translate';

  const toggle = (event: SyntheticEvent) => {
    // The button is not disabled while busy, so repeated clicks have to be dropped here.
    if (isBusy || !Accessibility.isTriggerEvent(event)) return;
    setIsBusy(true);
    // `data` is still the record from before the action, which the marking relies on. An error
    // thrown by `onRefresh` also ends in the `catch`, and the button becomes usable again either
    // way.
    linksStore
      .performActionPromise<T>(data, action)
      .then(reply => onRefresh(markTranslations(reply, Object.keys(data.contents ?? {}))))
      .catch(uiUtil.defaultOnError)
      .finally(() => setIsBusy(false));
  };

  return (
    <ToggleStyled className="translation-toggle">
      <button type="button" className="clickable link-style" aria-busy={isBusy} onClick={toggle}>
        {isBusy ? (
          <Loader asRelative spinOptions={{ radius: 2, length: 3, lines: 9 }} />
        ) : (
          <Icon char={IconChar.world} />
        )}
        {we.i18n.get(`ContentTranslationToggle.${action === 'original' ? 'show-original' : 'translate'}`)}
      </button>
    </ToggleStyled>
  );
}

const ToggleStyled = styled.div`
  margin-top: 24px;
  border-top: 1px solid var(--hairline);

  button {
    display: inline-flex;
    gap: 8px;
    align-items: center;
    min-height: 40px;
    margin-top: 8px;
    font: var(--font-text);
  }

  .we-icon {
    font-size: 18px;
  }

  .loader {
    width: 18px;
    padding: 0;
  }
`;
