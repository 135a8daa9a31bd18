/** Fetches the app's own files. When the connection fails, it tries three times within about 300 ms. */
const attempts = 3;

export async function fetchWithRetry(url: string): Promise<Response> {
  for (let failures = 0; ; ) {
    try {
      return await fetch(url);
    } catch (error) {
      failures += 1;
      if (failures >= attempts) throw error;
      await new Promise(resolve => setTimeout(resolve, 100 * 2 ** (failures - 1)));
    }
  }
}
