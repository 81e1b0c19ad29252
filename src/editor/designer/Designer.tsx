/*
 * Waits for the texts, and for the shared document where collaboration is configured, before it
 * mounts the editor; a spinner then stands in until the editor holds its text. The given document
 * goes in through `toEditorDocument` and `fitDocument`; changes come out through `toRecord` and
 * `storedDocument` to the owner's callbacks. Extensions ask for panels and modals by callbacks
 * that set React state here. Without collaboration the text is set before the editor's view
 * exists, with it only after the first sync, and `isReady` marks the end of both ways.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { FocusPosition } from '@tiptap/core';
import { type Editor, EditorContent, useEditor } from '@tiptap/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { cx, LoadingSpinner } from '@/design/system';
import './blocks';
import type { CollaborationConfig, SharedDocument } from './collaboration';
import { toEditorDocument } from './document/convert';
import { fitDocument } from './document/fit';
import { storedDocument, toRecord } from './document/stored';
import type { BlockDocument, EditorNode } from './document/types';
import { buildExtensions, type ExtensionsConfig } from './extensions';
import { registerHistoryTools } from './history';
import { SidebarRail } from './sidebar/SidebarRail';
import type { DesignerModal, OpenPanel } from './storages';
import { designerText, loadDesignerTexts } from './texts';
import { FixedToolbar } from './toolbar/FixedToolbar';
import { useFocusShortcut } from './useFocusShortcut';
import './designer.css';

/** Extensions, schema, mode, initial text and collaboration are read once: another `key` makes a new designer. */
export interface DesignerProps
  extends Pick<ExtensionsConfig, 'extensions' | 'documentSchema' | 'featureFlags' | 'mode'> {
  initialDocument: BlockDocument;
  autofocus?: FocusPosition;
  className?: string;
  /** The id of what names the field. */
  'aria-labelledby'?: string;
  /** Called after every change of the text or the selection. */
  onChange?: (document: BlockDocument) => void;
  /**
   * Called together with `onChange`, with the editor's own JSON from which the stored document is
   * made.
   */
  _onEditorDocumentChange?: (document: EditorNode) => void;
  _collaborationConfig?: CollaborationConfig;
}

/** For blocks that fetch what they show. */
const queryClient = new QueryClient();

/** The block editor: a plain field in forms, or with frames, tools and sidebar for whole documents. */
export function Designer(props: DesignerProps) {
  const [isLoaded, setLoaded] = useState(false);
  const [shared, setShared] = useState<SharedDocument>();
  // Keeps the config of the first render, so the effect below can run once and a later config
  // changes nothing.
  const collaboration = useRef(props._collaborationConfig);
  useEffect(() => {
    // Both belong to one run of the effect, so its cleanup leaves exactly the document that this
    // run has joined.
    let joined: SharedDocument | undefined;
    let isGone = false;
    const load = async () => {
      await loadDesignerTexts();
      if (collaboration.current) {
        const { joinDocument } = await import('./collaboration');
        // The designer may be gone by the time the import arrives. Its cleanup has run by then, so
        // a document joined now would have nobody to leave it.
        if (isGone) return;
        joined = joinDocument(collaboration.current);
        setShared(joined);
      }
      // `LoadedDesigner` builds its options on its first render only, so `shared` has to be known
      // before this turns true.
      setLoaded(true);
    };
    // After a failure `isLoaded` stays false: the designer shows nothing, and the error is only
    // reported.
    load().catch(reportError);
    return () => {
      isGone = true;
      joined?.leave();
    };
  }, []);
  return isLoaded && <LoadedDesigner {...props} shared={shared} />;
}

interface LoadedDesignerProps extends DesignerProps {
  shared: SharedDocument | undefined;
}

