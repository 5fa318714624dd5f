/** A text as hurried people type it: in small letters, without accents and without the dot below Hindi letters. */
export const plain = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u093c]/g, '')
    .toLowerCase()
    .replaceAll('đ', 'd')
    .trim();

/** Whether a name holds what somebody searches for. */
export const holds = (name: string | undefined, search: string): boolean => plain(name ?? '').includes(plain(search));
