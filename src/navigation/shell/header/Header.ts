/**
 * The header of hand-built pages. On desktops, and on phones if the branch has enabled it, this is the component
 * header; otherwise it builds markup. To change it, pages create a new one.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { getHeaderLogoSize } from '~/ui/theme/headerLogoSize';
import { themeStore } from '~/ui/theme/themeStore';
import { classNames } from '~/ui/util/classNames';
import { scrollToPageTop } from '~/ui/util/ui/scrolling';
import { getComponentHeader } from './componentHeader';
import type { FilledHeaderOptions, HeaderOptions } from './HeaderOptions';
import { getHeaderLogo } from './headerLogo';
import { makeHomeLink } from './homeLink';
import {
  createText,
  createTitleIcon,
  isBackButton,
  isElement,
  type MarkupButton,
  type MarkupButtonSpec,
  prepareMarkupButtons,
} from './markupButtons';
import type { ReworkedHeader } from './ReworkedHeader';
import { refreshUnreadBadge, refreshUpdateBadge } from './unreadBadge';
import './header.css';

export type { HeaderButton, HeaderButtonElement, HeaderButtonSpec, HeaderOptions } from './HeaderOptions';
export { shouldShowUnreadBadge } from './unreadBadge';

/**
 * Asks again on each call instead of keeping the answer, so the result follows the current
 * platform and setting.
 */
const isReworked = () => !!getComponentHeader();

/**
 * Fills the object of the caller and returns that same object, so the page sees the defaults too.
 * A single button becomes a list of one and a missing one an empty list. Null entries inside a
 * given list stay, because null in first place means that the page wants no back button.
 */
function fillDefaults(options: HeaderOptions): FilledHeaderOptions {
  const { buttons } = options;
  return Object.assign(options, {
    type: options.type ?? '',
    title: options.title ?? null,
    subtitle: options.subtitle ?? null,
    buttons: Array.isArray(buttons) ? buttons : [buttons].filter(button => !!button),
    withLogo: options.withLogo ?? false,
    parent: options.parent ?? null,
    bypassComponent: options.bypassComponent === true,
    isMainPage: NavigationMgr.isMainPage(NavigationMgr.page),
  });
}

/**
 * Type and class can hold several words, so "left we-icon" counts as well. For a finished element,
 * a left button nested inside it is enough.
 */
const hasTypeLeft = (button: MarkupButton) =>
  isElement(button)
    ? button.matches('.left') || !!button.querySelector('button.left')
    : !!button.type?.includes('left');

/**
 * The constructor settles the options, and the element is built on the first call of getWidget.
 * From then on the same element is returned, so later changes to the options have no effect on a
 * markup header.
 */
export class Header {
  readonly options: FilledHeaderOptions;
  /**
   * This and the next field are set for markup only; with the component header both stay false.
   */
  hasBackButton = false;
  hasLeftButton = false;
  widget?: HTMLElement;
  logo: HTMLElement | null = null;
  /**
   * Set only while a component header is in use, so that dispose knows whether there is anything
   * to release.
   */
  private reworkedHeader: ReworkedHeader | null = null;

  constructor(options: HeaderOptions) {
    this.options = fillDefaults(options);
    if (isReworked() && !this.options.bypassComponent) {
      // False is a valid answer, so only a missing value is refused. Failing here points to the
      // page that forgot the option, before anything is built.
      if (options.asOverlay === undefined || options.asOverlay === null)
        throw new Error('The header option `asOverlay` must not be empty!');
      return;
    }
    // The component header takes the buttons as the page gave them. Markup needs them prepared
    // first, and the two flags are read from the prepared list, where a back button can only be
    // the first entry.
    const buttons = prepareMarkupButtons(this.options);
    this.options.buttons = buttons;
    this.hasBackButton = isBackButton(buttons[0]);
    this.hasLeftButton = buttons.some(hasTypeLeft);
  }

  getWidget(): HTMLElement {
    this.widget ??= this._initUI();
    return this.widget;
  }

