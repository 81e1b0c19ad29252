import { send } from './send';

/** What the client itself asks of plugins and spaces. */
export const places = {
  getPluginType: send('GET plugins/{id}'),
  getPluginInstallations: send('GET plugins/{pluginId}/installations', 'params'),
  getSpace: send('GET spaces/{id}', 'params'),
};
