const ATTEMPTS = 3;

/** Fetches a static file. Only a fetch without any answer is tried again, after 100 and then 200 ms. */
export async function fetchWithRetry(url: string, options?: RequestInit): Promise<Response> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await fetch(url, options);
    } catch (error) {
      if (attempt === ATTEMPTS) throw error;
      await new Promise((done) => setTimeout(done, 2 ** (attempt - 1) * 100));
    }
  }
}
