/** The gallery's people, selects, search fields, text fields and page bodies, in all their states. */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import type { User } from '~/foundation/server/records';
import type { FeedType } from '~/foundation/server/session/user';
import { IconPicker } from '~/ui/icons/picker/IconPicker';
import type { PersonLike } from '~/ui/util/ui/people/names';
import { AvatarBadge, AvatarView } from '~/ui/widgets/avatar/AvatarView';
import { RoundIconAvatar } from '~/ui/widgets/avatar/RoundIconAvatar';
import { StyledUserPicture } from '~/ui/widgets/avatar/StyledUserPicture';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { UserAvatarById } from '~/ui/widgets/avatar/UserAvatarById';
import { Calendar } from '~/ui/widgets/inputs/Calendar';
import { FloatingLabelField } from '~/ui/widgets/inputs/FloatingLabelField';
import { FloatingLabelInput } from '~/ui/widgets/inputs/FloatingLabelInput';
import { InternalLink } from '~/ui/widgets/inputs/InternalLink';
import { StyledLoadMoreButton } from '~/ui/widgets/inputs/StyledLoadMoreButton';
import { FeedTypeContext } from '~/ui/widgets/pageContent/FeedTypeContext';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Search, type SearchOptions } from '~/ui/widgets/search/Search';
import { SearchField } from '~/ui/widgets/search/SearchField';
import { BaseSelect } from '~/ui/widgets/select/BaseSelect';
import { EntitySelect } from '~/ui/widgets/select/entity/EntitySelect';
import { NativeSelect } from '~/ui/widgets/select/NativeSelect';
import accounts from '../../../demo/accounts.json';
import type { GallerySection } from '../GallerySection';

/**
 * Values are the indexes as strings, so a default value of "1" preselects 'Plant Nord'. Pages uses
 * the labels as React keys, so they must differ from each other.
 */
const channels = ['Company news', 'Plant Nord', 'People and moments', 'Shift notes'].map((label, at) => ({
  value: `${at}`,
  label,
}));
/**
 * Acts as a slow request that succeeds after 1.5 seconds. Each call starts a timer of its own.
 */
const wait = () => new Promise<void>(resolve => setTimeout(resolve, 1500));

/** For elements that are built without React, as on the older screens. */
function Markup({ build }: { build: (target: HTMLElement) => unknown }) {
  const target = useRef<HTMLDivElement>(null);
  // The effect depends on the identity of the build function: a new function empties the div and
  // builds again. Callers should therefore pass a constant of the module, as the search fields do,
  // or a function that changes only with its data.
  useEffect(() => {
    const element = target.current;
    if (!element) return;
    // The elements may mount components of their own, which must happen outside React's commit.
    queueMicrotask(() => build(element));
    return () => element.replaceChildren();
  }, [build]);
  return <div ref={target} />;
}

/** Signs the editor in first, as colleagues and groups need a session. */
function useColleagues(): User[] {
  // Stays empty until the request has answered, and also if it fails, so users of this hook have
  // to cope with an empty list.
  const [colleagues, setColleagues] = useState<User[]>([]);
  useEffect(() => {
    async function load() {
      const { userName, password } = accounts.accounts[2];
      // An existing session is kept, whichever account it belongs to. Only without one does the
      // third demo account sign in.
      if (!we.authMgr.hasUser()) await we.api.login(userName, password);
      setColleagues((await we.api.getUsers({ limit: 5 })).data);
    }
    void load();
  }, []);
  return colleagues;
}

/**
 * Invented people who need no session, so the samples have something to show before colleagues
 * arrive or when there are none.
 */
const unknown: PersonLike[] = [
  'Ada Brandt',
  'Jonas Weber',
  'Mira Okafor',
  'Li Wang',
  'Tom Hill',
  'Eva Krag',
].map((name, at) => {
  // Takes the first two words and drops further ones, so each name above must have exactly two.
  const [firstName, lastName] = name.split(' ');
  // Ids run from 'person-0' to 'person-5' and serve as React keys beside those of real users. The
  // fifth person, at index 4, is the disabled one.
  return { id: `person-${at}`, entityType: 'user', enabled: at !== 4, pending: false, firstName, lastName };
});

