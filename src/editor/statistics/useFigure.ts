/** Loads a figure for as long as a component shows it: always fresh, and aborted when the component goes away. */
import { useQuery } from '@tanstack/react-query';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';

export const useFigure = <T>(key: unknown[], load: (signal: AbortSignal) => Promise<T>, enabled = true) =>
  useQuery({
    queryKey: ['statistics', ...key],
    queryFn: ({ signal }) => load(signal),
    enabled,
    gcTime: 0,
    retry: false,
    networkMode: 'always',
    refetchOnWindowFocus: false,
  });

/** How many users can see the channel. */
export const useAccessorCount = (channelId: string) =>
  useFigure(['accessors', channelId], signal =>
    new InstallationsApi().getNewsChannelAccessorCount(channelId, signal),
  );
