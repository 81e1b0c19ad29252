import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';

// Asked anew for each editor: a change of flags holds for the next one.

/** One dropdown in place of the buttons for pictures, galleries, films and files. */
export const isMediaDropdownEnabled = (): boolean => FlagMgr.has('PREVIEW_TOOLBAR_MEDIA_REWORK');

export const isDirectionSwitchEnabled = (): boolean =>
  AuthMgr.isAdminPanel() && FlagMgr.has('EDITOR_RTL_LTR_TOOLBAR_SWITCH');

export function isInEditorAiEnabled(): boolean {
  if (!AuthMgr.isAdminPanel() || !App.isWeb) return false;
  if (FlagMgr.has('AI_ASSISTANT') || FlagMgr.has('QUILLMATE_EDITOR')) return true;
  const branch = AuthMgr.getBranch(true);
  const early = App.getWhitelabelOption('aiEarlyAccessBranchIds');
  const isEarly = Array.isArray(early) && early.includes(branch?.id);
  return isEarly || (Boolean(branch?.tag) && branch?.tag === App.getWhitelabelOption('aiTestBranchTag'));
}
