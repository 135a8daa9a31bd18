/** How the create-post widget is displayed on mobile devices. These values are stored in content. */
export const CreatePostConstants = { Field: 'field', Fab: 'fab' } as const;
export type CreatePostConstants = (typeof CreatePostConstants)[keyof typeof CreatePostConstants];
