/** The rule for a required link target. Blanks alone count as empty: they would be stored as a bare "https://". */
import { string } from 'yup';

export const createLinkTargetSchema = (label: string) =>
  string()
    .required()
    .matches(/\S/, { message: we.i18n.get('forms.errors.mixed.required'), excludeEmptyString: true })
    .label(label);