  /** Disposes of the component header. A markup header is removed by the page itself. */
  dispose() {
    // Clearing the reference makes a second call harmless. The widget itself is kept.
    this.reworkedHeader?.dispose();
    this.reworkedHeader = null;
  }

  _initUI(): HTMLElement {
    const ComponentHeader = getComponentHeader();
    // bypassComponent has an effect on phones only; on a desktop the component is used even if the
    // option is set.
    if (!ComponentHeader || (App.isMobile && this.options.bypassComponent)) return this._initUILegacy();
    this.reworkedHeader = new ComponentHeader(this.options);
    const widget = this.reworkedHeader.getWidget();
    // Null if the header has no logo.
    this.logo = widget.querySelector('.header-logo');
    return widget;
  }

  /**
   * The order of the steps matters. The Android logo is placed relative to the title and buttons
   * that are already there, and the badges come last, when the header is complete.
   */
  _initUILegacy(): HTMLElement {
    const { type, title, subtitle, withLogo, parent, asOverlay } = this.options;
    // The cast holds because the constructor has replaced the list with prepared buttons on this
    // path.
    const buttons = this.options.buttons as MarkupButton[];
    const migration = isReworked() && 'legacy-header-migration';
    const classes = ['page-header', type, subtitle && 'with-subtitle', migration];
    // An overlay is a dialog; the landmark is the header of the page beneath.
    const role = asOverlay ? 'none' : null;
    const header = domUtil.createEl('header', classNames(...classes), null, { role });

    // On Android the title can be part of the back button instead; the header then has no title
    // element of its own.
    if (title) header.append(this._renderTitle());
    for (const button of buttons) this._addButton(header, button);
    let count = buttons.length;
    // A button on the left takes the place of the logo.
    if (withLogo && !this.hasLeftButton) {
      this.logo = this._createLogo();
      if (App.isAndroid) this._addLogoForAndroid(header, this.logo);
      else {
        header.append(this.logo);
        makeHomeLink(this.logo);
        // On iOS the logo is a part of its own and counts like a button: no buttons and a logo
        // give "buttons-1". On Android it sits beside the arrow or inside another part and is not
        // counted.
        count += 1;
      }
      header.classList.add('with-logo');
    }
    if (App.isMobile) header.classList.add(`buttons-${count}`);
    parent?.append(header);
    // Applies to iOS browsers, not to the native app.
    if (App.isIOS && !App.isNative) header.addEventListener('click', () => void scrollToPageTop());
    refreshUnreadBadge(header);
    refreshUpdateBadge(header);
    return header;
  }

  _renderTitle(): HTMLElement {
    const { type, title } = this.options;
    const isDropdown = type === 'dropdown-title-header';
    // Android alone has a special dropdown title. The class and the click handler are added
    // afterwards, so both variants get them.
    const element =
      isDropdown && App.isAndroid
        ? this._renderTitleForAndroidDropdownTypeHeader()
        : this._renderTitleForDefaultTypeHeader();
    if (isDropdown) element.classList.add('clickable', 'dropdown-title-header');
    if (title?.action) element.addEventListener('click', title.action);
    return element;
  }

  _renderTitleForDefaultTypeHeader(): HTMLElement {
    const { title, subtitle } = this.options;
    // A heading may not contain block elements, so a title with its own DOM content gets a div. If
    // there is text as well, the text wins.
    const element = domUtil.createEl(title?.dom ? 'div' : 'h1', 'title');
    if (title?.icon) element.append(createTitleIcon(title.icon));
    if (title?.text) element.append(createText('span', 'title-span', title.text));
    else if (title?.dom) element.append(title.dom);
    // Android is left out, because there the subtitle belongs to the back button.
    if (subtitle && (!App.isMobile || App.isIOS)) element.append(createText('small', 'subtitle', subtitle));
    return element;
  }

