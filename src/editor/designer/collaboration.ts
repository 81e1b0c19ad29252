import { HocuspocusProvider } from '@hocuspocus/provider';
import type { Extensions } from '@tiptap/core';
import { Collaboration } from '@tiptap/extension-collaboration';
import { CollaborationCaret } from '@tiptap/extension-collaboration-caret';
import { Doc, type Item } from 'yjs';

export interface CollaborationConfig {
  documentName: string;
  collaborationServiceUrl: string;
  userName: string;
  /** Of the cursor that the others see. */
  userColor: string;
}

export interface SharedDocument {
  extensions: Extensions;
  /** Settles when the text of the others has arrived. */
  synced: Promise<void>;
  /** Lets the first of all participants write the initial text. */
  begin: (writeInitialText: () => void) => void;
  leave: () => void;
}

/** Joins a text that several people write at the same time. */
export function joinDocument(config: CollaborationConfig): SharedDocument {
  const document = new Doc();
  const { documentName: name, collaborationServiceUrl: url, userName, userColor: color } = config;
  const provider = new HocuspocusProvider({ name, url, document });
  return {
    extensions: [
      Collaboration.configure({ document, provider }),
      CollaborationCaret.configure({ provider, user: { name: userName, color } }),
    ],
    synced: new Promise((resolve) => provider.on('synced', () => resolve())),
    begin(writeInitialText) {
      const settings = document.getMap('config');
      if (settings.get('initialContentLoaded') === true) return;
      // Both or neither: a text that counts as written and is not would stay empty for everybody.
      document.transact(() => {
        settings.set('initialContentLoaded', true);
        settings.set(AUTHOR, document.clientID);
        writeInitialText();
      });
      giveWayToOthers(document);
    },
    leave() {
      provider.destroy();
      document.destroy();
    },
  };
}

/** Whose initial text the document holds. */
const AUTHOR = 'initialContentAuthor';

/**
 * Two people may open a new text at the same moment, and both write the initial one. All then hear of the same author:
 * the other takes back what they wrote, unless they have gone on with it.
 */
function giveWayToOthers(document: Doc): void {
  const settings = document.getMap('config');
  const text = document.getXmlFragment('default');
  const written = text.toString();
  const giveWay = () => {
    if (settings.get(AUTHOR) === document.clientID) return;
    settings.unobserve(giveWay);
    const isOwn = ({ _item }: { _item: Item | null }) => _item?.id.client === document.clientID;
    if (text.toArray().filter(isOwn).join('') !== written) return;
    document.transact(() => {
      for (let index = text.length - 1; index >= 0; index--) if (isOwn(text.get(index))) text.delete(index);
    });
  };
  settings.observe(giveWay);
}
