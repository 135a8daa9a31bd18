/**
 * People under letter headings. Only rows near the viewport are rendered, and the next page loads before the end is
 * reached.
 */
import { Fragment, useEffect, useEffectEvent, useMemo } from 'react';
import { styled } from 'styled-components';
import type { User as UserRecord } from '~/foundation/server/records';
import { Letter } from '~/search/parts/peopleParts';
import { useOwnUser } from '~/ui/widgets/avatar/useOwnUser';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { usersByFirstLetterMap } from './people';
import { User } from './User';
import type { People } from './usePeople';
import { useVisibleRows } from './useVisibleRows';

const LETTER_HEIGHT = 32;
/** Total padding above and below a picture. */
const ROW_PADDING = 30;
/** The next page is loaded when fewer rows than this remain below the rendered ones. */
const THRESHOLD = 15;

interface Row {
  key: string;
  height: number;
  letter: string;
  /** Undefined for headings. */
  user?: UserRecord;
}

interface PeopleListProps {
  people: People;
  describe: (user: UserRecord) => string;
  pictureSize: number;
  emptyText: string;
  /** The scroll container; the window by default. */
  scrollEl?: HTMLElement | null;
}

export function PeopleList({ people, describe, pictureSize, emptyText, scrollEl }: PeopleListProps) {
  const { users, status, hasMore, loadMore } = people;
  // On phones the user can edit their own profile above the open list.
  const me = useOwnUser();
  const rowHeight = pictureSize + ROW_PADDING;
  const rows = useMemo(
    () =>
      Object.entries(usersByFirstLetterMap([...users])).flatMap(([letter, members]): Row[] => [
        { key: letter, height: LETTER_HEIGHT, letter },
        ...members.map(user => ({ key: user.id, height: rowHeight, letter, user })),
      ]),
    [users, rowHeight],
  );
  const { list, start, end, style } = useVisibleRows(rows, scrollEl);

  const wantsMore = status === 'idle' && hasMore && end + THRESHOLD >= rows.length;
  const loadNext = useEffectEvent(loadMore);
  useEffect(() => {
    if (wantsMore) loadNext();
  }, [wantsMore]);

  const shown = rows.slice(start, end);
  return (
    <Card className="people-list" aria-busy={status === 'loading'}>
      <Rows ref={list} onClickCapture={people.keepPlace} style={style} $rowHeight={rowHeight}>
        {[...new Set(shown.map(({ letter }) => letter))].map(letter => {
          const group = shown.filter(row => row.letter === letter);
          return (
            <Fragment key={letter}>
              {/* Headings that are scrolled out of view stay available to screen readers. */}
              <Letter className={group[0]?.user ? 'out-of-view' : undefined}>{letter}</Letter>
              <ul>
                {group.map(
                  ({ key, user }) =>
                    user && (
                      <User
                        key={key}
                        user={key === me?.id ? me : user}
                        describe={describe}
                        pictureSize={pictureSize}
                      />
                    ),
                )}
              </ul>
            </Fragment>
          );
        })}
      </Rows>
      {status === 'failed' && (
        <NotFoundDetail errorMessage={we.i18n.get('network.error')} onReloadClick={loadMore} />
      )}
      {status !== 'failed' && (hasMore || (status === 'loading' && !users.length)) && (
        <End>
          <Loader asRelative />
        </End>
      )}
      {status === 'idle' && !users.length && <p className="blank-slate">{emptyText}</p>}
    </Card>
  );
}

const Card = styled.div`
  padding: 8px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
  overflow-anchor: none;

  .compact & {
    padding: 8px 4px;
    border-radius: 0;
    box-shadow: none;
  }
`;

const Rows = styled.div<{ $rowHeight: number }>`
  position: relative;

  > h2 {
    height: ${LETTER_HEIGHT}px;
  }

  > .out-of-view {
    position: absolute;
    opacity: 0;
    pointer-events: none;
  }

  > ul {
    margin: 0;
    padding: 0;
  }

  .user-item {
    height: ${({ $rowHeight }) => $rowHeight}px;
  }
`;

const End = styled.div`
  display: grid;
  place-items: center;
  height: 72px;
  color: var(--text-tertiary);
  /* Stops the spinner's animation while it is outside the viewport. */
  content-visibility: auto;
`;
