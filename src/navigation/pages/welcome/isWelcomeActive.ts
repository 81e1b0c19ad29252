import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';

/** Whether the signed-in user has still to see the branch's tutorial. */
export function isWelcomeActive(): boolean {
  if (App.isInSimulationMode) return false;
  return (
    AuthMgr.getBranchConfig()?.tutorialActive === true && AuthMgr.getUserConfig()?.tutorialActive === true
  );
}
