/** The settings that tests and users can change while the demo runs. */
export interface Failure {
  path: string; // any part of the path
  method?: string;
  status?: number;
  type?: string;
  identifier?: number;
  /** Like a proxy: responds with its sign-in page, or closes the connection after the backend has acted. */
  proxy?: 'html' | 'closed';
  delay?: number; // milliseconds before the response, which is a failure only with a status or a proxy
  every?: number; // only each n-th of the requests
  seen?: number; // counts the requests for `every`
  times?: number; // default: unlimited
}

export interface DemoSettings {
  flags: string[]; // of the branch
  appOrigins: string[]; // other origins on which the app runs
  onboarding: string[] | false; // ids of the sign-in views in order; false: the app's login page
  forcedSso: boolean;
  publicArea: boolean;
  legalConfirmation: boolean;
  signupGroups: boolean; // new users choose their groups
  tutorial: boolean; // new users see the welcome pages
  chatMicroFrontend: boolean; // replaces the built-in chat with a fake micro-frontend
  delay: number; // milliseconds before each response
  delays: { [path: string]: number };
  failures: Failure[];
}

export const BRANCH_COLOR = '#0b6b61';

export const defaultSettings = (): DemoSettings => ({
  flags: [
    'session_header',
    'preview_channel_subscriptions',
    'preview_client_toolbar',
    'accessibility',
    'notification_center',
    'chat_opt_out',
    'analytics_opt_out',
    'preview_chat_sounds',
    'preview_pdf_viewer',
    'preview_audio_viewer',
    'quellish_reach_visualization',
    'quellish_article_post_options',
    'anchor_link_plugin',
    'intranet_content_widgets',
    'dynamic_page_widgets',
    'navigation_widget',
    'create_post_widget',
    'embedded_page_widget',
    'group_subscription_widget',
    'third_party_widgets',
    'third_party_widgets_mobile',
    'joyful_animations',
    'personalized_placeholders',
    'search_results_content_tabs_view',
    'search_results_sorting',
    'search_results_filtering',
    'search_results_date_filtering',
    'mobile_search_tabs_view',
    'on_page_search',
    'new_employee_dir',
    'preview_achievements',
    'quellish_news_slider',
  ],
  appOrigins: ['http://localhost:3000', 'http://127.0.0.1:3000'],
  onboarding: ['signin', 'sso', 'accesscode', 'bonding'],
  forcedSso: false,
  publicArea: false,
  legalConfirmation: false,
  signupGroups: false,
  tutorial: false,
  chatMicroFrontend: false,
  delay: 0,
  delays: {},
  failures: [],
});
