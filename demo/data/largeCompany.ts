/** Adds thousands of colleagues, to test long lists. */
import accountFile from '../accounts.json';
import { present } from '../present';
import type { DemoState } from '../state';
import { personId } from './people';
import { Chance } from './random';

const COUNT = 5000;
/**
 * The same 5000 names on each call, so the added people can be found again by their ids without
 * keeping a list of them.
 */
const ids = () => Array.from({ length: COUNT }, (_, index) => personId(`further colleague ${index}`));

/** Combines the names, faces and jobs of the original colleagues. */
export function setLargeCompany({ people }: DemoState, isLarge: boolean) {
  // Removes earlier copies first, also when new ones follow. Otherwise the originals below would
  // include copies from the last run.
  for (const id of ids()) people.delete(id);
  if (!isLarge) return;
  const chance = new Chance(11);
  // Copies inherit the status of their original, so choosing among activated people makes the new
  // ones activated too.
  const originals = [...people.values()].filter(({ status }) => status === 'activated');
  for (const [index, id] of ids().entries()) {
    // Three separate picks: first name and picture come from the same person and fit together, the
    // last name from a second, and the rest from a third. The picks may coincide.
    const [face, family, job] = [0, 1, 2].map(() => chance.pick(originals));
    const userName = `colleague.${index + 1}`;
    const email = `${userName}@kvor.example`;
    // The clone comes first, so that the values below replace those of the original; the role
    // "user" keeps a copy from inheriting greater rights. Index 0 gets the number ending in 1000
    // and Hall 1, index 149 gets Hall 150, and index 150 starts again with Hall 1. The numbers end
    // at 5999, so they keep four digits.
    people.set(id, {
      ...structuredClone(present(job)),
      id,
      userName,
      email,
      password: accountFile.everybodyElse,
      role: 'user',
      avatar: face?.avatar,
      profile: {
        ...job?.profile,
        firstName: face?.profile.firstName ?? null,
        lastName: family?.profile.lastName ?? null,
        phoneNumber: `+49 40 5551 ${1000 + index}`,
        publicEmailAddress: email,
        building: `Hall ${1 + (index % 150)}`,
      },
    });
  }
}
