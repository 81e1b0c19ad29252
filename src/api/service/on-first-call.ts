/**
 * A service whose code comes when one of its operations is called. Scripts outside the client reach services by
 * name, while no first page needs them. All their operations answer with promises.
 */
export function onFirstCall<Service extends object>(create: () => Promise<Service>): Service {
  const call = async (name: keyof Service, values: unknown[]) => {
    const service = await create();
    return (service[name] as (...values: unknown[]) => unknown)(...values);
  };
  return new Proxy({} as Service, {
    // With a "then" it would pass for a promise itself.
    get: (_target, name) =>
      name === 'then' ? undefined : (...values: unknown[]) => call(name as keyof Service, values),
  });
}
