let locations: string[] = [];

/** Style sheets tell the users' locations apart by a class of the document, such as "location-berlin". */
export function setLocations(names: string[]) {
  for (const name of [...locations, ...names]) {
    const className = `location-${name.trim().toLowerCase().replace(/\s+/g, '-')}`;
    document.documentElement.classList.toggle(className, names.includes(name));
  }
  locations = names;
}
