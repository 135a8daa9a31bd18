/** The form of the anchor dialog: the id, the anchored text, and the link to copy. */
import { yupResolver } from '@hookform/resolvers/yup';
import { useEffect, useId } from 'react';
import { useForm } from 'react-hook-form';
import { styled } from 'styled-components';
import { object, string } from 'yup';
import '~/ui/widgets/inputs/inputGroup.css';
import { AnchorCopyLinkRow } from './AnchorCopyLinkRow';
import { isReservedAnchorId, isValidAnchorId } from './anchors';

export interface AnchorValues {
  id: string;
  text: string;
}

export interface AnchorFormProps {
  initialValues: AnchorValues;
  /** The ids of the page's other anchors. */
  usedIds: string[];
  urlPrefix: string;
  onSubmit: (values: AnchorValues) => void;
  onCancel: () => void;
}

export function getAnchorIdError(id: string, usedIds: string[]): string | undefined {
  if (!id) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.required');
  if (!isValidAnchorId(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.spaces');
  if (usedIds.includes(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.used');
  if (isReservedAnchorId(id)) return we.i18n.get('editor.field.rich-text.plugin.anchor.id.error.reserved');
  return undefined;
}

const createSchema = (usedIds: string[]) =>
  object({
    id: string()
      .defined()
      .test((id, context) => {
        const message = getAnchorIdError(id, usedIds);
        return !message || context.createError({ message });
      }),
    text: string().required(we.i18n.get('editor.field.rich-text.plugin.anchor.text.error.required')),
  }).strict();

export function AnchorForm({ initialValues, usedIds, urlPrefix, onSubmit, onCancel }: AnchorFormProps) {
  const { register, handleSubmit, setValue, watch, formState } = useForm<AnchorValues>({
    defaultValues: initialValues,
    resolver: yupResolver(createSchema(usedIds)),
    mode: 'onChange',
  });
  const { errors } = formState;
  const id = watch('id');
  const key = useId();
  // Once the modal has taken over the focus trap of the dialog below it.
  useEffect(() => queueMicrotask(() => document.getElementById(`${key}-id`)?.focus()), [key]);
  return (
    <Form onSubmit={handleSubmit(values => onSubmit(values))}>
      <div className="input-group">
        <label htmlFor={`${key}-id`}>{we.i18n.get('editor.field.rich-text.plugin.anchor.id.label')}</label>
        <input
          id={`${key}-id`}
          value={id}
          onChange={({ target }) => setValue('id', target.value.toLowerCase(), { shouldValidate: true })}
          spellCheck={false}
          aria-invalid={!!errors.id}
          aria-describedby={`${key}-hint`}
        />
        {errors.id && <p role="alert">{errors.id.message}</p>}
        <p id={`${key}-hint`}>{we.i18n.get('editor.field.rich-text.plugin.anchor.id.hint')}</p>
      </div>
      <div className="input-group">
        <label htmlFor={`${key}-text`}>
          {we.i18n.get('editor.field.rich-text.plugin.anchor.text.label')}
        </label>
        <input id={`${key}-text`} aria-invalid={!!errors.text} {...register('text')} />
        {errors.text && <p role="alert">{errors.text.message}</p>}
      </div>
      <AnchorCopyLinkRow urlPrefix={urlPrefix} id={id} disabled={!id || !!errors.id} />
      <Footer>
        <button type="button" className="light neutral" onClick={onCancel}>
          {we.i18n.get('dialog.cancel')}
        </button>
        <button type="submit" className="default">
          {we.i18n.get('dialog.ok')}
        </button>
      </Footer>
    </Form>
  );
}

export const AnchorDialogContent = ({ isEdit, ...props }: AnchorFormProps & { isEdit: boolean }) => (
  <>
    <Title>
      {isEdit
        ? we.i18n.get('editor.field.rich-text.plugin.anchor.title.edit')
        : we.i18n.get('editor.field.rich-text.plugin.anchor.title.add')}
    </Title>
    <AnchorForm {...props} />
  </>
);

const Title = styled.h2`
  font: var(--font-card-title);
`;

const Form = styled.form`
  display: grid;
  gap: 16px;
  width: min(472px, 80vw);
  margin-top: 16px;

  label {
    display: block;
    margin-bottom: 6px;
    color: var(--text-secondary);
    font: 600 var(--font-meta);
  }

  p {
    margin-top: 6px;
    color: var(--text-tertiary);
    font: var(--font-meta);
  }

  p[role='alert'] {
    color: var(--red);
  }

  && input[aria-invalid='true'] {
    border-color: var(--red);
  }
`;

const Footer = styled.div`
  display: flex;
  gap: 8px;
  justify-content: flex-end;
  margin-top: 8px;
`;
