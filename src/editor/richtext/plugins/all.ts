// Whoever writes needs most of them: they come as one.

// Scripts of tenants find the editors' helpers by name.
import '../../utilities';

export { startAnchors } from './anchors/anchors';
export { startAttachments } from './attachments/attachments';
export { startFilms } from './films';
export { startGallery } from './gallery/gallery';
export { startHashtags } from './hashtags/hashtags';
export { startHelperLines } from './helperLines';
export { startLinks } from './links/links';
export { startMediaDropdown } from './media-dropdown/mediaDropdown';
export { startMediaMenu } from './media-menu/mediaMenu';
export { startMentions } from './mentions/mentions';
export { startPictures } from './pictures/pictures';
export { startSource } from './source/source';
export { loadWidgetsPlugin } from './widgets/widgets';
