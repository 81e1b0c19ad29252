import { MyFilesOverlay, type MyFilesOverlayProps } from './MyFilesOverlay';
import './styles';

/** The library above everything else, with its look. Hosts load it when they first offer it. */
export const MyFilesOverlayLoader = (props: MyFilesOverlayProps) => (
  <MyFilesOverlay className="z-[9999]" {...props} />
);
