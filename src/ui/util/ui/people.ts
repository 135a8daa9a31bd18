/** The functions of `we.util.ui` for the names, pictures and author lines of people, groups and conversations. */
import '../../widgets/avatar/avatar.css';

export { renderActor } from './people/actor';
export { _getUserImageCharacters, groupName, name, nameConversation } from './people/names';
export { _getAvatarDummy, getConversationPic, getUserPic } from './people/pictures';
