import { useQuery } from '@tanstack/react-query';
import type { StylesConfig } from 'react-select';
import { useTexts } from '@/core/adapters';
import { selectComponentOverrides, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { selectTexts } from '@/design/shared/controls/selectTexts';
import { ValueSelect } from '@/design/shared/controls/ValueSelect';
import { type MenuItem, MenuNodeType } from '@/frame/menu/MenuItem';
import { MenuStore } from '@/frame/menu/MenuStore';

interface Folder {
  value: string;
  label: string;
}

interface MenuFolderPickerProps {
  /** The id of the folder. */
  value?: string;
  onChange: (value?: string) => void;
}

const TEXTS = 'widgets.config.navigation.folder-id';

/** Chooses a folder of the menu. */
export function MenuFolderPicker({ value, onChange }: MenuFolderPickerProps) {
  const texts = useTexts();
  const { data: folders = [], isLoading } = useQuery({
    queryKey: ['menu-folders'],
    queryFn: async () => listFolders((await MenuStore.getOrFetchRootMenuItems()) ?? []),
    // The menu has its own copy.
    gcTime: 0,
  });
  // One that the editor may not open stays until another one is chosen.
  const isUnknown = value && !folders.some((folder) => folder.value === value);
  const stored = isUnknown && { value, label: texts.get(`${TEXTS}.${isLoading ? 'loading' : 'unknown'}`) };
  return (
    <ValueSelect
      {...selectTexts(texts)}
      components={selectComponentOverrides as object}
      aria-label={texts.get(`${TEXTS}.label`)}
      placeholder={texts.get(`${TEXTS}.placeholder`)}
      isLoading={isLoading}
      isSearchable
      isClearable
      options={stored ? [stored, ...folders] : folders}
      value={value || null}
      onChange={onChange}
      styles={tallSelectStyles as unknown as StylesConfig<{ value: string; label: React.ReactNode }, false>}
    />
  );
}

/** Each with the folders that it lies in, in the order of the menu. */
async function listFolders(items: MenuItem[], place = ''): Promise<Folder[]> {
  const folders = items.filter(({ nodeType }) => nodeType === MenuNodeType.FOLDER);
  const branches = await Promise.all(
    folders.map(async ({ id, title, hasChildren }) => {
      const label = place + title;
      const entries = hasChildren ? await loadEntries(id) : [];
      return [{ value: id, label }, ...(await listFolders(entries, `${label} / `))];
    }),
  );
  return branches.flat();
}

/** Without those of a folder that does not come the others can still be chosen. */
const loadEntries = (id: string): Promise<MenuItem[]> =>
  Promise.resolve(MenuStore.getSubMenuItems(id, false) ?? MenuStore.fetchSubMenuItems(id)).catch(() => []);