  _renderTitleForAndroidDropdownTypeHeader(): HTMLElement {
    const text = this.options.title?.text ?? '';
    // A div is no control by itself; the role, the tab stop and the popup hint present it as one
    // that opens a list.
    const element = domUtil.createEl('div', null, null, {
      role: 'button',
      tabindex: 0,
      'aria-haspopup': 'listbox',
      'aria-label': text,
    });
    element.textContent = text;
    return element;
  }

  /**
   * Finished elements go in unchanged. The Android back button of the migration is put in front of
   * the title, everything else behind it in the order of the list.
   */
  _addButton(header: HTMLElement, button: MarkupButton) {
    if (isElement(button)) header.append(button);
    else if (App.isAndroid && isReworked() && button.type === 'back')
      header.prepend(this._getAccessibleBackButton(button));
    else {
      // The label goes into a copy, so the object of the button is not altered.
      const named = { ...button, label: getLabel(button) };
      header.append(createButton(named, button.type, getContent(button)));
    }
  }

  /** Only the arrow is a button, so that screen readers read the title separately. */
  _getAccessibleBackButton(button: MarkupButtonSpec): HTMLElement {
    const name = this.options.asOverlay ? 'back-button' : 'menu-button';
    const element = domUtil.createEl('div', `${button.type} no-before legacy-header-migration`);
    const title = domUtil.createEl('span', 'header-title');
    // Appending moves the nodes of the content, so they end up in the title and the button itself
    // stays empty.
    title.append(...getContent(button));
    // The icon is set with CSS, because its character is the digit one.
    element.append(createButton(button, `we-icon ${name}`, []), title);
    return element;
  }

  _createLogo(): HTMLElement {
    const theme = themeStore.get();
    const isImage = isReworked() && theme.logoURL;
    const logo = isImage
      ? domUtil.createEl('img', 'logo', null, { src: theme.logoURL, alt: '', 'aria-hidden': 'true' })
      : domUtil.createEl('span', 'logo');
    // JSON.stringify adds quotes and escapes the ones inside, so the URL cannot end the CSS value
    // early.
    if (!isImage) logo.style.content = `url(${JSON.stringify(getHeaderLogo(theme))})`;
    const { width, height } = getHeaderLogoSize(App);
    Object.assign(logo.style, { maxWidth: `${width}px`, height: `${height}px` });
    return logo;
  }

  /** Places the logo next to the arrow. */
  _addLogoForAndroid(header: HTMLElement, logo: HTMLElement) {
    // An arrow inside the back element gets the logo right after it. Without one, the logo becomes
    // the first child of the back element, or else of the first part of the header. If that part
    // is a button, or the header is empty, the logo goes to the start of the header.
    const back = header.querySelector('.back');
    const arrow = back?.querySelector('button');
    const [first] = header.children;
    if (arrow) arrow.after(logo);
    else (back ?? (first?.matches('button') ? header : first) ?? header).prepend(logo);
  }
}

/** Includes the title if the button contains it. */
const getLabel = ({ label, content = [] }: MarkupButtonSpec) =>
  [label, content.map(({ textContent }) => textContent).join('')].filter(Boolean).join(', ');

/**
 * Strings are appended as text nodes, so special characters in them stay literal. A content list
 * wins over the text even if it is empty.
 */
const getContent = ({ content, text }: MarkupButtonSpec): (Node | string)[] => content ?? [text ?? ''];

function createButton(
  { label, disabled, action }: MarkupButtonSpec,
  className: string | undefined,
  content: (Node | string)[],
): HTMLButtonElement {
  // An icon button without a label would be read out as a meaningless character, so it is hidden
  // from screen readers.
  const isNameless = !label && className?.includes('we-icon');
  const button = domUtil.createEl('button', className, null, {
    type: 'button',
    'aria-label': label || null,
    'aria-hidden': isNameless || null,
  });
  button.append(...content);
  button.disabled = !!disabled;
  if (action) button.addEventListener('click', action);
  return button;
}

/**
 * Declares the type for the name under which the class is deployed below; the two have to match.
 */
declare global {
  interface WeUiWidget {
    Header: typeof Header;
  }
}
export default zura.deploy('we.ui.widget.Header', () => Header);
