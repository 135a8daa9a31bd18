/** The rule for a required text. Blanks alone count as empty: they would give a bare "https://" or an empty button. */
import { string } from 'yup';

export const createRequiredTextSchema = (label: string) =>
  string()
    .required()
    .matches(/\S/, { message: we.i18n.get('forms.errors.mixed.required'), excludeEmptyString: true })
    .label(label);
