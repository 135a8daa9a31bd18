/**
 * Validation of a required text. White space counts as empty, because it would result in "https://" or an empty button.
 */
import { string } from 'yup';

export const createRequiredTextSchema = (label: string) =>
  string()
    .required()
    .matches(/\S/, { message: we.i18n.get('forms.errors.mixed.required'), excludeEmptyString: true })
    .label(label);
