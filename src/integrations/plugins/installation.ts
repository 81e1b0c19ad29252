import type { getPluginLink } from '@/api/legacy/links';
import type { Installation } from '@/auth/session/types';
import type { Localized } from '@/core/i18n';
import type { PageConfig } from '@/navigation/types';

/** A place where the tenant uses a plugin. */
export interface PluginInstallation extends Installation {
  spaceID?: string;
  /** What the plugins "link" and "embed" lead to. */
  targetURL?: string;
  enforceNewWindow?: boolean;
  rights?: string[];
  /** What its frame may do beside what all may. */
  sandboxFlags?: string[];
  config?: PageConfig & { localization?: Localized<{ title?: string }>; showAdminActions?: boolean };
  plugin?: {
    config?: { localization?: Localized<{ entity_singular?: string }> };
    supportBasicAuth?: boolean;
  };
  links?: NonNullable<Parameters<typeof getPluginLink>[0]>['links'];
}
