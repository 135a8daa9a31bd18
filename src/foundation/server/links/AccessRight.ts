/** The values that records list in their `rights`. */
export const AccessRight = {
  ACCESS_ADMIN: 'ACCESS_ADMIN',
  ALTER_ICON: 'ALTER_ICON',
  CONTRIBUTE: 'CONTRIBUTE',
  MANAGE_CONTENT: 'CONTENT',
  MODIFY: 'MODIFY',
  CREATE: 'CREATE',
  DELETE: 'DELETE',
  TRANSFER_OWNERSHIP: 'TRANSFER_OWNERSHIP',
  CONTENT: 'CONTENT',
  CREATE_COMMENT: 'CREATE',
} as const;
export type AccessRight = (typeof AccessRight)[keyof typeof AccessRight];