function LoadedDesigner(props: LoadedDesignerProps) {
  const { mode, autofocus } = props;
  const [modal, setModal] = useState<DesignerModal>();
  // Kept apart from `modal`: a closed one stays rendered with `isOpen` false until another takes
  // its place.
  const [isModalOpen, setModalOpen] = useState(false);
  const [panel, setPanel] = useState<OpenPanel>();
  const [isReady, setReady] = useState(false);
  // The initializer runs once, so the extensions are not built again on each render. The callbacks
  // inside may outlive that render because they use state setters only, which stay the same.
  const [options] = useState(() => ({
    ...editorOptions(props, () => setReady(true)),
    extensions: buildExtensions({
      ...props,
      shared: props.shared?.extensions,
      onOpenPanel: setPanel,
      onCloseModal: () => setModalOpen(false),
      onOpenModal(next) {
        setModal(next);
        setModalOpen(true);
      },
    }),
  }));
  const editor = useEditor(options);
  useChanges(editor, isReady, props);
  useFocusShortcut(editor, isReady);
  // The text is attached to the page only when `isReady` lets `EditorContent` render, so focus
  // waits for that. The test is against `undefined` because 0 is a valid position.
  const focusAtStart = useRef(autofocus);
  useEffect(() => {
    if (isReady && focusAtStart.current !== undefined) editor.commands.focus(focusAtStart.current);
  }, [editor, isReady]);

  if (!isReady) {
    return (
      <div className="designer">
        <LoadingSpinner a11yDescription={designerText('designer.loading')} />
      </div>
    );
  }
  const isFullscreen = mode === 'fullscreen';
  const toolBar = editor.storage.toolBar?.position;
  // Gives false unless the open panel belongs at this position, so one `panel` state serves both
  // places and opening a second panel replaces the first.
  const openPanel = (position: OpenPanel['position']) =>
    isFullscreen &&
    panel?.position === position && (
      <div className={`designer__panel designer__panel--${position}`}>
        {panel.render({
          // The focused control goes away with the panel, so focus is handed back to the text.
          onClose() {
            setPanel(undefined);
            editor.commands.focus();
          },
        })}
      </div>
    );
  return (
    <QueryClientProvider client={queryClient}>
      <div
        role="none"
        className={cx('designer', isFullscreen && 'fullscreen-mode')}
        onKeyDown={keepKeysOfLayers}
      >
        {isFullscreen && editor.storage.sidebar && (
          <SidebarRail editor={editor} openedPanelId={panel?.id} onOpenedPanelChange={setPanel} />
        )}
        {openPanel('left')}
        <div className="designer__column">
          {toolBar === 'top' && <FixedToolbar editor={editor} position={toolBar} />}
          <EditorContent editor={editor} className="designer__area" />
          {toolBar === 'bottom' && <FixedToolbar editor={editor} position={toolBar} />}
          {modal?.render({ isOpen: isModalOpen, onCancel: () => setModalOpen(false) })}
          {openPanel('bottom')}
        </div>
      </div>
    </QueryClientProvider>
  );
}

/** Keys in menus and dialogs of the designer rise through React's tree, and would send the form around it. */
function keepKeysOfLayers(event: React.KeyboardEvent<HTMLElement>): void {
  // React passes events up through portals by component, whereas `contains` asks the real DOM. A
  // key pressed in a dialog attached elsewhere in the page is thus stopped here, and one pressed
  // in the text goes on.
  if (!event.currentTarget.contains(event.target as Node)) event.stopPropagation();
}

function editorOptions(props: LoadedDesignerProps, onReady: () => void) {
  const { initialDocument, className, shared } = props;
  // A function because fitting needs the schema, which exists only once the editor has been set
  // up.
  const initialText = ({ schema }: Editor) => fitDocument(toEditorDocument(initialDocument), schema).toJSON();
  return {
    editorProps: {
      attributes: {
        class: cx('designer__text', className),
        'aria-multiline': 'true',
        ...(props['aria-labelledby'] && { 'aria-labelledby': props['aria-labelledby'] }),
      },
    },
    // The schema is there and the view is not, so the editor starts with this content and needs no
    // transaction for it. A shared document is left alone here, as its text may come from others.
    onBeforeCreate({ editor }: { editor: Editor }) {
      if (!shared) editor.setOptions({ content: initialText(editor) });
    },
    async onCreate({ editor }: { editor: Editor }) {
      if (shared) {
        await shared.synced;
        // The editor can be destroyed during the wait. Returning here also skips `onReady`, so
        // nothing is set on a designer that has gone.
        if (editor.isDestroyed) return;
        shared.begin(() => editor.commands.setContent(initialText(editor)));
        registerHistoryTools(editor);
      }
      // Has to come last: `useChanges` listens only from then on, so the owner is not told of
      // transactions before it.
      onReady();
    },
  };
}

/** Hands the text to the owner after every transaction. */
function useChanges(editor: Editor, isReady: boolean, props: DesignerProps): void {
  // Reads the callbacks of the latest render, so an owner may pass new functions each time without
  // the listener being attached again.
  const tell = useEffectEvent((document: BlockDocument, json: EditorNode) => {
    props.onChange?.(document);
    props._onEditorDocumentChange?.(json);
  });
  useEffect(() => {
    if (!isReady) return;
    // The last document and its two converted forms. ProseMirror documents are immutable, so the
    // same `node` means the same text, and a mere cursor move hands out the same objects as
    // before, without a new conversion.
    let node = editor.state.doc;
    let json = toRecord(node);
    let document = storedDocument(json);
    const onTransaction = () => {
      // Most transactions only move the cursor.
      if (node !== editor.state.doc) {
        node = editor.state.doc;
        json = toRecord(node);
        document = storedDocument(json);
      }
      tell(document, json);
    };
    editor.on('transaction', onTransaction);
    // `off` returns the editor, while a cleanup should return nothing, hence `void`.
    return () => void editor.off('transaction', onTransaction);
  }, [editor, isReady]);
}
