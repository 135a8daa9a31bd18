/** The company's apps as a grid that can be searched and sorted. */
import { type ReactNode, useId, useState } from 'react';
import { styled } from 'styled-components';
import type { IconRecord } from '~/foundation/server/records';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { onMenuClick } from '../../menus/onMenuClick';
import type { LaunchpadEntry } from './LaunchpadEntry';
import { LaunchpadSorting, type LaunchpadVisibility, launchpadIconSize } from './launchpadApps';

interface LaunchpadProps {
  apps: LaunchpadEntry[];
  visibility: LaunchpadVisibility;
}

/**
 * Compares by the rules of the browser's locale, and also settles ties in the order by usage.
 */
const byTitle = (a: LaunchpadEntry, b: LaunchpadEntry) => a.title.localeCompare(b.title);

const orders = {
  // The higher count comes first: with counts of 2 and 5 the result is 5 - 2 = 3, which puts the
  // second app ahead. Equal counts give 0, which is falsy, so the titles decide.
  [LaunchpadSorting.MAX_USED]: (a: LaunchpadEntry, b: LaunchpadEntry) =>
    b.usageCount - a.usageCount || byTitle(a, b),
  [LaunchpadSorting.ALPHABETICAL]: byTitle,
};
/**
 * Sets the sequence of the radio buttons. `as const` keeps each first element a literal type,
 * which `onChange` of `SortingChoice` requires.
 */
const sortings = [
  [LaunchpadSorting.MAX_USED, 'launchpad.sort.most-used'],
  [LaunchpadSorting.ALPHABETICAL, 'launchpad.sort.alphabetical'],
] as const;

/**
 * Holds the query and the order for both controls and derives the visible list from them on each
 * render. Neither is stored, so a newly mounted launchpad starts with all apps, the most used
 * first. `visibility` only ends up as a class name.
 */
export function Launchpad({ apps, visibility }: LaunchpadProps) {
  const [query, setQuery] = useState('');
  const [sorting, setSorting] = useState<LaunchpadSorting>(LaunchpadSorting.MAX_USED);
  // Has to stay below the hooks, because React needs the same hooks on each render, also when the
  // list is empty at first and filled later. Without apps the controls are left out, too.
  if (!apps.length) return null;

  const wanted = query.trim().toLocaleLowerCase();
  // `filter` returns a new array, so `sort` does not reorder the `apps` of the caller. A query of
  // " Ma " becomes "ma" and finds "Mail" and "Roadmap"; an empty or blank one is contained in
  // every title and keeps all apps.
  const shown = apps.filter(({ title }) => title.toLocaleLowerCase().includes(wanted)).sort(orders[sorting]);
  return (
    <LaunchpadStyled className={`launchpad-apps ${visibility}`}>
      <div className="controls">
        <SearchField value={query} onChange={setQuery} />
        <SortingChoice value={sorting} onChange={setSorting} />
      </div>
      <ul>
        {shown.map(app => (
          <li key={app.id}>
            <AppLink app={app} />
          </li>
        ))}
      </ul>
    </LaunchpadStyled>
  );
}

/**
 * The controls have no state of their own: they show `value` and report each change to
 * `Launchpad`, which passes the new value back.
 */
interface ControlProps<T> {
  value: T;
  onChange: (value: T) => void;
}

function SearchField({ value, onChange }: ControlProps<string>) {
  // Also serves as the accessible name, because the label around the field contains an icon but no
  // text.
  const placeholder = we.i18n.get('launchpad.search.placeholder');
  return (
    <label className="search">
      <Icon name="search" />
      <input
        type="search"
        value={value}
        placeholder={placeholder}
        aria-label={placeholder}
        onChange={({ target }) => onChange(target.value)}
      />
    </label>
  );
}

function SortingChoice({ value, onChange }: ControlProps<LaunchpadSorting>) {
  // Radio buttons with the same name form one group across the document. A name for each instance
  // keeps two launchpads on one page from unchecking each other's choice.
  const name = useId();
  return (
    <fieldset aria-label={we.i18n.get('launchpad.sort.title')}>
      {sortings.map(([sorting, text]) => (
        <label key={sorting}>
          <input type="radio" name={name} checked={sorting === value} onChange={() => onChange(sorting)} />
          <span>{we.i18n.get(text)}</span>
        </label>
      ))}
    </fieldset>
  );
}

