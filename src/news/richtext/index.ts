export { FullscreenPreviewWrapper } from '../media/FullscreenPreviewWrapper';
export { fetchEnricher, RichText } from './RichText';
