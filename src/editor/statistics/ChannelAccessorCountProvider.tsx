/** Loads the number of users who can see a channel once for all reach charts below it. Needs `AppProviders`. */
import { createContext, type ReactNode, useMemo } from 'react';
import { useAccessorCount } from './useFigure';

interface ChannelAccessorCount {
  channelId?: string;
  accessorCount?: number;
  accessorLoading?: boolean;
  accessorError?: boolean;
}

export const ChannelAccessorCountContext = createContext<ChannelAccessorCount>({});

export function ChannelAccessorCountProvider({
  channelId,
  children,
}: {
  channelId: string;
  children?: ReactNode;
}) {
  const { data, isPending, isError } = useAccessorCount(channelId);
  const value = useMemo(
    () => ({ channelId, accessorCount: data, accessorLoading: isPending, accessorError: isError }),
    [channelId, data, isPending, isError],
  );
  return <ChannelAccessorCountContext value={value}>{children}</ChannelAccessorCountContext>;
}
