/** A script that could not be loaded; a later call tries again. */
export class MicroFrontendLoadError extends Error {
  constructor(url: string) {
    super(`Failed to load micro-frontend at: ${url}`);
  }
}

const loads = new Map<string, Promise<void>>();

/** Runs a script that the platform or a plugin's maker serves on its own, once for the life of the page. */
export function loadMicroFrontend(url: string): Promise<void> {
  const load = loads.get(url) ?? addScript(url);
  loads.set(url, load);
  return load;
}

function addScript(url: string): Promise<void> {
  const script = document.createElement('script');
  script.src = url;
  script.async = true;
  if (url.endsWith('.mjs')) script.type = 'module';
  return new Promise((resolve, reject) => {
    script.onload = () => resolve();
    script.onerror = () => {
      loads.delete(url);
      script.remove();
      reject(new MicroFrontendLoadError(url));
    };
    document.body.append(script);
  });
}
