/** A person with picture, contact and role. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const ProfilePage = new EmptyPage('profile', 'profile.title');
