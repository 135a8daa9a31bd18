/** A page's rich-text field that also offers placeholders and animations, with the markup that it would store. */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { EditorContentType } from '~/editor/EditorContentType';
import { RichTextField } from '~/editor/richtext/RichTextField';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { LoadingIndicator } from '~/ui/widgets/spinner/LoadingIndicator';
import { signInAsEditor } from '../../signInAsEditor';

/**
 * Signs in, then runs a RichTextField inside a React section and shows each value that it reports.
 * WidgetEditor holds Field back until the sign-in query succeeds, so no editor is created before
 * that. In Field, the effect owns the editor object, while the state only carries its markup to
 * the output below.
 */
const LOCALE = 'en_US';
const CONTENT = '<p>Good morning,</p>';

/**
 * The second argument of then handles only a failed import; an error thrown by the preview itself
 * does not reach reportLoadFailure.
 */
const openSchemaPreview = () =>
  import('~/editor/widget-settings/schemaForm/WidgetSchemaPreviewDialog').then(
    preview => preview.openSchemaPreview(),
    reportLoadFailure,
  );

export function WidgetEditor() {
  const { isSuccess, isError } = useQuery({
    queryKey: ['gallery', 'widget editor'],
    // A query must not resolve to undefined, which is what signInAsEditor gives, hence the true.
    queryFn: () => signInAsEditor().then(() => true),
  });
  if (isError) return <p role="alert">This section needs the demo backend.</p>;
  return isSuccess ? <Field /> : <LoadingIndicator />;
}

function Field() {
  const host = useRef<HTMLDivElement>(null);
  const [stored, setStored] = useState(CONTENT);

  useEffect(() => {
    if (!host.current) return;
    const field = new RichTextField({
      contents: { [LOCALE]: CONTENT },
      contentMode: EditorContentType.StaticPage,
      enableWidgetsToolbarButtons: true,
      showPersonalizedButton: true,
      showAnimationButton: true,
      hidePageAsCardToggle: true,
      autoFocus: false,
      minHeight: 300,
      onValueChange: setStored,
    });
    field.render(host.current);
    // Must be a key of the contents passed above.
    field.switchLanguage(LOCALE, true);
    // The empty dependency list ties one editor to one mount, so a new stored value does not
    // recreate it.
    return () => field.dispose();
  }, []);

  return (
    <>
      <div ref={host} />
      <Markup aria-label="Stored markup">{stored}</Markup>
      <button type="button" className="light neutral" onClick={openSchemaPreview}>
        Preview a block's schema
      </button>
    </>
  );
}

const Markup = styled.output`
  display: block;
  margin: 12px 0;
  font: 13px / 18px monospace;
  overflow-wrap: anywhere;
`;
