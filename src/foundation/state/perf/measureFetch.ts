/** Measures how long it takes to load a record. */
import { PerfTracker } from './PerfTracker';

/** `getPluginId` returns the kind of content that the record belongs to. Failures are not measured. */
export async function measureFetch<T>(
  name: string,
  fetchRecord: () => Promise<T>,
  getPluginId?: (record: NonNullable<T>) => string | undefined,
): Promise<T> {
  const measure = PerfTracker.start(name);
  const record = await fetchRecord();
  if (record && PerfTracker.isOn)
    PerfTracker.finish(measure, { pluginId: getPluginId?.(record), size: sizeof(record) });
  return record;
}
