export { StyledUserPicture } from './StyledUserPicture';
export { type AvatarUser, UserAvatar } from './UserAvatar';
export { UserRecordAvatar } from './UserRecordAvatar';
