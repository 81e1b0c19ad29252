/*
 * Gathers helpers in one object and registers it as soon as the module is loaded. The declaration
 * at the end ties the key to the type of that object. The rich text editor's own code is loaded
 * only when an element is to be removed within an editor.
 */
import type { Bookmark, Editor } from 'hugerte';
import { load } from '@/core/on-demand';
import { register } from '@/core/registry';
import { getContentsBySlug } from './contents';
import {
  getDataByContentType,
  isOutdatedContent,
  outdatedContentDialogContent,
  outdatedContentDialogSaveItems,
  outdatedContentDialogSavePostRender,
} from './outdated';
import { deletePosts, publishPosts, unpublishPosts } from './postLists';
import { scrollToNode, scrollToSelection } from './scroll';

type UndoLevel = Editor['undoManager']['data'][number];

/** The editors' helpers under the name by which plugins and scripts of tenants find them. */
const editorUtil = {
  getContentsBySlug,
  scrollToNode,
  scrollToSelection,
  getDataByContentType,
  isOutdatedContent,
  outdatedContentDialogContent,
  outdatedContentDialogSaveItems,
  outdatedContentDialogSavePostRender,
  publishPosts,
  unpublishPosts,
  deletePosts,

  // Without a dot `lastIndexOf` gives -1, so the slice starts at 0 and the whole path stays: 'a.b'
  // gives 'b', and 'b' gives 'b'.
  extractWidgetType: (path = ''): string => path.slice(path.lastIndexOf('.') + 1),

  /** Its marks are none of the text. */
  createBookmark({ selection, contentDocument }: Pick<Editor, 'selection' | 'contentDocument'>): Bookmark {
    const bookmark = selection.getBookmark();
    // A bookmark by name and index, as for a selected image, has no id and leaves no marks.
    const id = 'id' in bookmark ? bookmark.id : undefined;
    // Compares the beginning only, since the marks add `_start` or `_end` to the id.
    const marks = id ? contentDocument.querySelectorAll(`span[data-mce-type="bookmark"][id^="${id}"]`) : [];
    for (const mark of marks) mark.setAttribute('data-mce-bogus', 'all');
    return bookmark;
  },

  getUndoLevelContent(level?: UndoLevel | null): string {
    // A fragmented level keeps its HTML in pieces, any other in `content`. No level gives ''.
    return (level?.type === 'fragmented' ? level.fragments?.join('') : level?.content) ?? '';
  },

  /** In an editor it asks first. */
  async removeElementOnConfirm(element: Element, editor?: Editor | null): Promise<void> {
    if (!editor) {
      element.remove();
      return;
    }
    const { fieldOf } = await load('richTextEditor');
    // The dialog is not awaited, so the element may still be there when the promise resolves.
    fieldOf(editor)?.confirmSelectionDeleteDialog(element);
  },
};

declare module '@/core/registry' {
  interface Registered {
    'corvantel.editor.util': typeof editorUtil;
  }
}

register('corvantel.editor.util', editorUtil);
