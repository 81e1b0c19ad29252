import { QueryClientProvider } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import { ALL_FILES, type LibraryRestrictions } from './data/fileTypes';
import { myFilesQueryClient } from './data/queries';
import { Opening } from './notices';
import { FilterSearchSortContextProvider } from './state/filters';
import { FileSelectionContextProvider } from './state/selection';
import { AuthContextProvider } from './state/session';
import { myFilesI18n } from './texts';

export interface LibraryProps {
  fileRestrictions?: LibraryRestrictions;
}

interface MyFilesProvidersProps extends LibraryProps {
  isOpen: boolean;
  onUnavailable: () => void;
  children: ReactNode;
}

const NO_TYPES: readonly string[] = [];

/** What everything in the library relies on. Each has a selection, filters and an order of its own. */
export function MyFilesProviders(props: MyFilesProvidersProps) {
  const { fileRestrictions = ALL_FILES, isOpen, onUnavailable, children } = props;
  const hasTexts = useLibraryTexts(isOpen);
  return (
    <QueryClientProvider client={myFilesQueryClient}>
      <AuthContextProvider isOpen={isOpen} onUnavailable={onUnavailable}>
        <FilterSearchSortContextProvider restrictedFileTypes={fileRestrictions.types ?? NO_TYPES}>
          <FileSelectionContextProvider maxNumberOfFiles={fileRestrictions.number}>
            {hasTexts ? children : isOpen && <Opening />}
          </FileSelectionContextProvider>
        </FilterSearchSortContextProvider>
      </AuthContextProvider>
    </QueryClientProvider>
  );
}

/** Texts that got lost on their way are fetched again with each opening. */
function useLibraryTexts(isOpen: boolean): boolean {
  const [loadings, setLoadings] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each opening asks
  useEffect(() => {
    void myFilesI18n.load().then(() => setLoadings((count) => count + 1));
  }, [isOpen]);
  return loadings > 0;
}
