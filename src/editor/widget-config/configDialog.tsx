import type { ReactNode } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { getEnhancedTheme } from '@/core/ui/enhanced-theme';
import { DomUtil } from '@/core/util/dom';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { ConfigThemeProvider } from './ConfigForm';
import { useSpaceAdmin } from './useSpaceAdmin';
import type { GroupChoice } from './WidgetForm';

interface ConfigDialog {
  /** The space of the edited content. */
  spaceId?: string;
  form: (choice: GroupChoice, close: () => void) => ReactNode;
  /** However the dialog was closed. */
  onClosed?: () => void;
}

/** Shows the form of a widget over the page; answers what takes it away at once. */
export function openConfigDialog({ spaceId, form, onClosed }: ConfigDialog): () => void {
  const host = DomUtil.createEl('div', null, null, { id: 'widget-config-modal' }, document.body);
  const end = () => {
    safeUnmount(host);
    host.remove();
  };
  void renderInto(
    host,
    <ConfigThemeProvider theme={getEnhancedTheme()}>
      <ModalContainer
        onAfterClose={() => {
          end();
          onClosed?.();
        }}
        render={(close) => (
          <WithSpaceAdmin spaceId={spaceId}>{(choice) => form(choice, close)}</WithSpaceAdmin>
        )}
      />
    </ConfigThemeProvider>,
  );
  return end;
}

interface WithSpaceAdminProps {
  spaceId?: string;
  children: (choice: GroupChoice) => ReactNode;
}

function WithSpaceAdmin({ spaceId, children }: WithSpaceAdminProps) {
  const { isAdmin, loadOptions } = useSpaceAdmin({ spaceId });
  return children({ isAdmin, loadGroups: loadOptions });
}
