/*
 * Defines a block without child content, whose four attributes are the whole button, and the
 * popover that edits them. The node view passes the attributes through settingsOf and gives the
 * result to both the drawn button and the form fields. Each change in a field goes back into the
 * node through setNodeAttributes, and the view is drawn again from there. The address stays as
 * typed during editing; completeUrl normalises it when the fields appear and when they go away.
 */
import { Node } from '@tiptap/core';
import { type Editor, type NodeViewProps, ReactNodeViewRenderer } from '@tiptap/react';
import { useEffect } from 'react';
import { useLatest } from '@/design/shared/hooks';
import {
  AlignCenterIcon,
  AlignLeftIcon,
  AlignRightIcon,
  EditIcon,
  Popover,
  Tabs,
  TextInput,
} from '@/design/system';
import { setNodeAttributes } from '../../editing';
import { SettingsPopover } from '../../frames/SettingsPopover';
import { ToolbarItemButton } from '../../frames/tools';
import { useFieldText } from '../../frames/useFieldText';
import { ButtonIcon } from '../../icons';
import { registerBlockLibraryEntry } from '../../storages';
import { designerText } from '../../texts';
import { normalizeUrl } from '../inline/address';
import { ObjectBlock } from '../ObjectBlock';
import { SegmentedChoice } from '../SegmentedChoice';
import '../blocks.css';

const TEXTS = 'extensions.button';

/** Leads to an address. */
export const ButtonBlock = Node.create({
  name: 'button',
  group: 'block',

  // Null means not set, and settingsOf supplies the value to use instead. With `rendered: false`
  // the attributes stay out of the HTML output, which is a bare div; they are kept in the
  // document's JSON.
  addAttributes: () => ({
    url: { default: null, rendered: false },
    label: { default: null, rendered: false },
    layout: { default: null, rendered: false },
    position: { default: null, rendered: false },
  }),

  renderHTML: () => ['div'],
  addNodeView: () => ReactNodeViewRenderer(ButtonNodeView),

  onCreate() {
    registerBlockLibraryEntry(this.editor, {
      type: this.name,
      label: `${TEXTS}.block-library-label`,
      icon: <ButtonIcon />,
      order: 6,
    });
  },
});

interface ButtonSettings {
  url: string;
  label: string;
  layout: 'default' | 'fill';
  position: 'start' | 'center' | 'end';
}

/**
 * Turns stored attributes, which may be null or unknown, into values that the view can rely on. A
 * position of 'middle' is no key of POSITION_ICONS and becomes 'start'; null does too, because
 * `in` looks it up as the string 'null'.
 */
const settingsOf = ({ attrs }: NodeViewProps['node']): ButtonSettings => ({
  url: attrs.url ?? '',
  label: attrs.label ?? '',
  layout: attrs.layout === 'fill' ? 'fill' : 'default',
  position: attrs.position in POSITION_ICONS ? attrs.position : 'start',
});

function ButtonNodeView(props: NodeViewProps) {
  const settings = settingsOf(props.node);
  const { layout, position } = settings;
  // `||` makes an empty label fall back as well as a missing one. Only the drawn text does so: the
  // settings keep the empty string, and the field shows it.
  const text = settings.label || designerText(`${TEXTS}.default-label`);
  return (
    <ObjectBlock
      {...props}
      label={`${TEXTS}.label`}
      duplicateTitle={`${TEXTS}.toolbar.duplicate`}
      data-testid="button-node-view-fullscreen"
      toolbarTestId="button-toolbar"
      className={`designer-button-frame designer-button-frame--${position}`}
      tools={<EditTool {...props} settings={settings} />}
    >
      <div
        data-testid="block-content"
        title={text}
        dir="auto"
        className={`designer-button designer-button--${layout}`}
      >
        {text}
      </div>
    </ObjectBlock>
  );
}

