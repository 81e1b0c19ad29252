import type { ApiResult } from './legacy/call';
import { type Entity, LinksStore, type Params } from './links';

const enumerations = {
  getEnumParams: (entity: Entity, action: string) => LinksStore.getAction(entity, action)?.getEnumsParams(),

  /** One call for each combination of the action's allowed values. */
  getEnumCalls(entity: Entity, action: string): Array<(extras?: Params) => ApiResult | null> {
    const params = enumerations.getEnumParams(entity, action);
    if (!params || Object.keys(params).length === 0) return [];
    return enumerations.getEnumPermutations(params).map((combination) => {
      const values: Params = Object.assign({}, ...combination);
      return (extras) => LinksStore.performAction(entity, action, { ...values, ...extras });
    });
  },

  /** The first parameter varies fastest. */
  getEnumPermutations: (params: Record<string, unknown[]>): Params[][] =>
    Object.entries(params).reduce<Params[][]>(
      (combinations, [name, values]) =>
        values.flatMap((value) => combinations.map((combination) => [...combination, { [name]: value }])),
      [[]],
    ),
};

/** The operations of `LinksStore` that nothing calls yet: it has no name on the page by which scripts could reach it. */
export const ScriptLinksStore = Object.assign(LinksStore, enumerations);
