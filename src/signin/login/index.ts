/** The app's own login page, for branches that have configured no steps of their own. */
export { signin as login } from '../onboarding';
