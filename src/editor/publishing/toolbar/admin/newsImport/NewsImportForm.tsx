/** The URL field of the import dialog, with a preview of the page found at that URL. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { get } from '~/foundation/server/api/request';
import type { PageEmbed } from '~/foundation/server/records';
import { ThemeColors } from '~/ui/theme/palette';
import { isURL } from '~/ui/util/text/urls';
import '~/ui/widgets/inputs/inputGroup.css';
import { EmbedPreview } from './EmbedPreview';

interface NewsImportFormProps {
  /**
   * Pass a stable function. It is a dependency of the lookup effect, so a new identity would
   * request the same URL again.
   */
  onUpdate: (embed: PageEmbed | null) => void;
  recalcPosition: () => void;
  enableSubmit: (isEnabled: boolean) => void;
  noDebounce?: boolean;
}

/**
 * In milliseconds.
 */
const DEBOUNCE = 350;

const resolvePage = (url: string) => get<PageEmbed>('embed', { url });

export function NewsImportForm({ onUpdate, recalcPosition, enableSubmit, noDebounce }: NewsImportFormProps) {
  const [url, setUrl] = useState('');
  // Page and failure share one state, so setting either one clears the other.
  const [{ embed, hasFailed }, setResult] = useState<{ embed?: PageEmbed; hasFailed?: boolean }>({});
  // Time of the last lookup attempt for a valid URL. It is a ref because changing it must not
  // render the form again.
  const lastTyped = useRef(0);

  useEffect(() => {
    // Text that is not a URL clears the preview and the error without a request. The effect below
    // then disables the submit button.
    if (!isURL(url)) return setResult({});
    // Each run of the effect has its own flag, so a slow answer for an earlier URL cannot replace
    // the result for the current one.
    let isStale = false;
    const resolve = () =>
      resolvePage(url.trim())
        .done(found => {
          if (isStale) return;
          // The dialog receives the page before the state change that leads to the button being
          // enabled, so a submit finds the data in place.
          onUpdate(found);
          setResult({ embed: found });
        })
        .fail(() => isStale || setResult({ hasFailed: true }));
    // The first input, such as a pasted URL, is resolved immediately; further typing is debounced.
    const isBurst = !noDebounce && Date.now() - lastTyped.current < DEBOUNCE;
    // Must come after the burst check, which compares with the previous time.
    lastTyped.current = Date.now();
    // Example: a URL pasted at 0 ms is looked up at once. A change at 200 ms is a burst and waits
    // until 550 ms. Another change at 500 ms cancels that timer and waits until 850 ms.
    const timer = setTimeout(resolve, isBurst ? DEBOUNCE : 0);
    return () => {
      isStale = true;
      clearTimeout(timer);
    };
  }, [url, noDebounce, onUpdate]);

  // Runs after the preview has been rendered or removed, as this changes the dialog's height. It
  // also runs on mount, when the button stays disabled.
  useEffect(() => {
    recalcPosition();
    enableSubmit(!!embed);
  }, [embed, recalcPosition, enableSubmit]);

  return (
    <>
      <ImportDescription className="description">
        {we.i18n.get('NewsImport.dialog.description')}
      </ImportDescription>
      <ImportForm className="news-import" onSubmit={event => event.preventDefault()}>
        <div className="input-group">
          <input
            type="url"
            value={url}
            placeholder={we.i18n.get('NewsImport.dialog.placeholder')}
            aria-label={we.i18n.get('NewsImport.dialog.label')}
            onChange={({ target }) => setUrl(target.value)}
          />
        </div>
        {hasFailed && <ErrorLine role="alert">{we.i18n.get('NewsImport.error.invalid-url')}</ErrorLine>}
        {embed && <EmbedPreview embed={embed} />}
      </ImportForm>
    </>
  );
}

const ImportDescription = styled.p`
  color: ${ThemeColors.textSecondary};
`;

const ImportForm = styled.form`
  margin-top: 12px;
`;

const ErrorLine = styled.div`
  margin-top: 8px;
  color: ${ThemeColors.red};
  font-size: 13px;
`;
