/** The view of the plugin block: loads the installation, shows its front end in a frame and handles its messages. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import type { Installation } from '~/foundation/server/records';
import { isGone } from '~/foundation/server/rest/errorRecord';
import { isRequestError } from '~/foundation/server/rest/errors';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { getFailureText } from '~/ui/util/getFailureText';
import { toPlainText } from '~/ui/util/text/plainText';
import { sanitizeURL } from '~/ui/util/ui/links';
import { useRetry } from '~/ui/util/useRetry';
import { PluginCommunicationMgr } from '../../plugins/messages/PluginCommunicationMgr';
import pluginUtil from '../../plugins/util';
import { ContentFrame, toFrameHeight } from '../ContentFrame';
import { DEFAULT_PLUGIN_HEIGHT, type PluginProps } from './pluginProps';

type Props = PluginProps & { isEditor?: boolean };

/**
 * One client serves all plugin frames on the page.
 */
const installationsApi = new InstallationsApi();

/** `key` creates a new frame for each installation, because sandbox permissions are only ever added. */
export const PluginFrame = ({ installationId, ...props }: Props) =>
  installationId ? (
    <InstallationFrame key={installationId} installationId={installationId} {...props} />
  ) : (
    <ErrorText>{we.i18n.get('widgets.plugin.error.installation-id.missing')}</ErrorText>
  );

/**
 * A function, so that the text is looked up when it is shown and not while the module loads.
 */
const getUnavailableText = () => we.i18n.get('widgets.plugin.error.installation-id.id-unavailable');

/**
 * The frame is rendered at once without a `src`, because the loading effect needs the element to
 * set its sandbox. The answer then sets `source`, which gives the frame its address and title. An
 * error replaces the frame with a text until a retry clears it.
 */
function InstallationFrame({ installationId, isEditor, ...props }: Props & { installationId: string }) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [source, setSource] = useState<{ url: string; title?: string }>();
  const [error, setError] = useState<string>();
  const [canRetry, setCanRetry] = useState(false);
  // Counts retries only to change the loading effect's dependencies, which makes it run again.
  const [attempt, setAttempt] = useState(0);
  // Clearing the error brings the frame back into the page, so that `frame.current` is set again
  // when the new answer arrives. With the error still set, `show` would find no frame and report
  // the plugin as unavailable.
  useRetry(canRetry, () => {
    setError(undefined);
    setAttempt(count => count + 1);
  });

  // The manager gets a function and not the element, because an error removes the frame and a
  // retry creates a new one. The effect runs once per mounted component, and the cleanup ends the
  // manager with it.
  useEffect(() => {
    const communication = new PluginCommunicationMgr(false, () => frame.current);
    communication.start();
    return () => communication.dispose();
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    // Each attempt has its own controller, since an aborted one cannot be used again.
    const request = new AbortController();
    const show = (installation: Installation) => {
      const url = sanitizeURL(we.api.getPluginLink(installation, 'frontend'));
      if (!url || !frame.current) return setError(getUnavailableText());
      // The sandbox must be set before the `src`: browsers apply a change of its permissions only
      // to the next navigation, so a page already loading would run with the old ones.
      pluginUtil.setSandboxParams(pluginUtil.getSandboxParams(installation.pluginID), frame.current);
      setSource({ url, title: toPlainText(we.i18n.getContent(installation.config?.localization)?.title) });
    };
    installationsApi
      .getById(installationId, request.signal)
      .then(installation => {
        setCanRetry(false);
        show(installation);
      })
      .catch((failure: Error) => {
        // Failed requests are retried, except when the installation is gone. Any other error,
        // including one thrown in `show`, is final and gives the general text, because another
        // attempt would not help.
        const isTemporary = isRequestError(failure) && !isGone(failure);
        setCanRetry(isTemporary);
        setError(isTemporary ? getFailureText(failure) : getUnavailableText());
      });
    // Cancels the request when the component unmounts or the next attempt starts.
    return () => request.abort();
  }, [installationId, attempt]);

  if (error) return <ErrorText>{error}</ErrorText>;
  // Heights fall back in steps: mobile height, then height, then the default. With `height` 300
  // and no `height-mobile`, the frame is 300 high on mobile too.
  const height = toFrameHeight(props.height, DEFAULT_PLUGIN_HEIGHT);
  return (
    <ContentFrame
      ref={frame}
      src={source?.url}
      title={source?.title || we.i18n.get('editor.toolbar.widgets.plugin')}
      height={App.isMobile ? toFrameHeight(props.heightMobile, height) : height}
      isInteractive={!isEditor && !props.disableInteraction}
      isScrollable={!props.disableScrolling}
    />
  );
}

const ErrorText = styled.div`
  padding: 16px;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-field);
  color: var(--text-secondary);
  font: var(--font-text);
`;
