/** Properties of the directory's filters on desktops and phones. */
import type { FilterSelection } from './selection';

export interface FilterItem {
  /** The slug of the profile field. */
  id: string;
  title: string;
}

export interface FilterSwitchItem {
  title: string;
  status: boolean;
  onToggle: () => void;
}

export interface FiltersProps {
  filters: FilterItem[];
  switches: FilterSwitchItem[];
  selection: FilterSelection;
  onChange: (selection: FilterSelection) => void;
}
