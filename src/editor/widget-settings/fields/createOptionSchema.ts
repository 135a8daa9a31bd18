/** The rule for a select's required choice. An option without a label counts as not chosen. */
import { object, string } from 'yup';

export function createOptionSchema(label: string, keys = ['value', 'label']) {
  const text = string().required().label(label);
  return object(Object.fromEntries(keys.map(key => [key, text])))
    .required()
    .label(label);
}
