/** The content blocks that pages and posts may hold; so far there are none. */
export const blockRegistry = {
  async initialize() {},
};
