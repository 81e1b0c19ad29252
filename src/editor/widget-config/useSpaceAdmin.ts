/*
 * Works out whether the person counts as an administrator for a widget and supplies the matching
 * group loader.
 */
import { useEffect, useState } from 'react';
import { managedGroupOptionsLoader } from '@/editor/audience/visibilityConfigUtils';
import { mayCreateInstallation, spaceExists } from '@/pages/legacy-widgets/legacyWidgetSupport';

/** Whether the person may limit a widget of this space to groups, and to which ones. */
export function useSpaceAdmin({ spaceId }: { spaceId?: string }) {
  const [isGlobalAdmin] = useState(mayCreateInstallation);
  const [isSpaceAdmin, setIsSpaceAdmin] = useState(false);
  useEffect(() => {
    // Answers can arrive after the space has changed or the component has gone; the cleanup marks
    // them as outdated, so an earlier space cannot overwrite the present one.
    let isCurrent = true;
    const check = isGlobalAdmin ? Promise.resolve(false) : spaceExists(spaceId);
    void check.then((exists) => isCurrent && setIsSpaceAdmin(exists));
    return () => {
      isCurrent = false;
    };
  }, [isGlobalAdmin, spaceId]);
  return {
    isAdmin: isGlobalAdmin || isSpaceAdmin,
    isSpaceAdmin,
    loadOptions: managedGroupOptionsLoader(isSpaceAdmin ? spaceId : undefined),
  };
}
