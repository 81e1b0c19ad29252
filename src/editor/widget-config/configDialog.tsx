/*
 * Renders a widget's form in a themed modal over the page, passing it the group choice for the
 * space and a way to close, and returns a function that removes it.
 */
import type { ReactNode } from 'react';
import { getEnhancedTheme } from '@/core/ui/enhanced-theme';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { renderOver } from '@/design/shared/renderOver';
import { ConfigThemeProvider } from './ConfigForm';
import { useSpaceAdmin } from './useSpaceAdmin';
import type { GroupChoice } from './WidgetForm';

interface ConfigDialog {
  /** The space of the edited content. */
  spaceId?: string;
  /**
   * Called while rendering, and again whenever the group choice changes, so it should do nothing
   * but build the form.
   */
  form: (choice: GroupChoice, close: () => void) => ReactNode;
  /** However the dialog was closed. */
  onClosed?: () => void;
}

/** Shows the form of a widget over the page; answers what takes it away at once. */
export function openConfigDialog({ spaceId, form, onClosed }: ConfigDialog): () => void {
  return renderOver(
    (end) => (
      <ConfigThemeProvider theme={getEnhancedTheme()}>
        <ModalContainer
          onAfterClose={() => {
            // The overlay is ended first, so onClosed runs after the dialog has been told to go.
            end();
            onClosed?.();
          }}
          render={(close) => (
            <WithSpaceAdmin spaceId={spaceId}>{(choice) => form(choice, close)}</WithSpaceAdmin>
          )}
        />
      </ConfigThemeProvider>
    ),
    { id: 'widget-config-modal' },
  );
}

interface WithSpaceAdminProps {
  spaceId?: string;
  children: (choice: GroupChoice) => ReactNode;
}

/**
 * A component of its own because openConfigDialog is a plain function, where hooks cannot be
 * called.
 */
function WithSpaceAdmin({ spaceId, children }: WithSpaceAdminProps) {
  const { isAdmin, loadOptions } = useSpaceAdmin({ spaceId });
  return children({ isAdmin, loadGroups: loadOptions });
}
