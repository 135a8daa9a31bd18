/** A fake of the chat micro-frontend. It shows its inputs, and calls the app's callbacks. */
window.demoChat = (container, inputs) => {
  // Sets DOM properties, not attributes, so onclick takes a function and the class is called
  // className. Children given as strings become text nodes, so markup in the inputs is shown as
  // text.
  const create = (tag, properties, ...children) => {
    const element = Object.assign(document.createElement(tag), properties);
    element.append(...children);
    return element;
  };
  const button = (text, onclick) => create('button', { type: 'button', className: 'light', onclick }, text);
  const status = create('p', { role: 'status' }, `Conversation: ${inputs.defaultConversation?.id ?? 'none'}`);
  // pushState changes the address without loading a page and fires no popstate event, so the app
  // learns of the new conversation only through onChatChange. The present history state is passed
  // on to the new entry.
  const openConversation = () => {
    history.pushState(history.state, '', `${inputs.basePath}/group/workshop`);
    status.textContent = 'Conversation: workshop';
    inputs.onChatChange('workshop');
  };
  const { userId } = inputs.authContext;
  const content = create(
    'div',
    { style: 'display:grid;gap:12px;justify-items:start;padding:24px' },
    create('h2', {}, 'Stand-in chat'),
    create('p', {}, `Locale ${inputs.locale}, may start conversations: ${inputs.canCreateNewConversations}`),
    status,
    button(inputs.sidebarHasUnreads ? 'Navigation (unread)' : 'Navigation', inputs.onOpenSidebar),
    button('Open a conversation', openConversation),
    button('Open my profile', () => inputs.onOpenProfile(userId)),
    button('Show a picture', () => inputs.onOpenImage({ src: '/img/logo_en.png', w: 300, h: 300 })),
    button('Hide the toolbar', () => {
      inputs.toolbarManager.disableRendering();
      inputs.toolbarManager.hide();
    }),
    button('Show the toolbar', () => {
      inputs.toolbarManager.enableRendering();
      inputs.toolbarManager.show();
    }),
    create('a', { href: '/settings', onclick: inputs.openLinkFromEvent }, 'A link into the app'),
  );
  // Replaces whatever the container held, so a second call does not add a second chat. The
  // returned function empties the container again.
  container.replaceChildren(content);
  return () => container.replaceChildren();
};
