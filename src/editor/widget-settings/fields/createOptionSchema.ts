/** Validation of a required select. An option without a label counts as empty. */
import { object, string } from 'yup';

export function createOptionSchema(label: string, keys = ['value', 'label']) {
  const text = string().required().label(label);
  return object(Object.fromEntries(keys.map(key => [key, text])))
    .required()
    .label(label);
}
