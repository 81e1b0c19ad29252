export const bridge = {
  getMutableStaticFilePath: (path: string) => `/${path}`,
  getDeviceInfo: async () => null,
  getUserInterfaceIdiom: async () => 'desktop',
};
