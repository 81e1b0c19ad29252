/*
 * Gives a picker three lists of groups, each as an EntitySource. Two of them hand a request to
 * loadFrom, which sets the page size and answers a failure with an empty list. The one for a space
 * goes through the loader of the visibility settings instead, so it shapes the options and catches
 * errors itself.
 */
import { api } from '@/api/legacy/operations';
import { i18n } from '@/core/i18n';
import { type EntitySource, loadFrom } from './entitySources';
import { type GroupRecord, groupOption, groupsApi } from './GroupsApi';
import { managedGroupOptionsLoader } from './visibilityConfigUtils';

/**
 * A function, so the text is looked up when a source is made and not when the module loads.
 */
const label = () => i18n.get('selects.entity-select.groups.label');

type Listing = { data: GroupRecord[] };

/** The groups that the person manages. */
export const managedGroupsSource = (): EntitySource => ({
  id: 'groups',
  label: label(),
  loadOptions: loadFrom({
    type: 'group',
    request: (params) => api.getManagedGroups<Listing>({ ...params, expansion: false }),
    toOption: groupOption,
  }),
});

/** Those among them that belong to a space. */
export const spaceGroupsSource = (spaceId: string): EntitySource => ({
  id: 'spaceGroups',
  label: label(),
  async loadOptions(query) {
    try {
      // Without a third argument the loader gets no cursor, so each query reads from the start.
      const { options, hasMore } = await managedGroupOptionsLoader(spaceId)(query, []);
      const found = options.map((group) => ({ value: group.id, label: group.label, type: 'group' as const }));
      return { options: found, moreOptionsAvailable: hasMore };
    } catch {
      return { options: [], moreOptionsAvailable: false };
    }
  },
});

/** The groups that anybody may join. */
export const publicGroupsSource = (): EntitySource => ({
  label: label(),
  loadOptions: loadFrom({
    type: 'group',
    request: (params) => groupsApi.getGroups({ ...params, public: true }),
    toOption: groupOption,
  }),
});