/** Uses the same classes as the menus, which tell the click handler how to open the link. */
function AppLink({ app: { title, href, isExternal, enforceNewWindow, icon } }: { app: LaunchpadEntry }) {
  // False for an internal link, and spreading false adds no attributes. `enforceNewWindow`
  // therefore has an effect on external links only, where it adds a second class.
  const outside = isExternal && {
    className: enforceNewWindow ? 'link-external default-link-handling' : 'link-external',
    target: '_blank',
    rel: 'noopener noreferrer',
  };
  return (
    <a href={href} {...outside} onClick={({ nativeEvent }) => onMenuClick(nativeEvent)}>
      <span className="app-icon">{renderIcon(icon)}</span>
      <span className="app-title">{title}</span>
    </a>
  );
}

/**
 * An image needs both the type and an address. Otherwise the record's character is used, and
 * without one, or without a record, the general icon for embedded pages.
 */
function renderIcon(icon?: IconRecord): ReactNode {
  if (icon?.type !== 'image' || !icon.href) return <Icon char={icon?.char ?? IconChar.embeddedPage} />;
  // The `alt` is empty because the title stands next to the image and would otherwise be read
  // twice.
  return <img src={MediaServerImage.resizeImage(icon.href, launchpadIconSize)} alt="" />;
}

/**
 * The radio inputs are transparent instead of hidden, so they still take the keyboard focus and
 * clicks on the whole label, while the `span` after each shows whether it is checked or focused.
 * That needs the `span` to follow its input directly. The grid fits as many columns of at least
 * 80px as it can: 416px hold five, since 5 × 80 + 4 × 4 = 416.
 */
const LaunchpadStyled = styled.div`
  display: flex;
  flex-direction: column;
  gap: 16px;
  color: var(--text);
  font: var(--font-text);

  .controls {
    display: flex;
    flex-wrap: wrap;
    gap: 12px;
  }

  .search {
    position: relative;
    flex: 1 1 210px;

    .we-icon {
      position: absolute;
      top: 10px;
      left: 14px;
      color: var(--text-tertiary);
      font-size: 20px;
    }

    input {
      width: 100%;
      height: 40px;
      padding: 0 14px 0 42px;
      border: 1px solid var(--border);
      border-radius: 20px;
      background: var(--card);
      appearance: none;
    }
  }

  fieldset {
    display: flex;
    margin: 0;
    padding: 0;
    border: none;
    border-radius: 20px;
    background: var(--hover);
  }

  fieldset label {
    display: block;
    position: relative;
    font-size: 14px;
    font-weight: 500;
    cursor: pointer;

    input {
      position: absolute;
      inset: 0;
      margin: 0;
      opacity: 0;
      cursor: pointer;
    }

    span {
      display: block;
      padding: 9px 16px;
      border-radius: 20px;
      color: var(--text-secondary);
    }

    input:checked + span {
      background: var(--card);
      box-shadow: var(--shadow);
      color: var(--text);
    }

    input:focus-visible + span {
      outline: 3px solid #002133;
    }
  }

  ul {
    display: grid;
    grid-template-columns: repeat(auto-fill, minmax(80px, 1fr));
    gap: 8px 4px;
    margin: 0;
    padding: 0;
    list-style: none;
  }

  a {
    display: flex;
    flex-direction: column;
    align-items: center;
    gap: 8px;
    height: 100%;
    padding: 12px 4px;
    border-radius: var(--radius-card);
    color: var(--text);
    font: var(--font-meta);
    text-align: center;
    text-decoration: none;
  }

  /* Beside the page's edge, a wider outline would be cut off. */
  a:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  .mouse & a:hover {
    background: var(--hover);
    text-decoration: none;
  }

  .app-icon {
    display: flex;
    align-items: center;
    justify-content: center;
    width: 50px;
    height: 50px;
    border-radius: var(--radius-card);
    background: var(--branch-tint);
    color: var(--branch-dark);
    font-size: 26px;
  }

  .app-icon img {
    max-width: 100%;
    max-height: 100%;
    border-radius: inherit;
  }

  .app-title {
    max-width: 100%;
    overflow-wrap: anywhere;
    text-wrap: balance;
  }
`;
