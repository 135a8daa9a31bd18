/** The signed-in user's level, points and achievements. */
import { createElement, type ReactNode } from 'react';
import { App } from '~/foundation/app/App';
import { zura } from '~/foundation/app/zura';
import { isAborted } from '~/foundation/server/api/ApiError';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import type { NavigationData } from '~/navigation/page';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { ViewBase } from '~/navigation/pages/ViewBase';
import { StyledWrapper } from '~/news/cards/cardStyles';
import { AppProviders } from '~/ui/AppProviders';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { AchievementsView } from './AchievementsView';
import './achievements.css';

class AchievementsPage extends ViewBase {
  override id = 'achievements';

  override show({ asPage, forceOverlay }: NavigationData = {}): unknown {
    // While a widget exists, showing the page again keeps the overlay choice, transition class and
    // title of the first opening, and just loads the data anew.
    if (!this.widget) {
      this._asOverlay = this._renderAsOverlay(!asPage || !!forceOverlay);
      this._classes = App.isMobile ? [getOverlayTransition()] : [];
      this.title = this.headerTitle = we.i18n.get('achievements.title');
      this.getWidget();
      this._renderHeader();
    }
    this.load();
    return this._asOverlay ? NavigationMgr.showOverlay(this) : NavigationMgr.showPage(this);
  }

  refresh() {}

  /**
   * The content is a React tree inside a plain DOM element, so it has to be unmounted explicitly
   * for its effects to be cleaned up.
   */
  _onDispose() {
    safeUnmount(this.scroller);
  }

  /**
   * An arrow property, because the error view gets it as a bare callback for its reload button.
   * Aborting the previous call first keeps an older answer from overwriting a newer one, and
   * rendering null removes the old content before the loading indicator appears.
   */
  private readonly load = () => {
    we.api.abortCall(this._apiCall);
    this.renderContent(null);
    this._showLoading(this.content);
    // The record itself serves as the props of the view, so its field names have to match the
    // props there.
    this._apiCall = we.api
      .getAchievements()
      .always(() => this._hideLoading())
      .done(record => this.renderContent(createElement(AchievementsView, record)))
      .fail(error => {
        // An aborted call has no result worth reporting; an error view here could cover the
        // content of the call that replaced it.
        if (isAborted(error)) return;
        const failure = createElement(NotFoundDetail, { onReloadClick: this.load });
        this.renderContent(createElement(StyledWrapper, null, failure));
      });
  };

  /**
   * Each state of the page passes through here: empty while loading, the achievements, or the
   * error view. Without a scroller nothing is rendered.
   */
  private renderContent(node: ReactNode) {
    if (this.scroller) mount(this.scroller, createElement(AppProviders, null, node));
  }
}

export const achievementsPage = new AchievementsPage();

declare global {
  interface TrovaneUi {
    achievements?: AchievementsPage;
  }
}
zura.deploy('trovane.ui.achievements', () => achievementsPage);
