/*
 * Draws the menu from which a widget is chosen: a title, a scrolling grid of entries and a button
 * to cancel. The entries come ready from the caller, and those that need a feature of a connected
 * account are filtered here against the queried accounts. The menu neither closes itself nor
 * touches the editor; it only reports the choice or the cancelling through its callbacks.
 */
import { useQuery } from '@tanstack/react-query';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useModalTitleId } from '@/design/shared/controls/ModalContainer';
import {
  BaseActionButton,
  BaseConfigTitle,
  BaseConfigWrapper,
  focusRing,
} from '@/editor/widget-config/frame';
import { accountSupportsFeature, accountsQuery } from '@/integrations/hr/accounts';
import { WidgetKindIcon } from './WidgetKindIcon';
import type { WidgetEntry } from './widgetEntries';

interface WidgetMenuProps {
  entries: WidgetEntry[];
  onChoose: (entry: WidgetEntry) => void;
  onCancel: () => void;
}

/** All widgets that can be put into a text. */
export function WidgetMenu({ entries, onChoose, onCancel }: WidgetMenuProps) {
  const texts = useTexts();
  const accounts = useQuery(accountsQuery());
  // One account with one of the needed features is enough: with needs A and B, an account that
  // supports only B keeps the entry. While the accounts load, every entry is shown, so some may
  // vanish when the answer arrives. Without data after a failure, entries with needs are left out,
  // and so is one whose list of needs is empty.
  const isOffered = ({ needs }: WidgetEntry) =>
    !needs ||
    accounts.isLoading ||
    accounts.data?.entries?.some((account) =>
      needs.some((feature) => accountSupportsFeature(account, feature)),
    );
  // The title's id comes from a hook called inside this markup, so no early return may be put
  // before it.
  return (
    <Panel>
      <BaseConfigTitle id={useModalTitleId()}>
        {texts.get('editor.toolbar.widgets.menu.add-widget')}
      </BaseConfigTitle>
      <Grid>
        {entries.filter(isOffered).map((entry) => (
          <Entry key={entry.definition?.name ?? entry.kind} type="button" onClick={() => onChoose(entry)}>
            {entry.definition?.iconUrl ? (
              <img src={entry.definition.iconUrl} alt="" width={28} height={28} />
            ) : (
              <WidgetKindIcon kind={entry.kind} />
            )}
            {entry.definition
              ? (entry.definition.label ?? texts.get('editor.toolbar.widgets.unnamed'))
              : texts.get(`editor.toolbar.widgets.${entry.kind}`)}
          </Entry>
        ))}
      </Grid>
      <BaseActionButton type="button" onClick={onCancel}>
        {texts.get('widgets.config.common.cancel-button')}
      </BaseActionButton>
    </Panel>
  );
}

const Panel = styled(BaseConfigWrapper)`
  width: 752px;

  & > ${BaseActionButton} {
    width: 100%;
    margin-block-start: 24px;
  }
`;

/**
 * The negative margin and the padding cancel each other out: they leave 4px inside the scrolling
 * box, where the focus ring of an outer entry would otherwise be cut off.
 */
const Grid = styled.div`
  display: grid;
  grid-template-columns: repeat(auto-fill, minmax(120px, 1fr));
  gap: 8px;
  max-height: min(560px, 60vh);
  margin: -4px;
  padding: 4px;
  overflow-y: auto;
`;

const Entry = styled.button`
  display: flex;
  flex-direction: column;
  gap: 8px;
  align-items: center;
  justify-content: center;
  min-height: 96px;
  padding: 8px;
  border: 0;
  border-radius: 6px;
  background: none;
  color: inherit;
  font: inherit;
  font-size: 14px;
  line-height: 18px;
  cursor: pointer;

  &:hover {
    background: #f3f3f4;
  }

  &:focus-visible {
    ${focusRing}
  }
`;
