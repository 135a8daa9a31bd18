/** A file's type badge, which opens a list of all types. */
import { styled } from 'styled-components';
import { FileTypeStyles, getFileTypeStyle } from '~/content/blocks/fileList/FileTypeStyles';
import { Icon } from '~/ui/icons/Icon';
import { useField } from '../form/useField';
import { t } from './fileListConfigMessages';

/**
 * Shows a coloured badge with an icon and lays a transparent native select over it, so that a
 * click on the badge opens the browser's own list. The stored type is upper-cased to find its
 * style and option and lower-cased again on change: "pdf" is listed as PDF and stored as "pdf".
 */
const knownTypes = Object.keys(FileTypeStyles);
/**
 * The Set keeps each category once, in the order of its first type, which is also the order of the
 * groups.
 */
const categories = [...new Set(knownTypes.map(type => FileTypeStyles[type].category))];

/**
 * A type without a style gets an option of its own in front, as the select would otherwise have
 * none that matches its value. For example, toFileEntry finds no dot in "README" and takes the
 * whole name, which gives the type "readme" and the option README.
 */
export function FileTypeField({ name }: { name: string }) {
  const field = useField<string>(name);
  const current = field.value?.toUpperCase() ?? '';
  const { background, color, icon } = getFileTypeStyle(current);
  return (
    <Badge style={{ background, color }}>
      <Icon name={icon} />
      <select
        aria-label={t('File type')}
        value={current}
        onChange={({ target }) => field.setValue(target.value.toLowerCase())}
        {...field.errorProps}
      >
        {!knownTypes.includes(current) && <option>{current}</option>}
        {categories.map(category => (
          <optgroup key={category} label={we.i18n.get(category)}>
            {knownTypes
              .filter(type => FileTypeStyles[type].category === category)
              .map(type => (
                <option key={type}>{type}</option>
              ))}
          </optgroup>
        ))}
      </select>
    </Badge>
  );
}

/**
 * The select is invisible, so the badge draws the outlines for it. Both rules have the same
 * specificity; the one for focus comes last and wins when an invalid select is focused.
 */
const Badge = styled.div`
  position: relative;
  display: grid;
  flex: none;
  place-items: center;
  width: 40px;
  height: 40px;
  margin-top: 4px;
  border-radius: var(--radius-field);
  font-size: 20px;

  &:has([aria-invalid='true']) {
    outline: 1px solid var(--red);
    outline-offset: 2px;
  }

  &:has(:focus-visible) {
    outline: 2px solid var(--text);
    outline-offset: 2px;
  }

  select {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    color: var(--text);
    font-size: 16px;
    opacity: 0;
    cursor: pointer;
  }
`;
