import type { Editor, Ui } from 'hugerte';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { wait } from '@/core/util/common';
import { getIntegration } from '@/integrations/integrationHandle';
import { getRuntimeAdapter } from '@/native/runtime';
import { fieldOf } from '../../component';
import { pluginOf } from '../../pluginServices';
import { fromText } from '../toolbarButton';
import { addWidget } from '../widgets/buttons';
import { findTenantEntry } from '../widgets/widgetEntries';
import { openMyFiles } from './myFiles';

const TEXTS = 'editor.field.rich-text.plugin.media-dropdown';
/** Sheets and scripts of companies find the button by it. */
const ICON = 'media-dropdown-icon';
const FILE_VIEWER = 'ms365-file-viewer';
/** The other entries do not wait longer for an outside system, which may be slow or fail. */
const PATIENCE = 500;

/** One button for all that is no text. */
export function startMediaDropdown(editor: Editor): undefined {
  const toItem = (
    key: string,
    icon: string,
    choose: () => void,
  ): Ui.Menu.MenuItemSpec & { type: 'menuitem' } => ({
    type: 'menuitem',
    text: i18n.get(`${TEXTS}.${key}`),
    icon,
    onAction: fromText(editor, choose),
  });
  const getItems = async () => {
    const field = fieldOf(editor);
    const viewer = await Promise.race([
      findFileViewer().catch(() => undefined),
      wait(PATIENCE).then(() => undefined),
    ]);
    return [
      toItem('upload', 'upload', () =>
        getRuntimeAdapter().requestFile({}, (file) => field?.uploadFileWithPlaceholder(file, 'click')),
      ),
      ...(FlagMgr.has('MY_FILES') ? [toItem('my-files', 'browse', () => void openMyFiles(editor))] : []),
      ...(FlagMgr.has('EXTERNAL_VIDEO_EMBEDDING_OPT_OUT')
        ? []
        : [toItem('embed', 'embed', () => pluginOf(editor, 'video')?.showExternalVideoDialog?.())]),
      ...(viewer ? [toItem('m365', 'browse', () => addWidget(editor, viewer))] : []),
      ...(field?._mediaBox
        ? []
        : [toItem('gallery', 'gallery', () => pluginOf(editor, 'gallery')?.addGallery?.())]),
    ];
  };
  // Mostly it has answered when somebody opens the menu.
  editor.on('focus', () => void findFileViewer().catch(() => {}));
  const { registry } = editor.ui;
  registry.addIcon(ICON, registry.getAll().icons.gallery ?? '');
  registry.addMenuButton('media-dropdown-button', {
    icon: ICON,
    tooltip: i18n.get(TEXTS),
    fetch: (show) => void getItems().then(show),
  });
}

/** The widget that shows files of the office suite, where the company uses it. */
async function findFileViewer() {
  if (!FlagMgr.hasAll(['MICROSOFT_INTEGRATION', 'ENABLE_M365_STREAM_VIDEO_DROPDOWN'])) return undefined;
  const viewer = await findTenantEntry(FILE_VIEWER);
  if (!viewer) return undefined;
  const { enabledFeatures } = await getIntegration('ms365');
  return enabledFeatures.includes('fileViewerWidget') ? viewer : undefined;
}
