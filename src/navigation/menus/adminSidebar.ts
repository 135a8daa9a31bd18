/** Holds the place of the administration's sidebar, which is still to come. */
export {};
