/** The platform takes no larger file. */
export const LARGEST_FILE = 64 * 2 ** 20;
