/** The links of the records that the app has met, by the record's reference and the action's name. */
import type { ApiCall } from '../api/call';
import {
  type HypermediaEntity,
  HypermediaLink,
  type HypermediaLinkData,
  type LinkValues,
} from './HypermediaLink';

type Entity = HypermediaEntity | null | undefined;
type EnumValue = string | number;

const keyOf = (ref: string, action: string) => `${ref}'_'${action}`;
const linksOf = (entity: Entity) => (entity?.links ?? {}) as Record<string, HypermediaLinkData>;

export class LinksStore {
  readonly links = new Map<string, HypermediaLink>();

  /** `refField` names the member that identifies the record. Returns the links sorted by action. */
  addLinksFromEntity(entity: Entity, refField = 'ref'): HypermediaLink[] {
    const ref = (entity as Record<string, unknown> | null | undefined)?.[refField] as string | undefined;
    if (!ref) return [];
    return Object.keys(linksOf(entity))
      .sort()
      .map(action => {
        const link = new HypermediaLink(ref, action, linksOf(entity)[action], entity);
        this.links.set(keyOf(ref, action), link);
        return link;
      });
  }

  getLink(ref: string, action: string): HypermediaLink | undefined {
    return this.links.get(keyOf(ref, action));
  }

  /** The returned link does not use the record's session. */
  getAction(entity: Entity, action: string): HypermediaLink | null {
    return this.hasAction(entity, action) ? new HypermediaLink(null, action, linksOf(entity)[action]) : null;
  }

  hasAction(entity: Entity, action?: string | null): boolean {
    return !!action && !!linksOf(entity)[action];
  }

  performAction<T = unknown>(entity: Entity, action: string, values?: LinkValues): ApiCall<T> | null {
    return this.getAction(entity, action)?.perform<T>(values) ?? null;
  }

  performActionPromise<T = unknown>(entity: Entity, action: string, values?: LinkValues): Promise<T> {
    return this.getAction(entity, action)?.performPromise<T>(values) ?? Promise.reject('Link not found');
  }

  getEnumParams(entity: Entity, action: string): Record<string, EnumValue[]> | null | undefined {
    return this.getAction(entity, action)?.getEnumsParams();
  }

  /** One function for each combination of the values that the action allows. */
  getEnumCalls(entity: Entity, action: string): ((values?: LinkValues) => ApiCall<unknown> | null)[] {
    const params = this.getEnumParams(entity, action) ?? {};
    if (!Object.keys(params).length) return [];
    return this.getEnumPermutations(params).map(
      combination => values => this.performAction(entity, action, Object.assign({}, ...combination, values)),
    );
  }

  /** The values of the first name vary fastest. */
  getEnumPermutations(params: Record<string, EnumValue[]>): Record<string, EnumValue>[][] {
    return Object.entries(params).reduce<Record<string, EnumValue>[][]>(
      (combinations, [name, values]) =>
        values.flatMap(value => combinations.map(combination => [...combination, { [name]: value }])),
      [[]],
    );
  }
}

export const linksStore = new LinksStore();
