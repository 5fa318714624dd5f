/** Normalises a text for searching: lower case, without accents and without the dot below Hindi letters. */
export const normalizeForSearch = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u093c]/g, '')
    .toLowerCase()
    .replaceAll('đ', 'd')
    .trim();

/** Whether a name contains the search text, ignoring case and accents. */
export const matchesSearch = (name: string | undefined, search: string): boolean =>
  normalizeForSearch(name ?? '').includes(normalizeForSearch(search));
