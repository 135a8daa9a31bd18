/** A page of the welcome tutorial: a picture (on the first page by default a drawn phone), a headline and a text. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { BranchConfig } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';

export type TutorialPart = NonNullable<BranchConfig['tutorialParts']>[number];

const { createEl } = domUtil;
const logoBox = { width: 90, height: 35 };
const logoGap = 7;

/** The caller renders the text into the element with the class "body-content". */
export function createTutorialPage({ contents }: TutorialPart, index: number): HTMLElement {
  const { title, image } = we.i18n.getContent(contents) ?? {};
  const page = createEl('div', 'tutorial-page');
  const picture = (App.isCompact ? image?.compact_first : image?.wide_first)?.url;
  if (picture) {
    const figure = createEl('figure', 'header-image', null, null, page);
    figure.style.backgroundImage = `url(${JSON.stringify(picture)})`;
  } else if (index === 0) page.append(renderPhone());

  const body = createEl('div', 'body', null, null, page);
  if (title) body.append(createTextEl('h1', 'body-headline bold', toPlainText(title)));
  createEl('div', 'body-content', null, null, body);
  return page;
}

export const getTutorialText = ({ contents }: TutorialPart): string =>
  we.i18n.getContent(contents)?.content || we.i18n.get('welcome.firstPage.content');

/** Draws a phone with the app's own header. */
function renderPhone(): HTMLElement {
  const picture = createEl('div', 'header-image no-img');
  const phone = createEl('div', 'phone mobile', null, null, picture);
  const screen = createEl('div', 'screen', null, null, phone);
  const header = createEl('div', 'header page-header with-logo buttons-2', null, null, screen);
  const logo = createEl('span', 'logo', null, null, header);
  const welcome = we.i18n.get('welcome.firstPage.title');
  const { headerTitle } = NavigationMgr.getPageTitles(null, null, welcome, true);
  createEl('span', 'title', null, null, header).textContent = headerTitle;
  createTextEl('span', 'menu-btn we-icon', IconChar.menu, { 'aria-hidden': 'true' }, header);
  showBranchIcon(logo, header);
  return picture;
}

function showBranchIcon(logo: HTMLElement, header: HTMLElement) {
  const icon = we.authMgr.getBranch()?.image?.icon?.url;
  if (!icon) return;
  logo.classList.add('custom-logo');
  uiUtil.preloadImg(icon, (image, isLoaded) => {
    if (!isLoaded) return;
    const { width, height } = uiUtil.getPreviewSize(image, logoBox.width, logoBox.height);
    const address = uiUtil.resizeImage(icon, { width, height, cMode: 'limit' });
    header.style.paddingLeft = `${width + logoGap}px`;
    logo.style.background = `url(${JSON.stringify(address)}) left center no-repeat`;
    logo.style.width = `${width}px`;
  });
}
