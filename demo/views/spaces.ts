/** Records of spaces, which are the whole company or a part of it. */
import type { Id, Space, SpaceLinks } from '../../src/foundation/server/records';
import { link } from '../http/links';
import type { DemoState, StoredSpace } from '../state';

/**
 * Needs only the id, so the links can be built without loading the space. The empty objects name
 * the fields that the update accepts.
 */
export function spaceLinks(id: Id): SpaceLinks {
  return {
    menu: link('GET', `/api/spaces/${id}/menu`),
    plugins: link('GET', `/api/spaces/${id}/plugins`),
    installations_administrated: link('GET', `/api/spaces/${id}/installations`),
    patch_menu: link('PUT', `/api/spaces/${id}/menu`),
    update_space: link('POST', `/api/spaces/${id}`, { name: {}, accessorIDs: {} }),
  };
}

export function spaceRecord(state: DemoState, space: StoredSpace): Space {
  // The space for the whole company shares its id with the branch. It gets no links to delete it
  // or set its path; every other space gets both.
  const isGlobal = space.id === state.branch.id;
  return {
    ...space,
    links: {
      ...spaceLinks(space.id),
      ...(!isGlobal && {
        delete_space: link('DELETE', `/api/spaces/${space.id}`),
        set_path: link('POST', `/api/spaces/${space.id}/path`),
      }),
    },
  };
}
