/*
 * Shows what the design system lays over the page: modals, the action menu, tooltips, flyouts and
 * a popover. Only the two modals are steered from here, through one piece of state that names the
 * open one. The menu, tooltip, flyouts and popover are given a trigger and their content, but no
 * open flag. The choices in the menu have no handlers, so picking one has no effect in this
 * component.
 */
import { useState } from 'react';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuLinkItem,
  ActionMenuTrigger,
  BinIcon,
  Button,
  Divider,
  EditIcon,
  EllipsisIcon,
  ExternalLinkIcon,
  Flyout,
  HelpButton,
  IconButton,
  Modal,
  ModalDialog,
  Popover,
  SingleSelect,
  TextInput,
  Tooltip,
  WarningIcon,
} from '@/design/system';
import { Row } from '../Row';

export function Layers() {
  // One value instead of two flags, so the modal and the dialog can't both be open. Null means
  // that both are closed.
  const [open, setOpen] = useState<'modal' | 'dialog' | null>(null);
  // Undefined until a fruit is chosen, which leaves room for the placeholder. The state lives
  // outside the modal, so the choice is still there when the modal is opened again; the title
  // field beside it is uncontrolled and has no such backing. The options are rebuilt on each
  // render, so a stored option matches a later one by its id and not by object identity.
  const [fruit, setFruit] = useState<{ id: string }>();
  // Serves as the answer to both cancelling and confirming: saving or deleting does no more here
  // than close.
  const close = () => setOpen(null);
  // Both modals are in the tree at all times and are told through isOpen whether to show.
  return (
    <>
      <Row title="Modal, ModalDialog">
        <Button onClick={() => setOpen('modal')}>Open a modal</Button>
        <Button variant="critical" onClick={() => setOpen('dialog')}>
          Ask first
        </Button>
        <Modal
          isOpen={open === 'modal'}
          title="Edit the page"
          scroll
          onCancel={close}
          showHeaderCancelButton
          cancelButtonText="Cancel"
          footerButtonText="Save"
          onFooterButtonClick={close}
        >
          <TextInput label="Title" defaultValue="Welcome" />
          <br />
          <SingleSelect
            label="Fruit"
            placeholder="Choose"
            options={[{ id: 'Apple' }, { id: 'Pear' }, { id: 'Plum' }]}
            optionLabel={({ id }) => id}
            value={fruit}
            onChange={setFruit}
          />
        </Modal>
        <ModalDialog
          isOpen={open === 'dialog'}
          icon={<WarningIcon />}
          title="Delete this page?"
          text="Its comments go with it. This cannot be undone."
          confirmButtonText="Delete"
          confirmButtonVariant="critical"
          cancelButtonText="Keep it"
          onConfirm={close}
          onCancel={close}
        />
      </Row>
      <Row title="ActionMenu">
        <ActionMenu>
          <ActionMenuTrigger>
            <IconButton variant="secondary" icon={<EllipsisIcon />} title="More" />
          </ActionMenuTrigger>
          <ActionMenuContent>
            <ActionMenuItem icon={<EditIcon />}>Edit</ActionMenuItem>
            <ActionMenuItem icon={<EditIcon />} description="Only while nobody has read it">
              Take back
            </ActionMenuItem>
            <ActionMenuLinkItem icon={<ExternalLinkIcon />} href="#actions">
              Open in a new tab
            </ActionMenuLinkItem>
            <ActionMenuItem icon={<EditIcon />} disabled>
              Not now
            </ActionMenuItem>
            <Divider fullWidth padding={2} />
            <ActionMenuItem icon={<BinIcon />} variant="critical">
              Delete
            </ActionMenuItem>
          </ActionMenuContent>
        </ActionMenu>
      </Row>
      <Row title="Tooltip, Flyout, Popover">
        <Tooltip content="Shown to everyone">
          <HelpButton title="Who sees this?" />
        </Tooltip>
        <Flyout content="Opens while you point" openOnFocus>
          <Button variant="secondary">Point here</Button>
        </Flyout>
        <Flyout content="Stays until you press elsewhere" placement="right" onClicking>
          <Button variant="secondary">Press here</Button>
        </Flyout>
        <Popover.Root>
          <Popover.Trigger>
            <Button variant="secondary">Settings</Button>
          </Popover.Trigger>
          <Popover.Content align="start" style={{ width: 240 }}>
            <Popover.Close aria-label="Close" style={{ marginInlineStart: 'auto' }} />
            <TextInput label="Name" width="100%" />
          </Popover.Content>
        </Popover.Root>
      </Row>
    </>
  );
}
