export * from './editing';
export * from './files';
export * from './general';
export type { Icon, IconProps } from './icon';
export * from './marks';
export * from './quicklinks';
export * from './signs';
