import { PolicyMappingsEditor } from './policy-mappings/PolicyMappingsEditor';
import { ShortsSourcePicker } from './ShortsSourcePicker';
import { TasksSourcePicker } from './TasksSourcePicker';
import { UserPicker } from './UserPicker';

// What some blocks keep beside their title and audience, as JSON schemas. The titles are keys of texts. The
// records behind them name the fields that are not drawn by their type.

export const userAbsenceConfigSchema = {
  type: 'object',
  properties: {
    'render-time-off-balance': {
      type: 'boolean',
      title: 'widgets.config.user-absence.time-off-balance',
      default: true,
    },
    'render-time-off': { type: 'boolean', title: 'widgets.config.user-absence.time-off', default: true },
    'policy-mappings': { type: 'string', default: '{}' },
  },
} as const;
export const userAbsenceUiSchema = { 'policy-mappings': PolicyMappingsEditor };

export const userTasksConfigSchema = {
  type: 'object',
  properties: {
    'tasks-data-source': { type: 'string', title: 'widgets.config.user-tasks.source-linked-account' },
  },
  required: ['tasks-data-source'],
} as const;
export const userTasksUiSchema = { 'tasks-data-source': TasksSourcePicker };

export const shortVideosConfigSchema = {
  type: 'object',
  properties: { 'shorts-source': { type: 'string', title: 'widgets.config.shorts-video.source.label' } },
  required: ['shorts-source'],
} as const;
export const shortVideosUiSchema = { 'shorts-source': ShortsSourcePicker };

export const userProfileConfigSchema = {
  type: 'object',
  properties: { userId: { type: 'string', title: 'widgets.config.user-profile.user.label' } },
  required: ['userId'],
} as const;
export const userProfileUiSchema = { userId: UserPicker };
