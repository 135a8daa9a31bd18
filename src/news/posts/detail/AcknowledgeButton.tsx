/**
 * Button with which readers confirm that they have read a post. The confirmation text keeps the button's space, so that
 * nothing moves.
 */
import { useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { defaultOnError } from '~/ui/util/ui/feedback';
import type { PostModel } from '../../models/PostModel';
import { acknowledge } from '../../social/postActions';

/**
 * A function, so that the texts are looked up on rendering and not when the module loads.
 */
const getTexts = () => ({
  open: we.i18n.get('post.acknowledge.action'),
  loading: we.i18n.get('post.acknowledge.loading'),
  done: we.i18n.get('post.acknowledge.done'),
});

export function AcknowledgeButton({ post }: { post: PostModel }) {
  const [status, setStatus] = useState<'open' | 'loading' | 'done'>('open');
  // A post that was already acknowledged shows no button. The check applies to `open` alone: after
  // a click the status is `loading` or `done`, so the button stays to show the confirmation even
  // once `isAcknowledged` has become true.
  if (App.isPublic || !post.canAcknowledge || (post.isAcknowledged && status === 'open')) return null;

  const send = async () => {
    // `aria-disabled` tells assistive technology about the state but does not stop clicks, so
    // repeated ones have to be ignored here.
    if (status !== 'open') return;
    setStatus('loading');
    try {
      await acknowledge(post);
      setStatus('done');
    } catch (error) {
      // Back to `open`, so that the reader can try again after a failure.
      setStatus('open');
      defaultOnError(error as object);
    }
  };

  return (
    <Button
      type="button"
      className={classNames('action-acknowledge', status === 'done' && 'done')}
      aria-disabled={status !== 'open'}
      onClick={send}
    >
      <Icon char={IconChar.checkmark} />
      {getTexts()[status]}
    </Button>
  );
}

/**
 * The minimum width keeps the button from shrinking with a shorter text. The hover colour is tied
 * to `aria-disabled='false'`, so it is absent while sending and afterwards.
 */
const Button = styled.button`
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  min-width: min(260px, 100%);
  min-height: 48px;
  margin-top: 24px;
  padding: 0 20px;
  border-radius: 24px;
  background: var(--branch);
  color: var(--branch-text);
  font: 600 15px / 20px var(--font);
  transition: background var(--motion);

  @container news-post (width < 520px) {
    width: 100%;
  }

  .mouse &[aria-disabled='false']:hover {
    background: var(--branch-hover);
  }

  &.done {
    background: var(--branch-tint);
    color: var(--branch-dark);
    cursor: default;
  }
`;
