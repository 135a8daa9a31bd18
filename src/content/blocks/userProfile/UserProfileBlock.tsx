/** A small card of a colleague that links to the profile. The surrounding widget determines the person. */
import { App } from '~/foundation/app/App';
import type { BlockDefinition } from '../BlockDefinition';
import { createBlockBase } from '../BlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';

type View = typeof import('./UserProfileCard');

const name = 'user-profile-block';
const attributes = ['user-id'];

export const UserProfileBlockDefinition: BlockDefinition = {
  name,
  attributes,
  configurationSchema: {},
  factory: win =>
    class UserProfileBlock extends createBlockBase(win)<View> {
      static observedAttributes = attributes;
      readonly blockName = name;
      /**
       * An arrow function in a field keeps `this` bound to the block and stays the same function
       * across renders, so it can be handed to the card as a callback.
       */
      readonly onAfterRender = () => ContentBlockUtil.addEditorUndo(this);

      /**
       * With `||`, an empty attribute counts as no user, just like a missing one.
       */
      get props() {
        return { userId: this.getAttribute('user-id') || undefined };
      }

      loadView() {
        return import('./UserProfileCard');
      }

      /**
       * On public pages the card is not mounted, so its user query does not run and the neutral
       * placeholder stays.
       */
      renderContent({ UserProfileCard, UserProfilePlaceholder }: View) {
        return App.isPublic ? <UserProfilePlaceholder /> : <UserProfileCard {...this.props} />;
      }

      /**
       * Inside a bogus container the placeholder appears without a query and without the callback,
       * so no undo step is added. Elsewhere the card calls `onAfterRender` once it has something
       * final to show.
       */
      override renderContentInEditor({ UserProfileCard, UserProfilePlaceholder }: View) {
        if (ContentBlockUtil.isInBogusContainer(this)) return <UserProfilePlaceholder isInEditor />;
        return <UserProfileCard {...this.props} isInEditor onAfterRender={this.onAfterRender} />;
      }
    },
};
