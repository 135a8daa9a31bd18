/** Shown if a page could not be loaded. `onReloadClick` is also called when it may succeed. */
import { App } from '~/foundation/app/App';
import { useRetry } from '../../util/useRetry';
import { PublicLoginButton } from './PublicLoginButton';
import './pageContent.css';

/**
 * Shows an error message with a way out: a login button in the public area, otherwise a reload
 * button if there is a function to call. Without an `errorMessage` a general text is used.
 */
interface NotFoundDetailProps {
  errorMessage?: string;
  onReloadClick?: () => unknown;
}

export function NotFoundDetail({ errorMessage, onReloadClick }: NotFoundDetailProps) {
  const { get } = we.i18n;
  // Hooks must run on every render, so the missing function is expressed by the first argument
  // instead of a condition around the call.
  useRetry(!!onReloadClick, () => onReloadClick?.());
  return (
    <div className="blank-slate">
      <p>{errorMessage ?? get('feed.error')}</p>
      {App.isPublic ? (
        <>
          <p>{get('feed.error.public')}</p>
          <PublicLoginButton text={get('feed.public.login.button')} />
        </>
      ) : (
        onReloadClick && (
          <button type="button" className="default" onClick={() => void onReloadClick()}>
            {get('feed.error.reload')}
          </button>
        )
      )}
    </div>
  );
}
