/**
 * Loads the users of a directory page by page. New parameters abort the running request and restart with the first
 * page.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { retrying } from '~/foundation/runtime/retryLoads';
import type { Id, User } from '~/foundation/server/records';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { InstallationsApi } from '~/foundation/server/rest/InstallationsApi';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { LastVisit } from './LastVisit';

interface PeopleParams {
  limit: number;
  query?: string;
  filter?: string;
  pending?: boolean;
  extended?: boolean;
}

interface State {
  users: User[];
  total: number;
  /** Offset of the next page; 0 while `users` still belong to previous parameters. */
  offset: number;
  status: 'loading' | 'idle' | 'failed';
}

const installationsApi = new InstallationsApi();
const lastVisit = new LastVisit<State>();

export function usePeople(installationId: Id | undefined, params: PeopleParams) {
  const requestKey = JSON.stringify([installationId, params]);
  const [restored] = useState(() => lastVisit.find(requestKey));
  const [state, setState] = useState<State>(
    restored?.list ?? { users: [], total: 0, offset: 0, status: 'loading' },
  );
  const request = useRef<AbortController>(undefined);

  async function load(offset: number) {
    const { isUnasked } = retrying;
    request.current?.abort();
    if (!installationId) return setState({ users: [], total: 0, offset: 0, status: 'idle' });
    request.current = new AbortController();
    const { signal } = request.current;
    setState(former => ({ ...former, offset, status: 'loading' }));
    try {
      const page = await installationsApi.getNetworkUsers(installationId, { ...params, offset }, signal);
      const { data = [], total = 0 } = page;
      setState(former => ({
        users: offset ? withoutRepeats([...former.users, ...data]) : data,
        // An empty page ends the list, regardless of the total.
        total: data.length ? total : offset,
        offset: offset + data.length,
        status: 'idle',
      }));
    } catch (error) {
      setState(former => ({ ...former, ...(!offset && { users: [], total: 0 }), status: 'failed' }));
      defaultOnError(Object.assign(toErrorRecord(error), { isUnasked }));
    }
  }

  const restart = useEffectEvent(() => {
    if (state !== restored?.list || requestKey !== restored.key) void load(0);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key includes everything that the request depends on.
  useEffect(() => {
    restart();
    return () => request.current?.abort();
  }, [requestKey]);

  useEffect(() => {
    if (!restored) return;
    // The router scrolls to the top while it replaces the page.
    const restoreScroll = () => {
      NavigationMgr.off('onNavigate', restoreScroll);
      window.scrollTo(0, restored.scrollY);
    };
    NavigationMgr.on('onNavigate', restoreScroll);
    return () => void NavigationMgr.off('onNavigate', restoreScroll);
  }, [restored]);

  const { users, total, offset, status } = state;
  return {
    users,
    total,
    status,
    isRestarting: status === 'loading' && !offset,
    hasMore: offset < total,
    /** Also retries a failed request. */
    loadMore: () => void load(offset),
    /** Call it before navigating to a profile. */
    keepPlace: () => {
      if (offset) lastVisit.save(requestKey, { ...state, status: 'idle' });
    },
  };
}

export type People = ReturnType<typeof usePeople>;

/** A new user can shift the pages, so that the next one contains a duplicate. */
const withoutRepeats = (users: User[]) => [...new Map(users.map(user => [user.id, user])).values()];