function EditTool({ editor, getPos, settings }: NodeViewProps & { settings: ButtonSettings }) {
  return (
    <>
      <Popover.Trigger>
        <ToolbarItemButton icon={<EditIcon />} title={`${TEXTS}.toolbar.edit`} />
      </Popover.Trigger>
      <SettingsPopover side={settings.position === 'end' ? 'left' : 'right'} data-testid="button-settings">
        <Tabs.Root defaultValue="content">
          <Tabs.List>
            <Tabs.Trigger value="content">{designerText(`${TEXTS}.settings.tabs.content`)}</Tabs.Trigger>
          </Tabs.List>
          <Tabs.Content value="content">
            <Fields
              settings={settings}
              onChange={(changed) => setNodeAttributes(editor, getPos(), changed)}
              onOpenChange={() => completeUrl(editor, getPos())}
            />
          </Tabs.Content>
        </Tabs.Root>
      </SettingsPopover>
    </>
  );
}

/**
 * Also runs while the fields are being removed, when the block or the whole editor may be gone,
 * hence the checks before the state is touched.
 */
function completeUrl(editor: Editor, position: number | undefined): void {
  if (position === undefined || editor.isDestroyed) return;
  const { doc, tr } = editor.state;
  // Read from the current document, since the settings of the last drawing may lag behind what was
  // typed.
  const url: string = doc.nodeAt(position)?.attrs.url ?? '';
  const whole = normalizeUrl(url);
  // Nobody made this change: undo passes it by.
  if (whole !== url)
    editor.view.dispatch(tr.setNodeAttribute(position, 'url', whole).setMeta('addToHistory', false));
}

/**
 * The keys also serve settingsOf as the list of valid positions, so a new position needs its icon
 * here to be accepted.
 */
const POSITION_ICONS = { start: <AlignLeftIcon />, center: <AlignCenterIcon />, end: <AlignRightIcon /> };

interface FieldsProps {
  settings: ButtonSettings;
  /**
   * Carries just the settings to change, such as the url alone.
   */
  onChange: (changed: Partial<ButtonSettings>) => void;
  /** They are shown, or hidden again. */
  onOpenChange: () => void;
}

function Fields({ settings, onChange, onOpenChange }: FieldsProps) {
  const latest = useLatest(onOpenChange);
  // Calls back once when the fields mount and once when they unmount. The effect depends on the
  // ref and not on onOpenChange, which is a new function at each drawing; with that as dependency
  // the address would be completed in the middle of typing.
  useEffect(() => {
    latest.current();
    return () => latest.current();
  }, [latest]);
  const { url, label, layout, position } = settings;
  const urlField = useFieldText(url, (typed) => onChange({ url: typed }));
  const labelField = useFieldText(label, (typed) => onChange({ label: typed }));
  const text = (key: string) => designerText(`${TEXTS}.settings.${key}`);
  // The position choice is shown for the default layout only, and choosing 'fill' resets the
  // position. A button at 'end' that is switched to 'fill' and back therefore stands at 'start'.
  // For 'default' the spread of `false` adds nothing, so the position is kept.
  return (
    <div className="designer-button-settings">
      <SegmentedChoice
        label={text('layout.label')}
        value={layout}
        options={(['default', 'fill'] as const).map((value) => ({
          value,
          content: text(`layout.button-group.${value}`),
        }))}
        onChange={(value) => onChange({ layout: value, ...(value === 'fill' && { position: 'start' }) })}
      />
      {layout === 'default' && (
        <SegmentedChoice
          label={text('position.label')}
          value={position}
          options={(['start', 'center', 'end'] as const).map((value) => ({
            value,
            content: POSITION_ICONS[value],
            label: text(`position.button-group.${value}`),
          }))}
          onChange={(value) => onChange({ position: value })}
        />
      )}
      <TextInput
        type="url"
        width="100%"
        label={text('url.label')}
        placeholder={text('url.placeholder')}
        description={text('url.description')}
        requiredLabel={`(${text('url.required-label')})`}
        {...urlField}
      />
      <TextInput
        width="100%"
        label={text('label.label')}
        placeholder={text('label.placeholder')}
        description={text('label.description')}
        {...labelField}
      />
    </div>
  );
}
