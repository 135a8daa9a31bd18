/** Explains that chat is switched off, with a link to the setting that switches it on. */
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { IconChar } from '~/ui/icons/IconChar';
import { Button } from '~/ui/widgets/controls/Button';

/**
 * The message is centred in a narrow column, and its button only navigates to the account
 * settings; it does not change the setting itself. Except on mobile, the outer element gets the
 * `scroller` class. The styled components are constants declared further down, which works because
 * they are read only when the component renders, after the whole module has run.
 */
export const ChatOptOut = () => (
  <div className={App.isMobile ? undefined : 'scroller'}>
    <ChatOptOutStyled>
      <ChatOptOutIconContainerStyled>
        <ChatOptOutIconStyled className="we-icon" data-testid="chat-deactivated-icon" aria-hidden>
          {IconChar.chatOptOut}
        </ChatOptOutIconStyled>
      </ChatOptOutIconContainerStyled>
      <h2>{we.i18n.get('chat.deactivated.title')}</h2>
      <p>{we.i18n.get('chat.deactivated.description')}</p>
      <GoToSettingsButtonStyled
        text={we.i18n.get('chat.deactivated.go-to-settings')}
        onClick={() => NavigationMgr.goTo('/settings/account')}
      />
    </ChatOptOutStyled>
  </div>
);

const ChatOptOutStyled = styled.div`
  display: grid;
  justify-items: center;
  gap: 8px;
  max-width: 420px;
  margin: 0 auto;
  padding: 48px 24px;
  text-align: center;

  h2 {
    font: var(--font-first-card-title);
  }

  p {
    color: var(--text-secondary);
  }
`;

/**
 * Equal width and height with a radius of 50% make a circle; changing one side alone gives an
 * ellipse.
 */
const ChatOptOutIconContainerStyled = styled.div`
  display: grid;
  place-content: center;
  width: 200px;
  height: 200px;
  margin-bottom: 16px;
  border-radius: 50%;
  background: var(--hairline);
`;

const ChatOptOutIconStyled = styled.span`
  color: var(--text-tertiary);
  font-size: 88px;
`;

const GoToSettingsButtonStyled = styled(Button)`
  margin-top: 16px;
`;
