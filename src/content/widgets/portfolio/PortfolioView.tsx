/** The cards of a portfolio. In the editor their texts are edited in place. */
import { withMarkup } from '~/foundation/app/markup';
import { Icon } from '~/ui/icons/Icon';
import { classNames } from '~/ui/util/classNames';
import { sanitize } from '~/ui/util/ui/html';
import type { ImageCrop } from '../imageCrop';
import { GRID_CLASS } from './portfolioPanels';
import './portfolio.css';

/**
 * Renders the panels as a grid whose classes depend on their number. Readers get cards that are
 * links where a URL exists. In the editor the cards are plain elements with editable texts, marked
 * with the `data-panel-*` attributes by which `parseShownPanels` finds them again.
 */
const PREFIX = 'ui-commons__portfolio-widget__';

export interface PanelView {
  imageUrl?: string;
  cropInfo?: ImageCrop;
  /**
   * Expected to be sanitized already, since it is used as `href` unchanged.
   */
  link?: string;
  title?: string;
  description?: string;
}

export function PortfolioView({ panels, isEditor = false }: { panels: PanelView[]; isEditor?: boolean }) {
  // Two cards allow rows of two, three or five allow rows of three, six allow both, and four allow
  // only rows of two. A single card allows neither.
  const { length } = panels;
  // Rows of two only if all rows are full; four cards are never in rows of three.
  const arrangements = [length % 2 === 0 && 'allows-two', length > 2 && length !== 4 && 'allows-three'];
  return (
    <div className={classNames(GRID_CLASS, ...arrangements)}>
      {panels.map((panel, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the panels never change
        <Panel key={index} {...panel} isEditor={isEditor} />
      ))}
    </div>
  );
}

function Panel({
  imageUrl,
  cropInfo,
  link,
  title,
  description,
  isEditor,
}: PanelView & { isEditor: boolean }) {
  // A link in the editor would get in the way of editing the texts inside it. The URL stays
  // readable there through `data-panel-link`, from which saving takes it.
  const isLink = !!link && !isEditor;
  const Card = isLink ? 'a' : 'div';
  return (
    <Card
      className={`${PREFIX}panel`}
      data-panel-link={link}
      {...(isLink && { href: link, target: '_blank', rel: 'noopener noreferrer' })}
    >
      {imageUrl && (
        <img
          className="no-fullscreen-preview"
          src={imageUrl}
          width={cropInfo?.width}
          height={cropInfo?.height}
          alt=""
          loading="lazy"
        />
      )}
      <div className={`${PREFIX}texts`}>
        <Text
          part="title"
          html={title}
          placeholder={isEditor && we.i18n.get('widgets.portfolio.placeholder-title')}
        />
        <Text
          part="description"
          html={description}
          placeholder={isEditor && we.i18n.get('widgets.portfolio.placeholder-description')}
        />
        {isLink && <Icon name="rightArrow" className={`${PREFIX}chevron`} />}
      </div>
    </Card>
  );
}

interface TextProps {
  /**
   * Forms both the class and the name of the data attribute, so renaming a part would also break
   * reading the texts back.
   */
  part: 'title' | 'description';
  html?: string;
  /** Makes the text editable. */
  placeholder: string | false;
}

/**
 * For readers the placeholder is `false`, which leaves out the marker attribute and the editing
 * together.
 */
const Text = ({ part, html, placeholder }: TextProps) => (
  <div
    className={PREFIX + part}
    {...(placeholder && {
      [`data-panel-${part}`]: '',
      'data-placeholder': placeholder,
      contentEditable: true,
    })}
    {...withMarkup(sanitize(html))}
  />
);