/**
 * Takes the data first and returns the function that Markup calls with its element. Only the first
 * colleague is used; while the list is empty, the first invented person takes that place.
 */
const showActors =
  ([known]: User[]) =>
  (target: HTMLElement) => {
    const { renderActor } = we.util.ui;
    const person: PersonLike = known ?? unknown[0];
    // Shared by three of the four lines. The second line spreads it and then sets imageSize again;
    // the later value wins, so that picture has 28 pixels instead of 40.
    const options = { withImage: true, imageSize: 40 };
    target.append(
      renderActor(person, { ...options, withSubtitle: true }),
      renderActor(unknown[1], { ...options, imageSize: 28, linkAll: true, separate: true }),
      renderActor(unknown[2], options),
      renderActor({ name: 'News import' }),
    );
  };

/**
 * Renders twice in the usual course: first with invented people alone, then with colleagues in
 * front of them. The key of Wide changes from undefined to the first colleague's id at that
 * moment, so React mounts a new Markup with a new div for the author lines.
 */
function People() {
  const colleagues = useColleagues();
  const [first] = colleagues;
  return (
    <>
      <Group title="Avatars">
        {[...colleagues, ...unknown].map(user => (
          <UserAvatar key={user.id} user={user} size={40} />
        ))}
        <UserAvatar user={{ ...unknown[0], enabled: false, pending: true }} size={40} />
        {first && <UserAvatarById userId={first.id} />}
        <UserAvatarById />
        <StyledUserPicture user={first ?? unknown[3]} size={40} />
        <AvatarView size={40} fallbackName="!" />
        <AvatarBadge size={40} bgSeed="more" className="user-pic">
          +12
        </AvatarBadge>
        <RoundIconAvatar />
        <RoundIconAvatar char="★" fontFamily="serif" />
      </Group>
      <Group title="Author lines">
        <Wide key={first?.id}>
          <Markup build={showActors(colleagues)} />
        </Wide>
      </Group>
    </>
  );
}

