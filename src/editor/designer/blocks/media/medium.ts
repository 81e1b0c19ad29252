import { useQuery } from '@tanstack/react-query';
import type { NodeViewProps } from '@tiptap/react';
import { useState } from 'react';
import { isNodeSelected } from '../../editing';
import { designerText } from '../../texts';
import { useEditorValue } from '../../useEditorValue';
import { type UploadFile, useBlockUpload } from './uploads';

/** What an owner's service knows of a file. */
export interface MediumMetadata {
  fileName?: string;
  /** Bytes. */
  fileSize?: number;
  createdAt?: Date | string;
}

/** The part of the picture that shows, in per cent of its size. */
export interface CropRegion {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Transformations {
  crop?: CropRegion;
  [name: string]: unknown;
}

/** The way from the media blocks to the owner's media service. */
export interface MediaOptions {
  /** Of the files that may be dropped. */
  allowedMimeTypes: string[];
  upload: UploadFile;
  fetchMetadata: (url: string) => Promise<MediumMetadata | undefined>;
  getThumbnailUrl: (url: string) => string | undefined;
  /** The address that a player can play. */
  getPlaybackUrl: (url: string) => string | undefined;
  /** The address of the picture as the transformations make it. */
  getTransformedUrl?: (url: string, transformations: Transformations) => string;
}

/** The file of a block: its upload, and what the owner tells of it. */
export function useMedium(props: NodeViewProps) {
  const { url } = props.node.attrs as { url: string | null };
  const options: MediaOptions = props.extension.options;
  const { file, ...upload } = useBlockUpload(props);
  const { data } = useQuery({
    queryKey: ['medium-metadata', url],
    queryFn: async () => (await options.fetchMetadata(url ?? '')) ?? null,
    enabled: Boolean(url),
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  });
  return {
    ...upload,
    file,
    metadata: data ?? undefined,
    fileName: file?.name ?? data?.fileName ?? '',
    thumbnailUrl: url ? options.getThumbnailUrl(url) : undefined,
    playbackUrl: url ? options.getPlaybackUrl(url) : undefined,
  };
}

export type Medium = ReturnType<typeof useMedium>;

/**
 * Tells one file of a block from the next, which is drawn anew. The first one only arrives: whoever writes its caption
 * meanwhile goes on.
 */
export function useFileKey({ node }: NodeViewProps): number {
  const { mediumId } = node.attrs as { mediumId: string | null };
  const [file, setFile] = useState({ mediumId, key: 0 });
  if (mediumId !== file.mediumId) setFile({ mediumId, key: file.mediumId ? file.key + 1 : file.key });
  return file.key;
}

/** The block is selected as a whole. */
export const useIsSelected = ({ editor, node, getPos }: NodeViewProps): boolean =>
  useEditorValue(editor, () => isNodeSelected(editor, getPos(), node.nodeSize));

/** "report.final" and "PDF"; a name that only begins with a dot has no extension. */
export function splitFileName(fileName: string): { name: string; extension: string } {
  const dot = fileName.lastIndexOf('.');
  const isSplit = dot > 0 && dot < fileName.length - 1;
  const extension = isSplit
    ? fileName.slice(dot + 1)
    : designerText('extensions.media.add-caption.fallback-file-type');
  return { name: dot > 0 ? fileName.slice(0, dot) : fileName, extension: extension.toLocaleUpperCase() };
}
