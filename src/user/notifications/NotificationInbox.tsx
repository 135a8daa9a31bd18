/** The list of the user's notifications; so far there are none. */
import { styled } from 'styled-components';

export interface NotificationInboxProps {
  isMobile: boolean;
  native: 'ios' | 'android' | false;
}

export const NotificationInbox = (_: NotificationInboxProps) => (
  <BlankSlateStyled>
    <strong>{we.i18n.get('notifications.blank-slate.heading')}</strong>
    <p>{we.i18n.get('notifications.blank-slate.subheading')}</p>
  </BlankSlateStyled>
);

const BlankSlateStyled = styled.div`
  padding: 32px 20px;
  color: var(--text-secondary);
  text-align: center;

  strong {
    color: var(--text);
  }
`;
