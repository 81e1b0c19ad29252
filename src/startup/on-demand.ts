/** Code that lower floors load when it is needed, by the name they ask `load` for. One line each. */
export const onDemand = {
  bridge: () => import('@/native/bridge'),
  growl: () => import('@/design/legacy/Growl'),
  offlineStore: () => import('@/native/offline-store'),
};

export type OnDemand = typeof onDemand;
