/** Author lines of the older screens: a person's picture and name with what they did, linked to the profile. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { escapeText, type Markup } from '~/foundation/app/markup';
import { createTextEl } from '../../elements';
import { toPlainText } from '../../text/plainText';
import { allowBreakBeforeAt, getFirstName, getLastName, name, type PersonLike } from './names';
import { getUserPic } from './pictures';

/**
 * With `separate`, the options `highlight`, `invertName`, `allowEmptyName` and `withSubtitle` have
 * no effect. For anyone who is not a user, only `width` and `linkAll` count.
 */
interface ActorOptions {
  /** A CSS length. */
  width?: string;
  /** Links the whole block to the profile, not only the name. */
  linkAll?: boolean;
  withImage?: boolean;
  /**
   * In pixels, and used only together with `withImage`.
   */
  imageSize?: number;
  /** Shows first and last name on separate lines. */
  separate?: boolean;
  /**
   * A person without any name gets a space instead of a hyphen.
   */
  allowEmptyName?: boolean;
  invertName?: boolean;
  /** Highlights this text in the name. */
  highlight?: string;
  /** Shows position, department and location below the name. */
  withSubtitle?: boolean;
}

export function renderActor(person: PersonLike, options: ActorOptions = {}): HTMLElement {
  const hasProfile = !App.getWhitelabelOption('disableProfile');
  // Decides which element is the link: the whole block or, further down, only the name. Links must
  // not be nested, so the name is a `span` when the block is a link.
  const isLink = !!options.linkAll && hasProfile;
  const actor = isLink ? createProfileLink(person) : domUtil.createEl('div', 'actor');
  if (options.width) actor.style.width = options.width;

  // Groups, feeds and other authors get just their name as text, without picture, second line or
  // link on the name.
  if (person.entityType !== 'user') {
    actor.classList.add('actor-token');
    actor.append(createTextEl('span', 'actor-detail', toPlainText(person.name)));
    return actor;
  }

  actor.classList.add('actor-user');
  if (options.withImage) {
    actor.append(getUserPic(person, options.imageSize));
    actor.classList.add('with-image');
  }
  // The label is already markup here. The zero-width space is put before the first at sign only
  // and does not affect tags or entities.
  const label = allowBreakBeforeAt(getLabel(person, options));
  if (isLink || !hasProfile) domUtil.createEl('span', 'actor-detail', label, null, actor);
  else {
    const target = { href: `/profile/${person.id}`, target: '_blank' };
    domUtil.createEl('a', 'actor-detail', label, target, actor);
  }
  // `separate` uses the second line for the last name, so a subtitle cannot appear with it.
  const secondLine = options.separate ? getLastName(person) : getSubtitle(person, options);
  if (secondLine) actor.append(createTextEl('p', '', secondLine));
  if (options.separate || secondLine) actor.classList.add('with-info');
  return actor;
}

function createProfileLink({ id }: PersonLike): HTMLElement {
  const href = `/profile/${id}${App.isAndroid ? '' : '/page'}`;
  return domUtil.createEl('a', 'actor clickable', null, { href, 'data-page-id': 'profile' });
}

/**
 * Each path returns markup exactly once escaped: `name` escapes by itself when it highlights, and
 * the other results are escaped here. Escaping twice would show `&amp;` to the reader.
 */
function getLabel(person: PersonLike, options: ActorOptions): Markup {
  if (options.separate)
    return escapeText(
      getFirstName(person) || toPlainText(person.externalID || person.verificationCode?.mail),
    );
  const { invertName: invert, highlight } = options;
  const fallback = options.allowEmptyName ? ' ' : '-';
  return highlight
    ? name(person, fallback, { invert, highlight })
    : escapeText(name(person, fallback, { invert }));
}

function getSubtitle({ position, department, location }: PersonLike, options: ActorOptions): string {
  if (!options.withSubtitle) return '';
  // Empty fields are dropped before joining, so a missing position leaves no stray hyphen: `R&D -
  // Nord`.
  return [position, department, location].map(toPlainText).filter(Boolean).join(' - ');
}
