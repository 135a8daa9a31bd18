/** Returns the percentage of a channel's users who have seen a post, rounded up. */
export const getReach = (visitors: number, accessorCount: number) =>
  // Multiply first, because 7 / 100 * 100 is slightly more than 7.
  accessorCount ? Math.ceil((visitors * 100) / accessorCount) : 0;
