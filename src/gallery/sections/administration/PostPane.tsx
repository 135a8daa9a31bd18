/** A new or stored post: a placeholder for the content form, with the toolbar beside it. */
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import type { ImportedContents } from '~/editor/publishing/toolbar/ToolbarHost';
import type { Channel, Post } from '~/foundation/server/records';
import '~/ui/widgets/inputs/inputGroup.css';
import { Example } from '../../Example';
import { PostHost } from './PostHost';

interface PostPaneProps {
  channel: Channel;
  post?: Post;
  onSaved: (post: Post) => void;
}

export function PostPane({ channel, post, onSaved }: PostPaneProps) {
  // Undefined until the first edit. The setter goes to the host as its `onContents`, so each edit
  // returns here as the complete merged contents and redraws the fields.
  const [edited, onContents] = useState<ImportedContents>();
  // Created once per mount. Later values of `channel`, `post` and `onSaved` do not reach this
  // host, so the parent has to change the key to switch posts.
  const [host] = useState(() => new PostHost({ channel, post, onContents, onSaved }));
  // The empty defaults keep both fields controlled when a post lacks a title or teaser.
  const { title = '', teaser = '' } = edited ?? host.contents;
  const aside = useRef<HTMLDivElement>(null);

  useEffect(() => {
    // The toolbar mounts and unmounts components of its own, which must happen outside React's commit.
    queueMicrotask(() => aside.current && host.render(aside.current));
    // Disposal is queued too, so it cannot overtake a rendering that is still waiting. If the
    // element is already gone by then, the rendering is skipped.
    return () => queueMicrotask(() => host.toolbar.dispose());
  }, [host]);

  return (
    <>
      <Example title={post ? 'Edit article' : 'New article'}>
        <Field className="input-group">
          Title
          <input
            value={title}
            onChange={({ target }) => host.editor.updateContents({ title: target.value })}
          />
        </Field>
        <Field className="input-group">
          Teaser
          <textarea
            rows={3}
            value={teaser}
            onChange={({ target }) => host.editor.updateContents({ teaser: target.value })}
          />
        </Field>
      </Example>
      <div ref={aside} className="post-settings" />
    </>
  );
}

const Field = styled.label`
  display: grid;
  gap: 6px;
  color: var(--text-secondary);
  font: 600 13px / 18px var(--font);

  input,
  textarea {
    font: var(--font-text);
    resize: vertical;
  }
`;