function Selects() {
  // Read at once, so that somebody who is signed in already gets the entity selects with the first
  // render and not after the first tick.
  const [isSignedIn, setIsSignedIn] = useState(we.authMgr.hasUser());
  useEffect(() => {
    // The sign-in happens outside this component, for instance in useColleagues, and doesn't touch
    // its state, so it asks every 300 ms. Setting an unchanged boolean causes no new output, which
    // keeps this cheap.
    const update = () => setIsSignedIn(we.authMgr.hasUser());
    const timer = setInterval(update, 300);
    // Without this the timer would go on after the section is closed.
    return () => clearInterval(timer);
  }, []);
  return (
    <Group title="Selects">
      <Field>
        <BaseSelect options={channels} defaultValue="1" aria-label="Channel" />
      </Field>
      <Field>
        <BaseSelect options={channels} aria-label="Disabled" isDisabled />
      </Field>
      <IconPicker aria-label="Icon" />
      <NativeSelect aria-label="Order" defaultValue="1">
        {channels.map(({ value, label }) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </NativeSelect>
      <Field>
        <NativeSelect native={false} options={channels} preselectFirstOption aria-label="Sort by" />
      </Field>
      {isSignedIn && (
        <>
          <Field>
            <EntitySelect entities={['users', 'groups', 'tokens']} aria-label="People and groups" />
          </Field>
          <Field>
            <EntitySelect entities={['users']} isSingleSelect aria-label="Colleague" />
          </Field>
        </>
      )}
    </Group>
  );
}

/**
 * The options come last in the spread, so a caller can override both defaults. The widget is made
 * anew for each target, because its element can stand in one place only.
 */
const showSearch = (options: SearchOptions) => (target: HTMLElement) => {
  const search = new Search({ activeByDefault: true, skipFocus: true, ...options });
  target.append(search.widget);
};
/**
 * Made once for the module and not inside SearchFields, so that Markup sees the same function on
 * each render and leaves the field, with what was typed, alone.
 */
const showPlainSearch = showSearch({ i18n: { placeholder: 'Older screens' } });
const showFilledSearch = showSearch({ term: 'canteen', renderAsForm: true });

const SearchFields = () => (
  <Group title="Search fields">
    <Field>
      <SearchField placeholder="Search K-VOR..." />
    </Field>
    <Field>
      <SearchField placeholder="Search people..." initialValue="Canteen" height={32} />
    </Field>
    <Field>
      <Markup build={showPlainSearch} />
    </Field>
    <Field>
      <Markup build={showFilledSearch} />
    </Field>
  </Group>
);

/**
 * This widget receives its target as second argument, where the calendar below takes it as the
 * parent option. Both functions return the widget, which Markup ignores.
 */
const showOlderField = (target: HTMLElement) =>
  new FloatingLabelField(
    { label: 'Access code', placeholder: 'Access code', icon: 'key', slug: 'code' },
    target,
  );
const showCalendar = (target: HTMLElement) => new Calendar({ parent: target, useMinDate: true });

const Inputs = () => (
  <>
    <Group title="Text fields">
      <Form>
        <FloatingLabelInput
          label="E-mail or user name"
          placeholder="E-mail or user name"
          value="ada.brandt"
        />
        <FloatingLabelInput
          label="Password"
          placeholder="Password"
          type="password"
          revealable
          value="morning"
          description="At least eight characters."
        />
        <Markup build={showOlderField} />
        <FloatingLabelInput label="Company" placeholder="Company" value="K-VOR" icon="business" disabled />
      </Form>
      <Markup build={showCalendar} />
    </Group>
    <Group title="Lists">
      <StyledLoadMoreButton label="Show more comments" />
      <InternalLink href="/about">About this app</InternalLink>
    </Group>
  </>
);

/**
 * Holds the feed type that the context hands down, together with its setter, so a switch inside
 * PageContent can change it. The second page stands outside the provider and doesn't get this
 * value.
 */
function Pages() {
  const [feedType, setFeedType] = useState<FeedType>('dashboard');
  return (
    <Group title="Page bodies">
      <FeedTypeContext value={{ feedType, setFeedType }}>
        <Page>
          <PageContent showFeedTypeSwitch onPullToRefresh={wait}>
            {channels.map(({ label }) => (
              <p key={label}>{label}</p>
            ))}
          </PageContent>
        </Page>
      </FeedTypeContext>
      <Page>
        <NotFoundDetail onReloadClick={wait} />
      </Page>
    </Group>
  );
}

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <h3>{title}</h3>
    <Row>{children}</Row>
  </Card>
);

export const people: GallerySection = {
  title: 'People and inputs',
  // The order is that of the page only. People starts the sign-in, but Selects notices it by
  // asking, so the two may change places.
  render: () => (
    <>
      <People />
      <Selects />
      <SearchFields />
      <Inputs />
      <Pages />
    </>
  ),
};

const Card = styled.div`
  margin-bottom: 12px;
  padding: 18px 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
`;

const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  gap: 12px;
  align-items: center;
  margin-top: 12px;
`;

/**
 * Takes a full line of the wrapping row. The selector matches each author line that follows
 * another, so there is space between them but none above the first.
 */
const Wide = styled.div`
  width: 100%;

  .actor + .actor {
    margin-top: 12px;
  }
`;

const Field = styled.div`
  width: 280px;
  max-width: 100%;
`;

const Form = styled.div`
  width: 336px;
  max-width: 100%;
`;

/**
 * Both pages share a line as long as each gets at least 280 pixels, and stand below each other
 * otherwise. The fixed height of the page content makes it scroll inside its frame instead of
 * stretching the gallery.
 */
const Page = styled.div`
  flex: 1 1 280px;
  overflow: hidden;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-field);

  .page-content {
    height: 200px;
    overflow: auto;
  }

  .page-content p {
    padding: 12px 16px;
  }
`;
