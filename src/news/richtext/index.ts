export { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
export { RichText } from './RichText';
