/** How the create-post widget shows on mobile devices. Stored content holds these values. */
export const CreatePostConstants = { Field: 'field', Fab: 'fab' } as const;
export type CreatePostConstants = (typeof CreatePostConstants)[keyof typeof CreatePostConstants];
