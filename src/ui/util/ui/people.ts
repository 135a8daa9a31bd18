/** The members of `we.util.ui` that turn people, groups and conversations into names, pictures and author lines. */
import '../../widgets/avatar/avatar.css';

export { renderActor } from './people/actor';
export { _getUserImageCharacters, groupName, name, nameConversation } from './people/names';
export { _getAvatarDummy, getConversationPic, getUserPic } from './people/pictures';
