/** The largest file that the server accepts, in bytes. */
export const MAX_FILE_SIZE = 64 * 2 ** 20;
