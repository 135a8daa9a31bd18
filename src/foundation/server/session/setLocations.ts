let locations: string[] = [];

/** Marks the document with one class per location, such as "location-berlin", for use in style sheets. */
export function setLocations(names: string[]) {
  for (const name of [...locations, ...names]) {
    const className = `location-${name.trim().toLowerCase().replace(/\s+/g, '-')}`;
    document.documentElement.classList.toggle(className, names.includes(name));
  }
  locations = names;
}
