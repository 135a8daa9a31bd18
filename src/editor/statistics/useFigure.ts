/** Loads a figure each time a component shows it, and aborts the request when the component is unmounted. */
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

/** Number of users who can see the channel. */
export const useAccessorCount = (channelId: string) =>
  useFigure(['accessors', channelId], signal =>
    new InstallationsApi().getNewsChannelAccessorCount(channelId, signal),
  );
