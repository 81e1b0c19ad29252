import { Launchpad } from './Launchpad';

/** The launchpad in the desktop header. */
export const LaunchpadHeaderEntry = () => <Launchpad visibility="desktop" />;
